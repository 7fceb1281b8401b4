#include "datawindows/common/criteria.h"
#include "datawindows/stats/statistics_grid.h"
#include "datawindows/stats/stats.h"

static ColumnLayout number(const QString &name, int places)
{
    return {.name = name, .type = ValueType::Number, .places = places};
}

static const CriteriaCondition condition =
    criteriaCondition("kprq kpsj jddm jqbh nsrsbh cyrsbh zgswjg_dm kpr dkbz fpbz");

// The invoices of one taxpayer, added up by their two parties.
const RecordLayout d_lomt_tjfpje_nsrsbh = {
    .name = "d_lomt_tjfpje_nsrsbh",
    .select = QString("select SHRSBH, FHRSBH, %1 from BDQMRLXVDCNZK where %2 group by SHRSBH, FHRSBH")
                  .arg(invoiceSums, condition.text),
    .arguments = condition.arguments,
    .columns = {{.name = "shrsbh"}, {.name = "fhrsbh"}, number("sl_zl", 0), number("yfxj", 2), number("qtfyxj", 2),
                number("hj", 2)},
};
