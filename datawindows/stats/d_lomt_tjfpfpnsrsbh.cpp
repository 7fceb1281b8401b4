#include "datawindows/stats/statistics_grid.h"
#include "datawindows/stats/stats.h"

static TextLayout note(const QString &name, const QString &text, int x, int y)
{
    return {.name = name, .text = text, .place = QRect(x, y, 2500, 80), .band = Band::Summary, .visible = false,
            .align = Qt::AlignLeft | Qt::AlignVCenter};
}

static RecordLayout rolesOfTaxpayer()
{
    RecordLayout layout = statisticsGrid(
        "d_lomt_tjfpfpnsrsbh", {{"纳税人识别号", 620, {.name = "hwmc", .limit = 40, .align = Qt::AlignCenter}},
                                {"纳税人", 220, {.name = "jddm", .limit = 16, .align = Qt::AlignCenter}}});
    layout.summaryHeight = 400;
    layout.texts += {note("t_2", "纳税人内容说明：", 200, 60),
                     note("t_3", "收货人：发票中的收货人识别号与统计条件中的纳税人识别号相同。", 310, 140),
                     note("t_4", "发货人：发票中的发货人识别号与统计条件中的纳税人识别号相同。", 310, 220),
                     note("t_5", "收＋发：发票中的收货人识别号或发货人识别号与统计条件中的纳税人识别号相同。", 310, 300)};
    return layout;
}

const RecordLayout d_lomt_tjfpfpnsrsbh = rolesOfTaxpayer();
