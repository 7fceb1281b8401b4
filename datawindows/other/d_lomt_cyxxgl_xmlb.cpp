#include "datawindows/other/other.h"

// The stored item names of one class and disk. A line of an invoice has no room for longer ones.
const RecordLayout d_lomt_cyxxgl_xmlb = {
    .name = "d_lomt_cyxxgl_xmlb",
    .style = RecordStyle::Grid,
    .from = "QTXMLB where XMFL = ? and SKPBH = ?",
    .arguments = {{"ls_xmfl"}, {"as_skpbh"}},
    .sort = "xmmc",
    .updateTable = "QTXMLB",
    .headerHeight = 80,
    .detailHeight = 80,
    .columns = {{.name = "xmfl", .limit = 3, .key = true, .place = {2068, 8, 401, 64}},
                {.name = "xmmc", .limit = 100, .key = true, .place = {9, 8, 2050, 64}, .tabOrder = 10,
                 .typedLimit = 16},
                {.name = "skpbh", .limit = 20, .key = true, .place = {2478, 8, 530, 64}}},
    .texts = {gridHeading("xmmc", "项目名称", 9, 2050), gridHeading("xmfl", "项目分类", 2068, 401),
              gridHeading("skpbh", "税控盘编号", 2478, 530)},
};
