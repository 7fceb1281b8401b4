#include "datawindows/other/issued_list.h"
#include "datawindows/other/other.h"
#include "records/colors.h"

static void addLabel(RecordLayout &layout, int x, int y, const QString &text)
{
    layout.texts.append({.name = {}, .text = text, .place = {x, y, 571, 56}, .band = Band::Header,
                         .font = {.color = colors::caption}, .align = Qt::AlignHCenter});
}

static void addValue(RecordLayout &layout, const QString &name, const QPoint &corner)
{
    layout.texts.append({.name = name, .text = "", .place = {corner.x(), corner.y(), 1239, 56},
                         .band = Band::Header});
}

static RecordLayout printedList()
{
    RecordLayout layout = issuedList("d_lomt_qdgl_dyyl", 544,
                                     {{"serial", "序号", 9, 183, Qt::AlignHCenter},
                                      {"kprq", "开票日期", 201, 306, Qt::AlignHCenter},
                                      {"jddm", "发票代码", 517, 370, Qt::AlignHCenter},
                                      {"jdhm", "发票号码", 896, 256, Qt::AlignHCenter},
                                      {"yfxj", "运费小计", 1161, 494, Qt::AlignRight},
                                      {"hj", "金额合计", 1664, 517, Qt::AlignRight},
                                      {"cyr", "取得运输发票单位名称", 2190, 1138},
                                      {"cyrsbh", "取得运输发票单位识别号", 3337, 631, Qt::AlignHCenter}});
    layout.texts.append({.name = "t_title", .text = "Varnel统一发票清单", .place = {0, 40, 3968, 112},
                         .band = Band::Header, .font = {.points = 16, .bold = true}, .align = Qt::AlignHCenter});
    addLabel(layout, 219, 184, "所     属     期  ：");
    addLabel(layout, 219, 256, "开 票 单 位 代 码 ：");
    addLabel(layout, 219, 328, "开 票 单 位 名 称 ：");
    addLabel(layout, 2094, 184, "申   报   日   期 ：");
    addLabel(layout, 2094, 256, "主管地方税务局代码：");
    addLabel(layout, 2094, 328, "主管地方税务局名称：");
    addValue(layout, "t_ssrq", {823, 184});
    addValue(layout, "t_nsrsbh", {823, 256});
    addValue(layout, "t_nsrmc", {823, 328});
    addValue(layout, "t_sbrq", {2693, 184});
    addValue(layout, "t_zgswjg_dm", {2693, 256});
    addValue(layout, "t_zgswjg_mc", {2693, 328});
    layout.lines.append({.name = "l_1", .from = {0, 464}, .to = {3968, 464}, .band = Band::Header,
                         .color = colors::frame});

    layout.summaryHeight = 92;
    layout.texts.append({.name = "t_sum", .text = "合计：", .place = {896, 14, 256, 64}, .band = Band::Summary,
                         .font = {.bold = true}, .align = Qt::AlignRight});
    layout.computed += {columnSum("yfxj", {1161, 14, 494, 64}), columnSum("hj", {1664, 14, 517, 64})};
    return layout;
}

// The list as it is printed. Its columns cyr and cyrsbh name the party that received the invoice.
const RecordLayout d_lomt_qdgl_dyyl = printedList();
