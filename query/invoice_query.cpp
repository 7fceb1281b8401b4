#include "query/invoice_query.h"

#include "common/invoice_list.h"
#include "common/kind_legend.h"
#include "common/query_outcome.h"
#include "query/result_texts.h"

InvoiceQuery::InvoiceQuery(const QString &title, const RecordLayout &list) : Window(title, 3351, 1800)
{
    dw_show = add(new InvoiceList(list), {137, 152, 3136, 1352}, resultTip());
    giveRoomTo(dw_show);
    addUprightCaption(resultCaption(), {50, 152, 73, 1352});
    if (list.rowColor)
        add(new KindLegend(KindLegend::allKinds), {137, 1532, 2798, 100});
    cb_exit = addButton("退出[&X]", {2967, 1532, 302, 100}, QString("退出%1！").arg(title));
    connect(cb_exit, &QPushButton::clicked, this, &Window::close);
}

void InvoiceQuery::setCriteria(const QList<QLineEdit *> &criteria, int buttonX)
{
    auto *cb_query = addButton("查询[&Q]", {buttonX, 28, 256, 92}, "查询发票明细！");
    connect(cb_query, &QPushButton::clicked, this, &InvoiceQuery::query);
    m_first = criteria.first();
    QList<QWidget *> sequence(criteria.begin(), criteria.end());
    setTabSequence(sequence << cb_query << cb_exit);
}

void InvoiceQuery::open()
{
    m_first->setFocus();
}

void InvoiceQuery::query()
{
    const std::optional<Values> values = arguments();
    if (!values)
        return;
    if (!dw_show->query(*values))
        tellQueryOutcome(dw_show->store());
    focusAndSelect(m_first);
}
