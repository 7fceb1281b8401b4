#include "datawindows/common/invoice_tables.h"
#include "datawindows/other/exchanged_invoices.h"
#include "datawindows/other/other.h"

const RecordLayout d_lomt_xtgl_sjhb_lomt_qtxm = exchangedLines(otherFees("d_lomt_xtgl_sjhb_lomt_qtxm"));
