#include "common/invoice_image.h"

#include "base/code_text.h"
#include "base/codes.h"
#include "common/number_text.h"
#include "records/record_view.h"
#include "values/gbk.h"
#include "windows/message_box.h"

namespace {

constexpr int codeLineLength = 36;

QString textOf(const RecordStore &store, int row, QStringView column)
{
    return trimBlanks(store.text(row, column));
}

QString amountOf(const RecordStore &store, int row, QStringView column, int places)
{
    return store.number(row, column).or_(0).toString(places);
}

// A longer text is cut, a shorter one filled with blanks; both in GBK bytes, so that the columns on paper line up.
QString exactly(int width, const QString &text)
{
    const QString cut = gbk::left(text, width);
    return cut + QString(width - gbk::length(cut), u' ');
}

// The form has room for one line of 36 bytes, or for two if the field is raised. What needs a third line is set
// smaller, because a party's name must never lose its end.
void writeName(RecordView &image, const QString &column, const QString &name)
{
    const RecordStore &store = image.store();
    QRect place = store.layout().columns[store.column(column) - 1].place;
    double points = 10;
    QString lines = name;
    if (gbk::length(name) > 36) {
        place.adjust(0, -24, 0, 16);
        lines = f_get_string(name, 36);
        if (lines.count(u'\n') > 1) {
            points = 9;
            lines = f_get_string(name, 44);
        }
    }
    image.setPartPlace(column, place);
    image.setPartPoints(column, points);
    image.store().setValue(1, column, lines);
}

// The mark before the total in capitals keeps anybody from writing a figure in front of it. A negative total begins
// with words of its own and needs the room.
void writeTotal(RecordView &image, const Decimal &total)
{
    const bool negative = total.isNegative();
    image.setPartVisible("t_hj", !negative);
    image.setPartPlace("hj_d", negative ? QRect(549, 2192, 1787, 64) : QRect(640, 2192, 1696, 64));
    image.store().setValue(1, u"hj_d", f_numtocap(total));
}

QString transportLines(const RecordStore &store, int count)
{
    QStringList lines;
    for (int row = 1; row <= count; ++row) {
        lines += exactly(16, textOf(store, row, u"hwmc"))
                 + amountOf(store, row, u"sl_zl", 4).rightJustified(11) + u' '
                 + amountOf(store, row, u"dwyj", 4).rightJustified(11) + u' '
                 + amountOf(store, row, u"jflc", 3).rightJustified(9) + u' '
                 + amountOf(store, row, u"je", 2).rightJustified(10);
    }
    return "    货物名称         数量        运价       里程        金额\r\n\r\n" + lines.join("\r\n\r\n");
}

QString feeLines(const RecordStore &store, int count)
{
    QStringList lines;
    for (int row = 1; row <= count; ++row)
        lines += exactly(20, textOf(store, row, u"fymc")) + u' ' + amountOf(store, row, u"je", 2).rightJustified(14);
    return "        项目                   金额\r\n\r\n" + lines.join("\r\n\r\n");
}

}

void fillInvoiceImage(RecordView &image, const InvoiceRows &invoice)
{
    const RecordStore &main = invoice.main;
    const int row = invoice.row;
    RecordStore &page = image.store();
    page.reset();
    image.insertRow();

    page.setValue(1, u"kprq", main.dateTime(row, u"kprq").toString("yyyy-MM-dd"));
    for (const QString column : {"jddm", "jdhm", "jqbh", "cyrsbh", "zgswjg_dm", "kpr"})
        page.setValue(1, column, textOf(main, row, column));
    image.setText("t_fpdm", page.text(1, u"jddm"));
    image.setText("t_fphm", page.text(1, u"jdhm"));
    image.printSettings().documentName = "发票 " + page.text(1, u"jddm") + ' ' + page.text(1, u"jdhm");

    for (const QString column : {"shr", "fhr", "cyr", "zgswjg_mc"})
        writeName(image, column, textOf(main, row, column));

    // The recipient's id carries a "+" if the tax can be deducted.
    const QString deducting = main.text(row, u"dkbz") == deduction::byRecipient ? main.text(row, u"spf") : QString();
    page.setValue(1, u"shrsbh", (deducting == party::consignee ? "+" : "") + textOf(main, row, u"shrsbh"));
    page.setValue(1, u"fhrsbh", (deducting == party::consignor ? "+" : "") + textOf(main, row, u"fhrsbh"));

    const QString code = textOf(main, row, u"skm");
    for (int line = 0; line < 4; ++line)
        image.setText(QString("t_skm_%1").arg(line + 1), code.mid(codeLineLength * line, codeLineLength));

    page.setValue(1, u"bz", f_get_string(textOf(main, row, u"bz"), 12));
    page.setValue(1, u"yfxj", u'￥' + amountOf(main, row, u"yfxj", 2));
    page.setValue(1, u"qtfyxj", u'￥' + amountOf(main, row, u"qtfyxj", 2));
    page.setValue(1, u"hj_x", u'￥' + amountOf(main, row, u"hj", 2));
    writeTotal(image, main.number(row, u"hj"));

    page.setValue(1, u"ysxm", transportLines(invoice.ysxm, invoice.row_ysxm));
    page.setValue(1, u"qtxm", feeLines(invoice.qtxm, invoice.row_qtxm));
}

QString cutOffWarning(RecordView &image)
{
    // All its lines and characters are equally wide.
    const QString firstLine = image.textOf("t_skm_1");
    image.setText("t_skm_1", QString(codeLineLength, u'0'));
    const bool fits = image.fitsPrinter();
    image.setText("t_skm_1", firstLine);
    if (fits)
        return {};
    return "发票超出了打印机能打印的范围，税控码或其他内容将打印不全。\n"
           "请检查“打印设置”中的上边界和左边界。如果是纸张太窄，请把 ini/mosk.ini 中的 PAPERSIZE 改为 77（横放的 A4），"
           "然后重新启动本程序。";
}

bool askToPrintCutOff(const QString &warning)
{
    return ask("提示信息", "是否仍然打印发票？", warning);
}

void printInvoiceImage(RecordView &image, const std::function<void()> &attempted)
{
    const RecordStore &page = image.store();
    tell("提示信息", "准备打印发票，请把发票代码为：" + page.text(1, u"jddm") + " 和发票号码为：" + page.text(1, u"jdhm")
                         + " 的发票放入打印机中！");
    const PrintOutcome outcome = image.print();
    attempted();
    tell("提示信息", outcome ? "发票打印成功！" : "发票打印失败！", outcome.note);
}
