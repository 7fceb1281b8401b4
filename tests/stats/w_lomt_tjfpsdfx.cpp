/*
 * These tests fill the invoice table with a few invoices around the edges of one date range, run
 * the statistics window over it and read the results back from its six charts and total lines.
 * SetUp inserts the rows and only then opens the window and collects its date fields and charts,
 * which the helpers index by position. A test usually goes through run() to count, then shown()
 * for single series or totals() for the sums under an enlarged graph. Graphs 1 to 3 count invoices
 * by month, weekday and hour, and graphs 4 to 6 add up their amounts in the same order.
 */
#include "stats/chart.h"
#include "support/full_disk.h"
#include "support/installation.h"
#include "support/print.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QComboBox>
#include <QDir>
#include <QTest>

namespace {

class IssuingTimes : public InstallationTest {
protected:
    void SetUp() override
    {
        // The base class must come first, as it puts a fresh database in place and connects sqlca,
        // which the inserts below use.
        InstallationTest::SetUp();
        // The environment belongs to the whole process, and one test here sets this to "none", so
        // each test has to set it anew.
        qputenv("MOSK_PRINTER", "pdf");
        // 31 January is a Saturday.
        addInvoice("2026-01-30 23:59:59", "0", "1", "1000");
        // The last second of the first day still belongs to the range that most tests ask for,
        // 2026-01-31 to 2026-02-28.
        addInvoice("2026-01-31 23:59:59", "0", "1", "100.10");
        // With no deduction mark at all, this one is expected among the invoices that are not
        // deductible.
        addInvoice("2026-02-01 00:30:00", "0", {}, "200.20");
        // Without a total it still counts as an invoice, the "12=1" of graph 3, but adds nothing
        // to the amounts.
        addInvoice("2026-02-28 12:00:00", "0", "0", {});
        addInvoice("2026-02-28 12:59:59", "1", "0", "12345.67");
        addInvoice("2026-02-28 08:00:00", "2", "1", "-30.25");
        // A mark other than 0, 1 or 2 belongs to no series: neither this invoice nor its 1000 may
        // appear in a graph or total.
        addInvoice("2026-02-28 08:00:00", "7", "1", "1000");
        addInvoice("2026-02-28 08:00:00", "0", "1", "1000");
        // The member number still holds the number of the invoice added last. With no issuing time
        // it has no hour to stand at, and is expected nowhere, though its date lies in the range.
        ASSERT_EQ(sqlca.execute("update BDQMRLXVDCNZK set KPSJ = null where JDHM = ?", {QString::number(number)}), 1);
        addInvoice("2026-03-01 00:00:00", "0", "1", "1000");

        window = windows::open("w_lomt_tjfpsdfx");
        // Focus and key events only work as for a user in an active window.
        QApplication::setActiveWindow(window);
        // Direct children only, which leaves out line edits that are parts of other controls.
        edits = window->findChildren<QLineEdit *>(QString(), Qt::FindDirectChildrenOnly);
        for (QWidget *control : window->findChildren<QWidget *>()) {
            if (auto *chart = dynamic_cast<Chart *>(control))
                charts.append(chart);
        }
        // The tests index both lists without further checks, so a different number has to stop
        // them here.
        ASSERT_EQ(edits.size(), 2);
        ASSERT_EQ(charts.size(), 6);
    }

    void TearDown() override
    {
        // The window closes while the database is still connected; the base class disconnects
        // afterwards.
        window->close();
        InstallationTest::TearDown();
    }

    // Each call takes the next number, starting from 1, and writes the day to KPRQ and the full
    // time to KPSJ.
    void addInvoice(const QString &time, const QString &fpbz, const Value &dkbz, const QString &total)
    {
        const QDateTime issued = QDateTime::fromString(time, "yyyy-MM-dd HH:mm:ss");
        ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, JDHM, KPRQ, KPSJ, FPBZ, DKBZ, HJ)"
                                " values ('110000610001', ?, ?, ?, ?, ?, ?)",
                                {QString::number(++number), issued.date(), issued, fpbz, dkbz, Decimal::parse(total)}),
                  1) << sqlca.errorText().toStdString();
    }

    // Matching the beginning keeps "抵扣" from finding "不抵扣". The result is null if no button fits,
    // so callers have to name one that exists.
    QAbstractButton *button(const QString &text) const
    {
        for (auto *button : window->findChildren<QAbstractButton *>()) {
            if (button->text().startsWith(text))
                return button;
        }
        return nullptr;
    }

    QStringList run(const QString &first, const QString &last)
    {
        edits[0]->setText(first);
        edits[1]->setText(last);
        // The recorder has to exist before the click, since the messages come up during it.
        MessageBoxRecorder boxes;
        button("统计")->click();
        return boxes.texts();
    }

    // "1=2 3=4": the categories in which a series isn't 0.
    QString shown(int graph, int series) const
    {
        // Graphs count from 1 and series from 0: 0 is positive, 1 voided and 2 negative invoices.
        const ChartContent &content = charts[graph - 1]->content();
        QStringList texts;
        for (int i = 0; i < content.categories.size(); ++i) {
            // Twelve significant digits hide the noise of binary fractions, so a sum of 100.10
            // reads "100.1".
            if (const double value = content.series[series].values[i]; value != 0)
                texts.append(content.categories[i] + '=' + QString::number(value, 'g', 12));
        }
        return texts.join(' ');
    }

    // The totals under an enlarged graph.
    QString totals(int graph)
    {
        QTest::mouseDClick(charts[graph - 1], Qt::LeftButton);
        QString line;
        // Only the visible labels count, so the expected line also proves that the window's other
        // labels are hidden meanwhile.
        for (const QLabel *label : window->findChildren<QLabel *>())
            line += label->isVisible() ? label->text() : "";
        // Puts the graph back, so that a test can go on with another one.
        button("返回")->click();
        return line;
    }

    Window *window = nullptr;
    QList<QLineEdit *> edits;
    QList<Chart *> charts;
    int number = 0;
};

TEST_F(IssuingTimes, CountsEachInvoiceWhereItWasIssued)
{
    EXPECT_TRUE(charts[0]->content().series.isEmpty());
    // The second round must give the same figures, which it would not if a run added to the one
    // before.
    for (int again = 0; again < 2; ++again) {
        EXPECT_EQ(run("2026-01-31", "2026-02-28"), QStringList());
        EXPECT_EQ(shown(1, 0), "1=1 2=2");
        EXPECT_EQ(shown(2, 0), "星期天=1 星期六=2");
        EXPECT_EQ(shown(3, 0), "00=1 12=1 23=1");
        EXPECT_EQ(shown(4, 0), "1=100.1 2=200.2");
        EXPECT_EQ(shown(5, 1), "星期六=12345.67");
        EXPECT_EQ(shown(6, 1), "12=12345.67");
        EXPECT_EQ(shown(6, 2), "08=-30.25");
    }
    EXPECT_EQ(totals(2), "（单位：张）    正数发票：3    作废发票：1    负数发票：1    总计：5");
    // 100.10 + 200.20 = 300.30 for the positive ones, and 300.30 + 12345.67 - 30.25 = 12615.72 for
    // all.
    EXPECT_EQ(totals(6), "（单位：元）    正数发票：300.30    作废发票：12,345.67    负数发票：-30.25    总计：12,615.72");
}

TEST_F(IssuingTimes, CountsDeductibleInvoicesOrTheOthers)
{
    button("抵扣")->click();
    run("2026-01-31", "2026-02-28");
    EXPECT_EQ(totals(1), "（单位：张）    正数发票：1    作废发票：0    负数发票：1    总计：2");
    button("不抵扣")->click();
    // The positive ones are the invoice without a mark and the one without a total; the voided one
    // has the mark 0.
    run("2026-01-31", "2026-02-28");
    EXPECT_EQ(totals(1), "（单位：张）    正数发票：2    作废发票：1    负数发票：0    总计：3");
}

TEST_F(IssuingTimes, RefusesDatesThatAreNone)
{
    const struct {
        QString first, last, text;
        int focused;
    } cases[] = {
        {"", "", "请正确填写起始日期！", 0},
        {"2026-02-30", "2026-03-01", "请正确填写起始日期！", 0},
        {"2026-02-01", "2026-13-01", "请正确填写终止日期！", 1},
        {"2026-02-02", "2026-02-01", "起始日期不应该大于终止日期！", 0},
    };
    // Fills the graphs with the single invoice of that day, so that the loop can see a refused run
    // leave them as they were.
    run("2026-01-31", "2026-01-31");
    for (const auto &[first, last, text, focused] : cases) {
        EXPECT_EQ(run(first, last), QStringList(text));
        EXPECT_EQ(window->focusWidget(), edits[focused]);
        EXPECT_EQ(shown(1, 0), "1=1");
    }
}

TEST_F(IssuingTimes, ShowsNothingAfterAFailedRead)
{
    // A successful run first, so that there are old figures which the failed one has to remove.
    run("2026-01-31", "2026-02-28");
    ASSERT_GE(sqlca.execute("alter table BDQMRLXVDCNZK rename to AWAY"), 0);
    const QStringList texts = run("2026-01-31", "2026-02-28");
    ASSERT_EQ(texts.size(), 1);
    EXPECT_TRUE(texts[0].startsWith("读取数据失败！") && texts[0].contains("BDQMRLXVDCNZK")) << texts[0].toStdString();
    EXPECT_TRUE(charts[0]->content().series.isEmpty());
    EXPECT_EQ(totals(1), "（单位：张）    正数发票：0    作废发票：0    负数发票：0    总计：0");
}

TEST_F(IssuingTimes, EnlargesAGraphAndPutsItBack)
{
    const QRect home = charts[4]->geometry();
    QTest::mouseDClick(charts[4], Qt::LeftButton);
    // Exactly one graph may be visible, the enlarged one.
    for (const Chart *chart : charts)
        EXPECT_EQ(chart->isVisible(), chart == charts[4]);
    EXPECT_GT(charts[4]->width(), 3 * home.width());
    EXPECT_FALSE(button("统计")->isVisible() || button("退出")->isVisible() || edits[0]->isVisible());

    QTest::mouseDClick(charts[4], Qt::LeftButton);
    EXPECT_EQ(charts[4]->geometry(), home);
    EXPECT_TRUE(charts[0]->isVisible() && edits[0]->isVisible() && button("统计")->isVisible());
    EXPECT_FALSE(button("返回")->isVisible() || button("打印")->isVisible());
    EXPECT_EQ(window->focusWidget(), button("退出"));
}

TEST_F(IssuingTimes, IsUsedByKeyboard)
{
    edits[0]->setText("2026-01-31");
    edits[1]->setText("2026-02-28");
    edits[0]->setFocus();
    using enum Qt::Key;
    // Each key goes to whatever has the focus by then, so the sequence walks through the controls.
    // The graphs fill only if it ends in a count.
    for (const Qt::Key key : {Key_Return, Key_Down, Key_PageDown, Key_Up, Key_Return, Key_Return})
        QTest::keyClick(QApplication::focusWidget(), key);
    EXPECT_EQ(shown(1, 0), "1=1 2=2");
}

TEST_F(IssuingTimes, TellsWhetherAGraphWasPrinted)
{
    run("2026-01-31", "2026-02-28");
    QTest::mouseDClick(charts[0], Qt::LeftButton);
    const auto print = [this](bool answer) {
        MessageBoxRecorder boxes({answer});
        button("打印")->click();
        // The first text is the question whether to print, which the given answer settles; what
        // remains is the outcome.
        return boxes.texts().mid(1).join(' ');
    };
    const QDir folder(installation::path("print"));
    EXPECT_EQ(print(false), "");
    EXPECT_EQ(folder.entryList(QDir::Files).size(), 0);
    EXPECT_EQ(print(true), "数据打印成功！");
    EXPECT_EQ(folder.entryList(QDir::Files).size(), 1);
    {
        // Lasts to the end of this block, so later steps can write files again.
        const FullDisk disk;
        EXPECT_EQ(print(true), "数据打印失败！");
    }
    qputenv("MOSK_PRINTER", "none");
    EXPECT_EQ(print(true), "本机没有安装打印机，请先安装打印机！");
    // Still the one file of the successful print: neither the full disk nor the missing printer
    // left another.
    EXPECT_EQ(folder.entryList(QDir::Files).size(), 1);
}

}
