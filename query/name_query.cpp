#include "query/name_query.h"

#include "datawindows/common/criteria.h"
#include "values/gbk.h"

NameQuery::NameQuery(const QString &role, const RecordLayout &list)
    : InvoiceQuery(role + "查询", list), m_role(role)
{
    addCaption(QString("请输入需要查询的发票信息：    %1：").arg(role), {293, 32, 1238, 84});
    m_name = addEdit({1531, 32, 741, 84}, QString("请输入发票开具的%1姓名！").arg(role), 20);
    setCriteria({m_name}, 2830);
}

std::optional<Values> NameQuery::arguments()
{
    m_name->setText(trimBlanks(m_name->text()));
    return Values{containing(m_name->text())};
}
