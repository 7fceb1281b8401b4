#pragma once

#include "issue/disk_invoice.h"
#include "issue/invoice_chooser.h"
#include "windows/window.h"

struct ShownInvoiceKind {
    QString title;
    const RecordLayout &main;
    const RecordLayout &ysxm;
    const RecordLayout &qtxm;
    QString chooserCaption; // empty: the clerk doesn't choose the invoice
    QString exitTag;
};

// A window that shows one invoice on the form, for looking at, and does something with it.
class ShownInvoiceWindow : public Window {
    Q_OBJECT

public:
    bool closeQuery() override;

protected:
    explicit ShownInvoiceWindow(const ShownInvoiceKind &kind);

    static constexpr int headerRow = 1;

    RecordView *dw_main;
    RecordView *dw_ysxm;
    RecordView *dw_qtxm;
    QPushButton *cb_exit;
    QRadioButton *rb_spr_s;
    QRadioButton *rb_spr_f;
    QCheckBox *cbx_dk_s;
    QCheckBox *cbx_dk_f;
    InvoiceChooser *m_chooser = nullptr;

    // An empty form, which waits for the clerk to choose; `action` is what he can do with a loaded invoice.
    void openChooser(QPushButton *action);
    void showBlankInvoice();
    void showNumber(const QString &code, const QString &number);
    bool showDiskInvoice(const QString &code, const QString &number, const StatusRefusals &refusals);

    // Shows the chosen invoice; false, which has been explained, if nothing may be done with it.
    virtual bool wf_skp_read_fpmx(const QString &, const QString &) { return false; }

private:
    void showRecipient(const QString &spf, const QString &dkbz);
};
