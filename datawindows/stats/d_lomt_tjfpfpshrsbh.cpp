#include "datawindows/stats/statistics_grid.h"
#include "datawindows/stats/stats.h"

const RecordLayout d_lomt_tjfpfpshrsbh = groupedInvoices("d_lomt_tjfpfpshrsbh", "SHRSBH", "收货人识别号");
