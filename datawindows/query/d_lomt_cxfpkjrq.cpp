#include "datawindows/common/invoice_columns.h"
#include "datawindows/query/query.h"

const RecordLayout d_lomt_cxfpkjrq = invoiceColumns({
    .name = "d_lomt_cxfpkjrq",
    .columns = "kprq jddm jdhm jqbh shrsbh fhrsbh cyrsbh zgswjg_dm hj spf dkbz fpbz",
    .where = "KPRQ >= ? and KPRQ < ?",
    .arguments = {{"adt_kprq_qs", ValueType::DateTime},
                  {"adt_kprq_zz", ValueType::DateTime}},
    .order = "KPRQ, JDDM, JDHM",
});
