/*
 * Builds the void record, tells the clerk when its contents do not fit, and otherwise hands the
 * order and the disk call to give.
 */
#include "issue/invoice_void.h"

#include "fpmx/invoice_record.h"
#include "windows/message_box.h"

DeviceOutcome InvoiceVoid::wf_skp_write_fpmx(const QString &as_fpdm, const QString &as_fphm, const Decimal &ad_jehj,
                                             const QDateTime &adt_zfrq, const QString &as_zfr)
{
    const InvoiceRecord record = makeVoidRecord(as_fpdm, as_fphm, ad_jehj, adt_zfrq, as_zfr);
    // Checked before give, so a misfit ends here without the disk being called.
    if (!record.misfit.isEmpty()) {
        tell("错误信息", record.misfit + " 的内容不符合税控盘的要求，不能作废此张发票！");
        return DeviceOutcome::Failed;
    }

    const OrderKind kind = ad_jehj.isZero() ? OrderKind::BlankVoid : OrderKind::Void;
    return give({kind, record.jddm, record.jdhm, record.text},
                [&record] { return f_disk_skp_blankoutinvo(record.text, true); });
}
