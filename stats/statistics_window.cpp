/*
 * Lays out a form of criteria above a list of results and runs the statistics between them. The
 * derived window supplies the title and both layouts. A run accepts the criteria, lets fillResult
 * fill the list and tells the user the outcome from found; a derived window that gathers its rows
 * elsewhere overrides these two together.
 */
#include "stats/statistics_window.h"

#include "common/print_list.h"
#include "common/query_outcome.h"

StatisticsWindow::StatisticsWindow(const QString &title, const RecordLayout &form, const RecordLayout &result)
    : CriteriaWindow(title, form, 500, "统计")
{
    addUprightCaption("统计条件", QRect(50, 24, 73, 500));
    dw_show = add(new SortedList(result), QRect(137, 664, 3136, 968), "统计结果！");
    giveRoomTo(dw_show, Rows::AsShown);
    addUprightCaption("统  计  结  果", QRect(50, 664, 73, 968));

    cb_stat = addButton("统计[&T]", QRect(2967, 124, 256, 92), "统计发票明细！");
    cb_print = addButton("打印[&P]", QRect(2967, 280, 256, 92), "打印统计结果！");
    auto *cb_exit = addButton("退出[&X]", QRect(2967, 436, 256, 92), "退出" + title + "！");
    addGroupBox({}, QRect(2926, 24, 347, 616));
    setTabSequence({dw_query, cb_stat, cb_print, cb_exit});

    connect(cb_stat, &QPushButton::clicked, this, &StatisticsWindow::runStatistics);
    connect(cb_print, &QPushButton::clicked, this, [this] { printList(dw_show, windowTitle()); });
    connect(cb_exit, &QPushButton::clicked, this, &Window::close);
}

void StatisticsWindow::open()
{
    setUsualCriteria();
    cb_print->setEnabled(false);
    dw_query->setFocus();
}

void StatisticsWindow::runStatistics()
{
    // Refused criteria leave the earlier result and the print button as they were.
    if (!acceptCriteria())
        return;
    // This must come before found is read, as it brings in the rows. A run without result disables
    // printing again.
    cb_print->setEnabled(fillResult());
    tellQueryOutcome(found());
    dw_query->setFocus();
}
