#include "datawindows/common/common.h"
#include "datawindows/common/criteria.h"

const RecordLayout d_lomt_cxfptj = criteriaForm({
    .name = "d_lomt_cxfptj",
    .left = "kprq kpsj jddm jdhm skm jqbh",
    .right = "shrsbh fhrsbh cyrsbh zgswjg_dm kpr",
    .top = 32,
    .lineHeight = 88,
});
