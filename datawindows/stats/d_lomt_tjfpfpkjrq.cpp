#include "datawindows/stats/statistics_grid.h"
#include "datawindows/stats/stats.h"

const RecordLayout d_lomt_tjfpfpkjrq = groupedInvoices({
    .name = "d_lomt_tjfpfpkjrq",
    .group = {"开票日期", 840,
              {.name = "hwmc", .type = ValueType::DateTime, .databaseName = "KPRQ", .align = Qt::AlignCenter,
               .format = "yyyy-mm-dd"}},
    .criteria = "kprq kpsj fpbz",
});
