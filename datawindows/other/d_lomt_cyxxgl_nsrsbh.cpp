#include "datawindows/other/other.h"

// The stored taxpayers of one disk: those of one role, or all for "0".
const RecordLayout d_lomt_cyxxgl_nsrsbh = {
    .name = "d_lomt_cyxxgl_nsrsbh",
    .style = RecordStyle::Grid,
    .from = "QTNSRSBH where NSRLX = coalesce(nullif(?, '0'), NSRLX) and SKPBH = ? and NSRLX <> '5'"
            " order by NSRLX, NSRSBH",
    .arguments = {{"as_nsrlx"}, {"as_skpbh"}},
    .updateTable = "QTNSRSBH",
    .headerHeight = 80,
    .detailHeight = 80,
    .columns = {{.name = "nsrlx", .limit = 1, .key = true, .place = {9, 8, 366, 64}, .tabOrder = 10,
                 .edit = EditStyle::Choice, .codes = {{"1", "收货人"}, {"2", "发货人"}, {"4", "多种身份"}}},
                {.name = "nsrsbh", .limit = 20, .key = true, .place = {384, 8, 613, 64}, .tabOrder = 20,
                 .inputMethod = false},
                {.name = "nsrmc", .limit = 80, .place = {1006, 8, 1463, 64}, .tabOrder = 30},
                {.name = "skpbh", .limit = 20, .key = true, .place = {2478, 8, 530, 64}}},
    .texts = {gridHeading("nsrlx", "纳税人类型", 9, 366), gridHeading("nsrsbh", "纳税人识别号 ", 384, 613),
              gridHeading("nsrmc", "纳税人名称", 1006, 1463), gridHeading("skpbh", "税控盘编号", 2478, 530)},
};
