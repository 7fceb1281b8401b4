#pragma once

#include "common/invoice_places.h"
#include "fpmx/invoice_rows.h"
#include "windows/window.h"

struct InvoiceLayouts {
    const RecordLayout &main;
    const RecordLayout &ysxm;
    const RecordLayout &qtxm;
};

// A window that shows one invoice on the form, for looking at.
class InvoiceWindow : public Window {
    Q_OBJECT

protected:
    InvoiceWindow(const QString &title, const InvoiceLayouts &layouts, const InvoicePlaces &places,
                  const QString &formTag = {});

    static constexpr int headerRow = 1;

    const InvoicePlaces m_places;
    RecordView *dw_main;
    RecordView *dw_ysxm;
    RecordView *dw_qtxm;

    void showBlankInvoice();
    void showNumber(const QString &code, const QString &number);
    // Who receives the invoice and deducts its tax, as its header says.
    void showRecipient();
    InvoiceRows invoiceRows() const;

private:
    QRadioButton *rb_spr_s;
    QRadioButton *rb_spr_f;
    QCheckBox *cbx_dk_s;
    QCheckBox *cbx_dk_f;
};
