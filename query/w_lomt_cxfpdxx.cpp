#include "query/w_lomt_cxfpdxx.h"

#include "datawindows/query/query.h"
#include "device/conversions.h"
#include "device/silent_failure.h"
#include "device/tax_control_disk.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxfpdxx, WindowKind::Sheet)

w_lomt_cxfpdxx::w_lomt_cxfpdxx() : DeviceInformation("发票段信息查询", d_lomt_cxfpdxx, "发票段信息！") {}

bool w_lomt_cxfpdxx::wf_setup_fpdxx()
{
    dw_show->store().reset();
    for (const QString name : {"t_wkfpdm", "t_wkfphm", "t_syfpzs", "t_fpds"})
        dw_show->setText(name, {});

    QString reply;
    if (!reported([&] { return f_disk_skp_queryinvosection(false, reply, true); }))
        return false;

    const QString formsLeft = decimalText(reply.mid(20, 8));
    const bool usedUp = formsLeft == u"0";
    dw_show->setText("t_wkfpdm", usedUp ? "发票已用完" : reply.mid(0, 12));
    dw_show->setText("t_wkfphm", usedUp ? "发票已用完" : reply.mid(12, 8));
    dw_show->setText("t_syfpzs", formsLeft);
    const QString segments = decimalText(reply.mid(28, 2));
    dw_show->setText("t_fpds", segments);

    RecordStore &store = dw_show->store();
    for (int i = 1; i <= segments.toInt(); ++i) {
        const QString segment = reply.mid(30 + 76 * (i - 1), 76);
        const int row = store.insertRow();
        store.setValue(row, u"xh", QString::number(i));
        store.setValue(row, u"lgrq", readableDate(segment.mid(0, 8)));
        store.setValue(row, u"lgry", f_conversion_hex2asc(segment.mid(8, 40)));
        store.setValue(row, u"fpdm", segment.mid(48, 12));
        store.setValue(row, u"fphm", segment.mid(60, 8));
        store.setValue(row, u"fpfs", decimalText(segment.mid(68, 4)));
        store.setValue(row, u"fpsys", decimalText(segment.mid(72, 4)));
    }
    return true;
}
