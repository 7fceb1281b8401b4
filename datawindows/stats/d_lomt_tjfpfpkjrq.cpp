#include "datawindows/stats/statistics_grid.h"
#include "datawindows/stats/stats.h"

const RecordLayout d_lomt_tjfpfpkjrq = groupedInvoices({
    .name = "d_lomt_tjfpfpkjrq",
    .databaseColumn = "KPRQ",
    .group = {"开票日期", 840,
              {.name = "hwmc", .type = ValueType::DateTime, .align = Qt::AlignCenter, .format = "yyyy-mm-dd"}},
    .criteria = "kprq kpsj fpbz",
});
