#include "datawindows/common/common.h"
#include "datawindows/common/criteria_list.h"

const RecordLayout d_lomt_cxfptj_shrsbh = criteriaList({
    .name = "d_lomt_cxfptj_shrsbh",
    .table = "BDQMRLXVDCNZK",
    .column = "SHRSBH",
    .nameColumn = "SHR",
    .width = 21,
});
