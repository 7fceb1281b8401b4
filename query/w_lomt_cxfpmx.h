#pragma once

#include "common/invoice_window.h"

// One invoice of the database, for looking at and printing. It is opened with 21 characters: the form that suits the
// invoice ("1" ordinary, "2" voided, "3" voided while it was blank, "4" negative), the code and the number.
class w_lomt_cxfpmx : public InvoiceWindow {
public:
    w_lomt_cxfpmx();

    void open() override;

private:
    RecordView *dw_print;
    QPushButton *cb_back;
    QPushButton *cb_print;

    bool readInvoice(const QString &code, const QString &number);
    bool readRows(RecordView *view, const QString &code, const QString &number);
    bool isVoided() const;
    void print();
};
