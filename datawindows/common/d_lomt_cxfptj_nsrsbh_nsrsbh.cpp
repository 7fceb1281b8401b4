#include "datawindows/common/common.h"
#include "datawindows/common/criteria_list.h"

const RecordLayout d_lomt_cxfptj_nsrsbh_nsrsbh = criteriaList({
    .name = "d_lomt_cxfptj_nsrsbh_nsrsbh",
    .table = "QTNSRSBH",
    .column = "NSRSBH",
    .nameColumn = "NSRMC",
    .width = 21,
});
