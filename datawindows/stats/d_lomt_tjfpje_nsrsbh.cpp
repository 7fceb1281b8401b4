#include "datawindows/common/criteria.h"
#include "datawindows/stats/statistics_grid.h"
#include "datawindows/stats/stats.h"

static const CriteriaCondition condition =
    criteriaCondition("kprq kpsj jddm jqbh nsrsbh cyrsbh zgswjg_dm kpr dkbz fpbz");

// The invoices of one taxpayer, added up by their two parties.
const RecordLayout d_lomt_tjfpje_nsrsbh = {
    .name = "d_lomt_tjfpje_nsrsbh",
    .from = "BDQMRLXVDCNZK where " + condition.text + " group by SHRSBH, FHRSBH",
    .arguments = condition.arguments,
    .columns = {{.name = "shrsbh"}, {.name = "fhrsbh"}, invoiceCount("sl_zl"), invoiceSum("yfxj", "YFXJ"),
                invoiceSum("qtfyxj", "QTFYXJ"), invoiceSum("hj", "HJ")},
};
