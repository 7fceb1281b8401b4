#pragma once

#include "issue/disk_invoice.h"
#include "issue/invoice_chooser.h"
#include "issue/issuing_window.h"

// Issues negative invoices. Each takes back an issued one, which the clerk loads or names by hand.
class w_lomt_fptp : public IssuingWindow {
    Q_OBJECT

public:
    w_lomt_fptp();

protected:
    void startForm() override;
    bool wf_lomtkj_add_row() override;
    bool wf_lomtkj_check_data() override;
    bool wf_skp_read_jksj() override;
    bool isInTime() override;
    // The limit for a single invoice is one for positive invoices.
    bool isWithinLimit(const Decimal &) override { return true; }
    void headerEdited(int row, const QString &column, const QString &text) override;
    void setChoosingEnabled(bool enabled) override { m_chooser->setEnabled(enabled); }

private:
    InvoiceChooser *m_chooser;

    // What the disk told of the invoice with this code and number. It counts only while the header names that one.
    QString m_knownCode;
    QString m_knownNumber;
    Decimal id_jehj = 0; // total; 0 while unknown
    QString is_fpkjrq;   // issue date, "2006-10-20"; empty while unknown

    void forgetReversedInvoice();
    void rememberReversedInvoice(const RecordStore &header);
    bool knowsReversedInvoice() const;
    bool exceedsReversedTotal(const Decimal &amount) const;

    void query(const QString &code, const QString &number);
    bool holdsBlankInvoice() const;
    bool prepareBlankInvoice();
    // Turns the form into the reversal of an issued invoice; false, which has been explained, if there can't be one.
    bool wf_skp_read_fpmx(const QString &as_fpdm, const QString &as_fphm);
    void showRecipient(const QString &spf, const QString &dkbz);

    bool checkTypedTotal();
    bool checkReversedInvoice();
    // Whether the disk lets the invoice be reversed, and for so much. Each has explained a refusal and put the caret
    // where the clerk goes on.
    bool wf_lomttp_check_tphm(const QString &as_tpdm, const QString &as_tphm);
    bool wf_lomttp_check_jehj(const Decimal &as_jehj, const QString &as_fpdm, const QString &as_fphm);
    // What is left of its total after the valid reversals that the database holds must cover this one.
    bool checkEarlierReversals(const Decimal &total);
    bool checkAgainstDatabase(const Decimal &total, const QString &code, const QString &number);
    // After a failed read the clerk can only try again or leave.
    bool offerExit();
};
