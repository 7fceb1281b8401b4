#include "datawindows/common/common.h"
#include "datawindows/common/criteria_list.h"

const RecordLayout d_lomt_cxfptj_jqbh = criteriaList({
    .name = "d_lomt_cxfptj_jqbh",
    .table = "BDQMRLXVDCNZK",
    .column = "JQBH",
});
