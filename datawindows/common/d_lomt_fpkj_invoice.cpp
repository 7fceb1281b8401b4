#include "datawindows/common/common.h"

namespace {

const char song[] = "宋体";

ColumnLayout printed(const QString &name, int limit, const QRect &place, const FontLook &font)
{
    return {.name = name, .limit = limit, .updatable = false, .place = place, .font = font};
}

TextLayout hidden(const QString &name, const QString &text, const QRect &place, const FontLook &font,
                  Qt::Alignment align = Qt::AlignHCenter)
{
    return {.name = name, .text = text, .place = place, .visible = false, .font = font, .align = align};
}

}

RecordLayout invoiceImageLayout(const QString &name)
{
    const FontLook figures{.family = "Courier New", .points = 12};
    const FontLook words{.family = song, .points = 10};
    const FontLook lines{.family = song, .points = 8};

    const QColor green(0, 128, 0);
    const FontLook title{.family = song, .points = 14, .bold = true, .color = green};
    const FontLook label{.family = song, .points = 9, .color = green};
    const FontLook number{.family = "华文中宋", .points = 12, .bold = true, .color = QColor(128, 0, 0)};
    const auto rule = [&](const char *name, QPoint from, QPoint to, int width = 1) {
        return LineLayout{.name = name, .from = from, .to = to, .visible = false, .color = green, .width = width};
    };

    ColumnLayout skm = printed("skm", 200, {1861, 2580, 1605, 320}, figures);
    skm.visible = false;

    return {
        .name = name,
        .detailHeight = 2616,
        .columns = {
            printed("kprq", 50, {411, 216, 731, 76}, figures),
            printed("jddm", 50, {571, 404, 1051, 76}, figures),
            printed("jdhm", 50, {571, 516, 1051, 76}, figures),
            printed("jqbh", 50, {571, 628, 1051, 76}, figures),
            skm,
            printed("shr", 200, {544, 840, 1211, 64}, words),
            printed("shrsbh", 50, {571, 932, 1184, 76}, figures),
            printed("fhr", 200, {544, 1080, 1211, 64}, words),
            printed("fhrsbh", 50, {571, 1172, 1184, 76}, figures),
            printed("cyr", 200, {2258, 840, 1216, 64}, words),
            printed("cyrsbh", 50, {2286, 932, 1189, 76}, figures),
            printed("zgswjg_mc", 200, {2258, 1080, 1216, 64}, words),
            printed("zgswjg_dm", 50, {2286, 1172, 1189, 76}, figures),
            printed("ysxm", 2000, {224, 1384, 1531, 580}, lines),
            printed("qtxm", 2000, {1947, 1384, 910, 580}, lines),
            printed("bz", 500, {3026, 1416, 421, 532}, words),
            printed("yfxj", 50, {571, 2024, 1184, 76}, figures),
            printed("qtfyxj", 50, {2286, 2024, 1189, 76}, figures),
            printed("hj_d", 200, {635, 2192, 1696, 64}, words),
            printed("hj_x", 50, {2587, 2184, 887, 76}, figures),
            printed("kpr", 50, {2048, 2344, 608, 64}, words),
        },
        .texts = {
            {.name = "t_skm_1", .text = "", .place = {1824, 392, 1650, 72}, .font = figures},
            {.name = "t_skm_2", .text = "", .place = {1824, 484, 1650, 72}, .font = figures},
            {.name = "t_skm_3", .text = "", .place = {1824, 576, 1650, 72}, .font = figures},
            {.name = "t_skm_4", .text = "", .place = {1824, 668, 1650, 72}, .font = figures},
            hidden("t_1", "Varnel统一发票", {928, 0, 1646, 72}, title),
            hidden("t_2", "发    票    联", {1358, 136, 795, 72}, title),
            hidden("t_3", "发票代码", {2615, 108, 242, 56}, label),
            hidden("t_4", "发票号码", {2615, 188, 242, 56}, label),
            hidden("t_fpdm", "000000000000", {2889, 100, 608, 72}, number, Qt::AlignLeft),
            hidden("t_fphm", "00000000", {2889, 180, 608, 72}, number, Qt::AlignLeft),
            hidden("kprq_t", "开票日期：", {55, 248, 274, 56}, label),
            hidden("jddm_t", "机 打 代 码", {59, 416, 430, 56}, label),
            hidden("jdhm_t", "机 打 号 码", {59, 524, 430, 56}, label),
            hidden("jqbh_t", "机 器 编 号", {59, 632, 430, 56}, label),
            hidden("skm_t", "税\n控\n码", {1655, 476, 87, 144}, label),
            hidden("shr_t", "收 货 人 及", {59, 848, 430, 56}, label),
            hidden("shrsbh_t", "纳税人识别号", {59, 940, 430, 56}, label),
            hidden("fhr_t", "发 货 人 及", {59, 1088, 430, 56}, label),
            hidden("fhrsbh_t", "纳税人识别号", {59, 1180, 430, 56}, label),
            hidden("cyr_t", "承 运 人 及", {1787, 848, 416, 56}, label),
            hidden("cyrsbh_t", "纳税人识别号", {1787, 940, 416, 56}, label),
            hidden("zgswjg_mc_t", "主管税务机关", {1787, 1088, 416, 56}, label),
            hidden("zgswjg_dm_t", "及  代  码", {1787, 1180, 416, 56}, label),
            hidden("ysxm_t", "运\n输\n项\n目\n及\n金\n额", {59, 1460, 101, 336}, label),
            hidden("qtxm_t", "其\n他\n项\n目\n及\n金\n额", {1787, 1460, 96, 336}, label),
            hidden("bz_t", "备注", {3008, 1308, 119, 56}, label),
            hidden("yfxj_t", "运 费 小 计", {59, 2032, 430, 56}, label),
            hidden("qtfyxj_t", "其他费用小计", {1787, 2032, 416, 56}, label),
            hidden("hj_d_t", "合计（大写）", {59, 2196, 430, 56}, label),
            hidden("hj_x_t", "（小写）", {2354, 2196, 192, 56}, label),
            hidden("kpr_t", "开票人：", {1769, 2336, 242, 56}, label),
        },
        .lines = {
            rule("l_1", {27, 324}, {3483, 324}, 2),
            rule("l_2", {32, 320}, {32, 2300}, 2),
            rule("l_3", {3483, 324}, {3483, 2300}, 2),
            rule("l_4", {32, 2300}, {3479, 2300}, 2),
            rule("l_5", {32, 792}, {3488, 792}),
            rule("l_6", {32, 1040}, {3488, 1040}),
            rule("l_7", {32, 1284}, {3488, 1284}),
            rule("l_8", {32, 1980}, {3488, 1980}),
            rule("l_9", {32, 2144}, {3488, 2144}),
            rule("l_10", {507, 324}, {507, 1288}),
            rule("l_11", {507, 1984}, {507, 2304}),
            rule("l_12", {1627, 324}, {1627, 796}),
            rule("l_13", {1760, 324}, {1760, 2148}),
            rule("l_14", {2222, 796}, {2222, 1288}),
            rule("l_15", {2222, 1984}, {2222, 2148}),
            rule("l_16", {178, 1288}, {178, 1984}),
            rule("l_17", {1902, 1288}, {1902, 1984}),
            rule("l_18", {2971, 1288}, {2971, 1984}),
        },
        .pictures = {{.name = "t_hj", .file = ".\\image\\sign.bmp", .place = {544, 2192, 69, 64}}},
    };
}

const RecordLayout d_lomt_fpkj_invoice = invoiceImageLayout("d_lomt_fpkj_invoice");
