#include "datawindows/common/table_columns.h"
#include "datawindows/other/other.h"

// The frequent taxpayers of all disks.
const RecordLayout d_lomt_xtgl_bfhf_nsrsbh = {
    .name = "d_lomt_xtgl_bfhf_nsrsbh",
    .updateTable = "QTNSRSBH",
    .columns = {textColumn("nsrlx", 1, true), textColumn("nsrsbh", 20, true), textColumn("nsrmc", 80),
                textColumn("skpbh", 20, true)},
};
