/*
 * Adds up the invoices of a period by day, for one kind of invoice or for all. The window has its
 * own two date fields and radio buttons in place of a criteria form. A run checks the period,
 * hands dates and kind to the result list as query arguments and tells the outcome from the list's
 * store; printing is possible only after a run that found something.
 */
#include "stats/w_lomt_tjfpkjrq.h"

#include "base/codes.h"
#include "common/day_after.h"
#include "common/period.h"
#include "common/print_list.h"
#include "common/query_outcome.h"
#include "datawindows/stats/stats.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_tjfpkjrq, WindowKind::Sheet)

w_lomt_tjfpkjrq::w_lomt_tjfpkjrq() : Window("日期统计", 3351, 1800)
{
    addCaption("开票起始日期：", QRect(137, 60, 440, 92));
    em_qsrq = addDateEdit(QRect(581, 64, 357, 84), "请输入发票开具的起始日期！");
    addCaption("开票终止日期：", QRect(982, 60, 440, 92));
    em_zzrq = addDateEdit(QRect(1426, 64, 357, 84), "请输入发票开具的终止日期！");
    rb_fpbz1 = addRadioButton("正数发票", QRect(1861, 76, 336, 60), "统计正数发票！");
    rb_fpbz2 = addRadioButton("作废发票", QRect(2213, 76, 336, 60), "统计作废发票！");
    rb_fpbz3 = addRadioButton("负数发票", QRect(2565, 76, 336, 60), "统计负数发票！");
    // No member keeps this button: chosenKind takes it as chosen when none of the other three is.
    addRadioButton("全部发票", QRect(2917, 76, 336, 60), "统计全部发票！")->setChecked(true);
    addGroupBox({}, QRect(1829, 40, 1444, 132));
    groupRadioButtons();

    dw_show = add(new SortedList(d_lomt_tjfpfpkjrq), QRect(137, 216, 3136, 1288), "统计结果！");
    giveRoomTo(dw_show);
    addUprightCaption("统  计  结  果", QRect(50, 216, 73, 1288));
    auto *cb_tj = addButton("统计[&T]", QRect(2199, 1532, 302, 100), "统计发票！");
    cb_print = addButton("打印[&P]", QRect(2583, 1532, 302, 100), "打印统计结果！");
    auto *cb_exit = addButton("退出[&X]", QRect(2967, 1532, 302, 100), "退出日期统计！");
    setTabSequence({em_qsrq, em_zzrq, cb_tj, cb_print, cb_exit});

    connect(cb_tj, &QPushButton::clicked, this, &w_lomt_tjfpkjrq::runStatistics);
    connect(cb_print, &QPushButton::clicked, this, [this] { printList(dw_show, windowTitle()); });
    connect(cb_exit, &QPushButton::clicked, this, &Window::close);
}

void w_lomt_tjfpkjrq::open()
{
    setUsualPeriod(em_qsrq, em_zzrq);
    cb_print->setEnabled(false);
    em_qsrq->setFocus();
}

void w_lomt_tjfpkjrq::runStatistics()
{
    // A period that fails the check leaves the list and the print button untouched.
    if (!checkPeriod(em_qsrq, em_zzrq, {}))
        return;
    // The values must stand in the order of the layout's arguments. The end goes in as the day
    // after it, so 31 March is passed as 1 April.
    cb_print->setEnabled(dw_show->query({dateIn(em_qsrq), dayAfter(dateIn(em_zzrq)), chosenKind()}));
    tellQueryOutcome(dw_show->store());
    focusAndSelect(em_qsrq);
}

// The result is a query argument; "9" asks for all kinds.
QString w_lomt_tjfpkjrq::chosenKind() const
{
    return rb_fpbz1->isChecked()   ? invoice_kind::positive
           : rb_fpbz2->isChecked() ? invoice_kind::voided
           : rb_fpbz3->isChecked() ? invoice_kind::negative
                                   : "9";
}
