#include "datawindows/common/shown_invoice.h"
#include "datawindows/query/query.h"

// A form that was voided while it was blank.
const RecordLayout d_lomt_cxfpmx_main_3 = withStamp(shownOnly(invoiceForm("d_lomt_cxfpmx_main_3")));
