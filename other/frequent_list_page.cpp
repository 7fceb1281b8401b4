/*
 * Lets the user edit a list of stored entries of one kind that belong to the connected disk.
 * showKind reads the rows; adding and deleting change them only in the datawindow's store, and
 * saving writes them to the database. wf_checkdata has to pass before a row is added or the list
 * is saved. m_isRead tells whether the disk's stored rows have been loaded, without which no row
 * can be added. The selection decides what a deletion takes and what cb_select says, so code that
 * changes it calls labelSelect afterwards.
 */
#include "other/frequent_list_page.h"

#include "base/codes.h"
#include "base/globals.h"
#include "device/device.h"
#include "windows/message_box.h"

#include <QApplication>
#include <QHash>

FrequentListPage::FrequentListPage(w_lomt_cyxxgl &window, const FrequentList &list)
    : FrequentPage(window, list.name, list.subject, list.layout, list.subject + "信息！"), m_list(list)
{
    const QString tag = tagOf(dw_win_datawindow);
    cb_select = addButton("select", {}, 636, "选择" + tag);
    cb_add = addButton("add", "增加[&I]", 772, "增加" + tag);
    cb_del = addButton("del", "删除[&D]", 908, "删除" + tag);
    cb_save = addButton("save", "保存[&S]", 1044, "保存" + tag);
    connect(cb_select, &QPushButton::clicked, this, &FrequentListPage::wf_commandbutton_select);
    connect(cb_add, &QPushButton::clicked, this, &FrequentListPage::wf_commandbutton_add);
    connect(cb_del, &QPushButton::clicked, this, &FrequentListPage::wf_commandbutton_del);
    connect(cb_save, &QPushButton::clicked, this, &FrequentListPage::wf_commandbutton_save);
    dw_win_datawindow->clicked = [this](const RecordPart &part) { wf_datawindow_clicked(part.row); };
    dw_win_datawindow->doubleClicked = [this](const RecordPart &part) { wf_datawindow_doubleclicked(part.row); };
    dw_win_datawindow->enterKey = [this] { return wf_datawindow_enterkey(); };
}

QList<QWidget *> FrequentListPage::tabSequence() const
{
    return {dw_win_datawindow, cb_select, cb_add, cb_del, cb_save};
}

void FrequentListPage::showKind(const QString &kind)
{
    m_kind = kind;
    // Without a disk there is no list: "%" is no disk's serial number.
    const int count = read({kind, gs_skpbh.isEmpty() ? "%" : gs_skpbh});
    // An empty list counts as read, a negative count as a failure. Without a serial number the
    // list stays unread, so that reachDisk reads it again once the disk is there.
    m_isRead = count >= 0 && !gs_skpbh.isEmpty();
    rowsStored();
    labelSelect();
    enableForRows();
    (count > 0 ? static_cast<QWidget *>(dw_win_datawindow) : cb_add)->setFocus();
}

void FrequentListPage::enableForRows()
{
    const bool hasRows = dw_win_datawindow->store().rowCount() > 0;
    cb_select->setEnabled(hasRows);
    cb_del->setEnabled(hasRows);
}

QList<int> FrequentListPage::selectedRows() const
{
    QList<int> rows;
    // Rows count from 1. The result is in ascending order, which the deletion relies on.
    for (int row = 1; row <= dw_win_datawindow->store().rowCount(); ++row) {
        if (dw_win_datawindow->isSelected(row))
            rows.append(row);
    }
    return rows;
}

// The button tells what its next click does.
void FrequentListPage::labelSelect()
{
    cb_select->setText(selectedRows().isEmpty() ? "全选[&A]" : "取消[&C]");
}

void FrequentListPage::wf_commandbutton_select()
{
    // Row -1 stands for all rows. If even one of five is selected, the click clears it and doesn't
    // select the other four.
    dw_win_datawindow->selectRow(-1, selectedRows().isEmpty());
    labelSelect();
}

bool FrequentListPage::wf_checkdata()
{
    // Takes over what is still being typed in the current cell; otherwise the checks would see its
    // old value.
    dw_win_datawindow->acceptText();
    const RecordStore &rows = dw_win_datawindow->store();
    for (int row = 1; row <= rows.rowCount(); ++row) {
        if (!checkRow(row))
            return false;
    }
    if (const int row = repeatedRow())
        return refuse(m_list.repeated.arg(rows.text(row, m_list.keyColumn)), row, m_list.keyColumn);
    return checkAgainstStored();
}

// The first repetition of the uppermost row that has one; 0 if none has.
int FrequentListPage::repeatedRow() const
{
    const RecordStore &rows = dw_win_datawindow->store();
    QHash<QString, int> firstRows;
    // Starts beyond the last row, so that any repetition found is nearer the top. With the keys A,
    // B, B, A, A, row 3 repeats row 2, then row 4 repeats row 1 and replaces it; row 5 repeats row
    // 1 too but comes later, so the result is 4.
    int first = rows.rowCount() + 1;
    int repeated = 0;
    for (int row = 1; row <= rows.rowCount(); ++row) {
        // A key not met before gives 0, which is no row's number.
        const int same = firstRows.value(rows.text(row, m_list.keyColumn));
        if (same == 0) {
            firstRows.insert(rows.text(row, m_list.keyColumn), row);
        } else if (same < first) {
            first = same;
            repeated = row;
        }
    }
    return repeated;
}

// New rows belong to the disk, so it has to be there.
bool FrequentListPage::reachDisk()
{
    if (!f_disk_public_getcurstatus(0, false, false) || gs_skpbh.isEmpty()) {
        tell("错误信息", "没有连接税控盘，无法读取税控盘中信息,不能增加数据！");
        return false;
    }
    // Its stored rows come first: without them nobody would see that a new one is there already.
    if (!m_isRead)
        showKind(m_kind);
    // Still false if the second reading failed too, and then no row is added.
    return m_isRead;
}

void FrequentListPage::wf_commandbutton_add()
{
    // The rows already there have to be in order before another one joins them, and the disk is
    // asked only after that.
    if (!wf_checkdata() || !reachDisk())
        return;
    RecordStore &rows = dw_win_datawindow->store();
    // With nothing selected, a deletion that follows takes the current row, which is the new one.
    dw_win_datawindow->selectRow(-1, false);
    const int row = dw_win_datawindow->insertRow();
    rows.setValue(row, m_list.kindColumn, kindOfNewRow());
    // showKind reads by serial number, so without it the saved row wouldn't come back for this
    // disk.
    rows.setValue(row, u"skpbh", gs_skpbh);
    dw_win_datawindow->setCurrent(row, m_list.firstColumn);
    dw_win_datawindow->setFocus();
    dw_win_datawindow->setHorizontalScroll(0);
    showCount(row);
    labelSelect();
    enableForRows();
    pageEdited();
}

void FrequentListPage::wf_commandbutton_del()
{
    if (dw_win_datawindow->currentRow() < 1)
        return;
    QList<int> rows = selectedRows();
    if (rows.isEmpty()) {
        // Without a selection the current row is meant. It is marked before the question, so that
        // the user sees what would go, and stays marked if the answer is no.
        rows = {dw_win_datawindow->currentRow()};
        dw_win_datawindow->selectRow(rows.first(), true);
        labelSelect();
    }
    if (!ask("提示信息", rows.size() == 1 ? "是否删除当前记录？" : "是否删除所选记录？"))
        return;
    // From the bottom up, because a deletion moves the rows below it. With rows 2 and 4 selected,
    // deleting 2 first would turn 4 into 3, and the old row 5 would go in its place.
    for (auto row = rows.crbegin(); row != rows.crend(); ++row)
        dw_win_datawindow->deleteRow(*row);
    showCount(dw_win_datawindow->store().rowCount());
    labelSelect();
    dw_win_datawindow->setCurrent(dw_win_datawindow->currentRow(), m_list.keyColumn);
    dw_win_datawindow->setFocus();
    enableForRows();
    // The rows are gone from the list only; the database keeps them until the list is saved.
    pageEdited();
}

void FrequentListPage::wf_commandbutton_save()
{
    if (!wf_checkdata() || !ask("提示信息", "是否保存？"))
        return;
    const bool isSaved = write();
    // After a failure the changes must go on counting as unsaved.
    if (isSaved)
        rowsStored();
    finishSave(isSaved);
}

bool FrequentListPage::write()
{
    return saveTogether({&dw_win_datawindow->store()}).isEmpty();
}

void FrequentListPage::wf_datawindow_clicked(int al_row)
{
    if (al_row < 1)
        return;
    // Shift works like Ctrl and switches this one row, not a range. A plain click clears the
    // selection and leaves even the clicked row unmarked.
    if (QApplication::keyboardModifiers() & (Qt::ShiftModifier | Qt::ControlModifier))
        dw_win_datawindow->selectRow(al_row, !dw_win_datawindow->isSelected(al_row));
    else
        dw_win_datawindow->selectRow(-1, false);
    labelSelect();
}

void FrequentListPage::wf_datawindow_doubleclicked(int al_row)
{
    if (al_row < 1)
        return;
    // Reduces the selection to this row, so that the deletion asks about it alone.
    dw_win_datawindow->selectRow(-1, false);
    dw_win_datawindow->selectRow(al_row, true);
    labelSelect();
    cb_del->click();
}

bool FrequentListPage::wf_datawindow_enterkey()
{
    if (gs_isenter != setting::on)
        return true;
    // Enter adds a row only from the name column of the last row; anywhere else it adds nothing.
    if (dw_win_datawindow->currentColumnName() != m_list.nameColumn
        || dw_win_datawindow->currentRow() != dw_win_datawindow->store().rowCount())
        return false;
    // Goes through the button, so the checks of adding apply here as well.
    cb_add->click();
    return true;
}
