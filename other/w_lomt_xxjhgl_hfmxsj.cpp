#include "other/w_lomt_xxjhgl_hfmxsj.h"

#include "base/codes.h"
#include "datawindows/common/common.h"
#include "datawindows/other/other.h"
#include "fpmx/fpmx.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_xxjhgl_hfmxsj, WindowKind::Sheet)

w_lomt_xxjhgl_hfmxsj::w_lomt_xxjhgl_hfmxsj()
    : SearchWindow({.title = "恢复明细数据", .action = "恢复", .button = "恢复[&R]", .resultTag = "恢复结果！",
                    .resultCaption = "恢复结果"},
                   d_lomt_cxfptj, new SortedList(d_lomt_xxjhgl_hfmxsj_main)),
      m_restore(dw_show->store())
{
}

void w_lomt_xxjhgl_hfmxsj::open()
{
    const int step = parameter.toInt();
    if (step > 0)
        finishInterrupted(step);
    else
        SearchWindow::open();
}

void w_lomt_xxjhgl_hfmxsj::finishInterrupted(int step)
{
    const auto finish = [&] {
        const BusyNotice notice;
        return m_restore.finish(step);
    };
    if (!finish())
        tell("出错信息", "上次中断的数据恢复没有完成，下次登录时将继续恢复！" + m_restore.errorText());
    close();
}

void w_lomt_xxjhgl_hfmxsj::start()
{
    if (!ask("提示信息", "是否恢复？"))
        return;
    const std::optional<InvoiceCriteria> wanted = acceptCriteria();
    if (!wanted)
        return;

    bool isRead = false, isStored = true;
    {
        const BusyNotice notice;
        isRead = wf_skp_read_fpmx(*wanted);
        if (dw_show->store().rowCount() > 0)
            isStored = m_restore.run(*wanted);
        if (!isStored)
            m_restore.restored().reset();
        showResultCount();
    }
    if (!isStored)
        tell("出错信息", "数据恢复失败！" + m_restore.errorText());
    else if (isRead)
        tell("提示信息", dw_show->store().rowCount() > 0 ? "数据恢复成功！" : "没有找到符合条件的数据！");
    cb_exit->setFocus();
}

// Whatever stops the reading has been told, and no part of the invoices is left.
bool w_lomt_xxjhgl_hfmxsj::wf_skp_read_fpmx(const InvoiceCriteria &wanted)
{
    const InvoiceSet invoices = m_restore.restored();
    m_restore.restored().reset();
    const QString fpbz = wanted.fpbz == invoice_kind::positive   ? "100"
                         : wanted.fpbz == invoice_kind::voided   ? "010"
                         : wanted.fpbz == invoice_kind::negative ? "001"
                                               : "111";
    const bool isRead = f_skp_read_fpmx_demand(
        false, wanted.kprq_qs, wanted.kprq_zz, wanted.jddm, wanted.jdhm_qs, wanted.jdhm_zz, wanted.jqbh,
        wanted.shrsbh, wanted.fhrsbh, wanted.cyrsbh, wanted.zgswjg_dm, wanted.kpr, wanted.dkbz, fpbz, true,
        invoices.main, invoices.ysxm, invoices.qtxm);
    if (!isRead)
        m_restore.restored().reset();
    return isRead;
}
