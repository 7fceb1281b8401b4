#include "datawindows/common/invoice_columns.h"
#include "datawindows/query/query.h"

const RecordLayout d_lomt_cxfpzfr = invoiceColumns({
    .name = "d_lomt_cxfpzfr",
    .columns = "kprq jddm jdhm jqbh zfr shrsbh fhrsbh cyrsbh zgswjg_dm hj spf dkbz fpbz",
    .where = "ZFR like ? escape '!' and FPBZ = '1'",
    .arguments = {{"as_zfr"}},
    .order = "KPRQ, JDDM, JDHM, JQBH, ZFR",
    .coloured = false,
});
