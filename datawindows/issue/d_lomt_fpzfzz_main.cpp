/*
 * The invoice form with typing, hints and lists taken away.
 */
#include "datawindows/common/shown_invoice.h"
#include "datawindows/issue/issue.h"

const RecordLayout d_lomt_fpzfzz_main = shownOnly(invoiceForm("d_lomt_fpzfzz_main"));
