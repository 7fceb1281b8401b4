#include "datawindows/common/invoice_columns.h"
#include "datawindows/query/query.h"

const RecordLayout d_lomt_cxfpzfrq = invoiceColumns({
    .name = "d_lomt_cxfpzfrq",
    .columns = "zfrq kprq jddm jdhm jqbh shrsbh fhrsbh cyrsbh zgswjg_dm hj spf dkbz fpbz",
    .where = "ZFRQ >= ? and ZFRQ < ? and FPBZ = '1'",
    .arguments = {{"adt_zfrq_qs", ValueType::DateTime},
                  {"adt_zfrq_zz", ValueType::DateTime}},
    .order = "ZFRQ, KPRQ, JDDM, JDHM",
    .coloured = false,
});
