#include "datawindows/other/other.h"
#include "datawindows/other/restored_invoice.h"

const RecordLayout d_lomt_xxjhgl_hfmxsj_qtxm = {
    .name = "d_lomt_xxjhgl_hfmxsj_qtxm",
    .select = selectRestoredLines("JDDM, JDHM, FYMC, JE, NO", "BDQMRLXVDCNZKQTXM"),
    .updateTable = "BDQMRLXVDCNZKQTXM",
    .columns = {{.name = "jddm", .limit = 16, .key = true},
                {.name = "jdhm", .limit = 10, .key = true},
                {.name = "fymc", .limit = 40, .key = true},
                {.name = "je", .type = ValueType::Number, .places = 2},
                {.name = "no", .type = ValueType::Number}},
};
