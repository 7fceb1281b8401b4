#include "datawindows/common/invoice_form.h"

#include "datawindows/common/common.h"

#include <algorithm>

namespace {

constexpr QColor green(0, 128, 0);
constexpr QColor paper(249, 252, 247);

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
    return {.name = name, .text = text, .place = QRect(x, y, width, height), .font = {.color = green},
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
    return {.name = name, .from = QPoint(x1, y1), .to = QPoint(x2, y2), .color = green, .width = width};
}

ColumnLayout shown(const QString &name, int limit, const QRect &place)
{
    return {.name = name, .limit = limit, .place = place, .align = Qt::AlignLeft | Qt::AlignVCenter};
}

ColumnLayout amount(const QString &name, const QRect &place)
{
    return {.name = name, .type = ValueType::Number, .places = 2, .place = place,
            .align = Qt::AlignLeft | Qt::AlignVCenter, .format = QStringLiteral("0.00"),
            .mask = QStringLiteral("###,###,##0.00")};
}

ColumnLayout entry(const QString &name, int limit, const QRect &place, int tabOrder, EditStyle edit,
                   const QString &tag)
{
    return {.name = name, .limit = limit, .place = place, .align = Qt::AlignLeft | Qt::AlignVCenter,
            .tabOrder = tabOrder, .edit = edit, .tag = tag};
}

ColumnLayout partyId(const QString &name, const QPoint &corner, int tabOrder, const QString &tag)
{
    ColumnLayout column = entry(name, 20, QRect(corner, QSize(664, line)), tabOrder, EditStyle::List, tag);
    column.list = &d_lomt_fpkj_nsrsbh;
    column.listStores = QStringLiteral("nsrsbh");
    column.listShows = QStringLiteral("compute_nsrsbh");
    return column;
}

ColumnLayout hidden(const QString &name, ValueType type, int limit)
{
    return {.name = name, .type = type, .limit = limit, .visible = false};
}

TextLayout heading(const QString &column, const QString &text, int x, int width)
{
    return {.name = column + QStringLiteral("_t"), .text = text, .place = QRect(x, 0, width, 88), .band = Band::Header,
            .font = {.color = green}, .align = Qt::AlignHCenter | Qt::AlignVCenter};
}

// Paper has room for 16 characters; names from elsewhere may be longer.
ColumnLayout nameCell(const QString &name, int x, int width, const QString &tag)
{
    return {.name = name, .limit = 40, .key = true, .place = QRect(x, 0, width, 104),
            .align = Qt::AlignLeft | Qt::AlignVCenter, .tabOrder = 10, .edit = EditStyle::List, .typedLimit = 16, .tag = tag,
            .list = &d_lomt_fpkj_xmlb, .listStores = QStringLiteral("xmmc"), .listShows = QStringLiteral("xmmc")};
}

ColumnLayout numberCell(const QString &name, int places, int x, int width, int tabOrder, const QString &mask,
                        const QString &format, const QString &tag)
{
    return {.name = name, .type = ValueType::Number, .places = places, .place = QRect(x, 0, width, 104),
            .align = Qt::AlignRight | Qt::AlignVCenter, .format = format, .tabOrder = tabOrder,
            .edit = EditStyle::Mask, .mask = mask, .tag = tag};
}

ColumnLayout invoiceKey(const QString &name, int limit)
{
    return {.name = name, .limit = limit, .key = true, .visible = false};
}

RecordLayout itemGrid(const QString &name, const QString &table, const QString &columns)
{
    return {.name = name,
            .style = RecordStyle::Grid,
            .select = QStringLiteral("select %1 from %2 where JDDM = ? and JDHM = ? order by NO").arg(columns, table),
            .arguments = {{QStringLiteral("as_jddm")}, {QStringLiteral("as_jdhm")}},
            .updateTable = table,
            .headerHeight = 88,
            .detailHeight = 104,
            .background = paper};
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

    RecordLayout layout = {
        .name = name,
        .select = QStringLiteral("select JDDM, JDHM, JQBH, KPRQ, KPSJ, SKM, SHR, SHRSBH, FHR, FHRSBH, CYR, CYRSBH, "
                                 "ZGSWJG_MC, ZGSWJG_DM, YFXJ, QTFYXJ, HJ, BZ, KPR, SPF, DKBZ, FPBZ, ZFRQ, ZFSJ, ZFR, "
                                 "TPDM, TPHM from BDQMRLXVDCNZK where JDDM = ? and JDHM = ?"),
        .arguments = {{QStringLiteral("as_jddm")}, {QStringLiteral("as_jdhm")}},
        .updateTable = QStringLiteral("BDQMRLXVDCNZK"),
        .detailHeight = bands.height,
        .background = paper,
    };

    const FontLook code = {.family = QStringLiteral("楷体_GB2312"), .points = 12, .color = QColor(128, 0, 0)};
    ColumnLayout invoiceCode = shown(QStringLiteral("jddm"), 16, QRect(leftValue, numbers, 900, line));
    invoiceCode.key = true;
    ColumnLayout invoiceNumber = shown(QStringLiteral("jdhm"), 10, QRect(leftValue, numbers + number, 900, line));
    invoiceNumber.key = true;
    ColumnLayout sum = amount(QStringLiteral("hj"), QRect(leftValue, total, 900, line));
    sum.font.bold = true;

    layout.columns = {
        invoiceCode,
        invoiceNumber,
        shown(QStringLiteral("jqbh"), 20, QRect(leftValue, numbers + 2 * number, 900, line)),
        {.name = QStringLiteral("kprq"), .type = ValueType::DateTime, .place = QRect(leftValue, 56, 400, line),
         .align = Qt::AlignLeft | Qt::AlignVCenter, .format = QStringLiteral("yyyy-mm-dd")},
        hidden(QStringLiteral("kpsj"), ValueType::DateTime, 0),
        // Wide enough for 36 characters a line, as on paper.
        shown(QStringLiteral("skm"), 200, QRect(1690, numbers - 4, 1020, consignee - numbers + 2)),
        entry(QStringLiteral("shr"), 80, QRect(leftValue, consignee + nameLine, leftValueEnd - leftValue, line), 20,
              EditStyle::Plain, QStringLiteral("请输入收货人名称，长度最大为４０个汉字或８０个字符！")),
        partyId(QStringLiteral("shrsbh"), QPoint(leftValue, consignee + idLine), 10,
                QStringLiteral("请输入收货人纳税人识别号，长度为１５－２０位数字或字母！")),
        entry(QStringLiteral("fhr"), 80, QRect(leftValue, consignor + nameLine, leftValueEnd - leftValue, line), 40,
              EditStyle::Plain, QStringLiteral("请输入发货人名称，长度最大为４０个汉字或８０个字符！")),
        partyId(QStringLiteral("fhrsbh"), QPoint(leftValue, consignor + idLine), 30,
                QStringLiteral("请输入发货人纳税人识别号，长度为１５－２０位数字或字母！")),
        shown(QStringLiteral("cyr"), 80, QRect(rightValue, consignee + nameLine, rightValueEnd - rightValue, line)),
        shown(QStringLiteral("cyrsbh"), 20, QRect(rightValue, consignee + idLine, rightValueEnd - rightValue, line)),
        shown(QStringLiteral("zgswjg_mc"), 80,
              QRect(rightValue, consignor + nameLine, rightValueEnd - rightValue, line)),
        shown(QStringLiteral("zgswjg_dm"), 20, QRect(rightValue, consignor + idLine, rightValueEnd - rightValue, line)),
        amount(QStringLiteral("yfxj"), QRect(leftValue, totals, 900, line)),
        amount(QStringLiteral("qtfyxj"), QRect(rightValue, totals, 700, line)),
        sum,
        entry(QStringLiteral("bz"), 100, QRect(remarks + 16, bands.items + 84, right - remarks - 30,
                                               bands.totals - bands.items - 98), 50, EditStyle::Lines,
              QStringLiteral("请输入备注内容，长度最大为５０个汉字或１００个字符！")),
        shown(QStringLiteral("kpr"), 40, QRect(rightValue, end, 700, line)),
        hidden(QStringLiteral("spf"), ValueType::Text, 1),
        hidden(QStringLiteral("dkbz"), ValueType::Text, 1),
        hidden(QStringLiteral("fpbz"), ValueType::Text, 1),
        hidden(QStringLiteral("zfrq"), ValueType::DateTime, 0),
        hidden(QStringLiteral("zfsj"), ValueType::DateTime, 0),
        hidden(QStringLiteral("zfr"), ValueType::Text, 40),
        hidden(QStringLiteral("tpdm"), ValueType::Text, 16),
        hidden(QStringLiteral("tphm"), ValueType::Text, 10),
    };

    for (ColumnLayout &column : layout.columns) {
        if (column.tabOrder >= 10 && column.tabOrder <= 40)
            column.place.adjust(0, narrower, 0, -narrower);
    }

    layout.texts = {
        {.name = QStringLiteral("t_title"), .text = QStringLiteral("Varnel统一发票"), .place = QRect(900, 20, 1200, 92),
         .font = {.points = 14, .bold = true, .color = green}, .align = Qt::AlignHCenter | Qt::AlignVCenter},
        caption(QStringLiteral("t_jddm_mc"), QStringLiteral("发票代码："), 2130, 0, 300),
        caption(QStringLiteral("t_jdhm_mc"), QStringLiteral("发票号码："), 2130, 62, 300),
        {.name = QStringLiteral("t_jddm"), .text = {}, .place = QRect(2430, 0, 560, line), .font = code,
         .align = Qt::AlignLeft | Qt::AlignVCenter},
        {.name = QStringLiteral("t_jdhm"), .text = {}, .place = QRect(2430, 62, 560, line), .font = code,
         .align = Qt::AlignLeft | Qt::AlignVCenter},
        caption(QStringLiteral("kprq_t"), QStringLiteral("开 票 日 期"), leftCaption, 56),
        caption(QStringLiteral("jddm_t"), QStringLiteral("机 打 代 码"), leftCaption, numbers),
        caption(QStringLiteral("jdhm_t"), QStringLiteral("机 打 号 码"), leftCaption, numbers + number),
        caption(QStringLiteral("jqbh_t"), QStringLiteral("机 器 编 号"), leftCaption, numbers + 2 * number),
        uprightCaption(QStringLiteral("skm_t"), QStringLiteral("税控码"), middle + 4, numbers, 80, consignee - numbers),
        caption(QStringLiteral("shr_t"), QStringLiteral("收 货 人 及"), leftCaption, consignee + nameLine),
        caption(QStringLiteral("shrsbh_t"), QStringLiteral("纳税人识别号"), leftCaption, consignee + idLine),
        caption(QStringLiteral("fhr_t"), QStringLiteral("发 货 人 及"), leftCaption, consignor + nameLine),
        caption(QStringLiteral("fhrsbh_t"), QStringLiteral("纳税人识别号"), leftCaption, consignor + idLine),
        caption(QStringLiteral("cyr_t"), QStringLiteral("承 运 人 及"), rightCaption, consignee + nameLine),
        caption(QStringLiteral("cyrsbh_t"), QStringLiteral("纳税人识别号"), rightCaption, consignee + idLine),
        caption(QStringLiteral("zgswjg_mc_t"), QStringLiteral("主管税务机关"), rightCaption, consignor + nameLine),
        caption(QStringLiteral("zgswjg_dm_t"), QStringLiteral("及  代  码"), rightCaption, consignor + idLine),
        uprightCaption(QStringLiteral("ysxm_t"), QStringLiteral("运输项目及金额"), left + 4, bands.items, 90,
                       bands.totals - bands.items),
        uprightCaption(QStringLiteral("qtxm_t"), QStringLiteral("其他项目及金额"), middle - 4, bands.items, 78,
                       bands.totals - bands.items),
        caption(QStringLiteral("bz_t"), QStringLiteral("备 注"), remarks + 16, bands.items + 8, right - remarks - 30),
        caption(QStringLiteral("yfxj_t"), QStringLiteral("运 费 小 计"), leftCaption, totals),
        caption(QStringLiteral("qtfyxj_t"), QStringLiteral("其他费用小计"), rightCaption, totals),
        caption(QStringLiteral("hj_t"), QStringLiteral("合计（小写）"), leftCaption, total),
        caption(QStringLiteral("kpr_t"), QStringLiteral("开票人："), rightCaption, end),
    };

    const int top = numbers - 6;
    const int items = bands.items - 8;
    const int bottom = total + line + 6;
    layout.lines = {
        rule(QStringLiteral("l_top"), left, top, right, top, 2),
        rule(QStringLiteral("l_bottom"), left, bottom, right, bottom, 2),
        rule(QStringLiteral("l_left"), left, top, left, bottom, 2),
        rule(QStringLiteral("l_right"), right, top, right, bottom, 2),
        rule(QStringLiteral("l_parties"), left, consignee, right, consignee),
        rule(QStringLiteral("l_consignor"), left, consignor, right, consignor),
        rule(QStringLiteral("l_items"), left, items, right, items),
        rule(QStringLiteral("l_totals"), left, bands.totals + 8, right, bands.totals + 8),
        rule(QStringLiteral("l_total"), left, total - 7, right, total - 7),
        rule(QStringLiteral("l_middle"), middle, top, middle, total - 7),
        rule(QStringLiteral("l_remarks"), remarks, items, remarks, bands.totals + 8),
    };
    return layout;
}

RecordLayout reversalForm(const QString &name, const InvoiceFormBands &bands)
{
    RecordLayout layout = invoiceForm(name, bands);
    const auto column = [&layout](QStringView wanted) -> ColumnLayout & {
        return *std::find_if(layout.columns.begin(), layout.columns.end(),
                             [wanted](const ColumnLayout &one) { return one.name == wanted; });
    };
    const int end = column(u"kpr").place.top();

    for (const QStringView sum : {u"yfxj", u"qtfyxj", u"hj"})
        column(sum).format = column(sum).mask;
    ColumnLayout &total = column(u"hj");
    total.tabOrder = 60;
    total.edit = EditStyle::Mask;
    total.tag = QStringLiteral("请输入金额合计！");

    ColumnLayout &code = column(u"tpdm");
    code = entry(code.name, code.limit, QRect(426, end, 420, line), 70, EditStyle::Mask,
                 QStringLiteral("请输入原始发票代码，长度为１２位数字！"));
    code.mask = QStringLiteral("############");
    ColumnLayout &number = column(u"tphm");
    number = entry(number.name, number.limit, QRect(1264, end, 310, line), 80, EditStyle::Mask,
                   QStringLiteral("请输入原始发票号码，长度为８位数字！"));
    number.mask = QStringLiteral("########");

    layout.texts += {caption(QStringLiteral("tpdm_t"), QStringLiteral("原始发票代码："), leftCaption, end, 390),
                     caption(QStringLiteral("tphm_t"), QStringLiteral("原始发票号码："), 874, end, 390)};
    return layout;
}

RecordLayout transportItemGrid(const QString &name)
{
    RecordLayout layout = itemGrid(name, QStringLiteral("BDQMRLXVDCNZKYSXM"),
                                   QStringLiteral("JDDM, JDHM, HWMC, SL_ZL, DWYJ, JFLC, JE, NO"));
    layout.columns = {
        invoiceKey(QStringLiteral("jddm"), 16),
        invoiceKey(QStringLiteral("jdhm"), 10),
        nameCell(QStringLiteral("hwmc"), 0, 404,
                 QStringLiteral("请输入货物名称，长度最大为８个汉字或１６个字符！（提示：鼠标双击可以删除当前记录！）")),
        numberCell(QStringLiteral("sl_zl"), 4, 404, 284, 20, QStringLiteral("#####0.0000"), QStringLiteral("0.####"),
                   QStringLiteral("请输入货物的数量（重量）！（提示：鼠标双击可以删除当前记录！）")),
        numberCell(QStringLiteral("dwyj"), 4, 688, 228, 30, QStringLiteral("#####0.0000"), QStringLiteral("0.####"),
                   QStringLiteral("请输入单位运价！（提示：鼠标双击可以删除当前记录！）")),
        numberCell(QStringLiteral("jflc"), 4, 916, 228, 40, QStringLiteral("####0.000"), QStringLiteral("0.###"),
                   QStringLiteral("请输入计费里程！（提示：鼠标双击可以删除当前记录！）")),
        numberCell(QStringLiteral("je"), 2, 1144, 310, 50, QStringLiteral("######0.00"), QStringLiteral("0.00"),
                   QStringLiteral("请输入金额！（提示：鼠标双击可以删除当前记录！）")),
        {.name = QStringLiteral("no"), .type = ValueType::Number, .visible = false},
    };
    layout.texts = {
        heading(QStringLiteral("hwmc"), QStringLiteral("货物名称"), 0, 404),
        heading(QStringLiteral("sl_zl"), QStringLiteral("数量(重量)"), 404, 284),
        heading(QStringLiteral("dwyj"), QStringLiteral("单位运价"), 688, 228),
        heading(QStringLiteral("jflc"), QStringLiteral("计费里程"), 916, 228),
        heading(QStringLiteral("je"), QStringLiteral("金额"), 1144, 310),
    };
    return layout;
}

RecordLayout otherFeeGrid(const QString &name)
{
    RecordLayout layout = itemGrid(name, QStringLiteral("BDQMRLXVDCNZKQTXM"),
                                   QStringLiteral("JDDM, JDHM, FYMC, JE, NO"));
    layout.columns = {
        invoiceKey(QStringLiteral("jddm"), 16),
        invoiceKey(QStringLiteral("jdhm"), 10),
        nameCell(QStringLiteral("fymc"), 0, 480,
                 QStringLiteral("请输入费用名称，长度最大为８个汉字或１６个字符！（提示：鼠标双击可以删除当前记录！）")),
        numberCell(QStringLiteral("je"), 2, 480, 311, 20, QStringLiteral("#,###,##0.00"), QStringLiteral("0.00"),
                   QStringLiteral("请输入金额！（提示：鼠标双击可以删除当前记录！）")),
        {.name = QStringLiteral("no"), .type = ValueType::Number, .visible = false},
    };
    layout.texts = {
        heading(QStringLiteral("fymc"), QStringLiteral("费用名称"), 0, 480),
        heading(QStringLiteral("je"), QStringLiteral("金额"), 480, 311),
    };
    return layout;
}
