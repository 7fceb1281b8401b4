#include "datawindows/common/invoice_columns.h"
#include "datawindows/query/query.h"

const RecordLayout d_lomt_cxfphm = invoiceColumns({
    .name = "d_lomt_cxfphm",
    .columns = "kprq jddm jdhm jqbh shrsbh fhrsbh cyrsbh zgswjg_dm hj spf dkbz fpbz",
    .where = "JDDM like ? escape '!' and JDHM like ? escape '!'",
    .arguments = {{"as_jddm"}, {"as_jdhm"}},
    .order = "KPRQ, JDDM, JDHM",
});
