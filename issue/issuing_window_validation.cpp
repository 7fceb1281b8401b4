/*
 * Decides whether a filled-in form may go to the tax-control disk. wf_lomtkj_check_data counts the
 * money, then checks the header, both grids, the totals and the remaining fields, and asks the
 * disk last; the first failure ends the chain. Some failures lead the clerk back to a cell or
 * control, while others go through refuseAndStop, which stops the form. The checks also write to
 * the stores on their way, so a refused form may already have been changed.
 */
#include "issue/issuing_window.h"

#include "common/cell_checks.h"
#include "values/gbk.h"
#include "windows/message_box.h"

bool IssuingWindow::refuse(const QString &text, RecordView *view, int row, const QString &column, const QString &note)
{
    tell("错误信息", text, note);
    wf_lomtkj_state_normal(view, row, column);
    return false;
}

bool IssuingWindow::refuseAndStop(const QString &text)
{
    tell("错误信息", text + startAgain);
    wf_lomtkj_state_stop();
    return false;
}

bool IssuingWindow::wf_lomtkj_check_data()
{
    // Comes before checkTotals, which reads the subtotals and the total from the header.
    wf_lomtkj_count_money();
    return checkHeader() && checkLines(m_transportItems, il_row_ysxm) && checkLines(m_otherFees, il_row_qtxm)
           && checkTotals() && checkRest() && checkWithDevice();
}

bool IssuingWindow::checkOwnColumns(const HeaderChecks &checks)
{
    const HeaderCheck *failed = firstFailed(checks, dw_main->store(), dw_main->currentRow());
    return !failed || refuseAndStop(failed->complaint);
}

bool IssuingWindow::checkHeader()
{
    // A complaint about the disk's values or the carrier stops the form; one about a party sends
    // the clerk to its column.
    if (!checkOwnColumns(header_checks::fromDisk))
        return false;
    const int row = dw_main->currentRow();
    if (const HeaderCheck *failed = firstFailed(header_checks::parties, dw_main->store(), row))
        return refuse(failed->complaint, dw_main, row, failed->column.toString());
    return checkOwnColumns(header_checks::carrier);
}

bool IssuingWindow::checkLines(const ItemGrid &grid, int &lines)
{
    RecordStore &store = grid.view->store();
    // `lines` refers to the caller's count, so it is set even if a check below fails. One blank
    // row counts as 0 lines.
    lines = store.rowCount() == 1 && isBlankRow(grid, 1) ? 0 : store.rowCount();
    if (lines == 0)
        return true;

    for (int row = 1; row <= lines; ++row) {
        if (!trimCell(store, row, grid.nameColumn))
            return refuse(grid.nameText + "不能为空！", grid.view, row, grid.nameColumn);
        // The sign lets one test serve both kinds: with -1, an amount of -50 gives 50 and passes,
        // while 50 and 0 are refused.
        if (!(store.number(row, u"je") * m_kind.sign > 0))
            return refuse(grid.amountError, grid.view, row, "je");
    }
    // Runs after the loop, so that the names are compared once all of them have been trimmed.
    if (const int row = repeatedName(grid))
        return refuse(grid.nameText + "为：" + store.text(row, grid.nameColumn) + " 重复！", grid.view, row,
                      grid.nameColumn);

    const RecordStore &header = dw_main->store();
    numberLines(grid, header.text(dw_main->currentRow(), u"jddm"), header.text(dw_main->currentRow(), u"jdhm"));
    return true;
}

bool IssuingWindow::checkTotals()
{
    const RecordStore &header = dw_main->store();
    const int row = dw_main->currentRow();
    const QString wrongSign = m_kind.sign > 0 ? "负数！" : "正数！";
    const auto complain = [](const QString &text, QWidget *next) {
        tell("错误信息", text);
        focusAndSelect(next);
        return false;
    };
    // A subtotal of zero passes, since a grid may have no lines, but the total below must not be
    // zero.
    if (header.number(row, u"yfxj") * m_kind.sign < 0)
        return complain("运输项目运费小计不能为" + wrongSign, dw_ysxm);
    if (header.number(row, u"qtfyxj") * m_kind.sign < 0)
        return complain("其他项目其他费用小计不能为" + wrongSign, dw_qtxm);
    if (header.number(row, u"hj") * m_kind.sign <= 0)
        return complain("金额合计不能为零或" + wrongSign, dw_ysxm);
    return true;
}

bool IssuingWindow::checkRest()
{
    RecordStore &header = dw_main->store();
    const int row = dw_main->currentRow();
    if (const QString remarks = header.text(row, u"bz"); !remarks.isEmpty())
        header.setValue(row, u"bz", trimBlanks(remarks));
    if (!checkOwnColumns(header_checks::drawer))
        return false;

    if (const HeaderCheck *failed = firstFailed(header_checks::recipient, header, row)) {
        tell("错误信息", failed->complaint);
        rb_spr_f->setFocus();
        return false;
    }
    if (header.text(row, u"fpbz") != m_kind.fpbz)
        return refuseAndStop(wrongKind);
    return true;
}

// The disk may have gone on since the form was laid out, so its values are taken over once more.
bool IssuingWindow::checkWithDevice()
{
    // A failed read leaves the form open, and an amount above the limit leads back to the lines;
    // the remaining verdicts stop the form.
    const int row = dw_main->currentRow();
    switch (wf_lomtkj_get_skp_data(true, dw_main->store().number(row, u"hj"))) {
    case DiskVerdict::Suits:
        return true;
    case DiskVerdict::Unread:
        cb_exit->setFocus();
        return false;
    case DiskVerdict::AboveLimit:
        focusAndSelect(dw_ysxm);
        return false;
    default:
        wf_lomtkj_state_stop();
        return false;
    }
}
