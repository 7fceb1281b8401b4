#include "datawindows/app/app.h"

// The users, without their passwords.
const RecordLayout d_xtgl_yhxx = {
    .name = "d_xtgl_yhxx",
    .style = RecordStyle::Grid,
    .from = "QTYHXX order by YH_ID",
    .headerHeight = 80,
    .detailHeight = 80,
    .columns = {{.name = "yh_id", .limit = 20, .place = {0, 8, 620, 64}},
                {.name = "yh_mc", .limit = 40, .place = {620, 8, 760, 64}},
                {.name = "yh_lx", .limit = 1, .place = {1380, 8, 420, 64}, .align = Qt::AlignHCenter,
                 .edit = EditStyle::Choice,
                 .codes = {{"1", "管理员"},
                           {"2", "开票员"}}}},
    .texts = {gridHeading("yh_id", "用户ＩＤ", 0, 620),
              gridHeading("yh_mc", "用户名称", 620, 760),
              gridHeading("yh_lx", "用户类型", 1380, 420)},
};
