/*
 * The grid of other fees, without tab stops or lists.
 */
#include "datawindows/issue/issue.h"
#include "datawindows/issue/shown_invoice.h"

const RecordLayout d_lomt_fpbd_qtxm = shownOnly(otherFeeGrid(QStringLiteral("d_lomt_fpbd_qtxm")));
