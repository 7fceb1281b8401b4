#pragma once

#include "common/invoice_window.h"
#include "issue/disk_invoice.h"
#include "issue/invoice_chooser.h"

#include <functional>

struct ShownInvoiceKind {
    QString title;
    InvoiceLayouts layouts;
    QString chooserCaption; // empty: the clerk doesn't choose the invoice
    QString exitTag;
};

// A window in which the clerk does something with an invoice of the disk.
class ShownInvoiceWindow : public InvoiceWindow {
    Q_OBJECT

public:
    bool closeQuery() override;

protected:
    explicit ShownInvoiceWindow(const ShownInvoiceKind &kind);

    QPushButton *cb_exit;
    InvoiceChooser *m_chooser = nullptr;

    // Stands below the question whether to leave.
    virtual QString leavingWarning() const { return {}; }

    // Shows the invoice with this code and number; false, which has been explained, if nothing may be done with it.
    using Loader = std::function<bool(const QString &code, const QString &number)>;
    // An empty form, which waits for the clerk to choose; `action` is what he can do with a loaded invoice.
    void openChooser(QPushButton *action, const Loader &load);
    bool showDiskInvoice(const QString &code, const QString &number, const StatusRefusals &refusals);
};
