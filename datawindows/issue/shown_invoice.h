#pragma once

#include "datawindows/issue/invoice_form.h"

// The form where a line above it names the invoice.
inline constexpr InvoiceFormBands belowInvoiceChooser = {
    .parties = 344, .partyHeight = 152, .items = 660, .totals = 1272, .height = 1524};

// The same form or grid, for looking at.
RecordLayout shownOnly(RecordLayout layout);
