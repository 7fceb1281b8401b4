/*
 * Builds the invoice form and its item grids by giving the columns of the invoice tables a place.
 * Each layout starts as a whole table, is narrowed to one invoice by ofOneInvoice, and then gets
 * its fields, captions and rules. The two layouts for reversals take the finished plain one and
 * change only what may be typed. Columns that get no place here stay in the layout all the same.
 * The band constants have to agree with the places in invoice_form, where separate controls lie on
 * the form.
 */
#include "datawindows/common/invoice_form.h"

#include "base/invoice_colors.h"
#include "datawindows/common/common.h"
#include "datawindows/common/invoice_tables.h"
#include "records/record_store.h"

#include <algorithm>

namespace {

// Verticals of the form, which is 3408 wide, so left and right leave a margin of 18. A caption of
// 340 from 40 ends at 380, 20 short of leftValue; on the right 1906 + 340 = 2246 leaves the same
// 20 before 2266.
constexpr int left = 18;
constexpr int leftCaption = 40;
constexpr int leftValue = 400;
constexpr int leftValueEnd = 1862;
constexpr int middle = 1884;
constexpr int rightCaption = 1906;
constexpr int rightValue = 2266;
constexpr int rightValueEnd = 3370;
constexpr int remarks = 2880;
constexpr int right = 3390;
constexpr int captionWidth = 340;
constexpr int uprightWidth = 96;

// Where the bands begin.
constexpr int numbers = 136;
// Each party's band is 172 high. Its second line starts at 90 and takes 72, so it ends at 162, 10
// short of the next rule.
constexpr int consignee = 344;
constexpr int consignor = 516;
// The grids start at 698 and are 578 high, so they end at 1276, just above the rule at subtotals.
constexpr int items = 688;
constexpr int subtotals = 1278;
constexpr int total = 1370;
constexpr int foot = 1462;

constexpr int line = 72;
// From the top of a band to its first line, and to a party's second.
constexpr int firstLine = 10;
constexpr int idLine = 90;

// Five lines and their headings leave room in their grid for its edges and for rounding.
constexpr int itemHeading = 80;
constexpr int itemLine = 96;
// 80 + 5 × 96 + 18 is exactly 578, so a higher heading or line needs a higher grid too.
static_assert(itemHeading + 5 * itemLine + 18 <= invoice_form::transportItems.height());

TextLayout caption(const QString &name, const QString &text, int x, int y, int width = captionWidth, int height = line)
{
    return {.name = name, .text = text, .place = QRect(x, y, width, height), .font = {.color = colors::preprinted},
            .align = Qt::AlignHCenter | Qt::AlignVCenter};
}

// One character below the other.
TextLayout uprightCaption(const QString &name, const QString &text, int x, int top, int bottom)
{
    QStringList characters;
    // A QChar is one UTF-16 unit, so a character outside the basic plane would be split in two.
    for (const QChar character : text)
        characters << character;
    // Four units stay free at either end: between the rules at 136 and 344 the text runs from 140
    // to 340.
    return caption(name, characters.join(QLatin1Char('\n')), x, top + 4, uprightWidth, bottom - top - 8);
}

LineLayout rule(const QString &name, int x1, int y1, int x2, int y2, int width = 1)
{
    return {.name = name, .from = QPoint(x1, y1), .to = QPoint(x2, y2), .color = colors::preprinted, .width = width};
}

// Returns the column so that the caller can go on to set a format, font or limit. The alignment is
// set on each call, so a different one has to come afterwards.
ColumnLayout &show(ColumnLayout &column, const QRect &place)
{
    column.place = place;
    column.align = Qt::AlignLeft | Qt::AlignVCenter;
    return column;
}

// Sets the mask too, because shownOnly copies the mask of a number over its format, and because
// reversalForm lets the total be typed.
ColumnLayout &showAmount(ColumnLayout &column, const QRect &place)
{
    column.format = column.mask = "###,###,##0.00";
    return show(column, place);
}

// Leaves format, mask, limit and font as they are, so a column that is already shown can be opened
// for typing without losing them.
ColumnLayout &offer(ColumnLayout &column, const QRect &place, int tabOrder, EditStyle edit, const QString &tag)
{
    column.tabOrder = tabOrder;
    column.edit = edit;
    column.tag = tag;
    return show(column, place);
}

// Narrower than the names above it: 400 + 664 ends at 1064, which leaves room for the recipient
// button at 1110 and the deduction box at 1410.
void offerPartyId(ColumnLayout &column, const QPoint &corner, int tabOrder, const QString &tag)
{
    offer(column, QRect(corner, QSize(664, line)), tabOrder, EditStyle::List, tag);
    column.inputMethod = false;
    // Only the address is taken, so the form can be built at start-up before the list's own layout
    // is.
    column.list = &d_lomt_fpkj_nsrsbh;
    column.listStores = "nsrsbh";
    column.listShows = "compute_nsrsbh";
}

TextLayout heading(const QString &column, const QString &text, int x, int width)
{
    return {.name = column + "_t", .text = text, .place = QRect(x, 0, width, itemHeading), .band = Band::Header,
            .font = {.color = colors::preprinted}, .align = Qt::AlignHCenter | Qt::AlignVCenter};
}

// Paper has room for 16 characters; names from elsewhere may be longer.
void offerName(ColumnLayout &column, int x, int width, const QString &tag)
{
    offer(column, QRect(x, 0, width, itemLine), 10, EditStyle::List, tag);
    // The column's limit keeps the table's 40, so a longer name that is already stored still fits.
    column.typedLimit = 16;
    column.list = &d_lomt_fpkj_xmlb;
    column.listStores = column.listShows = "xmmc";
}

// The format is the pattern for showing and the mask the one for typing: 2.5 is 2.5 under "0.####"
// but 2.5000 under "#####0.0000".
void offerNumber(ColumnLayout &column, int x, int width, int tabOrder, const QString &mask, const QString &format,
                 const QString &tag)
{
    offer(column, QRect(x, 0, width, itemLine), tabOrder, EditStyle::Mask, tag);
    // Has to follow offer, which aligns to the left.
    column.align = Qt::AlignRight | Qt::AlignVCenter;
    column.format = format;
    column.mask = mask;
}

RecordLayout ofOneInvoice(RecordLayout layout)
{
    // Assigns the whole clause, so whatever is appended to it, such as the order in itemGrid, must
    // come later. The arguments fill the question marks in the order in which they are listed.
    layout.from = layout.updateTable + " where JDDM = ? and JDHM = ?";
    layout.arguments = {{"as_jddm"}, {"as_jdhm"}};
    layout.background = colors::formPaper;
    return layout;
}

RecordLayout itemGrid(const RecordLayout &table)
{
    RecordLayout layout = ofOneInvoice(table);
    layout.style = RecordStyle::Grid;
    // Without an order the database may return the lines in any sequence.
    layout.from += " order by NO";
    layout.headerHeight = itemHeading;
    layout.detailHeight = itemLine;
    layout.framed = false;
    return layout;
}

}

RecordLayout invoiceForm(const QString &name)
{
    const auto onLeft = [](int y) { return QRect(leftValue, y, leftValueEnd - leftValue, line); };
    const auto onRight = [](int y) { return QRect(rightValue, y, rightValueEnd - rightValue, line); };
    // Three lines share a band of 208: they start 64 apart though each is 72 high, so their boxes
    // overlap by 8. The last runs from 268 to 340, above the rule at 344.
    const auto number = [](int index) { return numbers + 4 + 64 * index; };

    RecordLayout layout = ofOneInvoice(invoiceHeaders(name));
    layout.detailHeight = invoice_form::size.height();

    const FontLook code = {.family = "楷体_GB2312", .points = 11, .bold = true};
    show(layout.column(u"jddm"), onLeft(number(0)));
    show(layout.column(u"jdhm"), onLeft(number(1)));
    show(layout.column(u"jqbh"), onLeft(number(2)));
    show(layout.column(u"kprq"), QRect(leftValue, 58, 400, line)).format = "yyyy-mm-dd";
    // Wide enough for 36 characters a line, as on paper.
    show(layout.column(u"skm"), QRect(middle + uprightWidth + 12, numbers + 4, 1040, consignee - numbers - 6));
    // Tab order goes to a party's number before its name, though the number stands below: 10 and
    // 20 for the first party, 30 and 40 for the second, then 50 for the remarks.
    offer(layout.column(u"shr"), onLeft(consignee + firstLine), 20, EditStyle::Plain,
          "请输入收货人名称，长度最大为４０个汉字或８０个字符！");
    offerPartyId(layout.column(u"shrsbh"), QPoint(leftValue, consignee + idLine), 10,
                 "请输入收货人纳税人识别号，长度为１５－２０位数字或字母！");
    offer(layout.column(u"fhr"), onLeft(consignor + firstLine), 40, EditStyle::Plain,
          "请输入发货人名称，长度最大为４０个汉字或８０个字符！");
    offerPartyId(layout.column(u"fhrsbh"), QPoint(leftValue, consignor + idLine), 30,
                 "请输入发货人纳税人识别号，长度为１５－２０位数字或字母！");
    show(layout.column(u"cyr"), onRight(consignee + firstLine));
    show(layout.column(u"cyrsbh"), onRight(consignee + idLine));
    show(layout.column(u"zgswjg_mc"), onRight(consignor + firstLine));
    show(layout.column(u"zgswjg_dm"), onRight(consignor + idLine));
    showAmount(layout.column(u"yfxj"), onLeft(subtotals + firstLine));
    showAmount(layout.column(u"qtfyxj"), onRight(subtotals + firstLine));
    showAmount(layout.column(u"hj"), QRect(leftValue, total + firstLine, 664, line)).font.bold = true;
    // The limit replaces the table's 200 for this form. A QRect made of two points includes the
    // second, so the box ends at 3372 and 1264, inside the rules at 3390 and 1278.
    offer(layout.column(u"bz"), QRect(QPoint(remarks + 16, items + itemHeading + 4), QPoint(right - 18, subtotals - 14)),
          50, EditStyle::Lines, "请输入备注内容，长度最大为５０个汉字或１００个字符！").limit = 100;
    show(layout.column(u"kpr"), onRight(foot + 14));

    layout.texts = {
        {.name = "t_title", .text = "Varnel统一发票", .place = QRect(1204, 20, 1000, 100),
         .font = {.points = 14, .bold = true, .color = colors::preprinted}, .align = Qt::AlignCenter},
        caption("t_jddm_mc", "发票代码：", 2630, 4, 290, 64),
        caption("t_jdhm_mc", "发票号码：", 2630, 64, 290, 64),
        {.name = "t_jddm", .text = {}, .place = QRect(2920, 4, 470, 64), .font = code},
        {.name = "t_jdhm", .text = {}, .place = QRect(2920, 64, 470, 64), .font = code},
        caption("kprq_t", "开 票 日 期", leftCaption, 58),
        caption("jddm_t", "机 打 代 码", leftCaption, number(0)),
        caption("jdhm_t", "机 打 号 码", leftCaption, number(1)),
        caption("jqbh_t", "机 器 编 号", leftCaption, number(2)),
        uprightCaption("skm_t", "税控码", middle, numbers, consignee),
        caption("shr_t", "收 货 人 及", leftCaption, consignee + firstLine),
        caption("shrsbh_t", "纳税人识别号", leftCaption, consignee + idLine),
        caption("fhr_t", "发 货 人 及", leftCaption, consignor + firstLine),
        caption("fhrsbh_t", "纳税人识别号", leftCaption, consignor + idLine),
        caption("cyr_t", "承 运 人 及", rightCaption, consignee + firstLine),
        caption("cyrsbh_t", "纳税人识别号", rightCaption, consignee + idLine),
        caption("zgswjg_mc_t", "主管税务机关", rightCaption, consignor + firstLine),
        caption("zgswjg_dm_t", "及  代  码", rightCaption, consignor + idLine),
        uprightCaption("ysxm_t", "运输项目及金额", left, items, subtotals),
        uprightCaption("qtxm_t", "其他项目及金额", middle, items, subtotals),
        caption("bz_t", "备 注", remarks, items + 6, right - remarks, itemHeading),
        caption("yfxj_t", "运 费 小 计", leftCaption, subtotals + firstLine),
        caption("qtfyxj_t", "其他费用小计", rightCaption, subtotals + firstLine),
        caption("hj_t", "合计（小写）", leftCaption, total + firstLine),
        caption("kpr_t", "开票人：", rightCaption, foot + 14),
    };

    // The middle rule stops at total, so the total's line and the foot run across the whole width.
    // The rules beside the upright captions and the remarks span the items band alone.
    layout.lines = {
        rule("l_top", left, numbers, right, numbers, 2),
        rule("l_bottom", left, foot, right, foot, 2),
        rule("l_left", left, numbers, left, foot, 2),
        rule("l_right", right, numbers, right, foot, 2),
        rule("l_parties", left, consignee, right, consignee),
        rule("l_consignor", left, consignor, right, consignor),
        rule("l_items", left, items, right, items),
        rule("l_totals", left, subtotals, right, subtotals),
        rule("l_total", left, total, right, total),
        rule("l_ysxm", left + uprightWidth, items, left + uprightWidth, subtotals),
        rule("l_middle", middle, numbers, middle, total),
        rule("l_qtxm", middle + uprightWidth, items, middle + uprightWidth, subtotals),
        rule("l_remarks", remarks, items, remarks, subtotals),
    };
    return layout;
}

RecordLayout reversalForm(const QString &name)
{
    RecordLayout layout = invoiceForm(name);
    // Taken from the finished form, so the added fields follow if the foot moves: 1462 + 14 =
    // 1476, and 1476 + 72 = 1548 still fits the height of 1560.
    const int end = layout.column(u"kpr").place.top();

    ColumnLayout &sum = layout.column(u"hj");
    // Keeps the place, bold font and mask that the plain form gave the total. Its tab orders end
    // at 50, so these go on from 60.
    offer(sum, sum.place, 60, EditStyle::Mask, "请输入金额合计！");
    offer(layout.column(u"tpdm"), QRect(440, end, 420, line), 70, EditStyle::Mask,
          "请输入原始发票代码，长度为１２位数字！").mask = "############";
    offer(layout.column(u"tphm"), QRect(1340, end, 310, line), 80, EditStyle::Mask,
          "请输入原始发票号码，长度为８位数字！").mask = "########";

    // Wider than other captions, yet they end at 430 and 1330, 10 before their fields.
    layout.texts += {caption("tpdm_t", "原始发票代码：", leftCaption, end, 390),
                     caption("tphm_t", "原始发票号码：", 940, end, 390)};
    return layout;
}

// Each column starts where the one before ends, as 548 + 320 = 868, and the last ends at 1742, 16
// short of the grid's width. The headings repeat these numbers and must change with them.
RecordLayout transportItemGrid(const QString &name)
{
    RecordLayout layout = itemGrid(transportItems(name));
    offerName(layout.column(u"hwmc"), 0, 548,
              "请输入货物名称，长度最大为８个汉字或１６个字符！（提示：鼠标双击可以删除当前记录！）");
    offerNumber(layout.column(u"sl_zl"), 548, 320, 20, "#####0.0000", "0.####",
                "请输入货物的数量（重量）！（提示：鼠标双击可以删除当前记录！）");
    offerNumber(layout.column(u"dwyj"), 868, 270, 30, "#####0.0000", "0.####",
                "请输入单位运价！（提示：鼠标双击可以删除当前记录！）");
    offerNumber(layout.column(u"jflc"), 1138, 270, 40, "####0.000", "0.###",
                "请输入计费里程！（提示：鼠标双击可以删除当前记录！）");
    offerNumber(layout.column(u"je"), 1408, 334, 50, "######0.00", "0.00",
                "请输入金额！（提示：鼠标双击可以删除当前记录！）");
    // Locks the amount in every row, in spite of its tab order.
    layout.column(u"je").isProtected = [](const RecordStore &, int) { return true; };
    layout.texts = {
        heading("hwmc", "货物名称", 0, 548),
        heading("sl_zl", "数量(重量)", 548, 320),
        heading("dwyj", "单位运价", 868, 270),
        heading("jflc", "计费里程", 1138, 270),
        heading("je", "金额", 1408, 334),
    };
    return layout;
}

RecordLayout reversedItemGrid(const QString &name)
{
    RecordLayout layout = transportItemGrid(name);
    // Replaces the lock of the plain grid. 2 × 3 × 10 gives 60 and locks the amount; a product
    // that is zero or has no value leaves it open.
    layout.column(u"je").isProtected = [](const RecordStore &store, int row) {
        return !freightOfLine(store, row).or_(0).isZero();
    };
    return layout;
}

// The factors have 4 places each, so the product can have 12, while the amount's column has 2.
// Whoever stores it there has to round.
Decimal freightOfLine(const RecordStore &store, int row)
{
    return store.number(row, u"sl_zl") * store.number(row, u"dwyj") * store.number(row, u"jflc");
}

// The amount stays open here, as a fee has no other numbers to derive it from. The columns end at
// 872, 16 short of the grid's 888.
RecordLayout otherFeeGrid(const QString &name)
{
    RecordLayout layout = itemGrid(otherFees(name));
    offerName(layout.column(u"fymc"), 0, 548,
              "请输入费用名称，长度最大为８个汉字或１６个字符！（提示：鼠标双击可以删除当前记录！）");
    offerNumber(layout.column(u"je"), 548, 324, 20, "#,###,##0.00", "0.00",
                "请输入金额！（提示：鼠标双击可以删除当前记录！）");
    layout.texts = {
        heading("fymc", "费用名称", 0, 548),
        heading("je", "金额", 548, 324),
    };
    return layout;
}
