#include "datawindows/common/table_columns.h"
#include "datawindows/other/other.h"

// The item names of all disks.
const RecordLayout d_lomt_xtgl_bfhf_xmlb = {
    .name = "d_lomt_xtgl_bfhf_xmlb",
    .updateTable = "QTXMLB",
    .columns = {textColumn("xmfl", 3, true), textColumn("xmmc", 100, true), textColumn("skpbh", 20, true)},
};
