#include "datawindows/common/common.h"
#include "datawindows/common/criteria_list.h"

const RecordLayout d_lomt_cxfptj_cyrsbh = criteriaList({
    .name = "d_lomt_cxfptj_cyrsbh",
    .table = "BDQMRLXVDCNZK",
    .column = "CYRSBH",
    .nameColumn = "CYR",
    .width = 21,
});
