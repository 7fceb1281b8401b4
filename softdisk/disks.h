#pragma once

// What the disks hold, as the device library and the office's command share it.

#include "database.h"
#include "texts.h"

#include <optional>
#include <string>
#include <vector>

enum DiskKind : int16_t { taxDisk = 0, transferDisk = 1 };

/// $MOSK_DISKS, else the folder "disks" of the installation.
std::string diskFolder();
std::string diskFile();

/// Makes the empty state in a new file; an existing one is never touched.
void createDisks(const std::string &path);
/// Adds what the disks of an earlier version lack.
void upgradeDisks(Database &database);

/// Monitoring data, block 1.
namespace monitoring {
constexpr Field deadline{6, 8}, singleLimit{14, 12}, positiveLimit{26, 12}, negativeLimit{38, 12}, detailFlag{50, 1},
    keyFlag{51, 1}, periodStart{52, 8}, periodEnd{60, 8}, invoiceType{68, 2}, functions{70, 2}, checkUsed{72, 2},
    taxKind{74, 12}, negativeDays{86, 4}, issuingKind{90, 2};
constexpr size_t length = 92;
/// Whether the text can be read as such a block.
bool isValid(std::string_view text);
}

/// Registration data, blocks 2 and 3.
namespace basic {
constexpr Field serial{6, 12}, unit{18, 20}, inService{38, 14};
constexpr size_t length = 52;
}
namespace general {
constexpr Field taxOffice{6, 12}, taxOfficeName{18, 160}, unitName{178, 160}, unitCode{338, 16}, remark{354, 160};
constexpr size_t length = 514;
}

/// The code in a tax office field: its first digit tells how many characters in front of the code only fill.
std::string_view taxOfficeCode(std::string_view field);

std::string withoutBlanks(std::string_view text);

/// The serial number and the invoice type for which something waits on the transfer disk.
struct Address {
    std::string serial;
    std::string type;
};

struct Port {
    int64_t disk = 0;
    bool plugged = false;
    int64_t plugging = 0; // changes whenever a disk is plugged in or unplugged
    bool hasFaults = false;
};

Port readPort(Database &database, DiskKind kind);
Address taxDiskAddress(Database &database, int64_t disk);

Time readClock(Database &database, int64_t disk);
/// A stopped clock stays stopped, at the new time.
void setClock(Database &database, int64_t disk, Time time);

/// A run of purchased forms, as the purchase information tells it.
struct Segment {
    std::string purchased; // YYYYMMDD
    std::string purchaser; // hex text, 40 digits
    std::string code;      // 12 digits
    int64_t first;
    int64_t count;

    std::string text() const;
};

constexpr size_t mostSegments = 255;

/// Nothing if the text isn't purchase information.
std::optional<std::vector<Segment>> readPurchase(std::string_view text);
std::string purchaseText(const std::vector<Segment> &segments);

enum class Holding { none, same, overlapping };
Holding findSegment(Database &database, int64_t disk, const Segment &segment);
void addSegment(Database &database, int64_t disk, const Segment &segment);

/// What waits on the transfer disk for a tax-control disk.
namespace waiting {
constexpr std::string_view purchase = "purchase", control = "control", registration = "registration",
                           receipt = "receipt";
std::optional<std::string> read(Database &database, int64_t disk, std::string_view kind, const Address &address);
void write(Database &database, int64_t disk, std::string_view kind, const Address &address, std::string_view text);
}

std::string pinDigest(std::string_view salt, std::string_view pin);
constexpr int pinTries = 5;
