#include "datawindows/app/app.h"

// The users, without their passwords.
const RecordLayout d_xtgl_yhxx = {
    .name = QStringLiteral("d_xtgl_yhxx"),
    .style = RecordStyle::Grid,
    .select = QStringLiteral("select YH_ID, YH_MC, YH_LX from QTYHXX order by YH_ID"),
    .headerHeight = 80,
    .detailHeight = 80,
    .columns = {{.name = QStringLiteral("yh_id"), .limit = 20, .place = {0, 8, 620, 64}},
                {.name = QStringLiteral("yh_mc"), .limit = 40, .place = {620, 8, 760, 64}},
                {.name = QStringLiteral("yh_lx"), .limit = 1, .place = {1380, 8, 420, 64}, .align = Qt::AlignHCenter,
                 .edit = EditStyle::Choice,
                 .codes = {{QStringLiteral("1"), QStringLiteral("管理员")},
                           {QStringLiteral("2"), QStringLiteral("开票员")}}}},
    .texts = {gridHeading(QStringLiteral("yh_id"), QStringLiteral("用户ＩＤ"), 0, 620),
              gridHeading(QStringLiteral("yh_mc"), QStringLiteral("用户名称"), 620, 760),
              gridHeading(QStringLiteral("yh_lx"), QStringLiteral("用户类型"), 1380, 420)},
};
