#include "datawindows/common/criteria.h"
#include "datawindows/query/query.h"

const RecordLayout d_lomt_cxfptj_nsrsbh = criteriaForm({
    .name = "d_lomt_cxfptj_nsrsbh",
    .left = "kprq kpsj jddm jdhm skm",
    .right = "jqbh nsrsbh cyrsbh zgswjg_dm kpr",
    .top = 48,
    .lineHeight = 100,
});
