#pragma once

#include "values/decimal.h"

#include <QDateTime>
#include <QList>

#include <optional>

// What the tax-control disk tells about itself, field by field. Only replies.cpp knows where the fields lie.
//
// Each reader gives nothing if the disk fails, or if its reply is empty or cut; `tip` lets that be shown, in one
// box. `check` is explained in device.h.

// A date as the disk has it, which need not be one.
struct DiskDate {
    QString digits;

    QDate date() const;
    // "2006-10-20", whatever the digits are.
    QString text() const;
};

// Forms that were bought together.
struct Segment {
    DiskDate purchased;
    QString purchaser;
    QString code;
    QString firstNumber;
    int forms = 0;
    int formsLeft = 0;
};

struct SegmentList {
    QString nextCode; // of the next blank form, if one is left
    QString nextNumber;
    qint64 formsLeft = 0;
    QList<Segment> segments; // those that aren't used up
    QString reply;           // as a write-off hands it on
};

struct MonitoringData {
    DiskDate deadline; // the first day on which nothing can be issued
    Decimal singleLimit;
    Decimal positiveLimit;
    Decimal negativeLimit;
    bool declaresDetails = false;
    QString keyIdentifier; // of the tax-control code
    DiskDate periodStart;  // what has to be declared next
    DiskDate periodEnd;
    int invoiceType = 0;
    int optionalFunctions = 0;
    bool checksUsedForms = false;
    qint64 taxKind = 0;
    std::optional<int> negativeDays; // how long an invoice can be reversed, 0 for ever; nothing if unreadable
    bool issuedOnBehalf = false;
};

struct Registration {
    QString serial;
    QString taxpayerId;
    QString inService; // "2006-10-01  08:00:00"
    QString taxOfficeCode;
    QString taxOfficeName;
    QString taxpayerName;
    QString taxpayerCode;
    QString remark;
};

std::optional<SegmentList> readSegmentList(bool check, bool tip);
// Its reply for a declaration: "00" if the disk refuses, as it does without segments. Every other failure is told.
std::optional<QString> readSegmentsToDeclare();

std::optional<MonitoringData> readMonitoringData(bool check, bool tip);

std::optional<Registration> readRegistration(bool check, bool tip);
// From the blocks "02" and "03" of the management data, for whoever has them already.
std::optional<Registration> registrationOf(const QString &basic, const QString &general);

std::optional<QDateTime> readDiskClock(bool check, bool tip);
std::optional<QDate> readLastDeclarationDate(bool check, bool tip);
// One of `form_status`, or two characters that nobody knows.
std::optional<QString> readFormStatus(bool check, const QString &code, const QString &number, bool tip);
