/*
 * Transport items whose amount opens where no freight is calculated.
 */
#include "datawindows/common/invoice_form.h"
#include "datawindows/issue/issue.h"

const RecordLayout d_lomt_fptp_ysxm = reversedItemGrid("d_lomt_fptp_ysxm");
