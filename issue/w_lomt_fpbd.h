#pragma once

#include "issue/shown_invoice_window.h"

// Prints an issued invoice once more. It leaves no trace on the disk, in the database or in the log.
class w_lomt_fpbd : public ShownInvoiceWindow {
    Q_OBJECT

public:
    w_lomt_fpbd();

    void open() override;

private:
    RecordView *dw_print;
    QPushButton *cb_bd;

    bool wf_skp_read_fpmx(const QString &as_fpdm, const QString &as_fphm);
    void reprint();
};
