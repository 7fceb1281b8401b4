#include "datawindows/common/criteria.h"
#include "datawindows/stats/stats.h"

const RecordLayout d_lomt_tjfptj = criteriaForm({
    .name = "d_lomt_tjfptj",
    .left = "kprq kpsj jddm jqbh kpr",
    .right = "shrsbh fhrsbh cyrsbh zgswjg_dm",
    .top = 32,
    .lineHeight = 88,
});
