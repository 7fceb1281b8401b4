#include "datawindows/stats/statistics_grid.h"
#include "datawindows/stats/stats.h"

const RecordLayout d_lomt_tjfpfpcyrsbh = groupedInvoices("d_lomt_tjfpfpcyrsbh", "CYRSBH", "承运人识别号");
