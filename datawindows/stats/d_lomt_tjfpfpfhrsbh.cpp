#include "datawindows/stats/statistics_grid.h"
#include "datawindows/stats/stats.h"

const RecordLayout d_lomt_tjfpfpfhrsbh = groupedInvoices("d_lomt_tjfpfpfhrsbh", "FHRSBH", "发货人识别号");
