#pragma once

#include "query/invoice_query.h"

// Finds invoices by a part of the name of who did something to them: "开票人" or "作废人".
class NameQuery : public InvoiceQuery {
protected:
    NameQuery(const QString &role, const RecordLayout &list);

    std::optional<Values> arguments() override;

private:
    QString m_role;
    QLineEdit *m_name;
};
