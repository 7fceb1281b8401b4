#include "issue/disk_reads.h"

#include "device/device.h"
#include "device/replies.h"
#include "windows/message_box.h"

bool DiskReads::wf_skp_read_fphm(const QString &noneLeft)
{
    const std::optional<SegmentList> list = readSegmentList(true, true);
    if (!list)
        return false;
    if (list->formsLeft > 0) {
        is_fpdm = list->nextCode;
        is_fphm = list->nextNumber;
        return true;
    }
    is_fpdm = "";
    is_fphm = "";
    tell("提示信息", noneLeft);
    return false;
}

bool DiskReads::wf_skp_read_jksj()
{
    const std::optional<MonitoringData> monitoring = readMonitoringData(true, true);
    if (!monitoring)
        return false;
    idt_kpzzrq = monitoring->deadline.date().startOfDay();
    id_dzfpkpjexe = monitoring->singleLimit;
    idt_sbsjqsrq = monitoring->periodStart.date().startOfDay();
    il_tpxdts = monitoring->negativeDays.value_or(-1);
    return idt_kpzzrq.isValid() || f_disk_public_getlasterr_code("09D107");
}

bool DiskReads::wf_skp_read_time()
{
    const std::optional<QDateTime> now = readDiskClock(true, true);
    if (!now)
        return false;
    idt_skpdate = now->date().startOfDay();
    idt_skptime = *now;
    return true;
}

bool DiskReads::isBeforeDeadline() const
{
    if (idt_skpdate < idt_kpzzrq)
        return true;
    tell("提示信息", "当前日期已经超过开票终止日期，请到税务机关修改监控管理数据！");
    return false;
}
