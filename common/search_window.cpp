/*
 * Builds the common part of windows that search for invoices: criteria above, a sorted list with
 * its count below, and three buttons. A derived class hands in the list and implements start(),
 * which has to call showResultCount() once the rows have changed. Printing takes whatever the list
 * holds at that moment.
 */
#include "common/search_window.h"

#include "common/kind_legend.h"
#include "common/print_invoice_list.h"
#include "windows/look.h"

SearchWindow::SearchWindow(const SearchWindowTexts &texts, const RecordLayout &form, SortedList *results)
    : CriteriaWindow(texts.title, form, 572, texts.action)
{
    addUprightCaption(texts.action + "条件", {50, 24, 73, 572});
    addUprightCaption(texts.resultCaption, {50, 736, 73, 800});
    dw_show = add(results, {137, 736, 3136, 800}, texts.resultTag);
    giveRoomTo(dw_show);
    add(new KindLegend(KindLegend::allKinds), {137, 1552, 3136, 84});

    cb_start = addButton(texts.button, {2967, 80, 256, 92}, texts.action + "发票明细！");
    cb_print = addButton("打印[&P]", {2967, 212, 256, 92}, "打印" + texts.action + "结果！");
    cb_exit = addButton("退出[&X]", {2967, 344, 256, 92}, "退出" + texts.title + "！");
    addGroupBox({}, {2926, 24, 347, 476});
    st_result = addLabel("0", {2935, 596, 320, 92});
    st_result->setAlignment(Qt::AlignCenter);
    st_result->setFont(look::font(11, true));
    setTag(st_result, texts.action + "结果条数！");
    addCaption("结果条数", {2935, 524, 320, 72}, Qt::AlignHCenter);
    setTabSequence({dw_query, cb_start, cb_print, cb_exit});

    // The lambda calls start() only on a click, when the derived object is complete; it is pure
    // virtual here.
    connect(cb_start, &QPushButton::clicked, this, [this] { start(); });
    connect(cb_print, &QPushButton::clicked, this, [this] { printInvoiceList(dw_show->store(), windowTitle()); });
    connect(cb_exit, &QPushButton::clicked, this, &Window::close);
}

void SearchWindow::open()
{
    // The criteria come first, then the count, which also disables printing while the list is
    // still empty.
    setUsualCriteria();
    showResultCount();
    dw_query->setFocus();
}

void SearchWindow::showResultCount()
{
    const int count = dw_show->store().rowCount();
    st_result->setText(QString::number(count));
    cb_print->setEnabled(count > 0);
}
