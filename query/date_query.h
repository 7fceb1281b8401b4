#pragma once

#include "query/invoice_query.h"

// Finds invoices by the days on which something happened to them: "开具" or "作废".
class DateQuery : public InvoiceQuery {
public:
    void open() override;

protected:
    DateQuery(const QString &event, const RecordLayout &list);

    std::optional<Values> arguments() override;

private:
    QString m_event;
    QLineEdit *em_qsrq;
    QLineEdit *em_zzrq;
};
