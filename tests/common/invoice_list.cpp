/*
 * Works an InvoiceList with the mouse and checks sorting, highlighting, opening invoices and the
 * messages after a query. The fixture shows the list and add() fills its store; place() asks the
 * list where a row and column are, and click() sends the mouse there. A double click opens the
 * small window registered here, which notes its parameter in opened and closes.
 */
#include "common/invoice_list.h"
#include "common/query_outcome.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include "support/installation.h"
#include "support/print.h"

#include <QTest>

namespace {

// Global because the list opens the window itself and the test never holds it; SetUp empties it
// for each test.
QStringList opened;

class w_lomt_cxfpmx : public Window {
public:
    w_lomt_cxfpmx() : Window({}, 800, 400) {}
    void open() override
    {
        opened.append(parameter);
        close();
    }
};
PROGRAM_WINDOW(w_lomt_cxfpmx, WindowKind::Response)

ColumnLayout cell(const QString &name, int x)
{
    return {.name = name, .limit = 20, .place = {x, 0, 300, 80}};
}

TextLayout heading(const QString &name, int x)
{
    return {.name = name + "_t", .text = name, .place = {x, 0, 300, 80}, .band = Band::Header};
}

// The table MISSING isn't there until the last test creates it, so a query before that fails.
// t_serial is a heading without a column to sort by.
const RecordLayout invoices = {
    .name = "invoices",
    .style = RecordStyle::Grid,
    .from = "MISSING where JDDM = ?",
    .headerHeight = 80,
    .detailHeight = 80,
    .columns = {cell("jddm", 0), cell("jdhm", 300), cell("shrsbh", 600), cell("fhrsbh", 900),
                cell("fpbz", 1200)},
    .texts = {heading("jddm", 0), heading("jdhm", 300), heading("shrsbh", 600),
              {.name = "t_serial", .text = "序号", .place = {1500, 0, 300, 80}, .band = Band::Header}},
};

class InvoiceListTest : public InstallationTest {
protected:
    void SetUp() override
    {
        InstallationTest::SetUp();
        opened.clear();
        list.resize(500, 300);
        list.show();
    }

    // Cells are written with bars for legibility and handed over with tabs; a line break ends a
    // row.
    void add(const QString &cells) { list.store().importText(QString(cells).replace(u'|', u'\t')); }

    // Searches in steps of 5 pixels and returns the middle of the part found. Row 0 is the
    // heading. If nothing matches, the test is marked as failed and the corner is returned.
    QPoint place(int row, const QString &name)
    {
        for (int y = 0; y < list.height(); y += 5) {
            for (int x = 0; x < list.width(); x += 5) {
                const RecordPart part = list.partAt({x, y});
                if (part.row == row && part.name == name)
                    return part.area.center();
            }
        }
        ADD_FAILURE() << "no such place";
        return {};
    }

    void click(int row, const QString &name) { QTest::mouseClick(&list, Qt::LeftButton, {}, place(row, name)); }

    QString numbers()
    {
        QStringList all;
        for (int row = 1; row <= list.store().rowCount(); ++row)
            all.append(list.store().text(row, u"jdhm"));
        return all.join(u' ');
    }

    InvoiceList list{invoices};
};

}

// The direction belongs to the list and not to a column: clicks sort upwards and downwards in
// turn. The first puts jddm in the order 1, 2, 3, which gives jdhm 3 1 2; the second sorts jdhm
// downwards, the third upwards. The fourth uses up a downward turn, so the fifth goes upwards
// again.
TEST_F(InvoiceListTest, HeadingsSortInTurnsWhicheverIsClicked)
{
    add("3|2|||0\n1|3|||0\n2|1|||0");
    click(0, "jddm_t");
    EXPECT_EQ(numbers(), "3 1 2");
    click(0, "jdhm_t");
    EXPECT_EQ(numbers(), "3 2 1");
    click(0, "jdhm_t");
    EXPECT_EQ(numbers(), "1 2 3");
    // Nothing to sort by, but its turn all the same.
    click(0, "t_serial");
    EXPECT_EQ(numbers(), "1 2 3");
    click(0, "jddm_t");
    EXPECT_EQ(numbers(), "3 1 2");
}

TEST_F(InvoiceListTest, AHeadingThatIsLetGoOutsideSortsNeitherNowNorLater)
{
    add("3|2|||0\n1|3|||0");
    QTest::mousePress(&list, Qt::LeftButton, {}, place(0, "jddm_t"));
    QTest::mouseRelease(&list, Qt::LeftButton, {}, {-30, 10});
    // A press still remembered from the heading would sort now and give 3 2.
    click(1, "jddm");
    EXPECT_EQ(numbers(), "2 3");
}

TEST_F(InvoiceListTest, OneRowIsHighlightedUntilTheClickGoesElsewhere)
{
    add("1|1|||0\n2|2|||0");
    click(1, "jddm");
    click(2, "jddm");
    EXPECT_FALSE(list.isSelected(1));
    EXPECT_TRUE(list.isSelected(2));
    // A point below the two rows, on no invoice.
    QTest::mouseClick(&list, Qt::LeftButton, {}, {20, list.height() - 40});
    EXPECT_FALSE(list.isSelected(2));
}

// The parameter is a digit for the kind, then jddm and jdhm. fpbz 0 gives 1 and fpbz 2 gives 4.
// With fpbz 1 it is 2 if both shrsbh and fhrsbh are filled, and 3 if either is blank or empty.
TEST_F(InvoiceListTest, ADoubleClickOpensTheInvoiceInTheFormOfItsKind)
{
    add("111122223333|00000001|A|B|0\n111122223333|00000002|A|B|1\n111122223333|00000003|  |B|1\n"
        "111122223333|00000004|A||1\n111122223333|00000005|A|B|2");
    for (int row = 1; row <= 5; ++row)
        QTest::mouseDClick(&list, Qt::LeftButton, {}, place(row, "jddm"));
    // A heading opens nothing, so the five rows account for all entries.
    QTest::mouseDClick(&list, Qt::LeftButton, {}, place(0, "jddm_t"));
    EXPECT_EQ(opened, QStringList({"111112222333300000001", "211112222333300000002",
                                   "311112222333300000003", "311112222333300000004",
                                   "411112222333300000005"}));
}

// query() returns false both for an error and for no rows; only tellQueryOutcome() tells them
// apart, from the store.
TEST_F(InvoiceListTest, AFailedQueryIsToldApartFromAnEmptyOne)
{
    add("1|1|||0");
    MessageBoxRecorder boxes;
    EXPECT_FALSE(list.query({"x"}));
    // The row from before is gone, so a failed query can't pass for its result.
    EXPECT_EQ(list.store().rowCount(), 0);
    tellQueryOutcome(list.store());
    ASSERT_EQ(boxes.shown.size(), 1);
    EXPECT_EQ(boxes.shown.first().title, "出错信息");
    EXPECT_TRUE(boxes.shown.first().text.startsWith("读取数据失败！"));
    EXPECT_TRUE(boxes.shown.first().text.contains("MISSING"));

    ASSERT_EQ(sqlca.execute("create table MISSING (JDDM char(20), JDHM char(20), SHRSBH char(20), FHRSBH char(20),"
                            " FPBZ char(20))"), 0);
    EXPECT_FALSE(list.query({"x"}));
    tellQueryOutcome(list.store());
    EXPECT_EQ(boxes.texts().last(), "没有找到符合条件的数据！");

    ASSERT_EQ(sqlca.execute("insert into MISSING (JDDM) values ('x')"), 1);
    EXPECT_TRUE(list.query({"x"}));
    tellQueryOutcome(list.store());
    // Still the two boxes from before: rows that were found need no message.
    EXPECT_EQ(boxes.shown.size(), 2);
}
