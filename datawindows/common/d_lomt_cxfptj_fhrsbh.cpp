#include "datawindows/common/common.h"
#include "datawindows/common/criteria_list.h"

const RecordLayout d_lomt_cxfptj_fhrsbh = criteriaList({
    .name = "d_lomt_cxfptj_fhrsbh",
    .table = "BDQMRLXVDCNZK",
    .column = "FHRSBH",
    .nameColumn = "FHR",
    .width = 21,
});
