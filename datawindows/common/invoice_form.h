#pragma once

#include "records/record_layout.h"

// The form on which a clerk fills in an invoice, drawn like the paper one. The item grids, the recipient buttons and
// the deduction boxes are controls of their own that lie on it, so the bands follow their places.
struct InvoiceFormBands {
    int parties = 0;     // top of the consignee's band
    int partyHeight = 0; // of the consignee's and of the consignor's band
    int items = 0;       // top of the item grids' band
    int totals = 0;      // top of the totals below them
    int height = 0;
};

// The form in a window that only shows the invoice.
inline constexpr InvoiceFormBands wholeForm = {
    .parties = 356, .partyHeight = 176, .items = 720, .totals = 1360, .height = 1620};

// The form where a line above it names the invoice.
inline constexpr InvoiceFormBands belowInvoiceChooser = {
    .parties = 344, .partyHeight = 152, .items = 660, .totals = 1272, .height = 1524};

RecordLayout invoiceForm(const QString &name, const InvoiceFormBands &bands);
// The form of an invoice that reverses another: the total can be typed, and so can the other's code and number.
RecordLayout reversalForm(const QString &name, const InvoiceFormBands &bands);
RecordLayout transportItemGrid(const QString &name);
RecordLayout otherFeeGrid(const QString &name);
