#include "datawindows/common/common.h"
#include "datawindows/common/criteria_list.h"

const RecordLayout d_lomt_cxfptj_jddm = criteriaList({
    .name = "d_lomt_cxfptj_jddm",
    .table = "BDQMRLXVDCNZK",
    .column = "JDDM",
});
