#include "datawindows/common/invoice_form.h"

#include "base/invoice_colors.h"
#include "datawindows/common/common.h"
#include "datawindows/common/invoice_tables.h"

#include <algorithm>

namespace {

constexpr int left = 18;
constexpr int right = 2996;
constexpr int leftCaption = 36;
constexpr int leftValue = 366;
constexpr int leftValueEnd = 1574;
constexpr int middle = 1592;
constexpr int rightCaption = 1610;
constexpr int rightValue = 1944;
constexpr int rightValueEnd = 2982;
constexpr int remarks = 2486;
constexpr int captionWidth = 322;
constexpr int line = 72;

TextLayout caption(const QString &name, const QString &text, int x, int y, int width = captionWidth, int height = line)
{
    return {.name = name, .text = text, .place = QRect(x, y, width, height), .font = {.color = colors::preprinted},
            .align = Qt::AlignHCenter | Qt::AlignVCenter};
}

// One character below the other.
TextLayout uprightCaption(const QString &name, const QString &text, int x, int y, int width, int height)
{
    QStringList characters;
    for (const QChar character : text)
        characters << character;
    return caption(name, characters.join(QLatin1Char('\n')), x, y, width, height);
}

LineLayout rule(const QString &name, int x1, int y1, int x2, int y2, int width = 1)
{
    return {.name = name, .from = QPoint(x1, y1), .to = QPoint(x2, y2), .color = colors::preprinted, .width = width};
}

ColumnLayout &show(ColumnLayout &column, const QRect &place)
{
    column.place = place;
    column.align = Qt::AlignLeft | Qt::AlignVCenter;
    return column;
}

ColumnLayout &showAmount(ColumnLayout &column, const QRect &place)
{
    column.format = "0.00";
    column.mask = "###,###,##0.00";
    return show(column, place);
}

ColumnLayout &offer(ColumnLayout &column, const QRect &place, int tabOrder, EditStyle edit, const QString &tag)
{
    column.tabOrder = tabOrder;
    column.edit = edit;
    column.tag = tag;
    return show(column, place);
}

void offerPartyId(ColumnLayout &column, const QPoint &corner, int tabOrder, const QString &tag)
{
    offer(column, QRect(corner, QSize(664, line)), tabOrder, EditStyle::List, tag);
    column.inputMethod = false;
    column.list = &d_lomt_fpkj_nsrsbh;
    column.listStores = "nsrsbh";
    column.listShows = "compute_nsrsbh";
}

TextLayout heading(const QString &column, const QString &text, int x, int width)
{
    return {.name = column + "_t", .text = text, .place = QRect(x, 0, width, 88), .band = Band::Header,
            .font = {.color = colors::preprinted}, .align = Qt::AlignHCenter | Qt::AlignVCenter};
}

// Paper has room for 16 characters; names from elsewhere may be longer.
void offerName(ColumnLayout &column, int x, int width, const QString &tag)
{
    offer(column, QRect(x, 0, width, 104), 10, EditStyle::List, tag);
    column.typedLimit = 16;
    column.list = &d_lomt_fpkj_xmlb;
    column.listStores = column.listShows = "xmmc";
}

void offerNumber(ColumnLayout &column, int x, int width, int tabOrder, const QString &mask, const QString &format,
                 const QString &tag)
{
    offer(column, QRect(x, 0, width, 104), tabOrder, EditStyle::Mask, tag);
    column.align = Qt::AlignRight | Qt::AlignVCenter;
    column.format = format;
    column.mask = mask;
}

RecordLayout ofOneInvoice(RecordLayout layout)
{
    layout.from = layout.updateTable + " where JDDM = ? and JDHM = ?";
    layout.arguments = {{"as_jddm"}, {"as_jdhm"}};
    layout.background = colors::formPaper;
    return layout;
}

RecordLayout itemGrid(const RecordLayout &table)
{
    RecordLayout layout = ofOneInvoice(table);
    layout.style = RecordStyle::Grid;
    layout.from += " order by NO";
    layout.headerHeight = 88;
    layout.detailHeight = 104;
    return layout;
}

}

RecordLayout invoiceForm(const QString &name, const InvoiceFormBands &bands)
{
    const int consignee = bands.parties;
    const int consignor = consignee + bands.partyHeight;
    // Where the bands are low, the boxes of name and id give up some height, else they touch.
    const int narrower = std::max(0, (2 * line + 24 - bands.partyHeight) / 4);
    const int nameLine = 8 - narrower;
    const int idLine = bands.partyHeight - line - nameLine;
    const int numbers = 146;
    const int number = (consignee - numbers - line) / 2;
    const int totals = bands.totals + 14;
    const int total = totals + line + 14;
    const int end = total + line + 12;

    RecordLayout layout = ofOneInvoice(invoiceHeaders(name));
    layout.detailHeight = bands.height;

    const FontLook code = {.family = "楷体_GB2312", .points = 11, .bold = true};
    show(layout.column(u"jddm"), QRect(leftValue, numbers, 900, line));
    show(layout.column(u"jdhm"), QRect(leftValue, numbers + number, 900, line));
    show(layout.column(u"jqbh"), QRect(leftValue, numbers + 2 * number, 900, line));
    show(layout.column(u"kprq"), QRect(leftValue, 56, 400, line)).format = "yyyy-mm-dd";
    // Wide enough for 36 characters a line, as on paper.
    show(layout.column(u"skm"), QRect(1690, numbers - 4, 1020, consignee - numbers + 2));
    offer(layout.column(u"shr"), QRect(leftValue, consignee + nameLine, leftValueEnd - leftValue, line), 20,
          EditStyle::Plain, "请输入收货人名称，长度最大为４０个汉字或８０个字符！");
    offerPartyId(layout.column(u"shrsbh"), QPoint(leftValue, consignee + idLine), 10,
                 "请输入收货人纳税人识别号，长度为１５－２０位数字或字母！");
    offer(layout.column(u"fhr"), QRect(leftValue, consignor + nameLine, leftValueEnd - leftValue, line), 40,
          EditStyle::Plain, "请输入发货人名称，长度最大为４０个汉字或８０个字符！");
    offerPartyId(layout.column(u"fhrsbh"), QPoint(leftValue, consignor + idLine), 30,
                 "请输入发货人纳税人识别号，长度为１５－２０位数字或字母！");
    show(layout.column(u"cyr"), QRect(rightValue, consignee + nameLine, rightValueEnd - rightValue, line));
    show(layout.column(u"cyrsbh"), QRect(rightValue, consignee + idLine, rightValueEnd - rightValue, line));
    show(layout.column(u"zgswjg_mc"), QRect(rightValue, consignor + nameLine, rightValueEnd - rightValue, line));
    show(layout.column(u"zgswjg_dm"), QRect(rightValue, consignor + idLine, rightValueEnd - rightValue, line));
    showAmount(layout.column(u"yfxj"), QRect(leftValue, totals, 900, line));
    showAmount(layout.column(u"qtfyxj"), QRect(rightValue, totals, 700, line));
    showAmount(layout.column(u"hj"), QRect(leftValue, total, 900, line)).font.bold = true;
    offer(layout.column(u"bz"),
          QRect(remarks + 16, bands.items + 84, right - remarks - 30, bands.totals - bands.items - 98), 50,
          EditStyle::Lines, "请输入备注内容，长度最大为５０个汉字或１００个字符！").limit = 100;
    show(layout.column(u"kpr"), QRect(rightValue, end, 700, line));

    for (ColumnLayout &column : layout.columns) {
        if (column.tabOrder >= 10 && column.tabOrder <= 40)
            column.place.adjust(0, narrower, 0, -narrower);
    }

    layout.texts = {
        {.name = "t_title", .text = "Varnel统一发票", .place = QRect(900, 20, 1200, 92),
         .font = {.points = 14, .bold = true, .color = colors::preprinted}, .align = Qt::AlignHCenter | Qt::AlignVCenter},
        caption("t_jddm_mc", "发票代码：", 2130, 0, 300),
        caption("t_jdhm_mc", "发票号码：", 2130, 62, 300),
        {.name = "t_jddm", .text = {}, .place = QRect(2430, 0, 560, line), .font = code,
         .align = Qt::AlignLeft | Qt::AlignVCenter},
        {.name = "t_jdhm", .text = {}, .place = QRect(2430, 62, 560, line), .font = code,
         .align = Qt::AlignLeft | Qt::AlignVCenter},
        caption("kprq_t", "开 票 日 期", leftCaption, 56),
        caption("jddm_t", "机 打 代 码", leftCaption, numbers),
        caption("jdhm_t", "机 打 号 码", leftCaption, numbers + number),
        caption("jqbh_t", "机 器 编 号", leftCaption, numbers + 2 * number),
        uprightCaption("skm_t", "税控码", middle + 4, numbers, 80, consignee - numbers),
        caption("shr_t", "收 货 人 及", leftCaption, consignee + nameLine),
        caption("shrsbh_t", "纳税人识别号", leftCaption, consignee + idLine),
        caption("fhr_t", "发 货 人 及", leftCaption, consignor + nameLine),
        caption("fhrsbh_t", "纳税人识别号", leftCaption, consignor + idLine),
        caption("cyr_t", "承 运 人 及", rightCaption, consignee + nameLine),
        caption("cyrsbh_t", "纳税人识别号", rightCaption, consignee + idLine),
        caption("zgswjg_mc_t", "主管税务机关", rightCaption, consignor + nameLine),
        caption("zgswjg_dm_t", "及  代  码", rightCaption, consignor + idLine),
        uprightCaption("ysxm_t", "运输项目及金额", left + 4, bands.items, 90,
                       bands.totals - bands.items),
        uprightCaption("qtxm_t", "其他项目及金额", middle - 4, bands.items, 78,
                       bands.totals - bands.items),
        caption("bz_t", "备 注", remarks + 16, bands.items + 8, right - remarks - 30),
        caption("yfxj_t", "运 费 小 计", leftCaption, totals),
        caption("qtfyxj_t", "其他费用小计", rightCaption, totals),
        caption("hj_t", "合计（小写）", leftCaption, total),
        caption("kpr_t", "开票人：", rightCaption, end),
    };

    const int top = numbers - 6;
    const int items = bands.items - 8;
    const int bottom = total + line + 6;
    layout.lines = {
        rule("l_top", left, top, right, top, 2),
        rule("l_bottom", left, bottom, right, bottom, 2),
        rule("l_left", left, top, left, bottom, 2),
        rule("l_right", right, top, right, bottom, 2),
        rule("l_parties", left, consignee, right, consignee),
        rule("l_consignor", left, consignor, right, consignor),
        rule("l_items", left, items, right, items),
        rule("l_totals", left, bands.totals + 8, right, bands.totals + 8),
        rule("l_total", left, total - 7, right, total - 7),
        rule("l_middle", middle, top, middle, total - 7),
        rule("l_remarks", remarks, items, remarks, bands.totals + 8),
    };
    return layout;
}

RecordLayout reversalForm(const QString &name, const InvoiceFormBands &bands)
{
    RecordLayout layout = invoiceForm(name, bands);
    const int end = layout.column(u"kpr").place.top();

    for (const QStringView sum : {u"yfxj", u"qtfyxj", u"hj"})
        layout.column(sum).format = layout.column(sum).mask;
    ColumnLayout &total = layout.column(u"hj");
    offer(total, total.place, 60, EditStyle::Mask, "请输入金额合计！");
    offer(layout.column(u"tpdm"), QRect(426, end, 420, line), 70, EditStyle::Mask,
          "请输入原始发票代码，长度为１２位数字！").mask = "############";
    offer(layout.column(u"tphm"), QRect(1264, end, 310, line), 80, EditStyle::Mask,
          "请输入原始发票号码，长度为８位数字！").mask = "########";

    layout.texts += {caption("tpdm_t", "原始发票代码：", leftCaption, end, 390),
                     caption("tphm_t", "原始发票号码：", 874, end, 390)};
    return layout;
}

RecordLayout transportItemGrid(const QString &name)
{
    RecordLayout layout = itemGrid(transportItems(name));
    offerName(layout.column(u"hwmc"), 0, 404,
              "请输入货物名称，长度最大为８个汉字或１６个字符！（提示：鼠标双击可以删除当前记录！）");
    offerNumber(layout.column(u"sl_zl"), 404, 284, 20, "#####0.0000", "0.####",
                "请输入货物的数量（重量）！（提示：鼠标双击可以删除当前记录！）");
    offerNumber(layout.column(u"dwyj"), 688, 228, 30, "#####0.0000", "0.####",
                "请输入单位运价！（提示：鼠标双击可以删除当前记录！）");
    offerNumber(layout.column(u"jflc"), 916, 228, 40, "####0.000", "0.###",
                "请输入计费里程！（提示：鼠标双击可以删除当前记录！）");
    offerNumber(layout.column(u"je"), 1144, 310, 50, "######0.00", "0.00",
                "请输入金额！（提示：鼠标双击可以删除当前记录！）");
    layout.texts = {
        heading("hwmc", "货物名称", 0, 404),
        heading("sl_zl", "数量(重量)", 404, 284),
        heading("dwyj", "单位运价", 688, 228),
        heading("jflc", "计费里程", 916, 228),
        heading("je", "金额", 1144, 310),
    };
    return layout;
}

RecordLayout otherFeeGrid(const QString &name)
{
    RecordLayout layout = itemGrid(otherFees(name));
    offerName(layout.column(u"fymc"), 0, 480,
              "请输入费用名称，长度最大为８个汉字或１６个字符！（提示：鼠标双击可以删除当前记录！）");
    offerNumber(layout.column(u"je"), 480, 311, 20, "#,###,##0.00", "0.00",
                "请输入金额！（提示：鼠标双击可以删除当前记录！）");
    layout.texts = {
        heading("fymc", "费用名称", 0, 480),
        heading("je", "金额", 480, 311),
    };
    return layout;
}
