/*
 * Reads a period one day at a time and hands each day's records to the receiver before the next
 * day is read. An unreadable day or a refusing receiver stops the walk, but days handed over
 * earlier aren't taken back.
 */
#include "fpmx/day_walk.h"

#include "device/device_call.h"
#include "device/device_errors.h"
#include "device/outside_functions.h"
#include "fpmx/fpmx.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"

namespace {

// The disk may answer a day without invoices with a bare head, which announces nothing.
bool isEmptyDay(const QString &records)
{
    // The size is tested first, because sliced() needs a position within the text.
    return records.isEmpty()
        || (records.size() == record_head::size && records.sliced(record_head::lengthAt).startsWith(u"0000"));
}

}

bool readDays(bool ab_check, QDate adate_qs, QDate adate_zz,
              const std::function<bool(QDate day, const QString &records)> &receive)
{
    DeviceCall call(0, ab_check, false);
    // Megabytes large, so one buffer serves all days.
    ReplyBuffer buffer(longestInvoiceDetail);
    for (QDate day = adate_qs; day <= adate_zz; day = day.addDays(1)) {
        BusyNotice::keepAlive();
        const QString digits = day.toString("yyyyMMdd");
        QString records;
        const int state = call.reply(records, buffer, outside::readinvodetail, 1, digits + digits);
        // This code stands for a day without invoices, so the walk goes on.
        if (state == -1 && lastDeviceErrorCode().toUpper() == u"09D105")
            continue;
        if (state != 0) {
            tellUnreadableDay(day, call.failureText(state));
            return false;
        }
        if (!isEmptyDay(records) && !receive(day, records))
            return false;
    }
    return true;
}

void tellUnreadableDay(QDate day, const QString &reason)
{
    tell("提示信息",
         QString("读取%1的发票明细失败！%2").arg(day.toString("yyyy年MM月dd日"), reason));
}
