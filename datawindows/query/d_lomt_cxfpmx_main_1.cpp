#include "datawindows/common/shown_invoice.h"
#include "datawindows/query/query.h"

// An ordinary invoice.
const RecordLayout d_lomt_cxfpmx_main_1 = shownOnly(invoiceForm("d_lomt_cxfpmx_main_1"));
