#include "datawindows/issue/issue.h"
#include "datawindows/issue/shown_invoice.h"

const RecordLayout d_lomt_fpzfzz_main = shownOnly(invoiceForm(
    QStringLiteral("d_lomt_fpzfzz_main"),
    {.parties = 356, .partyHeight = 176, .items = 720, .totals = 1360, .height = 1620}));
