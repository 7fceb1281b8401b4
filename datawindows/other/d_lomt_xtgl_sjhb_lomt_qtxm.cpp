#include "datawindows/other/other.h"
#include "datawindows/other/table_columns.h"

static const QList<ColumnLayout> columns = {
    textColumn("jddm", 16, true), textColumn("jdhm", 10, true), textColumn("fymc", 40, true),
    numberColumn("je", 2), numberColumn("no", 0)};

// The other fees of the invoices that d_lomt_xtgl_sjhb_lomt_main gives, in the same order.
const RecordLayout d_lomt_xtgl_sjhb_lomt_qtxm = {
    .name = "d_lomt_xtgl_sjhb_lomt_qtxm",
    .select = selectOfLines(columns, "BDQMRLXVDCNZKQTXM"),
    .arguments = {{"adt_kprq_qs", ValueType::DateTime}, {"adt_kprq_zz", ValueType::DateTime}},
    .updateTable = "BDQMRLXVDCNZKQTXM",
    .columns = columns,
};
