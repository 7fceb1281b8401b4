#include "datawindows/common/shown_invoice.h"
#include "datawindows/query/query.h"

// An invoice that was issued and then voided.
const RecordLayout d_lomt_cxfpmx_main_2 = withStamp(withVoid(shownOnly(invoiceForm("d_lomt_cxfpmx_main_2"))));
