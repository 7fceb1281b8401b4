#include "query/combined_query.h"

#include "common/invoice_list.h"
#include "common/query_outcome.h"
#include "query/result_texts.h"

CombinedQuery::CombinedQuery(const QString &title, const RecordLayout &form, const RecordLayout &list)
    : SearchWindow({title, "查询", "查询[&Q]", resultTip(), resultCaption()}, form, new InvoiceList(list))
{
}

void CombinedQuery::start()
{
    if (!acceptCriteria())
        return;
    dw_show->query(criteria(dw_show->store().layout()));
    showResultCount();
    tellQueryOutcome(dw_show->store());
    dw_query->setFocus();
}
