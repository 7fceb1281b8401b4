#include "datawindows/other/other.h"
#include "datawindows/other/table_columns.h"

static const QList<ColumnLayout> columns = {
    textColumn("jddm", 16, true), textColumn("jdhm", 10, true), textColumn("hwmc", 40, true),
    numberColumn("sl_zl", 4), numberColumn("dwyj", 4), numberColumn("jflc", 4), numberColumn("je", 2),
    numberColumn("no", 0)};

// The transport items of the invoices that d_lomt_xtgl_sjhb_lomt_main gives, in the same order.
const RecordLayout d_lomt_xtgl_sjhb_lomt_ysxm = {
    .name = "d_lomt_xtgl_sjhb_lomt_ysxm",
    .select = selectOfLines(columns, "BDQMRLXVDCNZKYSXM"),
    .arguments = {{"adt_kprq_qs", ValueType::DateTime}, {"adt_kprq_zz", ValueType::DateTime}},
    .updateTable = "BDQMRLXVDCNZKYSXM",
    .columns = columns,
};
