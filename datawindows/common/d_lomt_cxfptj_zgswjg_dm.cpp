#include "datawindows/common/common.h"
#include "datawindows/common/criteria_form.h"

const RecordLayout d_lomt_cxfptj_zgswjg_dm =
    criterionList("d_lomt_cxfptj_zgswjg_dm", "BDQMRLXVDCNZK", "zgswjg_dm", "zgswjg_mc", 12);
