#include "datawindows/common/shown_invoice.h"
#include "datawindows/query/query.h"

// A negative invoice, which names the one that it reverses.
const RecordLayout d_lomt_cxfpmx_main_4 = shownOnly(reversalForm("d_lomt_cxfpmx_main_4"));
