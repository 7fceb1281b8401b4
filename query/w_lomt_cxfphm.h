#pragma once

#include "query/invoice_query.h"

// Finds invoices by parts of their code and number.
class w_lomt_cxfphm : public InvoiceQuery {
public:
    w_lomt_cxfphm();

protected:
    std::optional<Values> arguments() override;

private:
    QLineEdit *em_fpdm;
    QLineEdit *em_fphm;
};
