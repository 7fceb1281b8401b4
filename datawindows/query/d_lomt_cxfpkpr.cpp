#include "datawindows/common/invoice_columns.h"
#include "datawindows/query/query.h"

const RecordLayout d_lomt_cxfpkpr = invoiceColumns({
    .name = "d_lomt_cxfpkpr",
    .columns = "kprq jddm jdhm jqbh kpr shrsbh fhrsbh cyrsbh zgswjg_dm hj spf dkbz fpbz",
    .where = "KPR like ? escape '!'",
    .arguments = {{"as_kpr"}},
    .order = "KPRQ, JDDM, JDHM, JQBH, KPR",
});
