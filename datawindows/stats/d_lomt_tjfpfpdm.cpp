#include "datawindows/stats/statistics_grid.h"
#include "datawindows/stats/stats.h"

const RecordLayout d_lomt_tjfpfpdm = groupedInvoices("d_lomt_tjfpfpdm", "JDDM", "发票代码");
