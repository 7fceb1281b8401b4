#include "query/w_lomt_cxfpdxx.h"

#include "datawindows/query/query.h"
#include "device/replies.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxfpdxx, WindowKind::Sheet)

w_lomt_cxfpdxx::w_lomt_cxfpdxx() : DeviceInformation("发票段信息查询", d_lomt_cxfpdxx, "发票段信息！")
{
    giveRoomTo(dw_show, Rows::AsShown);
}

bool w_lomt_cxfpdxx::wf_setup_fpdxx()
{
    dw_show->store().reset();
    for (const QString name : {"t_wkfpdm", "t_wkfphm", "t_syfpzs", "t_fpds"})
        dw_show->setText(name, {});

    const std::optional<SegmentList> list = readSegmentList(false, true);
    if (!list)
        return false;

    const bool usedUp = list->formsLeft == 0;
    dw_show->setText("t_wkfpdm", usedUp ? "发票已用完" : list->nextCode);
    dw_show->setText("t_wkfphm", usedUp ? "发票已用完" : list->nextNumber);
    dw_show->setText("t_syfpzs", QString::number(list->formsLeft));
    dw_show->setText("t_fpds", QString::number(list->segments.size()));

    RecordStore &store = dw_show->store();
    for (const Segment &segment : list->segments) {
        const int row = store.insertRow();
        store.setValue(row, u"xh", QString::number(row));
        store.setValue(row, u"lgrq", segment.purchased.text());
        store.setValue(row, u"lgry", segment.purchaser);
        store.setValue(row, u"fpdm", segment.code);
        store.setValue(row, u"fphm", segment.firstNumber);
        store.setValue(row, u"fpfs", QString::number(segment.forms));
        store.setValue(row, u"fpsys", QString::number(segment.formsLeft));
    }
    return true;
}
