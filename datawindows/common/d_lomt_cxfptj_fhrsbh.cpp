#include "datawindows/common/common.h"
#include "datawindows/common/criteria_form.h"

const RecordLayout d_lomt_cxfptj_fhrsbh = criterionList("d_lomt_cxfptj_fhrsbh", "BDQMRLXVDCNZK", "fhrsbh", "fhr", 21);
