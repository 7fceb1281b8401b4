/*
 * Turns the fixed-width replies of the tax-control disk into structs. The readers fetch a text
 * through the access functions, and a Fields cursor cuts it up in the order in which the fields
 * lie. Cutting never stops at the end of a short text; whole() compares the final position with
 * the length afterwards, and toldIfCut() reports the shortfall. Clock and declaration date arrive
 * as formatted text and are parsed directly.
 */
#include "device/replies.h"

#include "device/conversions.h"
#include "device/device_call.h"
#include "device/device_errors.h"
#include "device/outside_functions.h"
#include "device/tax_control_disk.h"

namespace {

// In front of each block of management data; nobody needs it.
constexpr int blockHead = 6;

// Hands out the fields of a reply, one after another.
class Fields {
public:
    explicit Fields(const QString &reply, int start = 0) : m_reply(reply), m_next(start) {}

    // The position moves on by the full width even past the end, where mid() gives a short or
    // empty text. That overshoot is what whole() detects, so fields must be taken through here.
    QString take(int width) { return m_reply.mid(std::exchange(m_next, m_next + width), width); }
    DiskDate date() { return {take(8)}; }
    // The later colon goes in first, because the earlier one would shift its place: 080000 becomes
    // 0800:00, then 08:00:00.
    QString time() { return take(6).insert(4, ':').insert(2, ':'); }
    qint64 number(int width) { return f_conversion_hex2double(take(width), 0).toInteger(); }
    Decimal amount() { return f_conversion_hex2double(take(12), 2); }
    QString hexText(int width) { return f_conversion_hex2asc(take(width)); }

    // Where 0 has a meaning of its own.
    std::optional<int> checkedNumber(int width)
    {
        bool readable = false;
        const int number = take(width).toInt(&readable, 16);
        // An empty or non-hexadecimal field gives nothing instead of 0, while "0000" gives 0 and
        // "007F" gives 127.
        return readable ? std::optional(number) : std::nullopt;
    }

    // The value, if the reply had all that was taken from it.
    template <typename Reply> std::optional<Reply> whole(const Reply &value) const
    {
        // Call it after the last take. A reply longer than needed passes, one that is a single
        // character short doesn't.
        return m_next <= m_reply.size() ? std::optional(value) : std::nullopt;
    }

private:
    const QString m_reply;
    int m_next;
};

std::optional<SegmentList> segmentListOf(const QString &reply)
{
    Fields fields(reply);
    // Initializers in braces run from left to right, so their order is the layout of the reply.
    // Moving one, or changing a width, shifts all fields behind it.
    SegmentList list{.nextCode = fields.take(12),
                     .nextNumber = fields.take(8),
                     .formsLeft = fields.number(8),
                     .segments = {},
                     .reply = reply};
    // Head and count take 30 characters and each segment 76, so a reply with two segments needs
    // 182. If the count promises more than the reply holds, the surplus segments come out blank
    // and whole() then rejects the list.
    for (qint64 count = fields.number(2); count > 0; --count) {
        list.segments.append({.purchased = fields.date(),
                              .purchaser = fields.hexText(40),
                              .code = fields.take(12),
                              .firstNumber = fields.take(8),
                              .forms = int(fields.number(4)),
                              .formsLeft = int(fields.number(4))});
    }
    return fields.whole(list);
}

std::optional<MonitoringData> monitoringDataOf(const QString &reply)
{
    Fields fields(reply, blockHead);
    // The order is again the layout. With the skipped head the fields end at character 92, the
    // least length that whole() accepts.
    const MonitoringData data{.deadline = fields.date(),
                              .singleLimit = fields.amount(),
                              .positiveLimit = fields.amount(),
                              .negativeLimit = fields.amount(),
                              .declaresDetails = fields.take(1) != u"0",
                              .keyIdentifier = fields.take(1),
                              .periodStart = fields.date(),
                              .periodEnd = fields.date(),
                              .invoiceType = int(fields.number(2)),
                              .optionalFunctions = int(fields.number(2)),
                              .checksUsedForms = fields.number(2) != 0,
                              .taxKind = fields.number(12),
                              .negativeDays = fields.checkedNumber(4),
                              .issuedOnBehalf = fields.number(2) != 0};
    return fields.whole(data);
}

// Meant for a reply that was read successfully: a failed read has returned earlier, so that one
// failure doesn't bring up two boxes.
template <typename Reply> std::optional<Reply> toldIfCut(std::optional<Reply> reply, bool tip)
{
    if (!reply)
        tellCutReply(tip);
    return reply;
}

}

QDate DiskDate::date() const
{
    return QDate::fromString(digits, "yyyyMMdd");
}

QString DiskDate::text() const
{
    return digits.mid(0, 4) + '-' + digits.mid(4, 2) + '-' + digits.mid(6, 2);
}

std::optional<SegmentList> readSegmentList(bool check, bool tip)
{
    QString reply;
    if (!f_disk_skp_queryinvosection(check, reply, tip))
        return {};
    return toldIfCut(segmentListOf(reply), tip);
}

std::optional<QString> readSegmentsToDeclare()
{
    // Another disk's segments don't belong to what has been declared.
    DeviceCall call(0, true, true);
    QString reply;
    const int state = call.reply(reply, 65536, outside::queryinvosection);
    // Handled before finish(), so that the refusal counts as a result and not as a failure.
    if (state == -1)
        return "00";
    reply = trimBlanks(reply);
    // The parsed list serves only as a test that the reply is complete; the caller gets the
    // trimmed text.
    if (!call.finish(state) || !toldIfCut(segmentListOf(reply), true))
        return {};
    return reply;
}

std::optional<MonitoringData> readMonitoringData(bool check, bool tip)
{
    QString reply;
    if (!f_disk_public_readmanagedata(0, check, "01", reply, tip))
        return {};
    return toldIfCut(monitoringDataOf(reply), tip);
}

std::optional<Registration> readRegistration(bool check, bool tip)
{
    QString basic, general;
    // The second block isn't read once the first has failed, so only one failure can be told.
    if (!f_disk_public_readmanagedata(0, check, "02", basic, tip)
        || !f_disk_public_readmanagedata(0, check, "03", general, tip))
        return {};
    return toldIfCut(registrationOf(basic, general), tip);
}

std::optional<Registration> registrationOf(const QString &basic, const QString &general)
{
    Fields first(basic, blockHead), second(general, blockHead);
    // Each block has its own cursor, so only the order among the fields of the same block matters.
    Registration registration{.serial = first.take(12),
                              .taxpayerId = trimBlanks(first.take(20)),
                              .inService = first.date().text(),
                              .taxOfficeCode = taxOfficeCode(second.take(12)),
                              .taxOfficeName = second.hexText(160),
                              .taxpayerName = second.hexText(160),
                              .taxpayerCode = second.take(16),
                              .remark = second.hexText(160)};
    // The time lies right behind the date in the first block, so it can be taken only after the
    // initializer above has run.
    registration.inService += "  " + first.time();
    return first.whole(registration) ? second.whole(registration) : std::nullopt;
}

std::optional<QDateTime> readDiskClock(bool check, bool tip)
{
    QString clock;
    if (!f_disk_public_getclock(0, check, clock, tip))
        return {};
    // Takes the first ten and the last eight characters, so the number of blanks between date and
    // time doesn't matter.
    return QDateTime(QDate::fromString(clock.left(10), Qt::ISODate), QTime::fromString(clock.right(8), Qt::ISODate));
}

std::optional<QDate> readLastDeclarationDate(bool check, bool tip)
{
    QString date;
    if (!f_disk_skp_readlastdeclaredate(check, date, tip))
        return {};
    // Leaves out the two blanks that f_disk_skp_readlastdeclaredate puts behind the date.
    return QDate::fromString(date.left(10), Qt::ISODate);
}

std::optional<QString> readFormStatus(bool check, const QString &code, const QString &number, bool tip)
{
    QString status;
    if (!f_disk_skp_getinvostatus(check, code, number, status, tip))
        return {};
    return toldIfCut(status.size() >= 2 ? std::optional(status) : std::nullopt, tip);
}
