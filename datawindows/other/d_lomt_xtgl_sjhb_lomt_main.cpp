#include "datawindows/other/other.h"
#include "datawindows/other/table_columns.h"

// The invoices issued from one day on and before another.
const RecordLayout d_lomt_xtgl_sjhb_lomt_main = {
    .name = "d_lomt_xtgl_sjhb_lomt_main",
    .select = selectOf(invoiceHeaderColumns(),
                       "BDQMRLXVDCNZK where KPRQ >= ? and KPRQ < ? order by KPRQ, JDDM, JDHM"),
    .arguments = {{"adt_kprq_qs", ValueType::DateTime}, {"adt_kprq_zz", ValueType::DateTime}},
    .updateTable = "BDQMRLXVDCNZK",
    .columns = invoiceHeaderColumns(),
};
