/*
 * Tests the window that reports a period's invoices by way of the transfer disk and writes the
 * office's answers back to the tax-control disk. Before a test, SetUp issues three invoices and
 * opens the window; the test then clicks its buttons while taxoffice changes periods and clocks or
 * makes device calls fail. The outcome is read from the recorded boxes, the date labels, the state
 * of the buttons and the list opened, where two small sheets leave their names when the window
 * opens them.
 */
#include "fpmx/orders.h"
#include "settings/installation.h"
#include "support/disks.h"
#include "support/example_invoice.h"
#include "windows/window_book.h"

#include <QDir>
#include <QLabel>
#include <QLibrary>
#include <QPushButton>

namespace {

QStringList opened;

// Stands for the sheets that show what the tax-control disk holds.
class Information : public Window {
public:
    Information() : Window({}, 800, 400) {}
    // Leaves its name and closes at once, so no sheet is left open for the next step.
    void open() override
    {
        opened.append(objectName());
        close();
    }
};
const windows::Entry segments("w_lomt_cxfpdxx", WindowKind::Sheet, [] { return new Information; });
const windows::Entry monitoring("w_lomt_cxjksj", WindowKind::Sheet, [] { return new Information; });

// It is 20 October, and invoices were issued on the 18th, the 19th and today.
class SummaryTest : public DiskTest {
protected:
    void SetUp() override
    {
        DiskTest::SetUp();
        QDir(installation::folder()).mkpath("ini");
        // A report is remembered beyond the window, so settings of an earlier run must not be
        // found here.
        QFile::remove(installation::path("ini/mosk.ini"));
        taxoffice("set --period-start 2006-10-01 --period-end 2006-10-31");
        issue("00001001", "20061018");
        issue("00001002", "20061019");
        issue("00001003", "20061020");
        opened.clear();
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfpqt.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
        window = windows::open("w_lomt_xxjhgl_hzbg");
    }

    void TearDown() override { window->close(); }

    static void issue(const QString &number, const QString &date)
    {
        QString skm;
        // The text has fixed positions: the date takes the first 8 characters and the number the 8
        // from 248 on. Both replacements keep the length, so nothing behind them moves.
        const QString text = QString(exampleText).replace(0, 8, date).replace(248, 8, number);
        ASSERT_EQ(f_disk_skp_makeoutinvo(0, "0", text, skm, true), DeviceOutcome::Done);
    }

    QPushButton *button(const QString &text)
    {
        for (QPushButton *found : window->findChildren<QPushButton *>()) {
            if (found->text().startsWith(text))
                return found;
        }
        return nullptr;
    }

    QStringList click(const QString &text)
    {
        boxes.shown.clear();
        boxes.answers = {true};
        button(text)->click();
        return boxes.texts();
    }

    // Knows the dates by their form, 10 characters with a hyphen after the year, which also fits
    // the empty 0000-00-00.
    QString period()
    {
        QStringList dates;
        for (const QLabel *label : window->findChildren<QLabel *>()) {
            if (label->text().size() == 10 && label->text().at(4) == '-')
                dates.append(label->text());
        }
        return dates.join(' ');
    }

    Window *window = nullptr;
};

TEST_F(SummaryTest, aPeriodIsDeclaredUpToYesterday)
{
    EXPECT_EQ(period(), "0000-00-00 0000-00-00");
    EXPECT_EQ(click("报送"), (QStringList{"是否报送数据？", "报送数据成功！"}));
    // The office's period runs to the 31st, but today is the 20th, so the report ends on the 19th
    // and leaves out today's invoice.
    EXPECT_EQ(period(), "2006-10-01 2006-10-19");
    const QString status = taxoffice("status");
    EXPECT_TRUE(status.contains("declaration of 661100000001: blocks 0 to 2")) << status.toStdString();
    EXPECT_TRUE(status.contains("check of 661100000001: blocks 0 to 0")) << status.toStdString();
    EXPECT_FALSE(button("报送")->isEnabled());
    EXPECT_TRUE(button("更新")->isEnabled());
}

TEST_F(SummaryTest, aReportIsRememberedUntilItsWriteBack)
{
    // Opens the window anew, so that only what is remembered outside it can show. No answer is
    // prepared, so the report ends at its question and changes nothing.
    const auto noteOfNextReport = [this] {
        window->close();
        window = windows::open("w_lomt_xxjhgl_hzbg");
        boxes.shown.clear();
        button("报送")->click();
        EXPECT_EQ(boxes.texts(), QStringList{"是否报送数据？"});
        return boxes.shown.value(0).note;
    };
    const QString reported = "2006-10-01 至 2006-10-19 的数据已经报送过";
    taxoffice("fail WriteCheckInvoDetail -3");
    click("报送");
    // The failed report isn't remembered: the note names the period and nothing else.
    EXPECT_EQ(noteOfNextReport(), "时间段：2006-10-01 至 2006-10-19");

    click("报送");
    EXPECT_TRUE(boxes.shown.last().note.contains("反写监控管理数据"));
    // Both clocks go past the end of the period, so the next report would run to the 31st.
    for (const char *disk : {"tax", "transfer"})
        taxoffice({"clock", disk, "2006-11-02 08:00:00", "stop"});
    EXPECT_TRUE(noteOfNextReport().contains(reported));

    taxoffice("fail SendCtlData -3");
    click("反写监控");
    // A write-back that fails must not make the window forget the report.
    EXPECT_TRUE(noteOfNextReport().contains(reported));

    // The office has moved the period in another way.
    taxoffice("set --period-start 2006-10-20");
    // The reported days end on the 19th and the period now starts on the 20th, so there is nothing
    // to warn of.
    EXPECT_EQ(noteOfNextReport(), "时间段：2006-10-20 至 2006-10-31");
    // Put back, so that the move to the 20th seen below comes from the write-back itself.
    taxoffice("set --period-start 2006-10-01");

    click("反写监控");
    EXPECT_EQ(noteOfNextReport(), "时间段：2006-10-20 至 2006-10-31");
    EXPECT_EQ(period(), "2006-10-20 2006-10-31");
}

TEST_F(SummaryTest, aDeclarationThatLacksSomethingIsNone)
{
    const struct {
        QString fault;
        QString last;
    } cases[] = {
        {"fail GetSignature -3", "参数错误！"},
        {"fail GetSignature 0", "操作税控盘或传输盘错误：数据未完全读取！"},
        {"fail ReadInvoDetail -3 --skip 18", "读取2006年10月19日的发票明细失败！参数错误！"},
        {"fail WriteDeclareData -3 --skip 2", "参数错误！"},
        {"fail QueryInvoSection -2 --times 3", "通讯错误！"},
        {"fail QueryInvoSection -3", "参数错误！"},
        {"fail WriteCheckInvoDetail -3", "参数错误！"},
        {"unplug transfer", "无法连接传输盘！"},
    };
    // The faults strike at different stages, but the clerk is told the reason as the last box and
    // can report again. Healing keeps a fault out of the next case. With 18 reads skipped from 1
    // October on, the 19th is the day that fails.
    for (const auto &[fault, last] : cases) {
        taxoffice(fault.split(' '));
        EXPECT_EQ(click("报送"), (QStringList{"是否报送数据？", last})) << fault.toStdString();
        EXPECT_TRUE(button("报送")->isEnabled());
        taxoffice("heal");
    }
}

TEST_F(SummaryTest, aDiskThatRefusesToTellItsSegmentsHasNone)
{
    // The answer -1 counts as having no segments and the report goes on, whereas -2 and -3 end it
    // in the test above.
    taxoffice("fail QueryInvoSection -1");
    EXPECT_EQ(click("报送"), (QStringList{"是否报送数据？", "报送数据成功！"}));
}

TEST_F(SummaryTest, aPeriodThatMakesNoSenseIsNotDeclared)
{
    taxoffice("set --period-start 2006-10-20");
    // The start is the 20th and the end would be yesterday, the 19th. The report stops before its
    // question.
    EXPECT_EQ(click("报送"), QStringList{"起始日期不应该大于终止日期！"});

    QString block;
    ASSERT_TRUE(f_disk_public_readmanagedata(0, false, "01", block, true));
    // Takes a genuine reply and puts zeros over 16 of its characters, so that only the dates in it
    // are wrong.
    taxoffice({"fail", "ReadManageData", "0", "--reply", block.replace(52, 16, QString(16, '0'))});
    EXPECT_EQ(click("报送").size(), 1);
    EXPECT_TRUE(boxes.texts().value(0).contains("日期有误")) << boxes.texts().value(0).toStdString();
    EXPECT_EQ(period(), "0000-00-00 0000-00-00");
}

TEST_F(SummaryTest, theOfficesAnswersComeBack)
{
    taxoffice({"clock", "transfer", "2006-10-21 08:00:00", "stop"});
    EXPECT_EQ(click("更新"), (QStringList{"更新税控盘时钟？", "更新税控盘时钟成功！"}));
    QString clock;
    ASSERT_TRUE(f_disk_public_getclock(0, true, clock, true));
    // The tax-control disk now has the time that was set on the transfer disk.
    EXPECT_EQ(clock, "2006-10-21  08:00:00");

    // Without a sale there is nothing to write back: the button stays enabled and no sheet opens.
    // After the sale the same click succeeds and shows the segments.
    EXPECT_EQ(click("反写发票").size(), 2);
    EXPECT_TRUE(button("反写发票")->isEnabled());
    EXPECT_EQ(opened, QStringList());
    taxoffice("sell 110000610001 00002001 10");
    EXPECT_EQ(click("反写发票"), (QStringList{"是否反写发票领购信息？", "反写发票领购信息成功！"}));
    EXPECT_EQ(opened, QStringList{"w_lomt_cxfpdxx"});

    // The monitoring data is written back after a report, so one is made first.
    click("报送");
    EXPECT_EQ(click("反写监控"), (QStringList{"是否反写监控管理数据？", "反写监控管理数据成功！"}));
    EXPECT_EQ(opened.last(), "w_lomt_cxjksj");
}

}
