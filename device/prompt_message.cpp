#include "device/tax_control_disk.h"

#include "common/globals.h"
#include "device/conversions.h"
#include "device/device.h"
#include "windows/message_box.h"

namespace {

int hexNumber(const QString &digits)
{
    return int(f_conversion_hex2double(digits, 0).toInteger());
}

bool readSegments()
{
    gl_fpds = 0;
    QString reply;
    if (!f_disk_skp_queryinvosection(false, reply, false))
        return false;
    gl_fpds = qMin(hexNumber(reply.mid(28, 2)), int(gs_fpdm.size()) - 1);
    for (int i = 1; i <= gl_fpds; ++i) {
        const QString segment = reply.mid(30 + 76 * (i - 1), 76);
        gs_fpdm[size_t(i)] = segment.mid(48, 12);
        gs_fphm[size_t(i)] = segment.mid(60, 8);
    }
    return true;
}

// The warning stays empty while enough blank forms are left.
bool checkFormsLeft(QString &warning)
{
    QString reply;
    if (!f_disk_skp_queryinvosection(false, reply, false))
        return false;
    const int left = hexNumber(reply.mid(20, 8));
    if (left <= gl_fpsyzs)
        warning = QStringLiteral("发票剩余张数为%1张！").arg(left);
    return true;
}

bool checkDeadline(QString &warning)
{
    QString monitoring;
    if (!f_disk_public_readmanagedata(0, false, QStringLiteral("01"), monitoring, false))
        return false;
    const QDate deadline = QDate::fromString(monitoring.mid(6, 8), QStringLiteral("yyyyMMdd"));
    QString clock;
    if (!deadline.isValid() || !f_disk_public_getclock(0, false, clock, false))
        return false;
    const qint64 days = QDate::fromString(clock.left(10), Qt::ISODate).daysTo(deadline);
    if (days >= 0 && days <= gl_kpzzsjts) {
        warning = QStringLiteral("现在离开票终止时间%1还有%2天！")
                      .arg(deadline.toString(QStringLiteral("yyyy年MM月dd日")))
                      .arg(days);
    }
    return true;
}

}

bool f_skp_prompt_message(bool ab_fpdxx, bool ab_fpsyzs, bool ab_kpzzsj)
{
    QString formsWarning;
    QString deadlineWarning;
    if ((ab_fpdxx && !readSegments()) || (ab_fpsyzs && !checkFormsLeft(formsWarning))
        || (ab_kpzzsj && !checkDeadline(deadlineWarning)))
        return false;

    const QString message = formsWarning + deadlineWarning;
    if (!message.isEmpty())
        tell(QStringLiteral("提示信息"), message);
    return true;
}
