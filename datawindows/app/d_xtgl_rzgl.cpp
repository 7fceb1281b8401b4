/*
 * Describes the log grid as data: its query, its columns and their headings. The period is half
 * open: a line at adt_from is included, one at adt_to is not, so whole days need the midnight
 * after the last day as adt_to. Lines of the same time are ordered by descending RZ_JSQ. Positions
 * are written out both in the columns and in the headings; rz_yh_id begins at 780 and is 460 wide,
 * so rz_cz_lx begins at 1240. Whoever widens a column must move the later ones in both lists.
 */
#include "datawindows/app/app.h"

// For columns that need only a name and a place; those with a type, alignment or codes are written
// out.
static ColumnLayout cell(const QString &name, int x, int width)
{
    // 8 above and 64 high leave 8 below in a row of 80.
    return {.name = name, .place = {x, 8, width, 64}};
}

// The system log of some days, newest line first.
const RecordLayout d_xtgl_rzgl = {
    .name = "d_xtgl_rzgl",
    .style = RecordStyle::Grid,
    .from = "QTXTRZGL where RZ_SJ >= ? and RZ_SJ < ? order by RZ_SJ desc, RZ_JSQ desc",
    .arguments = {{"adt_from", ValueType::DateTime}, {"adt_to", ValueType::DateTime}},
    .headerHeight = 80,
    .detailHeight = 80,
    .columns = {{.name = "rz_sj", .type = ValueType::DateTime, .place = {0, 8, 560, 64},
                 .format = "yyyy-mm-dd hh:mm:ss"},
                {.name = "rz_jsq", .type = ValueType::Number, .place = {560, 8, 220, 64},
                 .align = Qt::AlignRight},
                cell("rz_yh_id", 780, 460),
                {.name = "rz_cz_lx", .place = {1240, 8, 200, 64}, .align = Qt::AlignHCenter,
                 .edit = EditStyle::Choice,
                 .codes = {{"01", "登录"},
                           {"02", "退出"},
                           {"03", "开具"},
                           {"04", "作废"},
                           {"05", "更改"},
                           {"06", "删除"},
                           {"07", "导入"},
                           {"08", "恢复"},
                           {"09", "失败"}}},
                cell("rz_cz_ym", 1440, 540), cell("rz_cz_bm", 1980, 520),
                cell("rz_cz_jg", 2500, 1500)},
    .texts = {gridHeading("rz_sj", "时间", 0, 560),
              gridHeading("rz_jsq", "序号", 560, 220),
              gridHeading("rz_yh_id", "用户ＩＤ", 780, 460),
              gridHeading("rz_cz_lx", "操作", 1240, 200),
              gridHeading("rz_cz_ym", "页面", 1440, 540),
              gridHeading("rz_cz_bm", "数据表", 1980, 520),
              gridHeading("rz_cz_jg", "结果", 2500, 1500)},
};
