#include "datawindows/other/other.h"
#include "datawindows/other/restored_invoice.h"

const RecordLayout d_lomt_xxjhgl_hfmxsj_ysxm = {
    .name = "d_lomt_xxjhgl_hfmxsj_ysxm",
    .select = selectRestoredLines("JDDM, JDHM, HWMC, SL_ZL, DWYJ, JFLC, JE, NO", "BDQMRLXVDCNZKYSXM"),
    .updateTable = "BDQMRLXVDCNZKYSXM",
    .columns = {{.name = "jddm", .limit = 16, .key = true},
                {.name = "jdhm", .limit = 10, .key = true},
                {.name = "hwmc", .limit = 40, .key = true},
                {.name = "sl_zl", .type = ValueType::Number, .places = 4},
                {.name = "dwyj", .type = ValueType::Number, .places = 4},
                {.name = "jflc", .type = ValueType::Number, .places = 4},
                {.name = "je", .type = ValueType::Number, .places = 2},
                {.name = "no", .type = ValueType::Number}},
};
