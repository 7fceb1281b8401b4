/*
 * Fills the printed image of an invoice from a sample, draws it and compares texts, places and
 * font sizes. A test changes the sample, calls page() and looks up the fields by name. page()
 * fills the same image again each time, so text, place or size left over from an earlier invoice
 * would show in the next drawing.
 */
#include "common/invoice_image.h"

#include "datawindows/common/common.h"
#include "records/record_view.h"
#include "support/print.h"
#include "support/sample_invoice.h"

#include <QImage>
#include <QPainter>

namespace {

class InvoiceImage : public testing::Test {
protected:
    // 76 characters with another letter for each 36, so the breaks between t_skm_1, t_skm_2 and
    // t_skm_3 can be seen.
    InvoiceImage() { invoice.main.setValue(1, u"skm", QString(36, 'A') + QString(36, 'B') + QString(4, 'C')); }

    // The texts on the page with their places, by name.
    QHash<QString, DrawnText> page()
    {
        fillInvoiceImage(image, invoice.rows());
        QImage paper(1500, 1200, QImage::Format_RGB32);
        QPainter painter(&paper);
        QHash<QString, DrawnText> drawn;
        for (const DrawnText &text : image.drawPage(painter)) {
            // Leaving out empty texts lets contains() mean that something is printed, and makes
            // the number of entries comparable.
            if (!text.text.isEmpty())
                drawn.insert(text.name, text);
        }
        return drawn;
    }

    SampleInvoice invoice;
    RecordView image{d_lomt_fpkj_invoice};
};

TEST_F(InvoiceImage, InventsNoDate)
{
    // A null date has to leave the field blank, not fall back on some default or the current day.
    invoice.main.setValue(1, u"kprq", Value());
    EXPECT_FALSE(page().contains("kprq"));
}

TEST_F(InvoiceImage, PrintsTheInvoiceAndNothingOfTheForm)
{
    // The amounts agree with each other: 10 * 12.5 * 100 = 12500.00, and with the fee of 350.50
    // the total is 12850.50. The plus sign stands before shrsbh here; with spf 2 it stands before
    // fhrsbh, as the last test shows.
    const struct {
        const char *name;
        const char *text;
        QRectF place;
        double points;
    } fields[] = {
        {"kprq", "2006-10-20", {411, 216, 731, 76}, 12},
        {"jddm", "211000610001", {571, 404, 1051, 76}, 12},
        {"jdhm", "00000101", {571, 516, 1051, 76}, 12},
        {"jqbh", "661000000001", {571, 628, 1051, 76}, 12},
        {"t_skm_1", "AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAA", {1824, 392, 1650, 72}, 12},
        {"t_skm_2", "BBBBBBBBBBBBBBBBBBBBBBBBBBBBBBBBBBBB", {1824, 484, 1650, 72}, 12},
        {"t_skm_3", "CCCC", {1824, 576, 1650, 72}, 12},
        {"shr", "甲公司", {544, 840, 1211, 64}, 10},
        {"shrsbh", "+110101000000002", {571, 932, 1184, 76}, 12},
        {"fhr", "乙公司", {544, 1080, 1211, 64}, 10},
        {"fhrsbh", "110101000000003", {571, 1172, 1184, 76}, 12},
        {"cyr", "测试运输公司", {2258, 840, 1216, 64}, 10},
        {"cyrsbh", "110000000000001", {2286, 932, 1189, 76}, 12},
        {"zgswjg_mc", "测试税务局", {2258, 1080, 1216, 64}, 10},
        {"zgswjg_dm", "110105000", {2286, 1172, 1189, 76}, 12},
        {"ysxm",
         "    货物名称         数量        运价       里程        金额\r\n\r\n"
         "煤炭                10.0000     12.5000   100.000   12500.00",
         {224, 1384, 1531, 580}, 8},
        {"qtxm",
         "        项目                   金额\r\n\r\n"
         "装卸费                       350.50",
         {1947, 1384, 910, 580}, 8},
        {"yfxj", "￥12500.00", {571, 2024, 1184, 76}, 12},
        {"qtfyxj", "￥350.50", {2286, 2024, 1189, 76}, 12},
        {"hj_d", "壹万贰仟捌佰伍拾元伍角", {640, 2192, 1696, 64}, 10},
        {"hj_x", "￥12850.50", {2587, 2184, 887, 76}, 12},
        {"kpr", "开票员甲", {2048, 2344, 608, 64}, 10},
    };
    const QHash<QString, DrawnText> drawn = page();
    for (const auto &field : fields) {
        // A name that wasn't drawn gives a default DrawnText, which fails the comparison of texts
        // without ending the loop.
        const DrawnText text = drawn.value(field.name);
        EXPECT_EQ(text.text, field.text);
        EXPECT_EQ(text.place, field.place) << field.name;
        EXPECT_EQ(text.font.points, field.points) << field.name;
    }
    // Equal counts mean that no text beyond those listed was drawn.
    EXPECT_EQ(drawn.size(), int(std::size(fields)));
}

TEST_F(InvoiceImage, LeavesNothingOfTheInvoiceBefore)
{
    const QString longName(20, u'甲');
    invoice.main.setValue(1, u"shr", longName);
    invoice.main.setValue(1, u"zgswjg_mc", QString(40, u'税'));
    invoice.main.setValue(1, u"hj", Decimal::parse(u"-534.56"));
    QHash<QString, DrawnText> drawn = page();
    // A line of 36 bytes holds 18 Chinese characters, so 20 of them break into 18 and 2.
    EXPECT_EQ(drawn["shr"].text, longName.left(18) + "\r\n" + longName.left(2));
    // With two lines the field starts 24 higher and is 104 high instead of 64.
    EXPECT_EQ(drawn["shr"].place, QRectF(544, 816, 1211, 104));
    // Two lines of 36 bytes can't hold it, so it is set smaller.
    EXPECT_EQ(drawn["zgswjg_mc"].text, QString(22, u'税') + "\r\n" + QString(18, u'税'));
    EXPECT_EQ(drawn["zgswjg_mc"].place, QRectF(2258, 1056, 1216, 104));
    // At 9 points a line takes 22 characters, so the 40 break into 22 and 18.
    EXPECT_EQ(drawn["zgswjg_mc"].font.points, 9);
    EXPECT_EQ(drawn["hj_d"].text, "负数：伍佰叁拾肆元伍角陆分");
    // The longer text gets room on the left: 549 + 1787 and 640 + 1696 both end at 2336.
    EXPECT_EQ(drawn["hj_d"].place, QRectF(549, 2192, 1787, 64));
    EXPECT_EQ(drawn["hj_x"].text, "￥-534.56");

    // The second round has short values where the first had long ones, so places and sizes must
    // return to normal.
    invoice.main.setValue(1, u"shr", u"甲公司");
    invoice.main.setValue(1, u"zgswjg_mc", u"税务局");
    invoice.main.setValue(1, u"hj", Decimal(0));
    invoice.main.setValue(1, u"skm", u"D");
    invoice.items.reset();
    drawn = page();
    EXPECT_EQ(drawn["shr"].place, QRectF(544, 840, 1211, 64));
    EXPECT_EQ(drawn["zgswjg_mc"].font.points, 10);
    EXPECT_EQ(drawn["hj_d"].place, QRectF(640, 2192, 1696, 64));
    EXPECT_EQ(drawn["hj_d"].text, "零元整");
    EXPECT_EQ(drawn["t_skm_1"].text, "D");
    // One character fills only the first part; the B's of the first round must be gone.
    EXPECT_FALSE(drawn.contains("t_skm_2"));
    // The headings stay even without items.
    EXPECT_EQ(drawn["ysxm"].text, "    货物名称         数量        运价       里程        金额\r\n\r\n");
}

TEST_F(InvoiceImage, CutsNamesBetweenCharactersAndKeepsTheColumns)
{
    invoice.main.setValue(1, u"spf", u"2");
    invoice.items.reset();
    // The name takes 1 + 8 * 2 = 17 bytes. A cut at 16 would split the last character, so it goes
    // whole and 15 bytes remain. The missing quantity prints as 0.0000, and 12.3456 is rounded to
    // 12.346.
    invoice.addItem("A煤炭煤炭煤炭煤炭", u"", u"0.4", u"12.3456", u"-500");
    invoice.addItem("钢材", u"1234567.5", u"1", u"1", u"1");
    const QHash<QString, DrawnText> drawn = page();
    // Skips the headings, which end at the first empty line.
    EXPECT_EQ(drawn["ysxm"].text.section("\r\n\r\n", 1),
              "A煤炭煤炭煤炭煤      0.0000      0.4000    12.346    -500.00\r\n\r\n"
              "钢材            1234567.5000      1.0000     1.000       1.00");
    EXPECT_EQ(drawn["shrsbh"].text, "110101000000002");
    EXPECT_EQ(drawn["fhrsbh"].text, "+110101000000003");
}

}
