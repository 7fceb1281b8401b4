#pragma once

#include "common/invoice_rows.h"
#include "windows/window.h"

struct InvoiceLayouts {
    const RecordLayout &main;
    const RecordLayout &ysxm;
    const RecordLayout &qtxm;
};

// Where the form lies in its window, and on it the two lists and the marks of consignee and consignor.
struct InvoicePlaces {
    int formTop, formHeight, gridTop, gridHeight, consigneeTop, consignorTop;
};

inline constexpr InvoicePlaces wholeWindow = {16, 1640, 736, 640, 484, 660};

// A window that shows one invoice on the form, for looking at.
class InvoiceWindow : public Window {
    Q_OBJECT

protected:
    InvoiceWindow(const QString &title, int height, const InvoiceLayouts &layouts, const InvoicePlaces &places,
                  const QString &formTag = {});

    static constexpr int headerRow = 1;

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
