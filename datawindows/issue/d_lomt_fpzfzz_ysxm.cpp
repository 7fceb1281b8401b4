/*
 * Transport items for looking at, without tab stops or lists.
 */
#include "datawindows/issue/issue.h"
#include "datawindows/issue/shown_invoice.h"

const RecordLayout d_lomt_fpzfzz_ysxm = shownOnly(transportItemGrid(QStringLiteral("d_lomt_fpzfzz_ysxm")));
