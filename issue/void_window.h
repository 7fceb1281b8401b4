#pragma once

#include "issue/disk_reads.h"
#include "issue/invoice_void.h"
#include "issue/shown_invoice_window.h"

// Voids the invoice that it shows, first on the tax-control disk and then in the database. Once the disk has voided
// it, nothing takes that back: what the database lacks is fetched from the disk later.
class VoidWindow : public ShownInvoiceWindow, protected DiskReads {
    Q_OBJECT

public:
    void open() override;
    void openedAgain() override;

protected:
    VoidWindow(const ShownInvoiceKind &kind, int buttonsBelow);

    QPushButton *cb_zf;

    virtual void startForm() = 0;
    // A locked form that is chosen from the menu again gets another chance.
    virtual bool isLocked() const { return !cb_zf->isEnabled(); }
    virtual void restartForm() = 0;
    QString leavingWarning() const override { return m_void.leavingWarning(); }
    // Locks the form after a refusal.
    virtual void state_stop();
    // To stand below the question whether to void.
    virtual QString voidingWarning() const { return {}; }
    // The last look at the form and at the disk before the void; it has explained a refusal.
    virtual bool check_data() = 0;
    // All tables or none. Gives the name of the one that failed, or nothing.
    virtual QString saveVoid() = 0;
    // Where the clerk goes on after a void.
    virtual void offerNext() = 0;

    // True if it suits. Every refusal locks the form, but a failed read doesn't.
    bool acceptDisk(DiskVerdict verdict);
    // Shows what a check complains about and locks the form; true if there is nothing.
    bool accept(const QString &complaint);

private:
    void voidInvoice();
    void keepVoid();

    InvoiceVoid m_void;
};
