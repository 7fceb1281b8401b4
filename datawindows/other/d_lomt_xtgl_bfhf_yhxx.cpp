#include "datawindows/common/table_columns.h"
#include "datawindows/other/other.h"

// The users, with their enciphered passwords.
const RecordLayout d_lomt_xtgl_bfhf_yhxx = {
    .name = "d_lomt_xtgl_bfhf_yhxx",
    .updateTable = "QTYHXX",
    .columns = {textColumn("yh_id", 20, true), textColumn("yh_mc", 40), textColumn("yh_kl", 20),
                textColumn("yh_lx", 1), textColumn("isenter", 1), numberColumn("fpsyzs", 0),
                numberColumn("bssyts", 0)},
};
