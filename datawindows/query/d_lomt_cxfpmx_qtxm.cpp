#include "datawindows/common/shown_invoice.h"
#include "datawindows/query/query.h"

const RecordLayout d_lomt_cxfpmx_qtxm = shownOnly(otherFeeGrid("d_lomt_cxfpmx_qtxm"));
