#include "datawindows/common/common.h"

// The stored item names of one class.
const RecordLayout d_lomt_fpkj_xmlb = {
    .name = "d_lomt_fpkj_xmlb",
    .style = RecordStyle::Grid,
    .from = "QTXMLB where XMFL = ? and SKPBH = ?",
    .arguments = {{"as_xmfl"}, {"as_skpbh"}},
    .sort = "xmmc",
    .columns = {{.name = "xmfl", .limit = 3, .key = true},
                {.name = "xmmc", .limit = 100, .key = true},
                {.name = "skpbh", .limit = 20, .key = true}},
};
