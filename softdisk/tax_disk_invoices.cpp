/*
 * Issues, voids, reads back and signs the invoices of a tax-control disk, and takes in purchased
 * number segments. Each public function hands a lambda to operate, which passes it a Call with the
 * database and the disk's id; the lambda returns the reply, throws Answer with -3 for a malformed
 * parameter, or calls refuse with an error code. Issuing and voiding a blank form both go through
 * nextForm and store, which advance the segment's used count and the disk's sequence along with
 * the new invoice row. The disk's cumulative sums are changed beside that, upwards by issuing and
 * downwards by voiding. The readers work on the bodies kept in those rows, which have the layout
 * of the issuing text.
 */
#include "operation.h"
#include "taxcontrol.h"

#include <openssl/evp.h>

#include <algorithm>

namespace {

/// The text that issues an invoice; it is kept as the beginning of the invoice's record.
namespace record {
// Each pair is a position and a width in characters. Six amounts of 12 fill 20 to 91, and
// firstAmount is just the first of them. The three void fields lie within the issuing text, so
// voiding overwrites them in place without moving anything behind them.
constexpr Field issueDate{0, 8}, total{8, 12}, firstAmount{20, 12}, taxOffice{104, 12}, unit{156, 20},
    voidDate{182, 8}, voidTime{190, 6}, voider{196, 40}, code{236, 12}, number{248, 8}, originCode{256, 12},
    originNumber{268, 8}, transportLines{1264, 2}, feeLines{1266, 2};
// The main part ends right behind feeLines, at 1266 + 2. With ten lines of both kinds the longest
// text has 1268 + 1280 + 920 = 3468 characters.
constexpr size_t amounts = 6, mainLength = 1268, transportLength = 128, feeLength = 92, mostLines = 10;
}

/// The text that voids an invoice or a blank form.
namespace voiding {
// The fields follow each other without a gap: the amounts are six of 12 characters, 20 to 91, and
// the number ends at 152, which is the length.
constexpr Field date{0, 8}, total{8, 12}, amounts{20, 72}, voider{92, 40}, code{132, 12}, number{144, 8};
constexpr size_t length = 152;
}

// What checkIssuing and store need of an issuing text. The code is a view into that text, so the
// text has to outlive the Invoice.
struct Invoice {
    Date date;
    int64_t total;
    // Kept beside the total, so that a mismatch can be refused with wrongSum in checkIssuing
    // instead of counting as a malformed text.
    int64_t sumOfAmounts;
    std::string_view code;
    int64_t number; // -1: not a number, so never the next one
};

// The code is a copy, because the row it was read from is gone when nextForm returns.
struct BlankForm {
    int64_t segment;
    std::string code;
    int64_t number;
};

// Leading zeros are dropped, so "00001001" gives 1001. Dates take the same way into queries,
// because the invoice table keeps them as numbers such as 20061020.
int64_t formNumber(std::string_view digits)
{
    return isDecimal(digits) ? std::stoll(std::string(digits)) : -1;
}

// Gives nothing for a text whose length, line counts, date or amounts can't be read; the caller
// turns that into -3. Rules about the content, such as limits and sums, are left to checkIssuing.
std::optional<Invoice> readIssuingText(std::string_view text)
{
    // The two line counts are the last four characters of the main part, so that part must be
    // there before they are read.
    if (text.size() < record::mainLength)
        return {};
    const auto transportLines = readHexNumber(record::transportLines.of(text));
    const auto feeLines = readHexNumber(record::feeLines.of(text));
    // The length must fit the counts exactly: two transport lines and one fee line need 1268 + 256
    // + 92 = 1616 characters.
    if (!transportLines || !feeLines || *transportLines > int64_t(record::mostLines)
        || *feeLines > int64_t(record::mostLines)
        || text.size() != record::mainLength + size_t(*transportLines) * record::transportLength
                              + size_t(*feeLines) * record::feeLength)
        return {};
    const auto date = readDate(record::issueDate.of(text));
    const auto total = readHexNumber(record::total.of(text));
    if (!date || !total)
        return {};
    int64_t sum = 0;
    Field amount = record::firstAmount;
    // The field itself moves on by its width, through positions 20, 32, 44, 56, 68 and 80.
    for (size_t index = 0; index < record::amounts; ++index, amount.position += amount.width) {
        const auto value = readHexNumber(amount.of(text));
        if (!value)
            return {};
        sum += *value;
    }
    return Invoice{*date, *total, sum, record::code.of(text), formNumber(record::number.of(text))};
}

// Replies two hex digits a byte: 64 characters for SHA-256 and 128 for SHA-512. A failure of the
// library is refused as a storage error.
std::string digest(const EVP_MD *method, std::string_view text)
{
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned int length = 0;
    if (!EVP_Digest(text.data(), text.size(), bytes, &length, method, nullptr))
        refuse(error::storage);
    return *hexText({reinterpret_cast<char *>(bytes), length}, length * 2);
}

// 128 digits of SHA-512 and the first 16 of SHA-256 make the 144 characters. The code depends on
// nothing but the text, so a repeated call can compute it anew instead of looking it up.
std::string taxControlCode(std::string_view issuingText)
{
    return digest(EVP_sha512(), issuingText) + digest(EVP_sha256(), issuingText).substr(0, 16);
}

// Takes the segment with the lowest id that has forms left. With first 1001 and 3 used, the next
// form is 1004. Gives nothing when all segments are used up.
std::optional<BlankForm> nextForm(Call &call)
{
    Rows row = call.database.select(
        "SELECT id, code, first + used FROM segment WHERE disk = ? AND used < count ORDER BY id LIMIT 1", call.disk);
    if (!row.next())
        return {};
    return BlankForm{row.number(0), std::string(row.text(1)), row.number(2)};
}

// The record is asked before the segments, because a used number still lies in its segment's range
// and would otherwise pass for blank. A segment with first 1001 and count 100 covers 1001 to 1100,
// so 1101 gives "11" unless another segment holds it.
std::string formStatus(Call &call, std::string_view code, int64_t number)
{
    Rows invoice = call.database.select(
        "SELECT iif(body IS NULL, '12', status) FROM invoice WHERE disk = ? AND code = ? AND number = ?", call.disk,
        code, number);
    if (invoice.next())
        return std::string(invoice.text(0));
    Rows segment = call.database.select(
        "SELECT 1 FROM segment WHERE disk = ? AND code = ? AND first <= ? AND first + count > ?", call.disk, code,
        number, number);
    return segment.next() ? "10" : "11";
}

// Tells whether this very text was issued already with this status. A voided invoice has status 03
// or 04, so its text no longer counts as a repeat.
bool isStored(Call &call, const Invoice &invoice, std::string_view text, std::string_view status)
{
    Rows row = call.database.select("SELECT body FROM invoice WHERE disk = ? AND code = ? AND number = ? "
                                    "AND status = ? AND body IS NOT NULL",
                                    call.disk, invoice.code, invoice.number, status);
    // Just the beginning is compared, because the body goes on with the 144-character code.
    return row.next() && row.text(0).substr(0, text.size()) == text;
}

/// From its signature on, not only from the office's receipt: no later declaration holds that day again.
bool isDeclared(Call &call, std::string_view date)
{
    // YYYYMMDD texts sort like the days they name, so comparing them as text is enough. The last
    // declared or signed day itself counts as closed.
    return date <= call.textOfDisk("SELECT max(declared, signed) FROM disk WHERE id = ?");
}

// Refuses at the first broken rule, so the order of the checks decides which error a caller sees.
// It changes nothing; MakeoutInvo stores the invoice afterwards.
void checkIssuing(Call &call, const Invoice &invoice, std::string_view text, bool negative)
{
    const auto next = nextForm(call);
    if (!next)
        refuse(error::noFormsLeft);
    // Forms are used strictly in order: even a blank form of the same segment is refused if it
    // isn't the very next one.
    if (next->code != invoice.code || next->number != invoice.number)
        refuse(error::wrongNumber);
    if (isDeclared(call, record::issueDate.of(text)))
        refuse(error::wrongDate);

    Rows disk = call.database.select(
        "SELECT monitoring, basic, general, positive_sum, negative_sum FROM disk WHERE id = ?", call.disk);
    disk.next();
    const std::string_view limits = disk.text(0);
    // Text comparison of two days. The deadline itself is too late: with 20061231 the last day for
    // issuing is 20061230.
    if (timeText(readClock(call.database, call.disk)).substr(0, 8) >= monitoring::deadline.of(limits))
        refuse(error::pastDeadline);
    // The limit for a single invoice holds for positive ones. A limit that can't be read counts as
    // 0, which refuses any total above that.
    if (!negative && invoice.total > readHexNumber(monitoring::singleLimit.of(limits)).value_or(0))
        refuse(error::singleLimit);
    const Field limit = negative ? monitoring::negativeLimit : monitoring::positiveLimit;
    // Columns 3 and 4 are the positive and the negative sum. The sum including this invoice may
    // reach the limit but not pass it.
    if (disk.number(negative ? 4 : 3) + invoice.total > readHexNumber(limit.of(limits)).value_or(0))
        refuse(error::cumulativeLimit);
    if (invoice.total != invoice.sumOfAmounts)
        refuse(error::wrongSum);
    if (withoutBlanks(record::unit.of(text)) != withoutBlanks(basic::unit.of(disk.text(1))))
        refuse(error::wrongUnit);
    if (taxOfficeCode(record::taxOffice.of(text)) != taxOfficeCode(general::taxOffice.of(disk.text(2))))
        refuse(error::wrongTaxOffice);
    // A negative invoice needs an original that is a valid positive one ("00"), whose record was
    // deleted ("12") or that this disk doesn't know ("11"). Blank, voided and negative originals
    // are refused.
    if (negative) {
        const std::string origin =
            formStatus(call, record::originCode.of(text), formNumber(record::originNumber.of(text)));
        if (origin != "00" && origin != "12" && origin != "11")
            refuse(error::noOrigin);
    }
}

/// Uses the next blank form up and keeps its record.
void store(Call &call, int64_t segment, std::string_view code, int64_t number, std::string_view date,
           std::string_view status, int64_t total, std::string_view body, std::string_view voidText)
{
    // This moves nextForm on by one, so the code and number passed in must be the ones it gave for
    // this segment.
    call.database.change("UPDATE segment SET used = used + 1 WHERE id = ?", segment);
    // Must come before the insert, which copies the raised sequence from the disk's row into the
    // record.
    call.database.change("UPDATE disk SET sequence = sequence + 1 WHERE id = ?", call.disk);
    call.database.change("INSERT INTO invoice (disk, code, number, date, sequence, status, total, body, void) "
                         "SELECT id, ?, ?, ?, sequence, ?, ?, ?, ? FROM disk WHERE id = ?",
                         code, number, int64_t(std::stoll(std::string(date))), status, total, body, voidText,
                         call.disk);
}

// Builds a record for a form that was never issued, in the layout of the issuing text up to the
// number, so that it can be read back like the others. The pieces are joined without separators,
// so each must have its field's width: the second unit begins at 156, the void date at 182 and the
// voider at 196.
std::string voidBody(Call &call, std::string_view text, const std::string &time)
{
    const std::string unit = std::string(basic::unit.of(call.textOfDisk("SELECT basic FROM disk WHERE id = ?")));
    const std::string office = call.textOfDisk("SELECT general FROM disk WHERE id = ?");
    std::string body(voiding::date.of(text));
    // 96 zeros fill positions 8 to 103, so the total and the six amounts read as 0.
    body.append(record::taxOffice.position - body.size(), '0');
    body += general::taxOffice.of(office);
    body += unit + std::string(20, ' ') + unit;
    body += time;
    body += voiding::date.of(text);
    body += time;
    body += voiding::voider.of(text);
    body += voiding::code.of(text);
    body += voiding::number.of(text);
    return body;
}

// An invoice is judged by its issue date, a blank form by its void date, which becomes the date of
// its record.
void refuseIfDeclared(Call &call, std::string_view date)
{
    if (isDeclared(call, date))
        refuse(error::alreadyDeclared);
}

// Reached when the form has no record. Just the next blank form can be voided, and with a total of
// 0. The text is stored too, so that voidInvoice recognizes a repeat, and the cumulative sums stay
// as they are.
void voidNextForm(Call &call, std::string_view text, int64_t total, const std::string &time)
{
    const auto next = nextForm(call);
    const int64_t number = formNumber(voiding::number.of(text));
    if (!next || next->code != voiding::code.of(text) || next->number != number || total != 0)
        refuse(error::wrongNumber);
    refuseIfDeclared(call, voiding::date.of(text));
    store(call, next->segment, next->code, number, voiding::date.of(text), "02", 0, voidBody(call, text, time), text);
}

void voidInvoice(Call &call, std::string_view text, int64_t total, const std::string &time)
{
    int64_t id = 0, sequence = 0;
    bool negative = false;
    std::string body;
    {
        // The block ends the query before the updates begin, so what they need is copied out of
        // the row.
        Rows row = call.database.select("SELECT id, status, body, total, void, sequence FROM invoice "
                                        "WHERE disk = ? AND code = ? AND number = ?",
                                        call.disk, voiding::code.of(text), formNumber(voiding::number.of(text)));
        if (!row.next())
            return voidNextForm(call, text, total, time);
        // A repeat is answered before the other checks, so it still succeeds after its period has
        // been declared.
        if (row.text(4) == text)
            return;
        if (!row.text(4).empty())
            refuse(error::alreadyVoid);
        // A record whose body was deleted has nothing to write the void fields into, and the total
        // must be the one that was issued.
        if (row.isNull(2) || row.number(3) != total)
            refuse(error::wrongNumber);
        id = row.number(0);
        negative = row.text(1) == "01";
        body = row.text(2);
        // The total is taken off the sums again if this sequence is above the disk's sums_after;
        // for an older record they stay.
        sequence = row.number(5);
    }
    refuseIfDeclared(call, record::issueDate.of(body));

    // The three fields are replaced in the body, and the rest keeps its place, the code of the
    // issued text included.
    record::voidDate.put(body, voiding::date.of(text));
    record::voidTime.put(body, time);
    record::voider.put(body, voiding::voider.of(text));
    call.database.change("UPDATE invoice SET status = ?, body = ?, void = ? WHERE id = ?",
                         std::string_view(negative ? "04" : "03"), body, text, id);
    // A voided invoice no longer counts against the cumulative limit.
    call.database.change(negative ? "UPDATE disk SET negative_sum = negative_sum - ? WHERE id = ? AND sums_after < ?"
                                  : "UPDATE disk SET positive_sum = positive_sum - ? WHERE id = ? AND sums_after < ?",
                         total, call.disk, sequence);
}

/// Adds the record of a row that begins with sequence, status and body.
void append(std::string &reply, const Rows &row)
{
    // A record is the sequence as 8 hex digits, half the body's length as 4, the status and the
    // body. An invoice without lines has 1268 + 144 = 1412 characters, so its length reads 02C2.
    reply += hexNumber(uint64_t(row.number(0)), 8);
    reply += hexNumber(row.text(2).size() / 2, 4);
    reply += row.text(1);
    reply += row.text(2);
}

// Joins the records of a period by date, then sequence. That fixed order matters to GetSignature,
// whose digest depends on it.
std::string readPeriod(Call &call, std::string_view from, std::string_view to, size_t mostCharacters)
{
    if (!readDate(from) || !readDate(to))
        throw Answer{-3, {}};
    std::string records;
    Rows rows = call.database.select("SELECT sequence, status, body FROM invoice WHERE disk = ? AND date BETWEEN ? "
                                     "AND ? AND body IS NOT NULL ORDER BY date, sequence",
                                     call.disk, formNumber(from), formNumber(to));
    while (rows.next()) {
        append(records, rows);
        // Too many records are refused instead of being cut; exactly mostCharacters still passes.
        if (records.size() > mostCharacters)
            refuse(error::tooLong);
    }
    return records;
}

}

int16_t MakeoutInvo(int16_t binvotype, int16_t bdkflag, const char *sinvodetail, char *srespbuffer)
{
    return operate(__func__, taxDisk, Access::changes, {srespbuffer, 1024}, [&](Call &call) {
        const std::string_view text = input(sinvodetail);
        const auto invoice = readIssuingText(text);
        if (!invoice || (binvotype != 0 && binvotype != 1) || (bdkflag != 0 && bdkflag != 1))
            throw Answer{-3, {}};
        const std::string code = taxControlCode(text);
        const bool negative = binvotype == 1;
        const std::string_view status = negative ? "01" : "00";
        // Must come before checkIssuing: the form of a repeated invoice is used already, so the
        // repeat would be refused with wrongNumber.
        if (isStored(call, *invoice, text, status))
            return code;

        checkIssuing(call, *invoice, text, negative);
        // Nothing has changed since checkIssuing compared this form, so nextForm gives it again
        // and can't come back empty.
        store(call, nextForm(call)->segment, invoice->code, invoice->number, record::issueDate.of(text), status,
              invoice->total, std::string(text) + code, {});
        call.database.change(negative ? "UPDATE disk SET negative_sum = negative_sum + ? WHERE id = ?"
                                      : "UPDATE disk SET positive_sum = positive_sum + ? WHERE id = ?",
                             invoice->total, call.disk);
        return code;
    });
}

int16_t BlankoutInvo(const char *sinvoinfo)
{
    return operate(__func__, taxDisk, Access::changes, {}, [&](Call &call) {
        const std::string_view text = input(sinvoinfo);
        if (text.size() != voiding::length || !readDate(voiding::date.of(text))
            || !readHexText(voiding::voider.of(text)))
            throw Answer{-3, {}};
        const auto total = readHexNumber(voiding::total.of(text));
        // The first amount must equal the total and the other five must be zero: a total of 1000
        // needs "0000000003E8" followed by 60 zeros.
        if (!total || voiding::amounts.of(text) != hexNumber(uint64_t(*total), 12) + std::string(60, '0'))
            throw Answer{-3, {}};
        // From the 14 digits of the clock just HHMMSS is passed on; the day comes from the text.
        voidInvoice(call, text, *total, timeText(readClock(call.database, call.disk)).substr(8));
        return std::string();
    });
}

int16_t RecordInvo(int16_t bauthmode, const char *sinvoinfo)
{
    return operate(__func__, taxDisk, Access::changes, {}, [&](Call &call) {
        const std::string_view text = input(sinvoinfo);
        const auto segments = readPurchase(text);
        if (bauthmode != 0 || !segments)
            throw Answer{-3, {}};
        // The text taken last may be sent again and answers 0. Without this it would end in
        // alreadyRecorded.
        if (text == call.textOfDisk("SELECT recorded FROM disk WHERE id = ?"))
            return std::string();
        bool added = false;
        for (const Segment &segment : *segments) {
            // A segment that is there already is skipped, so a list may mix old and new ones. One
            // that partly collides refuses the call.
            const Holding holding = findSegment(call.database, call.disk, segment);
            if (holding == Holding::overlapping)
                refuse(error::wrongNumber);
            if (holding == Holding::same)
                continue;
            addSegment(call.database, call.disk, segment);
            added = true;
        }
        if (!added)
            refuse(error::alreadyRecorded);
        call.database.change("UPDATE disk SET recorded = ? WHERE id = ?", text, call.disk);
        return std::string();
    });
}

int16_t QueryInvoSection(char *srespbuffer)
{
    return operate(__func__, taxDisk, Access::reads, {srespbuffer, 65536}, [](Call &call) {
        // The 20 zeros stay as the code and number of the next form if no forms are left.
        std::string next(20, '0'), entries;
        int64_t left = 0;
        uint64_t count = 0;
        Rows rows = call.database.select("SELECT purchased, purchaser, code, first, count, used FROM segment "
                                         "WHERE disk = ? AND used < count ORDER BY id",
                                         call.disk);
        while (rows.next()) {
            Segment segment{std::string(rows.text(0)), std::string(rows.text(1)), std::string(rows.text(2)),
                            rows.number(3), rows.number(4)};
            const int64_t unused = segment.count - rows.number(5);
            left += unused;
            // Forms in segments beyond mostSegments still count in left, but get no entry of their
            // own.
            if (count == mostSegments)
                continue;
            entries += segment.text() + hexNumber(uint64_t(unused), 4);
            if (++count == 1) {
                // The entry was added before this, so it keeps the segment's first number. With
                // first 1001 and 3 used, just the next form reads 00001004.
                segment.first += rows.number(5);
                next = segment.text().substr(48, 20);
            }
        }
        return next + hexNumber(uint64_t(left), 8) + hexNumber(count, 2) + entries;
    });
}

int16_t QueryLastInvoDetail(char *srespbuffer)
{
    return operate(__func__, taxDisk, Access::reads, {srespbuffer, 65536}, [](Call &call) {
        std::string reply;
        Rows row = call.database.select("SELECT sequence, status, body FROM invoice WHERE disk = ? "
                                        "AND body IS NOT NULL ORDER BY id DESC LIMIT 1",
                                        call.disk);
        if (!row.next())
            refuse(error::noSuchInvoice);
        append(reply, row);
        return reply;
    });
}

int16_t ReadInvoDetail(int16_t bmode, const char *scondition, char *srespbuffer)
{
    constexpr size_t longest = 4194304;
    return operate(__func__, taxDisk, Access::reads, {srespbuffer, longest}, [&](Call &call) {
        const std::string_view condition = input(scondition);
        if (bmode == 1 && condition.size() == 16)
            return readPeriod(call, condition.substr(0, 8), condition.substr(8), longest);

        // Code 12, number 8 and count 4 make 24 characters. Number 00001001 with count 000A covers
        // 1001 to 1010.
        const auto count = condition.size() == 24 ? readHexNumber(condition.substr(20)) : std::nullopt;
        if (bmode != 0 || !count)
            throw Answer{-3, {}};
        const int64_t first = formNumber(condition.substr(12, 8));
        std::string records;
        Rows rows = call.database.select("SELECT sequence, status, body FROM invoice WHERE disk = ? AND code = ? "
                                         "AND number >= ? AND number < ? AND body IS NOT NULL ORDER BY number",
                                         call.disk, condition.substr(0, 12), first, first + *count);
        while (rows.next())
            append(records, rows);
        if (records.empty())
            refuse(error::noSuchInvoice);
        return records;
    });
}

int16_t GetInvoStatus(const char *sinvocode, const char *sinvonumber, char *status)
{
    return operate(__func__, taxDisk, Access::reads, {status, 1024},
                   [&](Call &call) { return formStatus(call, input(sinvocode), formNumber(input(sinvonumber))); });
}

int16_t QueryInvoUsed(const char *sstartdate, const char *senddate, char *sinvoinfo)
{
    return operate(__func__, taxDisk, Access::reads, {sinvoinfo, 65536}, [&](Call &call) {
        const std::string_view from = input(sstartdate), to = input(senddate);
        if (!readDate(from) || !readDate(to))
            throw Answer{-3, {}};
        // The status is the index, and the five statuses that are stored here are 00 to 04. One
        // without invoices stays 0, so the reply has 40 characters in any case. Invoices whose
        // body was deleted are counted too.
        uint64_t counts[5] = {};
        Rows rows = call.database.select(
            "SELECT CAST(status AS INTEGER), count(*) FROM invoice WHERE disk = ? AND date BETWEEN ? AND ? GROUP BY 1",
            call.disk, formNumber(from), formNumber(to));
        while (rows.next())
            counts[rows.number(0)] = uint64_t(rows.number(1));
        std::string reply;
        for (const uint64_t count : counts)
            reply += hexNumber(count, 8);
        return reply;
    });
}

int16_t QueryCurSum(char *stotle)
{
    return operate(__func__, taxDisk, Access::reads, {stotle, 65536}, [](Call &call) {
        Rows row = call.database.select("SELECT positive_sum, negative_sum FROM disk WHERE id = ?", call.disk);
        row.next();
        return hexNumber(uint64_t(row.number(0)), 12) + hexNumber(uint64_t(row.number(1)), 12);
    });
}

int16_t GetSignature(const char *sdatestart, const char *sdateend, char *srespbuffer)
{
    return operate(__func__, taxDisk, Access::changes, {srespbuffer, 65536}, [&](Call &call) {
        const std::string_view from = input(sdatestart), to = input(sdateend);
        // The signature has no limit on the records, because just their digest goes into the reply
        // of 8 + 8 + 64 characters.
        const std::string records = readPeriod(call, from, to, std::string::npos);
        call.database.change("UPDATE disk SET signed = ? WHERE id = ?", to, call.disk);
        return std::string(from) + std::string(to) + digest(EVP_sha256(), records);
    });
}
