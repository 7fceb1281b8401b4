#include "issue/invoice_void.h"

#include "device/device.h"
#include "fpmx/invoice_record.h"
#include "windows/message_box.h"

DeviceOutcome InvoiceVoid::wf_skp_write_fpmx(const QString &as_fpdm, const QString &as_fphm, const Decimal &ad_jehj,
                                             const QDateTime &adt_zfrq, const QString &as_zfr)
{
    const InvoiceRecord record = makeVoidRecord(as_fpdm, as_fphm, ad_jehj, adt_zfrq, as_zfr);
    if (!record.misfit.isEmpty()) {
        tell("错误信息", record.misfit + " 的内容不符合税控盘的要求，不能作废此张发票！");
        return DeviceOutcome::Failed;
    }

    const DeviceOutcome outcome = f_disk_skp_blankoutinvo(record.text, true);
    return outcome == DeviceOutcome::Unknown ? holdUnknownOutcome(record.text) : outcome;
}

DeviceOutcome InvoiceVoid::lookAgain()
{
    const QString record = std::exchange(m_unsettled, QString());
    // Opens a disk that has been plugged in again.
    const bool reachable = f_disk_public_getcurstatus(0, true, false);
    const DeviceOutcome outcome = reachable ? findVoid(record) : DeviceOutcome::Unknown;
    return outcome == DeviceOutcome::Unknown ? holdUnknownOutcome(record) : outcome;
}

DeviceOutcome InvoiceVoid::holdUnknownOutcome(const QString &record)
{
    m_unsettled = record;
    tell("错误信息", "税控盘没有应答，不能确定此张发票是否已经作废！请检查税控盘，然后再次作废！");
    return DeviceOutcome::Unknown;
}
