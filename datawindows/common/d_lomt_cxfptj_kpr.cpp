#include "datawindows/common/common.h"
#include "datawindows/common/criteria_list.h"

const RecordLayout d_lomt_cxfptj_kpr = criteriaList({
    .name = "d_lomt_cxfptj_kpr",
    .table = "BDQMRLXVDCNZK",
    .column = "KPR",
});
