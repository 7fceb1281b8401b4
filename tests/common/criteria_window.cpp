/*
 * Tests the search form through a small window that keeps the accepted criteria instead of
 * searching. Each test begins with set globals and a newly opened window, fills fields through the
 * store or by keys, and then calls start() to see the criteria accepted or refused. Presets are
 * made at opening, so a test that adds invoices for them must open the window again.
 */
#include "common/search_window.h"

#include "base/globals.h"
#include "datawindows/common/common.h"
#include "support/installation.h"
#include "support/print.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QDir>
#include <QTest>

namespace {

class InvoiceChoice : public SearchWindow {
public:
    InvoiceChoice()
        : SearchWindow({"组合查询", "查询", "查询[&Q]", "查询结果！", "查询结果"}, d_lomt_cxfptj,
                       new SortedList(found))
    {
    }

    // Replaces the previous result every time, so a refusal leaves accepted empty even after an
    // earlier success.
    void start() override { accepted = acceptCriteria(); }

    using SearchWindow::cb_print;
    using SearchWindow::cb_start;
    using SearchWindow::dw_query;
    using SearchWindow::dw_show;
    using SearchWindow::showResultCount;

    std::optional<InvoiceCriteria> accepted;

private:
    // Static because the base class constructor receives it, and ordinary members would not be
    // constructed by then.
    static inline const RecordLayout found = {
        .name = "found",
        .columns = {{.name = "jddm"}, {.name = "shrsbh"}, {.name = "fhrsbh"}, {.name = "spf"},
                    {.name = "hj", .type = ValueType::Number, .places = 2}}};
};
PROGRAM_WINDOW(InvoiceChoice, WindowKind::Sheet)

class CriteriaWindowTest : public InstallationTest {
protected:
    // The globals must be set before open(), as the form takes its presets from them; the machine
    // number 661100000001, for one, turns up again as jqbh.
    void SetUp() override
    {
        InstallationTest::SetUp();
        gs_skpbh = "661100000001";
        gs_dkdw_dm = "110101000000001";
        gs_zgswjg_dm = "110105000";
        gs_yh_mc = "开票员甲";
        gs_isenter = "1";
        open();
    }

    // Also serves to reopen the form in the middle of a test. The window is made active so that
    // QApplication::focusWidget() has a field to offer for keystrokes.
    void open()
    {
        if (window)
            window->close();
        window = static_cast<InvoiceChoice *>(windows::open("InvoiceChoice"));
        QApplication::setActiveWindow(window);
    }

    // A negative result means that the statement failed; otherwise it is the number of rows, which
    // may well be zero.
    static void run(const QString &sql) { ASSERT_GE(sqlca.execute(sql), 0) << sqlca.errorText().toStdString(); }

    // The window goes first, while the installation it works on still exists.
    void TearDown() override
    {
        window->close();
        InstallationTest::TearDown();
    }

    // Writes straight into the only row and so bypasses the limits on typing. That is how values
    // longer than a field takes can reach the check of the criteria.
    void type(const QString &column, const Value &value) { window->dw_query->store().setValue(1, column, value); }
    QString shown(const QString &column) { return window->dw_query->store().text(1, column); }

    InvoiceChoice *window = nullptr;
    MessageBoxRecorder boxes;
};

TEST_F(CriteriaWindowTest, itBeginsWithThisMonthAndTheOwnInvoices)
{
    // The user's name is preset only if an invoice bears it, hence this row and the second
    // opening.
    run("insert into BDQMRLXVDCNZK (JDDM, JDHM, KPR) values ('1', '1', '开票员甲')");
    open();
    const QDate today = QDate::currentDate();
    window->start();
    ASSERT_TRUE(window->accepted);
    EXPECT_EQ(window->accepted->kprq_qs, QDate(today.year(), today.month(), 1));
    EXPECT_EQ(window->accepted->kprq_zz, today);
    EXPECT_EQ(window->accepted->jqbh, "661100000001");
    EXPECT_EQ(window->accepted->kpr, "开票员甲");
    EXPECT_FALSE(window->cb_print->isEnabled());
    QStringList chosen;
    for (const QRadioButton *button : window->findChildren<QRadioButton *>()) {
        if (button->isChecked())
            chosen.append(button->text());
    }
    EXPECT_EQ(chosen, (QStringList{"全部", "全部"}));
}

TEST_F(CriteriaWindowTest, somebodyWhoHasIssuedNothingIsNotPreset)
{
    // The stored name merely begins with the user's name, which must not count as a match.
    run("insert into BDQMRLXVDCNZK (JDDM, JDHM, KPR) values ('1', '1', '开票员甲乙')");
    open();
    EXPECT_EQ(shown("kpr"), "");
}

TEST_F(CriteriaWindowTest, aFieldTakesNoMoreThanItsCriterionHas)
{
    const std::pair<QString, int> limits[] = {{"jddm", 12}, {"jqbh", 12}, {"zgswjg_dm", 11}, {"shrsbh", 20},
                                              {"kpr", 20}};
    for (const auto &[column, limit] : limits) {
        window->dw_query->setCurrent(1, column);
        // 25 characters exceed the largest limit of 20, so every field has to cut: jddm keeps 12
        // of them.
        QTest::keyClicks(QApplication::focusWidget(), QString(25, u'1'));
        EXPECT_EQ(window->dw_query->editedText(), QString(limit, u'1')) << column.toStdString();
    }
    window->start();
    EXPECT_TRUE(window->accepted);
}

TEST_F(CriteriaWindowTest, emptyCriteriaMeanAllAndAreShownAsUsed)
{
    for (const QString column : {"kprq", "kpsj", "jddm", "jdhm", "skm", "jqbh", "cyrsbh", "zgswjg_dm", "kpr"})
        type(column, {});
    // Blanks around the number are dropped and letters raised, giving 11010A.
    type("shrsbh", " 11010a ");
    window->start();
    ASSERT_TRUE(window->accepted);
    EXPECT_EQ(window->accepted->shrsbh, "11010A");
    EXPECT_EQ(window->accepted->jddm, "");
    // Empty dates become the widest range, and the form shows it. The two texts are joined here,
    // ten characters from each.
    EXPECT_EQ(shown("kprq").left(10) + shown("kpsj").left(10), "1950-01-012999-12-31");
    // Likewise empty numbers turn into 00000001 and 99999999; the taxpayer number follows as it
    // was cleaned up.
    EXPECT_EQ(shown("jdhm") + shown("skm") + shown("shrsbh"), "000000019999999911010A");
}

TEST_F(CriteriaWindowTest, aWrongCriterionIsNamedAndGetsTheCaret)
{
    const struct {
        QString column;
        Value typed;
        QString refusal;
    } cases[] = {
        {"kprq", QDate::currentDate().addDays(1), "开票起始日期晚于开票终止日期！"},
        {"jddm", "1100006100011", "发票代码只能是数字！"},
        {"jdhm", "1234567", "发票起始号码长度为８位数字！"},
        {"skm", "1234567a", "发票终止号码长度为８位数字！"},
        {"jqbh", "6611000000012", "机器编号只能是数字！"},
        {"fhrsbh", "1101-5", "纳税人识别号只能是数字或字母！"},
        {"zgswjg_dm", "11a", "主管税务机关代码只能是数字！"},
    };
    // Each case spoils one field and restores it at the end, so only one criterion is wrong at a
    // time. The codes of 13 digits are refused for their length, though the message speaks of
    // digits.
    for (const auto &[column, typed, refusal] : cases) {
        const Value before = window->dw_query->store().value(1, column);
        type(column, typed);
        boxes.shown.clear();
        window->start();
        EXPECT_FALSE(window->accepted);
        EXPECT_EQ(boxes.shown, (QList<ShownBox>{{"错误信息", refusal}})) << column.toStdString();
        EXPECT_EQ(window->dw_query->currentColumnName(), column);
        // A refused start must not fill in the defaults: skm stays empty unless the case itself
        // has set it.
        EXPECT_EQ(shown("skm"), column == u"skm" ? "1234567a" : "");
        type(column, before);
    }
}

TEST_F(CriteriaWindowTest, aDayThatDoesNotExistIsNamedOnceAndKeepsTheCaret)
{
    // The caret is in the first date from the start. 30 February is complete as typed but no valid
    // day, so Tab brings the message and does not leave the field.
    QTest::keyClicks(QApplication::focusWidget(), "20260230");
    QTest::keyClick(QApplication::focusWidget(), Qt::Key_Tab);
    EXPECT_EQ(boxes.texts(), QStringList{"请正确填写开票起始日期！"});
    window->start();
    EXPECT_FALSE(window->accepted);
    // One box came from Tab and one from start().
    EXPECT_EQ(boxes.shown.size(), 2);
    EXPECT_EQ(window->dw_query->currentColumnName(), "kprq");
    EXPECT_EQ(window->dw_query->editedText(), "2026-02-30");
}

TEST_F(CriteriaWindowTest, enterGoesThroughTheFormToTheButton)
{
    const auto enter = [] { QTest::keyClick(QApplication::focusWidget(), Qt::Key_Return); };
    // The form opens on column 1, so ten Returns lead to column 11 and the eleventh to the button.
    for (int column = 2; column <= 11; ++column) {
        enter();
        EXPECT_EQ(window->dw_query->currentColumn(), column);
    }
    enter();
    EXPECT_EQ(QApplication::focusWidget(), window->cb_start);

    // With this setting Return no longer moves on. The focus must be put back by hand, since it is
    // on the button by now.
    gs_isenter = "0";
    window->dw_query->setCurrent(1, "jddm");
    window->dw_query->setFocus();
    enter();
    EXPECT_EQ(window->dw_query->currentColumnName(), "jddm");
}

TEST_F(CriteriaWindowTest, aListIsReadWhenItIsNeeded)
{
    // Three invoices give one consignee: the first two repeat the same one, and the third is not
    // offered. Of the three issuers only the one with a name is listed.
    ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, JDHM, SHR, SHRSBH, KPR) values"
                            " ('1', '1', '甲公司', '110', ''), ('1', '2', '甲公司', '110', '王丽'),"
                            " ('1', '3', '张三', '000000000000000', null)"), 3);
    RecordStore *consignees = window->dw_query->list("shrsbh");
    ASSERT_EQ(consignees->rowCount(), 1);
    // The number is filled up to 22 characters, here 3 and 19 blanks, so that the names line up.
    EXPECT_EQ(consignees->layout().computed[0].compute(*consignees, 1).text(), "110" + QString(19, ' ') + "甲公司");
    open();
    EXPECT_EQ(window->dw_query->list("kpr")->rowCount(), 1);
}

TEST_F(CriteriaWindowTest, aListThatCouldNotBeReadIsReadAgain)
{
    run("insert into BDQMRLXVDCNZK (JDDM, JDHM) values ('1', '1')");
    // With the table gone the read fails and the list is empty. That result must not be kept: the
    // same window finds the row once the table is back.
    run("alter table BDQMRLXVDCNZK rename to AWAY");
    EXPECT_EQ(window->dw_query->list("jddm")->rowCount(), 0);
    run("alter table AWAY rename to BDQMRLXVDCNZK");
    EXPECT_EQ(window->dw_query->list("jddm")->rowCount(), 1);
}

TEST_F(CriteriaWindowTest, theResultsArePrintedAnewEachTime)
{
    // The values follow the order of the columns in found, separated by tabs, with one line per
    // row.
    window->dw_show->store().importText("1\t11\t22\t1\t5.00\n2\t11\t22\t2\t6.00\n");
    // The rows bypassed the search, so the window has to be told of them before printing.
    window->showResultCount();
    boxes.answers = {true, true};
    window->cb_print->click();
    window->cb_print->click();
    EXPECT_EQ(boxes.texts(), (QStringList{"是否打印？", "数据打印成功！", "是否打印？", "数据打印成功！"}));
    // Two files prove that the second printing did not overwrite the first.
    EXPECT_EQ(QDir(installation::path("print")).entryList(QDir::Files).size(), 2);
}

}
