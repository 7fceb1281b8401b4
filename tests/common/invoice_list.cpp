#include "common/invoice_list.h"
#include "common/query_outcome.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include "support/installation.h"
#include "support/print.h"

#include <QTest>

namespace {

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
    return {.name = name + u"_t"_qs, .text = name, .place = {x, 0, 300, 80}, .band = Band::Header};
}

const RecordLayout invoices = {
    .name = u"invoices"_qs,
    .style = RecordStyle::Grid,
    .select = u"select ID_A, ID_B, ID_C, ID_D, ID_E from MISSING where ID_A = ?"_qs,
    .headerHeight = 80,
    .detailHeight = 80,
    .columns = {cell(u"jddm"_qs, 0), cell(u"jdhm"_qs, 300), cell(u"shrsbh"_qs, 600), cell(u"fhrsbh"_qs, 900),
                cell(u"fpbz"_qs, 1200)},
    .texts = {heading(u"jddm"_qs, 0), heading(u"jdhm"_qs, 300), heading(u"shrsbh"_qs, 600),
              {.name = u"t_serial"_qs, .text = u"序号"_qs, .place = {1500, 0, 300, 80}, .band = Band::Header}},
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

    void add(const QString &cells) { list.store().importText(QString(cells).replace(u'|', u'\t')); }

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

TEST_F(InvoiceListTest, HeadingsSortInTurnsWhicheverIsClicked)
{
    add(u"3|2|||0\n1|3|||0\n2|1|||0"_qs);
    click(0, u"jddm_t"_qs);
    EXPECT_EQ(numbers(), u"3 1 2"_qs);
    click(0, u"jdhm_t"_qs);
    EXPECT_EQ(numbers(), u"3 2 1"_qs);
    click(0, u"jdhm_t"_qs);
    EXPECT_EQ(numbers(), u"1 2 3"_qs);
    // Nothing to sort by, but its turn all the same.
    click(0, u"t_serial"_qs);
    EXPECT_EQ(numbers(), u"1 2 3"_qs);
    click(0, u"jddm_t"_qs);
    EXPECT_EQ(numbers(), u"3 1 2"_qs);
}

TEST_F(InvoiceListTest, AHeadingThatIsLetGoOutsideSortsNeitherNowNorLater)
{
    add(u"3|2|||0\n1|3|||0"_qs);
    QTest::mousePress(&list, Qt::LeftButton, {}, place(0, u"jddm_t"_qs));
    QTest::mouseRelease(&list, Qt::LeftButton, {}, {-30, 10});
    click(1, u"jddm"_qs);
    EXPECT_EQ(numbers(), u"2 3"_qs);
}

TEST_F(InvoiceListTest, OneRowIsHighlightedUntilTheClickGoesElsewhere)
{
    add(u"1|1|||0\n2|2|||0"_qs);
    click(1, u"jddm"_qs);
    click(2, u"jddm"_qs);
    EXPECT_FALSE(list.isSelected(1));
    EXPECT_TRUE(list.isSelected(2));
    QTest::mouseClick(&list, Qt::LeftButton, {}, {20, list.height() - 40});
    EXPECT_FALSE(list.isSelected(2));
}

TEST_F(InvoiceListTest, ADoubleClickOpensTheInvoiceInTheFormOfItsKind)
{
    add(u"111122223333|00000001|A|B|0\n111122223333|00000002|A|B|1\n111122223333|00000003|  |B|1\n"
        "111122223333|00000004|A||1\n111122223333|00000005|A|B|2"_qs);
    for (int row = 1; row <= 5; ++row)
        QTest::mouseDClick(&list, Qt::LeftButton, {}, place(row, u"jddm"_qs));
    QTest::mouseDClick(&list, Qt::LeftButton, {}, place(0, u"jddm_t"_qs));
    EXPECT_EQ(opened, QStringList({u"111112222333300000001"_qs, u"211112222333300000002"_qs,
                                   u"311112222333300000003"_qs, u"311112222333300000004"_qs,
                                   u"411112222333300000005"_qs}));
}

TEST_F(InvoiceListTest, AFailedQueryIsToldApartFromAnEmptyOne)
{
    add(u"1|1|||0"_qs);
    MessageBoxRecorder boxes;
    EXPECT_FALSE(list.query({u"x"_qs}));
    EXPECT_EQ(list.store().rowCount(), 0);
    tellQueryOutcome(list.store());
    ASSERT_EQ(boxes.shown.size(), 1);
    EXPECT_EQ(boxes.shown.first().title, u"出错信息"_qs);
    EXPECT_TRUE(boxes.shown.first().text.startsWith(u"读取数据失败！"_qs));
    EXPECT_TRUE(boxes.shown.first().text.contains(u"MISSING"_qs));

    ASSERT_EQ(sqlca.execute(u"create table MISSING (ID_A char(20), ID_B char(20), ID_C char(20), ID_D char(20),"
                            " ID_E char(20))"_qs), 0);
    EXPECT_FALSE(list.query({u"x"_qs}));
    tellQueryOutcome(list.store());
    EXPECT_EQ(boxes.texts().last(), u"没有找到符合条件的数据！"_qs);

    ASSERT_EQ(sqlca.execute(u"insert into MISSING (ID_A) values ('x')"_qs), 1);
    EXPECT_TRUE(list.query({u"x"_qs}));
    tellQueryOutcome(list.store());
    EXPECT_EQ(boxes.shown.size(), 2);
}
