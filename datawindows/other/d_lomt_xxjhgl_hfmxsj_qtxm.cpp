#include "datawindows/common/invoice_tables.h"
#include "datawindows/other/other.h"
#include "datawindows/other/restored_invoice.h"

const RecordLayout d_lomt_xxjhgl_hfmxsj_qtxm = restoredLines(otherFees("d_lomt_xxjhgl_hfmxsj_qtxm"));
