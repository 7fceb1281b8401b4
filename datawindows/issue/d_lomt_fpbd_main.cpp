/*
 * Takes the invoice form and removes what typing needs.
 */
#include "datawindows/common/shown_invoice.h"
#include "datawindows/issue/issue.h"

const RecordLayout d_lomt_fpbd_main = shownOnly(invoiceForm("d_lomt_fpbd_main"));
