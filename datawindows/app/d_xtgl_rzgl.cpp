#include "datawindows/app/app.h"

static ColumnLayout cell(const QString &name, int x, int width)
{
    return {.name = name, .place = {x, 8, width, 64}};
}

// The system log of some days, newest line first.
const RecordLayout d_xtgl_rzgl = {
    .name = QStringLiteral("d_xtgl_rzgl"),
    .style = RecordStyle::Grid,
    .select = QStringLiteral("select RZ_SJ, RZ_JSQ, RZ_YH_ID, RZ_CZ_LX, RZ_CZ_YM, RZ_CZ_BM, RZ_CZ_JG from QTXTRZGL"
                             " where RZ_SJ >= ? and RZ_SJ < ? order by RZ_SJ desc, RZ_JSQ desc"),
    .arguments = {{QStringLiteral("adt_from"), ValueType::DateTime}, {QStringLiteral("adt_to"), ValueType::DateTime}},
    .headerHeight = 80,
    .detailHeight = 80,
    .columns = {{.name = QStringLiteral("rz_sj"), .type = ValueType::DateTime, .place = {0, 8, 560, 64},
                 .format = QStringLiteral("yyyy-mm-dd hh:mm:ss")},
                {.name = QStringLiteral("rz_jsq"), .type = ValueType::Number, .place = {560, 8, 240, 64},
                 .align = Qt::AlignRight},
                cell(QStringLiteral("rz_yh_id"), 800, 300),
                {.name = QStringLiteral("rz_cz_lx"), .place = {1100, 8, 240, 64}, .align = Qt::AlignHCenter,
                 .edit = EditStyle::Choice,
                 .codes = {{QStringLiteral("01"), QStringLiteral("登录")},
                           {QStringLiteral("02"), QStringLiteral("退出")},
                           {QStringLiteral("03"), QStringLiteral("开具")},
                           {QStringLiteral("04"), QStringLiteral("作废")},
                           {QStringLiteral("05"), QStringLiteral("更改")},
                           {QStringLiteral("06"), QStringLiteral("删除")},
                           {QStringLiteral("07"), QStringLiteral("导入")},
                           {QStringLiteral("08"), QStringLiteral("恢复")},
                           {QStringLiteral("09"), QStringLiteral("失败")}}},
                cell(QStringLiteral("rz_cz_ym"), 1340, 560), cell(QStringLiteral("rz_cz_bm"), 1900, 500),
                cell(QStringLiteral("rz_cz_jg"), 2400, 690)},
    .texts = {gridHeading(QStringLiteral("rz_sj"), QStringLiteral("时间"), 0, 560),
              gridHeading(QStringLiteral("rz_jsq"), QStringLiteral("序号"), 560, 240),
              gridHeading(QStringLiteral("rz_yh_id"), QStringLiteral("用户ＩＤ"), 800, 300),
              gridHeading(QStringLiteral("rz_cz_lx"), QStringLiteral("操作"), 1100, 240),
              gridHeading(QStringLiteral("rz_cz_ym"), QStringLiteral("页面"), 1340, 560),
              gridHeading(QStringLiteral("rz_cz_bm"), QStringLiteral("数据表"), 1900, 500),
              gridHeading(QStringLiteral("rz_cz_jg"), QStringLiteral("结果"), 2400, 690)},
};
