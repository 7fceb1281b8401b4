#include "query/date_query.h"

#include "common/day_after.h"

DateQuery::DateQuery(const QString &event, const RecordLayout &list)
    : InvoiceQuery(event + "日期查询", list), m_event(event)
{
    addCaption(QString("请输入需要查询的发票信息：  %1起始日期：").arg(event), {146, 32, 1340, 84});
    em_qsrq = addDateEdit({1486, 32, 389, 84}, QString("请输入发票%1的起始日期！").arg(event));
    addCaption(QString("%1终止日期：").arg(event), {1936, 32, 464, 84});
    em_zzrq = addDateEdit({2400, 32, 389, 84}, QString("请输入发票%1的终止日期！").arg(event));
    setCriteria({em_qsrq, em_zzrq}, 2903);
}

void DateQuery::open()
{
    const QDate today = QDate::currentDate();
    setDateIn(em_qsrq, QDate(today.year(), today.month(), 1));
    setDateIn(em_zzrq, today);
    InvoiceQuery::open();
}

std::optional<Values> DateQuery::arguments()
{
    const QDate from = dateIn(em_qsrq);
    const QDate to = dateIn(em_zzrq);
    if (!from.isValid())
        return refuse(QString("请正确填写%1起始日期！").arg(m_event), em_qsrq);
    if (!to.isValid())
        return refuse(QString("请正确填写%1终止日期！").arg(m_event), em_zzrq);
    if (from > to)
        return refuse(QString("%1起始日期不应该大于%1终止日期！").arg(m_event), em_qsrq);
    return Values{from, dayAfter(to)};
}
