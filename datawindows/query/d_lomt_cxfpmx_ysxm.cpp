#include "datawindows/common/shown_invoice.h"
#include "datawindows/query/query.h"

const RecordLayout d_lomt_cxfpmx_ysxm = shownOnly(transportItemGrid("d_lomt_cxfpmx_ysxm"));
