#include "device/tax_control_disk.h"

#include "base/globals.h"
#include "device/conversions.h"
#include "device/device.h"
#include "windows/message_box.h"

namespace {

int hexNumber(const QString &digits)
{
    return int(f_conversion_hex2double(digits, 0).toInteger());
}

void takeSegments(const QString &reply)
{
    gl_fpds = qMin(hexNumber(reply.mid(28, 2)), int(gs_fpdm.size()) - 1);
    for (int i = 1; i <= gl_fpds; ++i) {
        const QString segment = reply.mid(30 + 76 * (i - 1), 76);
        gs_fpdm[size_t(i)] = segment.mid(48, 12);
        gs_fphm[size_t(i)] = segment.mid(60, 8);
    }
}

// Empty while enough blank forms are left.
QString formsWarning(const QString &reply)
{
    const int left = hexNumber(reply.mid(20, 8));
    return left <= gl_fpsyzs ? QString("发票剩余张数为%1张！").arg(left) : QString();
}

bool checkDeadline(QString &warning)
{
    QString monitoring;
    if (!f_disk_public_readmanagedata(0, false, "01", monitoring, false))
        return false;
    const QDate deadline = QDate::fromString(monitoring.mid(6, 8), "yyyyMMdd");
    QString clock;
    if (!deadline.isValid() || !f_disk_public_getclock(0, false, clock, false))
        return false;
    const qint64 days = QDate::fromString(clock.left(10), Qt::ISODate).daysTo(deadline);
    if (days >= 0 && days <= gl_kpzzsjts) {
        warning = QString("现在离开票终止时间%1还有%2天！")
                      .arg(deadline.toString("yyyy年MM月dd日"))
                      .arg(days);
    }
    return true;
}

}

bool f_skp_prompt_message(bool ab_fpdxx, bool ab_fpsyzs, bool ab_kpzzsj)
{
    if (ab_fpdxx)
        gl_fpds = 0;
    QString segments;
    if ((ab_fpdxx || ab_fpsyzs) && !f_disk_skp_queryinvosection(false, segments, false))
        return false;
    if (ab_fpdxx)
        takeSegments(segments);
    QString deadlineWarning;
    if (ab_kpzzsj && !checkDeadline(deadlineWarning))
        return false;

    const QString message = (ab_fpsyzs ? formsWarning(segments) : QString()) + deadlineWarning;
    if (!message.isEmpty())
        tell("提示信息", message);
    return true;
}
