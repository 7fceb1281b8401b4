#include "datawindows/common/criteria.h"
#include "datawindows/common/invoice_columns.h"
#include "datawindows/query/query.h"

static const CriteriaCondition condition = criteriaCondition(
    "kprq kpsj jddm jdhm skm jqbh shrsbh fhrsbh cyrsbh zgswjg_dm kpr dkbz fpbz");

const RecordLayout d_lomt_cxfpcomplex = invoiceColumns({
    .name = "d_lomt_cxfpcomplex",
    .columns = "kprq jddm jdhm jqbh shrsbh fhrsbh cyrsbh zgswjg_dm hj kpr spf dkbz fpbz",
    .where = condition.text,
    .arguments = condition.arguments,
    .order = "KPRQ, JDDM, JDHM",
});
