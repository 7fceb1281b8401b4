#include "issue/disk_reads.h"

#include "device/conversions.h"
#include "device/device.h"
#include "device/silent_failure.h"
#include "device/tax_control_disk.h"
#include "windows/message_box.h"

namespace {

constexpr int taxControlDisk = 0;

QDateTime midnight(const QString &digits)
{
    return QDate::fromString(digits, "yyyyMMdd").startOfDay();
}

}

bool DiskReads::wf_skp_read_fphm(const QString &noneLeft)
{
    QString section;
    if (!reported([&] { return f_disk_skp_queryinvosection(true, section, true); }))
        return false;
    is_fpdm = section.mid(0, 12);
    is_fphm = section.mid(12, 8);
    if (!f_conversion_hex2double(section.mid(20, 8), 0).isZero())
        return true;
    is_fpdm = "";
    is_fphm = "";
    tell("提示信息", noneLeft);
    return false;
}

bool DiskReads::wf_skp_read_jksj()
{
    QString monitoring;
    if (!reported([&] { return f_disk_public_readmanagedata(taxControlDisk, true, "01", monitoring, true); }))
        return false;
    idt_kpzzrq = midnight(monitoring.mid(6, 8));
    id_dzfpkpjexe = f_conversion_hex2double(monitoring.mid(14, 12), 2);
    idt_sbsjqsrq = midnight(monitoring.mid(52, 8));
    bool readable = false;
    il_tpxdts = monitoring.mid(86, 4).toInt(&readable, 16);
    if (!readable)
        il_tpxdts = -1;
    return idt_kpzzrq.isValid() || f_disk_public_getlasterr_code("09D107");
}

bool DiskReads::wf_skp_read_time()
{
    QString clock;
    if (!reported([&] { return f_disk_public_getclock(taxControlDisk, true, clock, true); }))
        return false;
    const QDate date = QDate::fromString(clock.left(10), "yyyy-MM-dd");
    idt_skpdate = date.startOfDay();
    idt_skptime = QDateTime(date, QTime::fromString(clock.right(8), "HH:mm:ss"));
    return true;
}

bool DiskReads::isBeforeDeadline() const
{
    if (idt_skpdate < idt_kpzzrq)
        return true;
    tell("提示信息", "当前日期已经超过开票终止日期，请到税务机关修改监控管理数据！");
    return false;
}
