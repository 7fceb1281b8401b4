/*
 * The grid of transport items, its numbers shown by their masks.
 */
#include "datawindows/common/shown_invoice.h"
#include "datawindows/issue/issue.h"

const RecordLayout d_lomt_fpbd_ysxm = shownOnly(transportItemGrid("d_lomt_fpbd_ysxm"));
