#include "datawindows/common/common.h"
#include "datawindows/common/criteria_form.h"

const RecordLayout d_lomt_cxfptj_nsrsbh_nsrsbh =
    criterionList("d_lomt_cxfptj_nsrsbh_nsrsbh", "QTNSRSBH", "nsrsbh", "nsrmc", 21);
