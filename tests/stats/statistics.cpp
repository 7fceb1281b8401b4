/*
 * Works the statistics windows as a user would, on a database filled with seven invoices, and
 * checks sums, messages, focus and printing. SetUp loads the feature library and inserts the
 * invoices. A test then calls open(), which sets the pointers that the other helpers rely on,
 * fills in criteria and calls resultOf(), which presses the buttons. What comes back is the
 * result's lines as text, or the messages if there were some, so both can be compared in the same
 * way.
 */
#include "base/globals.h"
#include "records/record_view.h"
#include "support/installation.h"
#include "support/print.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QDir>
#include <QImage>
#include <QLibrary>
#include <QPainter>
#include <QTest>

namespace {

// An invoice as "number day consignee consignor kind deduction freight fees"; its total is the sum of both.
const char *const invoices[] = {
    "1 2026-06-30 CONSIGNEE000001 CONSIGNOR000001 0 1 100.10 0.20",
    "2 2026-07-01 CONSIGNEE000001 CONSIGNOR000001 0 1 1000.10 null",
    "3 2026-07-01 CONSIGNEE000001 CONSIGNEE000001 0 0 0.20 0.01",
    "4 2026-07-02 CONSIGNEE000002 CONSIGNEE000001 1 1 50.55 1.45",
    "5 2026-07-02 CONSIGNEE000001 CONSIGNOR000001 2 1 -1000.10 -0.03",
    "6 2026-07-31 CONSIGNEE000002 CONSIGNOR000002 0 0 12.67 0",
    "7 2026-08-01 CONSIGNEE000002 CONSIGNOR000002 0 1 7.00 0",
};

class Statistics : public InstallationTest {
protected:
    void SetUp() override
    {
        InstallationTest::SetUp();
        // Static, so it is created once for the whole run; in later tests the library is already
        // loaded and load() just returns true.
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfptj.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
        gs_prnset = {96, 96, 110, 110, 1.2, 12};
        for (const QString invoice : invoices)
            addInvoice(invoice.split(' '));
    }

    void TearDown() override
    {
        // Tests that close their windows themselves set the pointer to null afterwards, so that
        // nothing is closed again here.
        if (window)
            window->close();
        InstallationTest::TearDown();
    }

    static void run(const QString &sql) { ASSERT_GE(sqlca.execute(sql), 0) << sqlca.errorText().toStdString(); }

    static void addInvoice(const QStringList &cells)
    {
        // Invoice 2 has "null" for its fees. They are stored as they were parsed, while or_(0)
        // counts them as zero in the total, which is therefore 1000.10.
        const Decimal freight = Decimal::parse(cells[6]), fees = Decimal::parse(cells[7]);
        // Odd numbers get the code ending in 1 and even ones the code ending in 0, which gives the
        // statistics by code two groups.
        ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, JDHM, KPRQ, SHRSBH, FHRSBH, FPBZ, DKBZ, YFXJ, QTFYXJ,"
                                " HJ, JQBH, CYRSBH, ZGSWJG_DM, KPR) values (?, ?, ?, ?, ?, ?, ?, ?, ?, ?,"
                                " '661100000001', 'CARRIER00000001', '11101010000', '开票员甲')",
                                {cells[0].toInt() % 2 ? "110000610001" : "110000610000", cells[0],
                                 QDate::fromString(cells[1], Qt::ISODate), cells[2], cells[3], cells[4], cells[5],
                                 freight, fees, freight + fees.or_(0)}), 1);
    }

    void open(const QString &name)
    {
        window = windows::open(name);
        ASSERT_TRUE(window);
        // A widget has the keyboard focus only in the active window, and the test of the Enter key
        // depends on that.
        QApplication::setActiveWindow(window);
        const QList<RecordView *> views = window->findChildren<RecordView *>();
        // With two record views the first holds the criteria and the last the result. A window
        // with a single view has only the result; query is then null, and the test must enter the
        // period in the window's own date fields.
        query = views.size() == 2 ? views.first() : nullptr;
        result = views.last();
        if (!query)
            return;
        // July leaves out invoice 1, dated the day before it, and invoice 7, dated the day after,
        // so both ends of the period are tested in each sum.
        setPeriod(QDate(2026, 7, 1), QDate(2026, 7, 31));
    }

    void setPeriod(const Value &from, const Value &to)
    {
        query->store().setValue(1, u"kprq", from);
        query->store().setValue(1, u"kpsj", to);
    }

    // Matches the beginning of the text; the number chooses among several matches in the order in
    // which findChildren lists them. The result is null if there are too few.
    QAbstractButton *button(const QString &text, int number = 0) const
    {
        QList<QAbstractButton *> found;
        for (QAbstractButton *button : window->findChildren<QAbstractButton *>()) {
            if (button->text().startsWith(text))
                found.append(button);
        }
        return found.value(number);
    }

    // Runs the statistics; "key number freight fees total" for each line, or what was said instead.
    QStringList resultOf(const QString &kind = {}, const QString &deduction = {})
    {
        // Choices stay in force for later calls, since nothing here sets them back.
        if (!kind.isEmpty())
            button(kind)->click();
        if (!deduction.isEmpty())
            button(deduction)->click();
        // Forgets earlier messages, so that whatever is recorded afterwards belongs to this run.
        boxes.shown.clear();
        QTest::mouseClick(button("统计"), Qt::LeftButton);
        return boxes.shown.isEmpty() ? rows() : boxes.texts();
    }

    // Rows and columns count from 1. Tests also call this after a refusal, when resultOf() returns
    // the message, to see whether the former result is still there.
    QStringList rows() const
    {
        QStringList lines;
        for (int row = 1; row <= result->store().rowCount(); ++row) {
            QStringList cells;
            for (int column = 1; column <= result->store().columnCount(); ++column)
                cells.append(result->store().value(row, column).text());
            lines.append(cells.join(' '));
        }
        return lines;
    }

    Window *window = nullptr;
    RecordView *query = nullptr;
    RecordView *result = nullptr;
    MessageBoxRecorder boxes;
};

}

TEST_F(Statistics, AddUpEachGroupToTheCent)
{
    // In July the code ending in 0 has invoices 2, 4 and 6: freight 1000.10 + 50.55 + 12.67 =
    // 1063.32, fees 1.45, together 1064.77. Missing fees must not spoil the sum of their group.
    const std::pair<QString, QStringList> cases[] = {
        {"w_lomt_tjfpfpdm", {"110000610000 3 1063.32 1.45 1064.77", "110000610001 2 -999.90 -0.02 -999.92"}},
        {"w_lomt_tjfpshrsbh", {"CONSIGNEE000001 3 0.20 -0.02 0.18", "CONSIGNEE000002 2 63.22 1.45 64.67"}},
        {"w_lomt_tjfpfhrsbh",
         {"CONSIGNEE000001 2 50.75 1.46 52.21", "CONSIGNOR000001 2 0.00 -0.03 -0.03", "CONSIGNOR000002 1 12.67 0.00 12.67"}},
        {"w_lomt_tjfpcyrsbh", {"CARRIER00000001 5 63.42 1.43 64.85"}}};
    for (const auto &[name, expected] : cases) {
        open(name);
        EXPECT_FALSE(button("打印")->isEnabled());
        EXPECT_EQ(resultOf(), expected) << name.toStdString();
        EXPECT_TRUE(button("打印")->isEnabled());
        window->close();
    }
    window = nullptr;
}

TEST_F(Statistics, LoseNoCentInBillions)
{
    run("delete from BDQMRLXVDCNZK where JDHM <> '2'");
    // Invoice 2 is the only one left and serves as the pattern: joined with the numbers 10001 to
    // 55000 it gives 45000 copies, all with its code and date. At 99999.99 each they add up to
    // 4499999550.00. The pattern itself is deleted afterwards, or it would be counted too.
    run("insert into BDQMRLXVDCNZK (JDDM, JDHM, KPRQ, SHRSBH, FHRSBH, FPBZ, DKBZ, YFXJ, HJ, JQBH, CYRSBH, ZGSWJG_DM,"
        " KPR) with recursive MANY(N) as (select 10001 union all select N + 1 from MANY where N < 55000)"
        " select JDDM, N, KPRQ, SHRSBH, FHRSBH, FPBZ, DKBZ, 99999.99, 99999.99, JQBH, CYRSBH, ZGSWJG_DM, KPR"
        " from MANY, BDQMRLXVDCNZK");
    run("delete from BDQMRLXVDCNZK where JDHM = '2'");
    open("w_lomt_tjfpfpdm");
    EXPECT_EQ(resultOf(), QStringList{"110000610000 45000 4499999550.00 0.00 4499999550.00"});
}

TEST_F(Statistics, CountOnlyWhatWasAskedFor)
{
    open("w_lomt_tjfpshrsbh");
    EXPECT_EQ(resultOf("作废发票"), QStringList{"CONSIGNEE000002 1 50.55 1.45 52.00"});
    EXPECT_EQ(resultOf("负数发票"), QStringList{"CONSIGNEE000001 1 -1000.10 -0.03 -1000.13"});
    EXPECT_EQ(resultOf("正数发票", "无抵扣方"),
              QStringList({"CONSIGNEE000001 1 0.20 0.01 0.21", "CONSIGNEE000002 1 12.67 0.00 12.67"}));
    // The choice of 无抵扣方 from the call before still holds, and the only invoice of this kind,
    // number 4, has deduction 1.
    EXPECT_EQ(resultOf("作废发票"), QStringList{"没有找到符合条件的数据！"});
    EXPECT_EQ(rows(), QStringList());
    EXPECT_FALSE(button("打印")->isEnabled());

    // No dates: everything there is, and the form says so. Ids are found by any part, in either case.
    setPeriod({}, {});
    query->store().setValue(1, u"fhrsbh", " or000002 ");
    // Lifts the limit on deduction only. The kind is still 作废发票, and CONSIGNOR000002 has no such
    // invoice. The second button lifts the kind as well, and invoices 6 and 7 give 12.67 + 7.00 =
    // 19.67.
    button("全部", 0)->click();
    EXPECT_EQ(resultOf(), QStringList{"没有找到符合条件的数据！"});
    button("全部", 1)->click();
    EXPECT_EQ(resultOf(), QStringList{"CONSIGNEE000002 2 19.67 0.00 19.67"});
    EXPECT_EQ(query->store().text(1, u"kprq"), "1950-01-01 00:00:00");
    EXPECT_EQ(query->store().text(1, u"kpsj"), "2999-12-31 00:00:00");
    EXPECT_EQ(query->store().text(1, u"fhrsbh"), "OR000002");
}

TEST_F(Statistics, AddUpEachDay)
{
    open("w_lomt_tjfpkjrq");
    const auto dates = window->findChildren<QLineEdit *>();
    dates[0]->setText("2026-06-30");
    dates[1]->setText("2026-07-31");
    const QStringList days = {"2026-06-30 00:00:00 1 100.10 0.20 100.30", "2026-07-01 00:00:00 2 1000.30 0.01 1000.31",
                              "2026-07-02 00:00:00 2 -949.55 1.42 -948.13", "2026-07-31 00:00:00 1 12.67 0.00 12.67"};
    EXPECT_EQ(resultOf(), days);

    // What is refused leaves the result alone.
    const QStringList refused[] = {{"", "2026-07-31", "请正确填写起始日期！"},
                                   {"2026-07-01", "2026-02-30", "请正确填写终止日期！"},
                                   {"2026-07-02", "2026-07-01", "起始日期不应该大于终止日期！"}};
    // The cases are an empty date, a day that does not exist and a period that ends before it
    // begins. After each one the former lines must still be there and printable.
    for (const QStringList &dialog : refused) {
        dates[0]->setText(dialog[0]);
        dates[1]->setText(dialog[1]);
        EXPECT_EQ(resultOf(), QStringList{dialog[2]});
        EXPECT_EQ(rows(), days);
        EXPECT_TRUE(button("打印")->isEnabled());
    }
    dates[0]->setText("2026-07-02");
    dates[1]->setText("2026-07-02");
    EXPECT_EQ(resultOf("作废发票"), QStringList{"2026-07-02 00:00:00 1 50.55 1.45 52.00"});
}

TEST_F(Statistics, AddUpATaxpayerInEachRole)
{
    open("w_lomt_tjfpnsrsbh");
    // The taxpayer receives invoices 2, 3 and 5 and sends 3 and 4. Number 3 is in both lines but
    // may count only once in the combined one, hence 4 invoices and not 5, and a freight of 50.75
    // and not 50.95.
    const auto resultFor = [this](const QString &taxpayer) {
        query->store().setValue(1, u"shrsbh", taxpayer);
        return resultOf();
    };
    // One invoice has this taxpayer on both sides.
    EXPECT_EQ(resultFor("consignee000001"),
              QStringList({"CONSIGNEE000001 收货人 3 0.20 -0.02 0.18", "CONSIGNEE000001 发货人 2 50.75 1.46 52.21",
                           "CONSIGNEE000001 收＋发 4 50.75 1.43 52.18"}));
    const QString refusal = "收发方纳税人识别号只能是１５－２０位数字或字母！";
    EXPECT_EQ(resultFor(""), QStringList{refusal});
    // One character short of the 15 required; the next has 15 but contains a hyphen. Both are
    // refused before the result is touched, while the well-formed id further down finds nothing
    // and so empties it.
    EXPECT_EQ(resultFor("ONSIGNEE000001"), QStringList{refusal});
    EXPECT_EQ(resultFor("CONSIGNEE-00001"), QStringList{refusal});
    EXPECT_EQ(rows().size(), 3);
    EXPECT_EQ(resultFor("CONSIGNEE0000012"), QStringList{"没有找到符合条件的数据！"});
    EXPECT_EQ(rows(), QStringList());
}

TEST_F(Statistics, AWrongCriterionIsNamedAndGetsTheCaret)
{
    open("w_lomt_tjfpfpdm");
    const QStringList before = resultOf();
    const QStringList cases[] = {{"jddm", "11000061000X", "发票代码只能是数字！"},
                                 {"jqbh", "1234567890123", "机器编号只能是数字！"},
                                 {"shrsbh", "A-1", "纳税人识别号只能是数字或字母！"},
                                 {"zgswjg_dm", "1110101000X", "主管税务机关代码只能是数字！"}};
    for (const QStringList &criterion : cases) {
        query->store().setValue(1, criterion[0], criterion[1]);
        EXPECT_EQ(resultOf(), QStringList{criterion[2]});
        EXPECT_EQ(query->currentColumnName(), criterion[0]);
        EXPECT_EQ(rows(), before);
        // Cleared again, so that the next case is refused for its own criterion and not for this
        // one.
        query->store().setValue(1, criterion[0], "");
    }
    setPeriod(QDate(2026, 7, 2), QDate(2026, 7, 1));
    EXPECT_EQ(resultOf(), QStringList{"开票起始日期晚于开票终止日期！"});
}

TEST_F(Statistics, EnterLeadsThroughTheCriteriaToTheButton)
{
    gs_isenter = "";
    const std::pair<QString, int> cases[] = {{"w_lomt_tjfpshrsbh", 9}, {"w_lomt_tjfpnsrsbh", 7}};
    for (const auto &[name, fields] : cases) {
        open(name);
        for (int i = 0; i < fields; ++i) {
            EXPECT_FALSE(button("统计")->hasFocus());
            // Goes to whichever widget has the focus at that moment. The button must be reached
            // after exactly the given number of keys, and reaching it must not yet start the
            // statistics.
            QTest::keyClick(QApplication::focusWidget(), Qt::Key_Return);
        }
        EXPECT_TRUE(button("统计")->hasFocus()) << name.toStdString();
        EXPECT_TRUE(boxes.shown.isEmpty());
        window->close();
    }
    window = nullptr;
}

TEST_F(Statistics, AFailedReadLeavesNoResult)
{
    for (const QString name : {"w_lomt_tjfpfpdm", "w_lomt_tjfpnsrsbh"}) {
        open(name);
        // The second window accepts only a complete id, so the same valid one is entered in both.
        query->store().setValue(1, u"shrsbh", "CONSIGNEE000001");
        EXPECT_FALSE(resultOf().isEmpty());
        // With the table renamed, the next read fails although the window already shows a result,
        // which must then disappear. The name is put back below, as the next window needs the
        // table again.
        run("alter table BDQMRLXVDCNZK rename to AWAY");
        EXPECT_TRUE(resultOf().value(0).startsWith("读取数据失败！")) << boxes.texts().join(' ').toStdString();
        EXPECT_EQ(boxes.shown.size(), 1);
        EXPECT_EQ(rows(), QStringList());
        EXPECT_FALSE(button("打印")->isEnabled());
        run("alter table AWAY rename to BDQMRLXVDCNZK");
        window->close();
    }
    window = nullptr;
}

TEST_F(Statistics, PrintTheResultWithItsTotals)
{
    open("w_lomt_tjfpshrsbh");
    resultOf();
    boxes.shown.clear();
    // No answer is prepared for this first click, and it ends with the question alone. Only the
    // second click, answered with yes, prints, so there is one message of success and one PDF.
    button("打印")->click();
    boxes.answers = {true};
    button("打印")->click();
    EXPECT_EQ(boxes.texts(), QStringList({"是否打印？", "是否打印？", "数据打印成功！"}));
    EXPECT_EQ(QDir(installation::path("print")).entryList({"*.pdf"}).size(), 1);

    // The image only gives the painter something to draw on. Its size does not matter to the
    // check, which reads the texts that drawPage returns.
    QImage paper(10, 10, QImage::Format_RGB32);
    QPainter painter(&paper);
    QStringList totals;
    for (const DrawnText &text : result->drawPage(painter)) {
        // Keeps the computed totals and leaves out the serial number. They must equal the sum of
        // the two lines: 3 + 2 = 5 invoices and 0.20 + 63.22 = 63.42 freight.
        if (text.name.startsWith("compute_") && text.name != "compute_serial")
            totals.append(text.text);
    }
    EXPECT_EQ(totals, QStringList({"5", "63.42", "1.43", "64.85"}));
}
