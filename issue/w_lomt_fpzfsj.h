#pragma once

#include "issue/void_window.h"

// Voids an issued invoice.
class w_lomt_fpzfsj : public VoidWindow {
    Q_OBJECT

public:
    w_lomt_fpzfsj();

protected:
    void startForm() override;
    void restartForm() override;
    QString voidingWarning() const override;
    bool check_data() override;
    QString saveVoid() override;
    void offerNext() override;

private:
    QDateTime idt_jksjzfrq; // of the last declaration; what was issued until then can't be voided any more

    bool wf_skp_read_fpmx(const QString &as_fpdm, const QString &as_fphm);
    // Whether the invoice may be voided, now.
    DiskVerdict wf_lomtzfsj_get_skp_data(const QString &as_fpdm, const QString &as_fphm);
    // Here the dates of the last declaration and of the reporting period count too.
    bool wf_skp_read_jksj() override;
    bool wf_lomtzfsj_compare_jksj();
    QString insertInvoice();
};
