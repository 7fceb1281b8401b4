#include "disks.h"

#include <openssl/evp.h>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <system_error>

namespace {

constexpr char schema[] = R"(
CREATE TABLE disk (
    id INTEGER PRIMARY KEY,
    kind INTEGER NOT NULL,
    serial TEXT NOT NULL,
    pin_salt TEXT NOT NULL,
    pin_digest TEXT NOT NULL,
    pin_tries INTEGER NOT NULL,
    clock_ahead INTEGER NOT NULL DEFAULT 0,  -- seconds before the computer's clock
    clock_stopped INTEGER,                   -- the time at which it stands
    monitoring TEXT NOT NULL DEFAULT '',
    basic TEXT NOT NULL DEFAULT '',
    general TEXT NOT NULL DEFAULT '',
    declared TEXT NOT NULL DEFAULT '',       -- last day of the period declared last
    signed TEXT NOT NULL DEFAULT '',         -- last day of the period signed last
    sub_user TEXT NOT NULL DEFAULT '',
    positive_sum INTEGER NOT NULL DEFAULT 0,
    negative_sum INTEGER NOT NULL DEFAULT 0,
    sums_after INTEGER NOT NULL DEFAULT 0,   -- sequence of the last invoice that no longer counts
    sequence INTEGER NOT NULL DEFAULT 0,
    recorded TEXT NOT NULL DEFAULT '',       -- purchase information taken last
    receipt TEXT NOT NULL DEFAULT '',        -- declaration receipt taken last
    UNIQUE (kind, serial)
);
CREATE TABLE port (
    kind INTEGER PRIMARY KEY,
    disk INTEGER NOT NULL REFERENCES disk,
    plugged INTEGER NOT NULL,
    plugging INTEGER NOT NULL
);
CREATE TABLE segment (
    id INTEGER PRIMARY KEY,
    disk INTEGER NOT NULL REFERENCES disk,
    purchased TEXT NOT NULL,
    purchaser TEXT NOT NULL,
    code TEXT NOT NULL,
    first INTEGER NOT NULL,
    count INTEGER NOT NULL,
    used INTEGER NOT NULL DEFAULT 0
);
CREATE TABLE invoice (
    id INTEGER PRIMARY KEY,
    disk INTEGER NOT NULL REFERENCES disk,
    code TEXT NOT NULL,
    number INTEGER NOT NULL,
    date INTEGER NOT NULL,                   -- YYYYMMDD
    sequence INTEGER NOT NULL,
    status TEXT NOT NULL,
    total INTEGER NOT NULL,
    body TEXT,                               -- null once the detail was deleted
    void TEXT NOT NULL DEFAULT '',           -- the text that voided it
    UNIQUE (disk, code, number)
);
CREATE INDEX invoice_date ON invoice (disk, date, sequence);
CREATE TABLE waiting (
    disk INTEGER NOT NULL REFERENCES disk,
    kind TEXT NOT NULL,
    serial TEXT NOT NULL,
    type TEXT NOT NULL,
    text TEXT NOT NULL,
    PRIMARY KEY (disk, kind, serial, type)
);
CREATE TABLE block (
    disk INTEGER NOT NULL REFERENCES disk,
    kind TEXT NOT NULL,                      -- declaration, check
    serial TEXT NOT NULL,
    type TEXT NOT NULL,
    number INTEGER NOT NULL,
    text TEXT NOT NULL,
    PRIMARY KEY (disk, kind, serial, type, number)
);
CREATE TABLE fault (
    id INTEGER PRIMARY KEY,
    operation TEXT NOT NULL,
    skip INTEGER NOT NULL,
    times INTEGER NOT NULL,
    after INTEGER NOT NULL,
    kill INTEGER NOT NULL,
    status INTEGER NOT NULL,
    code TEXT NOT NULL,
    reply TEXT
);
)";

std::string environment(const char *name)
{
    const char *value = std::getenv(name);
    return value ? value : "";
}

std::string installationFolder()
{
    if (const std::string home = environment("MOSK_HOME"); !home.empty())
        return home;
    const std::string data = environment("XDG_DATA_HOME");
    return (data.empty() ? environment("HOME") + "/.local/share" : data) + "/mosk";
}

std::string eightDigits(int64_t number)
{
    const std::string digits = std::to_string(number);
    return std::string(8 - std::min<size_t>(8, digits.size()), '0') + digits;
}

}

std::string diskFolder()
{
    const std::string folder = environment("MOSK_DISKS");
    return folder.empty() ? installationFolder() + "/disks" : folder;
}

std::string diskFile()
{
    return diskFolder() + "/disks.db";
}

void createDisks(const std::string &path)
{
    // SQLite gives its journal the rights of the database, so the file begins as its owner's alone.
    const int file = open(path.c_str(), O_CREAT | O_EXCL | O_WRONLY | O_CLOEXEC, 0600);
    if (file < 0)
        throw std::system_error(errno, std::generic_category(), path);
    close(file);
    Database(path).runScript(schema);
}

void upgradeDisks(Database &database)
{
    const auto isOld = [&] {
        return !database.select("SELECT 1 FROM pragma_table_info('disk') WHERE name = 'signed'").next();
    };
    if (!isOld())
        return;
    Transaction transaction(database, true);
    // Another process may have been quicker.
    if (isOld())
        database.runScript("ALTER TABLE disk ADD COLUMN signed TEXT NOT NULL DEFAULT ''");
    transaction.commit();
}

bool monitoring::isValid(std::string_view text)
{
    if (text.size() != length || !readDate(deadline.of(text)) || !readDate(periodStart.of(text))
        || !readDate(periodEnd.of(text)))
        return false;
    for (const Field field : {singleLimit, positiveLimit, negativeLimit, invoiceType, functions, checkUsed, taxKind,
                              negativeDays, issuingKind}) {
        if (!readHexNumber(field.of(text)))
            return false;
    }
    return true;
}

std::string_view taxOfficeCode(std::string_view field)
{
    const bool filled = field[0] >= '0' && field[0] <= '9';
    return field.substr(size_t(filled ? field[0] - '0' : 0) + 1);
}

std::string withoutBlanks(std::string_view text)
{
    const size_t first = text.find_first_not_of(' ');
    if (first == std::string_view::npos)
        return {};
    return std::string(text.substr(first, text.find_last_not_of(' ') - first + 1));
}

Port readPort(Database &database, DiskKind kind)
{
    Rows port = database.select(
        "SELECT disk, plugged, plugging, EXISTS (SELECT 1 FROM fault) FROM port WHERE kind = ?", int64_t(kind));
    if (!port.next())
        return {};
    return {port.number(0), port.number(1) != 0, port.number(2), port.number(3) != 0};
}

Address taxDiskAddress(Database &database, int64_t disk)
{
    Rows row = database.select("SELECT serial, monitoring FROM disk WHERE id = ?", disk);
    row.next();
    return {std::string(row.text(0)), std::string(monitoring::invoiceType.of(row.text(1)))};
}

Time readClock(Database &database, int64_t disk)
{
    Rows row = database.select("SELECT clock_stopped, clock_ahead FROM disk WHERE id = ?", disk);
    row.next();
    if (!row.isNull(0))
        return Time(std::chrono::seconds(row.number(0)));
    return timeOfComputer() + std::chrono::seconds(row.number(1));
}

void setClock(Database &database, int64_t disk, Time time)
{
    database.change("UPDATE disk SET clock_ahead = ?, clock_stopped = iif(clock_stopped IS NULL, NULL, ?) WHERE id = ?",
                    int64_t((time - timeOfComputer()).count()), int64_t(time.time_since_epoch().count()), disk);
}

std::string Segment::text() const
{
    return purchased + purchaser + code + eightDigits(first) + hexNumber(uint64_t(count), 4);
}

std::optional<std::vector<Segment>> readPurchase(std::string_view text)
{
    constexpr size_t entryLength = 72;
    const auto count = text.size() >= 2 ? readHexNumber(text.substr(0, 2)) : std::nullopt;
    if (!count || text.size() != 2 + size_t(*count) * entryLength)
        return {};
    std::vector<Segment> segments;
    for (text.remove_prefix(2); !text.empty(); text.remove_prefix(entryLength)) {
        const std::string_view purchaser = text.substr(8, 40), code = text.substr(48, 12), first = text.substr(60, 8);
        const auto forms = readHexNumber(text.substr(68, 4));
        if (!readDate(text.substr(0, 8)) || !readHexText(purchaser) || !isDecimal(code) || !isDecimal(first) || !forms
            || *forms == 0 || std::stoll(std::string(first)) + *forms > 100'000'000)
            return {};
        segments.push_back({std::string(text.substr(0, 8)), std::string(purchaser), std::string(code),
                            std::stoll(std::string(first)), *forms});
    }
    return segments;
}

std::string purchaseText(const std::vector<Segment> &segments)
{
    std::string text = hexNumber(segments.size(), 2);
    for (const Segment &segment : segments)
        text += segment.text();
    return text;
}

Holding findSegment(Database &database, int64_t disk, const Segment &segment)
{
    Rows held = database.select(
        "SELECT first = ? AND count = ? FROM segment WHERE disk = ? AND code = ? AND first < ? AND first + count > ?",
        segment.first, segment.count, disk, segment.code, segment.first + segment.count, segment.first);
    if (!held.next())
        return Holding::none;
    return held.number(0) ? Holding::same : Holding::overlapping;
}

void addSegment(Database &database, int64_t disk, const Segment &segment)
{
    database.change("INSERT INTO segment (disk, purchased, purchaser, code, first, count) VALUES (?, ?, ?, ?, ?, ?)",
                    disk, segment.purchased, segment.purchaser, segment.code, segment.first, segment.count);
}

std::optional<std::string> waiting::read(Database &database, int64_t disk, std::string_view kind,
                                         const Address &address)
{
    Rows row = database.select("SELECT text FROM waiting WHERE disk = ? AND kind = ? AND serial = ? AND type = ?", disk,
                               kind, address.serial, address.type);
    return row.next() ? std::optional(std::string(row.text(0))) : std::nullopt;
}

void waiting::write(Database &database, int64_t disk, std::string_view kind, const Address &address,
                    std::string_view text)
{
    database.change("INSERT OR REPLACE INTO waiting VALUES (?, ?, ?, ?, ?)", disk, kind, address.serial, address.type,
                    text);
}

std::string pinDigest(std::string_view salt, std::string_view pin)
{
    std::string digest(32, '\0');
    PKCS5_PBKDF2_HMAC(pin.data(), int(pin.size()), reinterpret_cast<const unsigned char *>(salt.data()),
                      int(salt.size()), 10000, EVP_sha256(), int(digest.size()),
                      reinterpret_cast<unsigned char *>(digest.data()));
    return *hexText(digest, digest.size() * 2);
}
