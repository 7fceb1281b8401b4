/*
 * Restores invoice details and shows the restored ones in a result list. start() first finishes a
 * restore that was interrupted, then wf_main_function() reads the database, lets
 * wf_skp_read_fpmx() fill the record stores of m_restore and runs the restore. Opened with a
 * positive step as parameter, the window does only the finishing and closes. The steps share
 * m_restore and the list, which is reset when a run fails so that no unrestored invoices stay on
 * show.
 */
#include "other/w_lomt_xxjhgl_hfmxsj.h"

#include "base/codes.h"
#include "datawindows/common/common.h"
#include "datawindows/common/criteria.h"
#include "datawindows/other/other.h"
#include "fpmx/fpmx.h"
#include "other/invoice_runs.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_xxjhgl_hfmxsj, WindowKind::Sheet)

// False if there are none.
static bool tellLeftOut(const StoredInvoices &stored, bool areOthersRestored)
{
    QStringList note;
    if (!stored.foreign.isEmpty())
        note << "数据库中已有号码相同而税控码不同的发票：" << invoiceRuns(stored.foreign.values());
    if (!stored.unfit.isEmpty())
        note << "发票中有重复的货物名称或费用名称：" << invoiceRuns(stored.unfit.values());
    if (note.isEmpty())
        return false;
    // 2 foreign and 1 unfit invoices make 3 left out; the note lists the two kinds apart.
    const QString text = QString("有 %1 张发票没有恢复！").arg(stored.foreign.size() + stored.unfit.size());
    tell("出错信息", areOthersRestored ? text + "其余发票已恢复！" : text, note.join('\n'));
    return true;
}

// m_restore works on the result list's own store, so the list's row count tells how many invoices
// were read or restored.
w_lomt_xxjhgl_hfmxsj::w_lomt_xxjhgl_hfmxsj()
    : SearchWindow({.title = "恢复明细数据", .action = "恢复", .button = "恢复[&R]", .resultTag = "恢复结果！",
                    .resultCaption = "恢复结果"},
                   d_lomt_cxfptj, new SortedList(d_lomt_xxjhgl_hfmxsj_main)),
      m_restore(dw_show->store())
{
}

void w_lomt_xxjhgl_hfmxsj::open()
{
    // Text that is no number, or none, gives 0 and so the normal window.
    const int step = parameter.toInt();
    if (step <= 0) {
        SearchWindow::open();
        return;
    }
    finishInterrupted(step);
    close();
}

// False if it still waits to be finished.
bool w_lomt_xxjhgl_hfmxsj::finishInterrupted(int step)
{
    const auto finish = [&] {
        const BusyNotice notice;
        return m_restore.finish(step);
    };
    const InvoiceRestore::Finish outcome = finish();
    // Taken before the reset, which empties the list.
    const bool hasRestored = dw_show->store().rowCount() > 0;
    m_restore.restored().reset();
    showResultCount();
    if (outcome == InvoiceRestore::Finish::Failed)
        tell("出错信息", "上次中断的数据恢复没有完成，下次登录时将继续恢复！" + m_restore.errorText());
    else if (outcome == InvoiceRestore::Finish::Damaged)
        tell("出错信息", "上次中断的数据恢复无法继续，请重新恢复明细数据！", m_restore.errorText());
    else
        tellLeftOut(m_restore.stored(), hasRestored);
    // A damaged restore cannot go on, so it does not hold up a new one.
    return outcome != InvoiceRestore::Finish::Failed;
}

void w_lomt_xxjhgl_hfmxsj::start()
{
    if (!ask("提示信息", "是否恢复？"))
        return;
    const std::optional<InvoiceCriteria> wanted = acceptCriteria();
    if (!wanted)
        return;
    // A new restore takes over the step and the files of the old one, and may be about other invoices.
    const int step = InvoiceRestore::wf_read_file_state();
    if (step <= 0 || finishInterrupted(step))
        wf_main_function(*wanted);
    cb_exit->setFocus();
}

void w_lomt_xxjhgl_hfmxsj::wf_main_function(const InvoiceCriteria &wanted)
{
    const RecordStore &list = dw_show->store();
    // If both are still false at the end, the reading failed and has been told already, so no box
    // follows below.
    bool isRead = false, hasFailed = false;
    {
        const BusyNotice notice;
        hasFailed = !m_restore.wf_database_read_fpmx(criteria(list.layout(), containingLiterally));
        isRead = !hasFailed && wf_skp_read_fpmx(wanted);
        if (isRead && list.rowCount() > 0)
            hasFailed = !m_restore.run();
        if (hasFailed)
            m_restore.restored().reset();
        showResultCount();
    }
    if (hasFailed)
        tell("出错信息", "数据恢复失败！" + m_restore.errorText());
    else if (isRead && !tellLeftOut(m_restore.stored(), list.rowCount() > 0))
        tell("提示信息", list.rowCount() > 0 ? "数据恢复成功！" : "没有找到符合条件的数据！");
}

// Whatever stops the reading has been told, and no part of the invoices is left.
bool w_lomt_xxjhgl_hfmxsj::wf_skp_read_fpmx(const InvoiceCriteria &wanted)
{
    const InvoiceSet invoices = m_restore.restored();
    m_restore.restored().reset();
    // One digit each for positive, voided and negative invoices, in that order: voided alone gives
    // 010, and a kind that is none of the three asks for all, 111.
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
