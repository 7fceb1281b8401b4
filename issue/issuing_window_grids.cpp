/*
 * Follows the typing in the two lists of lines and keeps line amount, subtotal and total in step.
 * connectGrid gives both views the same handlers, and the ItemGrid tells them what differs. A
 * keystroke in a number is accepted at once and reaches itemEdited, which works out je, then the
 * subtotal, then hj. Enter at the last amount makes gridEnter check and number the lines before it
 * adds another. A deletion the clerk asked for recomputes the total, whereas dropUnusedRow keeps
 * one that is already there.
 */
#include "issue/issuing_window.h"

#include "base/enter_setting.h"
#include "common/cell_checks.h"
#include "values/gbk.h"
#include "windows/message_box.h"

#include <QApplication>

namespace {

constexpr int mostLines = 5;
constexpr int amountCeiling = 10'000'000;

// An empty amount counts as 0, so it doesn't upset the sum.
Decimal sumOfAmounts(const RecordStore &store)
{
    Decimal sum = 0;
    for (int row = 1; row <= store.rowCount(); ++row)
        sum += store.number(row, u"je").or_(0);
    return sum.rounded(2);
}

}

// The handlers keep a reference to the grid, so it has to live as long as its view, as the
// window's two members do; a temporary would leave them dangling.
void IssuingWindow::connectGrid(const ItemGrid &grid)
{
    grid.view->editChanged = [&grid](int, const QString &column, const QString &) {
        if (column != grid.nameColumn)
            grid.view->acceptText();
    };
    grid.view->itemChanged = [this, &grid](int row, const QString &column, const QString &text) {
        itemEdited(grid, row, column, text);
    };
    grid.view->enterKey = [this, &grid] { return gridEnter(grid); };
    grid.view->doubleClicked = [this, &grid](const RecordPart &part) { askToDelete(grid, part.row); };
    // Not for a message box or another window, from which the clerk comes back to go on.
    connect(qApp, &QApplication::focusChanged, grid.view, [this, &grid](QWidget *, QWidget *now) {
        // now is null when the focus leaves the program; isAncestorOf gives false for it, and the
        // row stays.
        if (isAncestorOf(now) && !grid.view->isAncestorOf(now))
            dropUnusedRow(grid);
    });
}

int IssuingWindow::addItemRow(const ItemGrid &grid)
{
    const int row = grid.view->insertRow();
    RecordStore &store = grid.view->store();
    store.setValue(row, grid.nameColumn, "");
    for (const ItemGrid::Factor &factor : grid.factors)
        store.setValue(row, factor.column, 0);
    store.setValue(row, u"je", 0);
    store.setValue(row, u"jddm", is_fpdm);
    store.setValue(row, u"jdhm", is_fphm);
    return row;
}

bool IssuingWindow::isBlankRow(const ItemGrid &grid, int row) const
{
    const RecordStore &store = grid.view->store();
    const auto isZero = [&](const QString &column) { return store.number(row, column).or_(0).isZero(); };
    // Fees have no factors, and all_of is true for an empty list, so there name and amount decide
    // alone.
    return trimBlanks(store.text(row, grid.nameColumn)).isEmpty() && isZero("je")
           && std::ranges::all_of(grid.factors, isZero, &ItemGrid::Factor::column);
}

void IssuingWindow::dropUnusedRow(const ItemGrid &grid)
{
    const int last = grid.view->store().rowCount();
    // The only row stays even when blank, so that the clerk has somewhere to type.
    if (last < 2 || !isBlankRow(grid, last))
        return;
    // The current row is moved off the last one before that is deleted.
    if (grid.view->currentRow() == last)
        grid.view->setCurrent(last - 1, "je");
    grid.view->deleteRow(last);
    countSubtotals();
}

Decimal IssuingWindow::lineAmount(const Decimal &product) const
{
    // A product of 10,000,000 or more gives 0, and checkEnteredRow refuses the line later. Below
    // that the kind's sign is applied: 12.5 becomes -12.5 where the sign is -1.
    return product >= amountCeiling ? Decimal(0) : (product * m_kind.sign).rounded(2);
}

// Runs at every keystroke in a number, so that line amount, subtotal and total follow it.
void IssuingWindow::itemEdited(const ItemGrid &grid, int row, const QString &column, const QString &text)
{
    if (column == grid.nameColumn)
        return;
    RecordStore &store = grid.view->store();
    grid.view->acceptText();

    const bool isAmount = column == u"je";
    // Turns round a number typed with the wrong sign. Where the sign is -1, an amount typed as 50
    // gives -50 here and is stored as -50, while a typed -50 gives 50 and stays. A distance typed
    // as -3 becomes 3. The store must already hold the typed value, hence acceptText before this.
    const Decimal typed = Decimal::parse(text) * (isAmount ? m_kind.sign : 1);
    if (typed.isNegative())
        store.setValue(row, column, -store.number(row, column));

    // A changed factor replaces the amount, even one typed by hand; a typed amount is left until
    // then.
    if (!isAmount)
        store.setValue(row, u"je", lineAmount(freightOfLine(store, row)));

    RecordStore &header = dw_main->store();
    const int headerRow = dw_main->currentRow();
    header.setValue(headerRow, grid.subtotal, store.sum(u"je"));
    // This also replaces a total that the clerk had typed.
    header.setValue(headerRow, u"hj", header.number(headerRow, u"yfxj") + header.number(headerRow, u"qtfyxj"));
}

bool IssuingWindow::gridEnter(const ItemGrid &grid)
{
    RecordView *view = grid.view;
    const bool endsLine = view->currentColumnName() == u"je" && view->currentRow() == view->store().rowCount();
    // True tells the view that Enter has been dealt with. Before the end of the last line the
    // user's setting decides.
    if (!endsLine)
        return !enterMovesOn();

    view->acceptText();
    // All lines are checked, not just the last, because earlier ones may have been changed since.
    // The first complaint keeps the caret at its cell.
    for (int row = 1; row <= view->store().rowCount(); ++row) {
        if (!checkEnteredRow(grid, row))
            return true;
    }
    if (const int row = repeatedName(grid)) {
        tell("提示信息", grid.nameText + "为：" + trimBlanks(view->store().text(row, grid.nameColumn)) + " 重复！");
        wf_lomtkj_state_normal(view, row, grid.nameColumn);
        return true;
    }
    numberLines(grid, is_fpdm, is_fphm);

    // After the fifth line Enter leaves for the grid's next control instead of adding a sixth.
    if (view->store().rowCount() >= mostLines) {
        tell("提示信息", "记录最多为５条，不能再继续增加！");
        view->setHorizontalScroll(0);
        focusAndSelect(grid.next);
        return true;
    }
    wf_lomtkj_state_normal(view, addItemRow(grid), grid.nameColumn);
    view->setHorizontalScroll(0);
    return true;
}

bool IssuingWindow::checkEnteredRow(const ItemGrid &grid, int row)
{
    const auto complain = [&](const QString &text, const QString &column) {
        tell("提示信息", text);
        wf_lomtkj_state_normal(grid.view, row, column);
        return false;
    };
    RecordStore &store = grid.view->store();
    if (!trimCell(store, row, grid.nameColumn))
        return complain(grid.nameText + "不能为空！", grid.nameColumn);

    for (const ItemGrid::Factor &factor : grid.factors) {
        if (!(store.number(row, factor.column) >= 0))
            return complain(factor.name + "不能为负数！", factor.column);
    }

    // With the sign taken out, one set of comparisons serves both kinds: -80 on a negative invoice
    // is judged as 80.
    const Decimal amount = store.number(row, u"je") * m_kind.sign;
    const QString wrongSign = m_kind.sign > 0 ? "金额不能为负数！" : "金额不能为正数！";
    if (grid.factors.isEmpty())
        return amount > 0 || complain(m_kind.sign > 0 ? "金额不能为空！" : wrongSign, "je");
    if (!(amount >= 0))
        return complain(wrongSign, "je");

    // A worth of 0 lets the clerk type the amount freely, as long as it isn't 0. Otherwise je must
    // equal the computed amount: a worth of 80 asks for 80, or for -80 where the sign is -1.
    const Decimal worth = freightOfLine(store, row);
    if (worth.isZero())
        return !amount.isZero() || complain("金额不能为零！", "je");
    if (worth >= amountCeiling)
        return complain("数量（重量）、单位运价、计费里程三项乘积导致金额太大，请重新输入！", grid.factors.first().column);
    return lineAmount(worth) == store.number(row, u"je") || complain("金额不正确！", "je");
}

void IssuingWindow::askToDelete(const ItemGrid &grid, int row)
{
    grid.view->acceptText();
    const bool isOnlyRow = grid.view->store().rowCount() == 1;
    // A row below 1 is no line, and a lone blank line would only be replaced by another.
    if (row < 1 || (isOnlyRow && isBlankRow(grid, row)))
        return;
    grid.view->selectRow(row, true);
    const bool wanted = ask("提示信息", "是否删除所选记录？");
    grid.view->selectRow(-1, false);
    if (!wanted)
        return;
    grid.view->deleteRow(row);
    // The grid is never left without a row, so a fresh one takes the place of the only one.
    if (isOnlyRow)
        wf_lomtkj_state_normal(grid.view, addItemRow(grid), grid.nameColumn);
    wf_lomtkj_count_money();
}

// Looks for a double of row 1 first, then of row 2, and so on: A, B, B, A gives 4. Outer blanks
// don't make names differ.
int IssuingWindow::repeatedName(const ItemGrid &grid) const
{
    const RecordStore &store = grid.view->store();
    for (int first = 1; first <= store.rowCount(); ++first) {
        const QString name = trimBlanks(store.text(first, grid.nameColumn));
        for (int later = first + 1; later <= store.rowCount(); ++later) {
            if (trimBlanks(store.text(later, grid.nameColumn)) == name)
                return later;
        }
    }
    return 0;
}

void IssuingWindow::numberLines(const ItemGrid &grid, const QString &code, const QString &number)
{
    RecordStore &store = grid.view->store();
    // Counts anew from 1, so a deleted line leaves no gap.
    for (int row = 1; row <= store.rowCount(); ++row) {
        store.setValue(row, u"jddm", code);
        store.setValue(row, u"jdhm", number);
        store.setValue(row, u"no", row);
    }
}

void IssuingWindow::wf_lomtkj_count_money()
{
    for (RecordView *view : {dw_main, dw_ysxm, dw_qtxm})
        view->acceptText();
    // An emptied total makes countSubtotals fill it in: with 100 of freight and 20 of fees, a
    // typed 150 becomes 120.
    dw_main->store().setValue(dw_main->currentRow(), u"hj", Value());
    countSubtotals();
}

void IssuingWindow::countSubtotals()
{
    const Decimal freight = sumOfAmounts(dw_ysxm->store());
    const Decimal fees = sumOfAmounts(dw_qtxm->store());
    const int row = dw_main->currentRow();
    dw_main->store().setValue(row, u"yfxj", freight);
    dw_main->store().setValue(row, u"qtfyxj", fees);
    // A total that is present stays, which suits dropUnusedRow, since a blank line adds nothing to
    // it.
    if (dw_main->store().number(row, u"hj").isNull())
        dw_main->store().setValue(row, u"hj", freight + fees);
}
