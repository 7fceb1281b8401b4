#include "datawindows/common/common.h"
#include "datawindows/common/criteria_list.h"

const RecordLayout d_lomt_cxfptj_zgswjg_dm = criteriaList({
    .name = "d_lomt_cxfptj_zgswjg_dm",
    .table = "BDQMRLXVDCNZK",
    .column = "ZGSWJG_DM",
    .nameColumn = "ZGSWJG_MC",
    .width = 12,
});
