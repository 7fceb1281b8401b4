#include "datawindows/common/common.h"
#include "datawindows/common/criteria_form.h"

const RecordLayout d_lomt_cxfptj_jddm = criterionList("d_lomt_cxfptj_jddm", "jddm");
