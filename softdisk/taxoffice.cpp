// The tax office's part: it makes the disks, sells invoice numbers and sets what the law sets. For tests it also
// plays with clocks and plugs, and makes coming calls fail.

#include "disks.h"

#include <fcntl.h>
#include <iconv.h>
#include <openssl/rand.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cerrno>
#include <filesystem>
#include <iostream>
#include <map>
#include <system_error>

namespace {

// Printed for a missing or unknown command, with exit status 2. Which names are accepted is
// decided by the maps given to checkNames, so a new option has to be added there as well as here.
constexpr char usage[] = R"(usage:
  taxoffice new [--at TIME] [VALUES]     make both disks, whose first forms have an invoice code of their own;
                                         with --at, for tests: the clocks stand, and the code is always the same
  taxoffice sell CODE FIRST COUNT [--purchaser NAME] [--purchased DATE] [--direct]
                                         put a segment on the transfer disk, or directly on the tax-control disk
  taxoffice set VALUES                   change values of the tax-control disk
  taxoffice status                       tell what both disks hold

for tests:
  taxoffice clock DISK TIME|now [stop]   set a clock; with "stop" it stands there
  taxoffice unplug DISK
  taxoffice plug DISK [SERIAL [VALUES]]  another serial number swaps the disk; an unknown one makes a new disk
  taxoffice forget CODE NUMBER           delete the detail of an invoice
  taxoffice fail OPERATION STATUS [--after] [--skip N] [--times N] [--code CODE] [--reply TEXT]
                                         make coming calls answer this status instead of their effect, or after it;
                                         the status "kill" ends the calling process
  taxoffice heal                         forget all failures that haven't come yet

DISK is "tax" or "transfer"; a TIME is "2006-10-20 14:05:09", a DATE "2006-10-20".
VALUES: --serial --transfer-serial --code --first --count --purchaser --purchased --declared --sub-user
  --deadline --single-limit --positive-limit --negative-limit --detail-flag --key --period-start --period-end --type
  --functions --check-used --tax-kind --negative-days --issuing-kind --unit-id --unit-name --unit-code --in-service
  --office-code --office-name --remark
)";

// A complaint meant for the person at the command line; main prints its text and exits with 1.
struct Trouble : std::runtime_error {
    using std::runtime_error::runtime_error;
};

using Values = std::map<std::string, std::string>;

// The command line split in two: words in their order, the command first, and options by name
// without the dashes.
struct Arguments {
    std::vector<std::string> words;
    Values values;

    bool has(const std::string &name) const { return values.count(name) != 0; }
    std::string value(const std::string &name, const std::string &otherwise) const
    {
        const auto found = values.find(name);
        return found == values.end() ? otherwise : found->second;
    }
};

// Sorts the texts without judging names; that is left to checkNames in the commands. "sell
// 110000610001 1101 50 --direct" gives four words and the value "direct".
Arguments readArguments(int count, char **texts)
{
    Arguments arguments;
    for (int index = 1; index < count; ++index) {
        const std::string text = texts[index];
        // A single dash doesn't make an option, so a status such as -3 stays a word.
        if (!text.starts_with("--")) {
            arguments.words.push_back(text);
        } else if (text == "--direct" || text == "--after") {
            // These two take no value; being there is all that has() asks for.
            arguments.values[text.substr(2)] = "";
        } else {
            // The next text is taken as the value whatever it begins with. If an option comes
            // twice, the last value holds.
            if (++index == count)
                throw Trouble(text + " needs a value");
            arguments.values[text.substr(2)] = texts[index];
        }
    }
    return arguments;
}

// Used both ways: names go from UTF-8 to GBK for the disks and back for the terminal. One
// character that can't be converted refuses the whole text.
std::string convert(const std::string &text, const char *from, const char *to)
{
    const iconv_t converter = iconv_open(to, from);
    // A Chinese character has two bytes in GBK and three in UTF-8, so twice the size is enough in
    // either direction.
    std::string result(text.size() * 2 + 1, '\0');
    char *source = const_cast<char *>(text.data()), *target = result.data();
    size_t sourceLeft = text.size(), targetLeft = result.size();
    const bool done = iconv(converter, &source, &sourceLeft, &target, &targetLeft) != size_t(-1);
    iconv_close(converter);
    if (!done)
        throw Trouble("the text has characters that the disks can't hold: " + text);
    // iconv lowers targetLeft by what it writes, so the difference is the length of the result.
    result.resize(result.size() - targetLeft);
    return result;
}

// The disks hold names as hex digits of their GBK bytes, filled up with blanks. Digits that can't
// be read show as an empty name.
std::string nameText(std::string_view hexDigits)
{
    return convert(withoutBlanks(readHexText(hexDigits).value_or("")), "GBK", "UTF-8");
}

// Lets times and dates be typed with or without separators: "2006-10-20 14:05:09" becomes
// "20061020140509".
std::string digitsOf(std::string text)
{
    std::erase_if(text, [](char character) { return character < '0' || character > '9'; });
    return text;
}

Time timeOf(const std::string &text)
{
    const auto time = readTime(digitsOf(text));
    if (!time)
        throw Trouble("no valid time: " + text);
    return *time;
}

std::string dateOf(const std::string &text)
{
    const auto date = readDate(digitsOf(text));
    if (!date)
        throw Trouble("no valid date: " + text);
    return dateText(*date);
}

// At most 15 digits are taken, which keeps the number far inside 64 bits. Signs are refused, so
// planFailure takes the minus off first.
int64_t numberOf(const std::string &text)
{
    if (!isDecimal(text) || text.size() > 15)
        throw Trouble("no whole number: " + text);
    return std::stoll(text);
}

/// An amount in hundredths.
int64_t amountOf(std::string text)
{
    // Works on the digits, so no rounding comes in: "1,234.5" loses its comma, "5" is filled up to
    // "50", and "123450" is read as a whole number.
    std::erase(text, ',');
    // Without a point the whole text is the integer part and the places become "00"; the limits
    // keep both cuts inside the text.
    const size_t point = std::min(text.find('.'), text.size());
    std::string places = text.substr(std::min(point + 1, text.size()));
    // A third decimal is refused instead of being rounded.
    if (places.size() > 2)
        throw Trouble("no amount: " + text);
    places.resize(2, '0');
    return numberOf(text.substr(0, point) + places);
}

std::string serialOf(const std::string &text)
{
    if (text.size() != 12 || !isDecimal(text))
        throw Trouble("a serial number has exactly 12 digits: " + text);
    return text;
}

/// Invoices name their taxpayers in capitals.
std::string capitals(std::string text)
{
    // toupper is defined for values of unsigned char, and a plain char may be negative, hence the
    // parameter's type.
    std::ranges::transform(text, text.begin(), [](unsigned char character) { return char(std::toupper(character)); });
    return text;
}

// How a value from the command line is written into its field; encode has a case for each.
enum class Form { date, time, amount, number, plain, id, name, office };

// The order is that of the columns that setValues reads, and blockCount, being last, is the number
// of blocks.
enum BlockKind { monitoringBlock, basicBlock, generalBlock, blockCount };

struct Place {
    const char *option;
    BlockKind block;
    Field field;
    Form form;
};

// setValues writes whatever has a row here. A new row needs an entry in sampleValues too, because
// the names that may be given are taken from there.
constexpr Place places[] = {
    {"deadline", monitoringBlock, monitoring::deadline, Form::date},
    {"single-limit", monitoringBlock, monitoring::singleLimit, Form::amount},
    {"positive-limit", monitoringBlock, monitoring::positiveLimit, Form::amount},
    {"negative-limit", monitoringBlock, monitoring::negativeLimit, Form::amount},
    {"detail-flag", monitoringBlock, monitoring::detailFlag, Form::plain},
    {"key", monitoringBlock, monitoring::keyFlag, Form::plain},
    {"period-start", monitoringBlock, monitoring::periodStart, Form::date},
    {"period-end", monitoringBlock, monitoring::periodEnd, Form::date},
    {"type", monitoringBlock, monitoring::invoiceType, Form::number},
    {"functions", monitoringBlock, monitoring::functions, Form::number},
    {"check-used", monitoringBlock, monitoring::checkUsed, Form::number},
    {"tax-kind", monitoringBlock, monitoring::taxKind, Form::number},
    {"negative-days", monitoringBlock, monitoring::negativeDays, Form::number},
    {"issuing-kind", monitoringBlock, monitoring::issuingKind, Form::number},
    {"serial", basicBlock, basic::serial, Form::plain},
    {"unit-id", basicBlock, basic::unit, Form::id},
    {"in-service", basicBlock, basic::inService, Form::time},
    {"office-code", generalBlock, general::taxOffice, Form::office},
    {"office-name", generalBlock, general::taxOfficeName, Form::name},
    {"unit-name", generalBlock, general::unitName, Form::name},
    {"unit-code", generalBlock, general::unitCode, Form::plain},
    {"remark", generalBlock, general::remark, Form::name},
};

// Turns what was typed into the exact characters of a field. The result has the field's width, or
// the value is refused with the name of its option, so put never moves the neighbours.
std::string encode(const Place &place, const std::string &value)
{
    const size_t width = place.field.width;
    std::string text;
    switch (place.form) {
    case Form::date:
        return dateOf(value);
    case Form::time:
        return timeText(timeOf(value));
    case Form::amount:
    case Form::number:
        // Written with 16 digits first and then cut to the width: 10000.00 is 1000000 hundredths,
        // "00000000000F4240", and a field of 12 gets "0000000F4240".
        text = hexNumber(uint64_t(place.form == Form::amount ? amountOf(value) : numberOf(value)), 16);
        // A digit other than zero in the part to be cut off means the value doesn't fit. For 0
        // nothing is found, and npos is never below the limit.
        if (text.find_first_not_of('0') < text.size() - width)
            throw Trouble(std::string("--") + place.option + " is too large");
        return text.substr(text.size() - width);
    case Form::plain:
    case Form::id:
        text = place.form == Form::id ? capitals(value) : value;
        // A short value is filled with blanks; a long one is left as it is and refused by the
        // length check at the end.
        if (text.size() < width)
            text.resize(width, ' ');
        break;
    case Form::name:
        // A name that is too long becomes the empty text here, which the length check refuses.
        text = hexText(convert(value, "UTF-8", "GBK"), width).value_or("");
        break;
    case Form::office:
        // The first digit tells how many zeros follow it before the code. In a field of 12, the 7
        // digits "1110101" become "400001110101". The last condition keeps that count to one
        // digit; other values leave the text empty and are refused below.
        if (isDecimal(value) && value.size() < width && value.size() + 10 >= width)
            text = std::to_string(width - 1 - value.size()) + std::string(width - 1 - value.size(), '0') + value;
        break;
    }
    if (text.size() != width)
        throw Trouble(std::string("--") + place.option + " has the wrong length");
    return text;
}

// Just the names in known matter, not their values. Without this a misspelt option would have no
// effect and no message.
void checkNames(const Values &values, const Values &known)
{
    for (const auto &[name, value] : values) {
        if (!known.count(name))
            throw Trouble("--" + name + " isn't known here");
    }
}

/// A disk that a small carrier gets at the beginning of a month.
Values sampleValues(Time time)
{
    // Everything is dated from the given time. On 2006-10-20 the last declaration is 2006-09-30,
    // the period runs from 2006-10-01 to 2006-10-31 and the deadline is 2006-12-31.
    const Date today = std::chrono::floor<std::chrono::days>(time);
    const Date lastMonthsEnd = lastDayOfMonth(today, -1);
    const std::string first = dateText(lastMonthsEnd + std::chrono::days(1));
    // The values are written as a user would type them, because they go through the same encode
    // and segmentOf as given ones. The keys are also the list of names that checkNames accepts for
    // new disks.
    return {{"serial", "661100000001"},
            {"transfer-serial", "661200000001"},
            {"deadline", dateText(lastDayOfMonth(today, 2))},
            {"single-limit", "10000.00"},
            {"positive-limit", "1000000.00"},
            {"negative-limit", "1000000.00"},
            {"detail-flag", "1"},
            {"key", "A"},
            {"period-start", first},
            {"period-end", dateText(lastDayOfMonth(today, 0))},
            {"type", "2"},
            {"functions", "0"},
            {"check-used", "0"},
            {"tax-kind", "0"},
            {"negative-days", "90"},
            {"issuing-kind", "0"},
            {"unit-id", "110101000000001"},
            {"unit-name", "示例运输公司"},
            {"unit-code", "1101010000000016"},
            {"in-service", first + "080000"},
            {"office-code", "11101010000"},
            {"office-name", "示例税务局"},
            {"remark", ""},
            {"sub-user", "110101000000011"},
            {"declared", dateText(lastMonthsEnd)},
            {"code", "110000610001"},
            {"first", "00001001"},
            {"count", "100"},
            {"purchaser", "采购员甲"},
            {"purchased", first}};
}

// All five values have to be there, since at() throws for a missing one; sell and makeTaxDisk fill
// in defaults before.
Segment segmentOf(const Values &values)
{
    // The purchaser's field has 40 hex digits, so the name may have 20 bytes in GBK, which is ten
    // Chinese characters.
    const Segment segment{dateOf(values.at("purchased")),
                          hexText(convert(values.at("purchaser"), "UTF-8", "GBK"), 40).value_or(""), values.at("code"),
                          numberOf(values.at("first")), numberOf(values.at("count"))};
    // The text is filled up to 40 digits if it fits, so empty can only mean that it didn't.
    if (segment.purchaser.empty())
        throw Trouble("the purchaser's name is too long");
    if (segment.code.size() != 12 || !isDecimal(segment.code))
        throw Trouble("an invoice code has exactly 12 digits");
    // The count is stored as 4 hex digits, hence 0xFFFF. The last number is first + count - 1:
    // 99999900 with 100 forms ends at 99999999 and is just allowed.
    if (segment.count < 1 || segment.count > 0xFFFF || segment.first + segment.count > 100'000'000)
        throw Trouble("a segment has 1 to 65535 forms, with numbers of at most 8 digits");
    return segment;
}

// The length is in bytes; the result has two hex digits for each.
std::string randomText(size_t length)
{
    std::string bytes(length, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char *>(bytes.data()), int(length)) != 1)
        throw Trouble("no random numbers");
    return *hexText(bytes, length * 2);
}

// Seven random bytes stay below 2 to the power of 56, so they fit a signed 64-bit number. The
// zeros in front make sure there are enough digits: 42 with a count of 8 gives "00000042".
std::string randomDigits(size_t count)
{
    const std::string digits = std::string(count, '0') + std::to_string(*readHexNumber(randomText(7)));
    return digits.substr(digits.size() - count);
}

// Adds the bare row of a disk, without blocks or segments, and returns its id. The row keeps a
// salted digest of the PIN, not the PIN, so the line printed here is where the user learns it.
int64_t makeDisk(Database &database, DiskKind kind, const std::string &serial)
{
    const std::string salt = randomText(16);
    const std::string pin = randomDigits(8);
    database.change("INSERT INTO disk (kind, serial, pin_salt, pin_digest, pin_tries) VALUES (?, ?, ?, ?, ?)",
                    int64_t(kind), serialOf(serial), salt, pinDigest(salt, pin), int64_t(pinTries));
    std::cout << (kind == taxDisk ? "tax-control disk " : "transfer disk ") << serial << ", PIN " << pin << '\n';

    Rows row = database.select("SELECT id FROM disk WHERE kind = ? AND serial = ?", int64_t(kind), serial);
    row.next();
    return row.number(0);
}

// Reads the three blocks, replaces the fields that are named in values and writes the blocks back,
// so whatever isn't named keeps its content.
void setValues(Database &database, int64_t disk, const Values &values)
{
    std::string blocks[blockCount];
    {
        Rows row = database.select("SELECT monitoring, basic, general FROM disk WHERE id = ?", disk);
        row.next();
        // The index serves both as column and as BlockKind, so the SELECT has to keep the order of
        // that enum.
        for (int block = 0; block < blockCount; ++block)
            blocks[block] = row.text(block);
    }
    // Goes through the places and not through the values, so names without a field, such as "code"
    // or "count", are passed over here.
    for (const Place &place : places) {
        if (const auto value = values.find(place.option); value != values.end())
            place.field.put(blocks[place.block], encode(place, value->second));
    }
    database.change("UPDATE disk SET monitoring = ?, basic = ?, general = ? WHERE id = ?", blocks[monitoringBlock],
                    blocks[basicBlock], blocks[generalBlock], disk);
    // signed is reset together with declared, because isDeclared goes by the later of the two and
    // an old signature could outweigh the new date.
    if (const auto value = values.find("declared"); value != values.end())
        database.change("UPDATE disk SET declared = ?, signed = '' WHERE id = ?", dateOf(value->second), disk);
    if (const auto value = values.find("sub-user"); value != values.end())
        database.change("UPDATE disk SET sub_user = ? WHERE id = ?", value->second, disk);
}

// Needs a complete set of values, as sampleValues gives it. The row comes first, because the
// blocks and the segment are attached to its id.
int64_t makeTaxDisk(Database &database, const Values &values)
{
    const int64_t disk = makeDisk(database, taxDisk, values.at("serial"));
    // The blocks get their full length before setValues puts fields into them. Zeros fill the
    // monitoring data, so a hex number there that no option sets reads as 0; the other two are
    // filled with blanks.
    database.change("UPDATE disk SET monitoring = ?, basic = ?, general = ? WHERE id = ?",
                    "000100" + std::string(monitoring::length - 6, '0'),
                    "000200" + std::string(basic::length - 6, ' '), "000300" + std::string(general::length - 6, ' '),
                    disk);
    setValues(database, disk, values);
    addSegment(database, disk, segmentOf(values));
    return disk;
}

// A value in clock_stopped marks a standing clock, and NULL a running one; tellStatus tells them
// apart in the same way.
void stopClock(Database &database, int64_t disk, Time time)
{
    database.change("UPDATE disk SET clock_stopped = ? WHERE id = ?", int64_t(time.time_since_epoch().count()), disk);
}

void makeDisks(const Arguments &arguments)
{
    const bool standing = arguments.has("at");
    const Time time = standing ? timeOf(arguments.value("at", "")) : timeOfComputer();
    Values values = sampleValues(time);
    // They may stand in for lost disks, whose numbers are on paper and in backups.
    if (!standing)
        values["code"] = "11" + randomDigits(10);
    // "at" is an instruction and not a value of the disks, so it is taken out before the names are
    // checked.
    Values given = arguments.values;
    given.erase("at");
    // Must come before merge, which moves entries out of values and would leave few known names.
    checkNames(given, values);
    // merge adds just the names that given doesn't have, so what the user typed wins over the
    // samples.
    given.merge(values);

    const std::string path = diskFile();
    std::filesystem::create_directories(diskFolder());
    // Gives a clear message early. It isn't what protects existing disks, since another run may
    // finish in between; link decides that below.
    if (std::filesystem::exists(path))
        throw Trouble("there are disks already: " + path);
    // Linked into place when complete: the disks are there whole or not at all, and none are ever replaced.
    const std::string draft = path + "." + std::to_string(getpid());
    createDisks(draft);
    // The database is closed when this block is left, before the handler removes the draft or link
    // gives the file its final name.
    try {
        Database database(draft);
        Transaction transaction(database, true);
        const int64_t tax = makeTaxDisk(database, given);
        const int64_t transfer = makeDisk(database, transferDisk, given.at("transfer-serial"));
        database.change("INSERT INTO port VALUES (0, ?, 1, 1), (1, ?, 1, 1)", tax, transfer);
        std::string registration;
        {
            // The new transfer disk starts out holding both registration blocks of the tax-control
            // disk, so there is something for ReadLoginInfo to reply from the beginning.
            Rows row = database.select("SELECT basic || general FROM disk WHERE id = ?", tax);
            row.next();
            registration = row.text(0);
        }
        waiting::write(database, transfer, waiting::registration, taxDiskAddress(database, tax), registration);
        if (standing) {
            stopClock(database, tax, time);
            stopClock(database, transfer, time);
        }
        transaction.commit();
    } catch (...) {
        std::filesystem::remove(draft);
        throw;
    }
    // link fails if the name exists already, whereas a rename would replace the file.
    const int linked = link(draft.c_str(), path.c_str());
    // Kept at once, because removing the draft may change errno.
    const int error = errno;
    // After a successful link this removes just the second name; the file stays under its path.
    std::filesystem::remove(draft);
    if (linked != 0)
        throw std::system_error(error, std::generic_category(), path);
    std::cout << "first form " << given.at("code") << ' ' << given.at("first") << '\n';
}

// Copies both the offset and the standing time, so a swapped disk goes on with the clock of the
// one before, running or not.
void copyClock(Database &database, int64_t from, int64_t to)
{
    database.change("UPDATE disk SET (clock_ahead, clock_stopped) = "
                    "(SELECT clock_ahead, clock_stopped FROM disk WHERE id = ?) WHERE id = ?",
                    from, to);
}

DiskKind kindOf(const Arguments &arguments)
{
    const std::string name = arguments.words.size() > 1 ? arguments.words[1] : "";
    if (name != "tax" && name != "transfer")
        throw Trouble("name the disk: tax or transfer");
    return name == "tax" ? taxDisk : transferDisk;
}

// Puts a new segment on the list that waits on the transfer disk, or with --direct on the
// tax-control disk itself. The numbers must be free in both places.
void sell(Database &database, const Arguments &arguments)
{
    if (arguments.words.size() != 4)
        throw Trouble("name code, first number and count");
    checkNames(arguments.values, {{"purchaser", ""}, {"purchased", ""}, {"direct", ""}});
    const int64_t tax = readPort(database, taxDisk).disk;
    // The default purchase date is the day on the disk's clock, which a test may have set far from
    // the computer's.
    const std::string today = timeText(readClock(database, tax)).substr(0, 8);
    const Segment segment = segmentOf({{"code", arguments.words[1]},
                                       {"first", arguments.words[2]},
                                       {"count", arguments.words[3]},
                                       {"purchaser", arguments.value("purchaser", "采购员甲")},
                                       {"purchased", arguments.value("purchased", today)}});
    const int64_t transfer = readPort(database, transferDisk).disk;
    const Address address = taxDiskAddress(database, tax);
    const auto text = waiting::read(database, transfer, waiting::purchase, address);
    std::vector<Segment> segments = text ? readPurchase(*text).value() : std::vector<Segment>();

    // What has arrived on the tax-control disk needs no second way there.
    std::erase_if(segments, [&](const Segment &sold) { return findSegment(database, tax, sold) == Holding::same; });
    // Two ranges overlap if each begins before the other ends. A sold segment of 100 forms from
    // 1001 ends at 1100, so a new one from 1100 collides and one from 1101 doesn't.
    const bool sold = std::any_of(segments.begin(), segments.end(), [&](const Segment &other) {
        return other.code == segment.code && other.first < segment.first + segment.count
               && segment.first < other.first + other.count;
    });
    // Anything but none refuses the sale, so a segment identical to one on the tax-control disk
    // isn't sold twice either.
    if (sold || findSegment(database, tax, segment) != Holding::none)
        throw Trouble("some of these numbers are sold already");
    if (arguments.has("direct")) {
        addSegment(database, tax, segment);
        return;
    }
    if (segments.size() == mostSegments)
        throw Trouble("no more segments fit on the transfer disk");
    segments.push_back(segment);
    // The text holds the whole list, the segments still waiting and the new one at its end.
    waiting::write(database, transfer, waiting::purchase, address, purchaseText(segments));
}

void changeValues(Database &database, const Arguments &arguments)
{
    // The sample serves for its names alone. Those taken out belong to a disk's identity or to a
    // segment and can't be changed on an existing disk.
    Values known = sampleValues(timeOfComputer());
    for (const char *fixed : {"serial", "transfer-serial", "code", "first", "count", "purchaser", "purchased"})
        known.erase(fixed);
    checkNames(arguments.values, known);
    setValues(database, readPort(database, taxDisk).disk, arguments.values);
}

void setClockOf(Database &database, const Arguments &arguments)
{
    const int64_t disk = readPort(database, kindOf(arguments)).disk;
    const size_t count = arguments.words.size();
    const bool stop = count == 4 && arguments.words[3] == "stop";
    if (count != 3 && !stop)
        throw Trouble("name a time, or now, and perhaps stop");
    const Time time = arguments.words[2] == "now" ? timeOfComputer() : timeOf(arguments.words[2]);
    // Cleared whether or not "stop" is given, so a plain time sets a standing clock going again.
    database.change("UPDATE disk SET clock_stopped = NULL WHERE id = ?", disk);
    setClock(database, disk, time);
    if (stop)
        stopClock(database, disk, time);
}

// Without a serial number the same disk comes back. A known one brings that disk with everything
// on it, and an unknown one makes a new disk, which takes over the clock of the one before.
void plug(Database &database, const Arguments &arguments)
{
    const DiskKind kind = kindOf(arguments);
    const int64_t before = readPort(database, kind).disk;
    int64_t disk = before;
    if (arguments.words.size() > 2) {
        const std::string serial = arguments.words[2];
        std::optional<int64_t> known;
        {
            Rows row = database.select("SELECT id FROM disk WHERE kind = ? AND serial = ?", int64_t(kind), serial);
            if (row.next())
                known = row.number(0);
        }
        if (known) {
            disk = *known;
        } else if (kind == transferDisk) {
            disk = makeDisk(database, kind, serial);
            copyClock(database, before, disk);
        } else {
            Values values = arguments.values;
            // Dated by the clock of the disk that is replaced, so a new disk fits the time of a
            // running test and not that of the computer.
            Values sample = sampleValues(readClock(database, disk));
            checkNames(values, sample);
            // The serial number from the words is set before the merge, so it wins over both the
            // sample's and a --serial option.
            values["serial"] = serial;
            values.merge(sample);
            disk = makeTaxDisk(database, values);
            copyClock(database, before, disk);
        }
    }
    // plugging grows with each plug and unplug, so a disk that was out for a moment can be told
    // from one that stayed in.
    database.change("UPDATE port SET disk = ?, plugged = 1, plugging = plugging + 1 WHERE kind = ?", disk,
                    int64_t(kind));
}

void unplug(Database &database, const Arguments &arguments)
{
    database.change("UPDATE port SET plugged = 0, plugging = plugging + 1 WHERE kind = ?", int64_t(kindOf(arguments)));
}

void forget(Database &database, const Arguments &arguments)
{
    if (arguments.words.size() != 3)
        throw Trouble("name code and number");
    const int64_t disk = readPort(database, taxDisk).disk;
    const int64_t number = numberOf(arguments.words[2]);
    {
        // An update that finds no row isn't an error for the database, so a wrong number has to be
        // caught here.
        Rows row = database.select("SELECT 1 FROM invoice WHERE disk = ? AND code = ? AND number = ?", disk,
                                   arguments.words[1], number);
        if (!row.next())
            throw Trouble("the disk has no such invoice");
    }
    // The row stays and just the body goes: formStatus then answers "12", and the functions that
    // read records pass over it.
    database.change("UPDATE invoice SET body = NULL WHERE disk = ? AND code = ? AND number = ?", disk,
                    arguments.words[1], number);
}

// operate is given __func__, so these must be spelt exactly like the functions for a planned
// failure to meet its call.
constexpr std::string_view operations[] = {
    "OpenDisk", "CloseDisk", "GetCurStatus", "GetClock", "ReadManageData", "GetExeResult", "CheckPIN", "ModifyPIN",
    "QuerySpace", "UpdateLoginInfo", "SelectTaxApp", "QueryCurTaxApp", "MakeoutInvo", "BlankoutInvo", "RecordInvo",
    "QueryInvoSection", "QueryLastInvoDetail", "ReadInvoDetail", "GetSignature", "SendCtlData", "GetInvoStatus",
    "QueryInvoUsed", "QueryCurSum", "QuerySubUser", "QueryAllInvoType", "QueryCurInvoType", "SelectInvoType",
    "QueryCurInvoTemp", "ReadLastDeclareDate", "SetRTCTime", "ReadRTCInvoice", "WriteRTCInvoice", "WriteDeclareData",
    "ReadBuyInvoInfo", "ReadCtlData", "ReadLoginInfo", "WriteCheckInvoDetail", "GetRTCTime", "ReadRTCDeclareData"};

// A misspelt name would be stored and never come true, so it is refused with the list of those
// that exist.
void checkOperation(const std::string &name)
{
    if (std::ranges::count(operations, name) > 0)
        return;
    std::string known;
    for (const std::string_view operation : operations)
        known += ' ' + std::string(operation);
    throw Trouble("the disks have no operation " + name + ", only" + known);
}

// Stores a failure for later calls. Unless told otherwise, it skips no call and comes once.
void planFailure(Database &database, const Arguments &arguments)
{
    if (arguments.words.size() != 3)
        throw Trouble("name operation and status");
    checkOperation(arguments.words[1]);
    checkNames(arguments.values, {{"after", ""}, {"skip", ""}, {"times", ""}, {"code", ""}, {"reply", ""}});
    const bool kill = arguments.words[2] == "kill";
    const bool negative = arguments.words[2].starts_with('-');
    // The flag doubles as the position behind the minus: for "-3" it is 1, "3" is read and
    // multiplied by -1. "kill" has no number and is stored with status 0.
    const int64_t status = kill ? 0 : numberOf(arguments.words[2].substr(negative)) * (negative ? -1 : 1);
    // The reply is NULL without --reply, which keeps "no reply given" apart from an empty one.
    database.change("INSERT INTO fault (operation, skip, times, after, kill, status, code, reply) "
                    "VALUES (?, ?, ?, ?, ?, ?, ?, iif(?, ?, NULL))",
                    arguments.words[1], numberOf(arguments.value("skip", "0")),
                    numberOf(arguments.value("times", "1")), int64_t(arguments.has("after")), int64_t(kill), status,
                    arguments.value("code", "040000"), int64_t(arguments.has("reply")),
                    convert(arguments.value("reply", ""), "UTF-8", "GBK"));
}

// Inserts from right to left, so the first dash doesn't move the place of the second: 20061020,
// 200610-20, 2006-10-20. It needs at least 6 characters, or insert throws.
std::string readableDate(std::string_view digits)
{
    return std::string(digits).insert(6, "-").insert(4, "-");
}

std::string readableTime(Time time)
{
    // 14 digits, again changed from the right so that the positions still to come stay valid.
    std::string text = timeText(time);
    return text.insert(12, ":").insert(10, ":").insert(8, " ").insert(6, "-").insert(4, "-");
}

// Filled up to three digits, so there is one before the point: 5 becomes "005" and then "0.05".
std::string readableAmount(int64_t hundredths)
{
    std::string digits = std::to_string(hundredths);
    digits.insert(0, digits.size() < 3 ? 3 - digits.size() : 0, '0');
    return digits.insert(digits.size() - 2, ".");
}

// Leaves the line open, since tellTaxDisk adds the forms left and tellTransferDisk just ends it.
void tellSegment(const Segment &segment)
{
    std::cout << "segment " << segment.code << " from " << segment.text().substr(60, 8) << ", " << segment.count
              << " forms, bought " << readableDate(segment.purchased) << " by " << nameText(segment.purchaser);
}

void tellTaxDisk(Database &database, int64_t disk)
{
    {
        Rows row = database.select(
            "SELECT monitoring, basic, general, declared, positive_sum, negative_sum FROM disk WHERE id = ?", disk);
        row.next();
        // These are views into the row, so everything that uses them stays inside this block.
        const std::string_view limits = row.text(0), registration = row.text(1), names = row.text(2);
        const auto amount = [&](Field field) { return readableAmount(readHexNumber(field.of(limits)).value_or(0)); };
        std::cout << "  unit " << withoutBlanks(basic::unit.of(registration)) << ' '
                  << nameText(general::unitName.of(names)) << "\n  tax office "
                  << taxOfficeCode(general::taxOffice.of(names)) << ' ' << nameText(general::taxOfficeName.of(names))
                  << "\n  deadline " << readableDate(monitoring::deadline.of(limits)) << ", limits "
                  << amount(monitoring::singleLimit) << " for one invoice, " << amount(monitoring::positiveLimit)
                  << " positive, " << amount(monitoring::negativeLimit) << " negative\n  issued "
                  << readableAmount(row.number(4)) << " positive, " << readableAmount(row.number(5))
                  << " negative\n  period " << readableDate(monitoring::periodStart.of(limits)) << " to "
                  << readableDate(monitoring::periodEnd.of(limits)) << ", last declaration "
                  << readableDate(row.text(3)) << '\n';
    }
    // Shows used-up segments too, with 0 left, unlike QueryInvoSection.
    Rows segments = database.select(
        "SELECT purchased, purchaser, code, first, count, used FROM segment WHERE disk = ? ORDER BY id", disk);
    while (segments.next()) {
        std::cout << "  ";
        tellSegment({std::string(segments.text(0)), std::string(segments.text(1)), std::string(segments.text(2)),
                     segments.number(3), segments.number(4)});
        std::cout << ", " << segments.number(4) - segments.number(5) << " left\n";
    }
    Rows invoices = database.select(
        "SELECT status, count(*) FROM invoice WHERE disk = ? GROUP BY status ORDER BY status", disk);
    while (invoices.next())
        std::cout << "  invoices with status " << invoices.text(0) << ": " << invoices.number(1) << '\n';
}

void tellTransferDisk(Database &database, int64_t disk)
{
    Rows texts = database.select("SELECT kind, serial, text FROM waiting WHERE disk = ? ORDER BY kind, serial", disk);
    while (texts.next()) {
        std::cout << "  " << texts.text(0) << " for " << texts.text(1) << '\n';
        // Just the purchase text is taken apart; of the others the kind and the serial number they
        // wait for are enough.
        if (texts.text(0) != waiting::purchase)
            continue;
        const std::vector<Segment> segments = readPurchase(texts.text(2)).value();
        for (const Segment &segment : segments) {
            std::cout << "    ";
            tellSegment(segment);
            std::cout << '\n';
        }
    }
    // Blocks are numbered, so the lowest and the highest number sum up each kind and serial number
    // in one line.
    Rows blocks = database.select("SELECT kind, serial, min(number), max(number) FROM block WHERE disk = ? "
                                  "GROUP BY kind, serial ORDER BY kind, serial",
                                  disk);
    while (blocks.next())
        std::cout << "  " << blocks.text(0) << " of " << blocks.text(1) << ": blocks " << blocks.number(2) << " to "
                  << blocks.number(3) << '\n';
}

void tellStatus(Database &database)
{
    for (const DiskKind kind : {taxDisk, transferDisk}) {
        const Port port = readPort(database, kind);
        {
            Rows row = database.select("SELECT serial, clock_stopped IS NOT NULL FROM disk WHERE id = ?", port.disk);
            row.next();
            std::cout << (kind == taxDisk ? "tax-control disk " : "transfer disk ") << row.text(0)
                      << (port.plugged ? "" : ", unplugged") << ", clock "
                      << readableTime(readClock(database, port.disk)) << (row.number(1) ? ", stopped" : "") << '\n';
        }
        kind == taxDisk ? tellTaxDisk(database, port.disk) : tellTransferDisk(database, port.disk);
    }
    // Lists the failures that are still planned, in the order they were entered; for "kill" the
    // stored status 0 would mean nothing and isn't shown.
    Rows faults = database.select("SELECT operation, kill, status, times, after, skip FROM fault ORDER BY id");
    while (faults.next())
        std::cout << "coming: " << faults.text(0) << " answers " << (faults.number(1) ? "kill" : faults.text(2)) << ' '
                  << faults.number(3) << " times " << (faults.number(4) ? "after" : "instead of")
                  << " its effect, after " << faults.number(5) << " calls\n";
}

int run(const Arguments &arguments)
{
    const std::string command = arguments.words.empty() ? "" : arguments.words[0];
    // Handled apart from the others, because it makes the file that they need to be there.
    if (command == "new") {
        makeDisks(arguments);
        return 0;
    }
    static const std::map<std::string, void (*)(Database &, const Arguments &)> commands = {
        {"sell", sell},
        {"status", [](Database &database, const Arguments &) { tellStatus(database); }},
        {"set", changeValues},
        {"clock", setClockOf},
        {"unplug", unplug},
        {"plug", plug},
        {"forget", forget},
        {"fail", planFailure},
        {"heal", [](Database &database, const Arguments &) { database.change("DELETE FROM fault"); }}};
    const auto found = commands.find(command);
    if (found == commands.end()) {
        std::cerr << usage;
        return 2;
    }
    // Asked before the database is opened, so that a missing file gives a message that says what
    // is wrong.
    if (!std::filesystem::exists(diskFile()))
        throw Trouble("there are no disks yet: " + diskFile());
    Database database(diskFile());
    upgradeDisks(database);
    // All commands but status ask for a transaction that may write. commit is reached only if the
    // command returns, since a Trouble leaves run before it.
    Transaction transaction(database, command != "status");
    found->second(database, arguments);
    transaction.commit();
    return 0;
}

}

int main(int count, char **texts)
{
    // Comes first, because it holds for files and folders made from then on: they are open to
    // their owner alone.
    umask(077);
    // Exit status 0 means done, 1 a problem told on the error output, and 2, from run, that the
    // usage was shown.
    try {
        return run(readArguments(count, texts));
    } catch (const std::exception &problem) {
        std::cerr << "taxoffice: " << problem.what() << '\n';
        return 1;
    }
}
