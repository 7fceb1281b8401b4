#include "datawindows/issue/issue.h"
#include "datawindows/issue/shown_invoice.h"

const RecordLayout d_lomt_fpbd_main =
    shownOnly(invoiceForm(QStringLiteral("d_lomt_fpbd_main"), belowInvoiceChooser));
