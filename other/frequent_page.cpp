/*
 * Builds a framed grid with a row count in the frame's title, and keeps the save button and the
 * window's ib_save in step. An edit in the grid enables the button and clears ib_save; a read or a
 * successful save does the reverse. The constructor leaves cb_save null and both directions use
 * it, so a derived page must set it before the first read or edit.
 */
#include "other/frequent_page.h"

#include "base/codes.h"
#include "base/globals.h"
#include "common/f_write_log.h"
#include "common/query_outcome.h"
#include "records/colors.h"
#include "windows/look.h"
#include "windows/message_box.h"

FrequentPage::FrequentPage(w_lomt_cyxxgl &window, const QString &name, const QString &subject,
                           const RecordLayout &layout, const QString &tag)
    : m_window(window), m_name(name), m_subject(subject + "信息")
{
    setObjectName("tabpage_" + name);
    setWindowTitle(m_subject);
    setTag(this, m_subject + "标签页！");
    gb_text = add(new QGroupBox("数量："), {82, 36, 2491, 1298});
    gb_text->setObjectName("gb_" + name);
    // The grid spans 124 to 1302 vertically, within the frame's 36 to 1334.
    dw_win_datawindow = add(new RecordView(layout), {82, 124, 2491, 1178}, tag);
    dw_win_datawindow->setObjectName("dw_" + name);

    const auto edited = [this](int, const QString &, const QString &) { pageEdited(); };
    dw_win_datawindow->editChanged = edited;
    dw_win_datawindow->itemChanged = edited;
    dw_win_datawindow->enterKey = [] { return gs_isenter != setting::on; };
}

QPushButton *FrequentPage::addButton(const QString &action, const QString &text, int y, const QString &tag)
{
    // The frame ends at 82 + 2491 = 2573, so a button at 2661 stands clear of it.
    QPushButton *button = add(new QPushButton(text), {2661, y, 302, 100}, tag);
    button->setObjectName("cb_" + m_name + '_' + action);
    return button;
}

void FrequentPage::addSaveHint()
{
    QLabel *hint = add(new QLabel("修改" + m_subject + "后请点击“保存”按钮让信息入库"), {2651, 150, 345, 420});
    hint->setWordWrap(true);
    hint->setAlignment(Qt::AlignTop);
    look::setTextColor(hint, colors::caption);
}

int FrequentPage::read(const Values &arguments)
{
    RecordStore &rows = dw_win_datawindow->store();
    const int count = rows.retrieve(arguments);
    // A failed read gives a negative count: the title then shows 0, while the caller still gets
    // the negative number.
    showCount(std::max(0, count));
    nothingWaits();
    if (count < 0)
        tellReadFailure(rows.errorText());
    return count;
}

void FrequentPage::pageEdited()
{
    cb_save->setEnabled(true);
    m_window.ib_save = false;
}

void FrequentPage::nothingWaits()
{
    cb_save->setEnabled(false);
    m_window.ib_save = true;
}

void FrequentPage::showCount(int rows)
{
    gb_text->setTitle("数量：" + QString::number(rows));
}

bool FrequentPage::refuse(const QString &text, int row, const QString &column)
{
    tell("错误信息", text);
    // The constant false lets a check end in this call, as ItemNamePage::checkRow does.
    return returnTo(row, column);
}

bool FrequentPage::returnTo(int row, const QString &column)
{
    dw_win_datawindow->setCurrent(row, column);
    dw_win_datawindow->setFocus();
    dw_win_datawindow->setHorizontalScroll(0);
    return false;
}

void FrequentPage::finishSave(bool isSaved)
{
    const RecordStore &rows = dw_win_datawindow->store();
    // After a failure the button stays enabled and ib_save false, so saving can be tried again.
    if (isSaved)
        nothingWaits();
    writeLog(isSaved ? Logged::Changed : Logged::Failed, "常用信息管理", rows.layout().updateTable,
             m_subject + (isSaved ? "更改成功！" : "更改失败！"));
    if (isSaved)
        tell("提示信息", "数据保存成功！");
    else
        tell("出错信息", "保存数据失败！");
}
