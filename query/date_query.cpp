#include "query/date_query.h"

#include "common/day_after.h"
#include "common/period.h"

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
    setUsualPeriod(em_qsrq, em_zzrq);
    InvoiceQuery::open();
}

std::optional<Values> DateQuery::arguments()
{
    if (!checkPeriod(em_qsrq, em_zzrq, m_event))
        return std::nullopt;
    return Values{dateIn(em_qsrq), dayAfter(dateIn(em_zzrq))};
}
