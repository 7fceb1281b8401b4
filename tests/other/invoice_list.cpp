/*
 * Issues three invoices on a test disk at a fixed date and works the window w_lomt_qdgl, which
 * lists the invoices of a month, writes them to files and prints them. SetUp() has to issue and
 * void before the tests query, since the list is read from the disk by query(). The window stays
 * open for the whole test, so the tests call it directly; only the print preview blocks and is
 * served by a timer. boxes holds the answers given in advance, and told() empties the recorded
 * texts.
 */
#include "fpmx/orders.h"
#include "support/example_invoice.h"
#include "support/issuing.h"

#include <QAbstractSpinBox>
#include <QTemporaryDir>
#include <QTimer>

namespace {

const QString code = "110000610001";

// A disk with invoices of October 2006: 1001 positive, 1002 negative, 1003 voided.
class InvoiceList : public IssuingTest {
protected:
    void SetUp() override
    {
        IssuingTest::SetUp();
        // The clock is set to October 2006, so the invoices fall into the month that the tests ask
        // for.
        ASSERT_NO_FATAL_FAILURE(beginWork({"--at", "2006-10-20 14:05:09"}));
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfpqt.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
        issue(0, "00001001");
        // A negative invoice names the one it reverses by twelve digits of code and eight of
        // number, which fill the twenty places of the origin.
        issue(1, "00001002", code + "00001001");
        issue(0, "00001003");
        // The last eight characters of the voiding text are the invoice number, so they are cut
        // off and replaced.
        ASSERT_EQ(f_disk_skp_blankoutinvo(invoiceVoid.chopped(8) + "00001003", true), DeviceOutcome::Done);

        gs_sysdir = installation::folder();
        window = windows::open("w_lomt_qdgl");
        QApplication::setActiveWindow(window->window());
        month = window->findChild<QAbstractSpinBox *>();
        list = window->findChild<RecordView *>();
    }

    void issue(int kind, const QString &number, const QString &origin = QString(20, '0'))
    {
        QString skm;
        // The number takes places 248 to 255 and the origin the twenty after it. Both replacements
        // keep the length, so the fields behind them do not move. Twenty zeros mean that there is
        // no origin.
        const QString text = QString(exampleText).replace(248, 8, number).replace(256, 20, origin);
        ASSERT_EQ(f_disk_skp_makeoutinvo(kind, "0", text, skm, true), DeviceOutcome::Done);
    }

    // The button that begins with this text, of either kind.
    template <class Button = QPushButton> Button *button(const QString &text, Window *in = nullptr) const
    {
        for (Button *button : (in ? in : window)->findChildren<Button *>()) {
            if (button->text().startsWith(text))
                return button;
        }
        return nullptr;
    }

    // Selecting all first makes the six digits replace the month shown before; 200610 then reads
    // 2006-10.
    void query(const QString &typed)
    {
        month->setFocus();
        month->selectAll();
        type(typed);
        click(button("查询"));
    }

    QStringList numbers() const
    {
        QStringList numbers;
        for (int row = 1; row <= list->store().rowCount(); ++row)
            numbers.append(list->store().text(row, u"jdhm"));
        return numbers;
    }

    QStringList told()
    {
        const QStringList texts = boxes.texts();
        boxes.shown.clear();
        return texts;
    }

    Window *window = nullptr;
    QAbstractSpinBox *month = nullptr;
    RecordView *list = nullptr;
};

TEST_F(InvoiceList, ShowsTheIssuedInvoicesOfAMonth)
{
    query("200610");
    EXPECT_EQ(numbers(), QStringList({"00001001", "00001002"}));
    // The negative invoice cancels the positive one. The voided one is left out of the list.
    EXPECT_EQ(list->store().sum(u"hj"), 0);
    EXPECT_TRUE(button("生成发票清单")->isEnabled());

    click(button<QRadioButton>("无抵扣方"));
    query("200610");
    EXPECT_EQ(numbers(), QStringList());
    EXPECT_EQ(told(), QStringList("没有找到符合条件的数据！"));
    EXPECT_FALSE(button("生成发票清单")->isEnabled());
    EXPECT_FALSE(button("打印预览")->isEnabled());
}

TEST_F(InvoiceList, TakesAMonthTypedAfterAClickIntoTheField)
{
    auto *edit = month->findChild<QLineEdit *>();
    // The focus is taken away first, so that the click itself has to bring it. It lands in the
    // middle of the text, yet the typed month must replace the whole of it.
    button("查询")->setFocus();
    QTest::mouseClick(edit, Qt::LeftButton, {}, QPoint(edit->width() / 2, edit->height() / 2));
    type("200610");
    EXPECT_EQ(month->text(), "2006-10");
}

TEST_F(InvoiceList, RefusesWhatIsNoMonthItKnows)
{
    query("200610");
    query("200412");
    query("200613");
    EXPECT_EQ(told(), QStringList({"请输入的年份应该大于２００５年！", "请输入正确的清单所属期！"}));
    // A refused month leaves the list of the last query standing, unlike a month without invoices,
    // which empties it.
    EXPECT_EQ(numbers().size(), 2);

    query("200501");
    EXPECT_EQ(told(), QStringList("没有找到符合条件的数据！"));
    // January 2005 is the lowest month, so a step down stays there.
    month->stepBy(-1);
    EXPECT_EQ(month->text(), "2005-01");
}

TEST_F(InvoiceList, IsEmptyWithoutTheDisk)
{
    query("200610");
    taxoffice("unplug tax");
    query("200610");
    EXPECT_EQ(told(), QStringList("无法连接税控盘！"));
    // The rows of the earlier query must not stay on view when the disk cannot be read.
    EXPECT_EQ(numbers(), QStringList());
    EXPECT_FALSE(button("生成发票清单")->isEnabled());
    taxoffice("plug tax");
    query("200610");
    EXPECT_EQ(numbers().size(), 2);
}

TEST_F(InvoiceList, WritesTheQueriedMonthWhateverIsTypedSince)
{
    const QTemporaryDir folder;
    QLineEdit *path = nullptr;
    for (QLineEdit *edit : window->findChildren<QLineEdit *>())
        path = tagOf(edit) == "请输入清单保存路径！" ? edit : path;
    query("200610");
    // Typed but not queried: the file names below still carry 2006-10, the month of the list on
    // view.
    type("200701");

    // One yes for each of the three attempts, since the question comes before the path is looked
    // at. Spaces around the path are dropped, so a single space counts as no path.
    boxes.answers = {true, true, true};
    path->setText(" ");
    click(button("生成发票清单"));
    path->setText(" /nowhere ");
    click(button("生成发票清单"));
    path->setText(' ' + folder.path());
    click(button("生成发票清单"));
    const QString question = "是否生成发票清单？";
    EXPECT_EQ(told(), QStringList({question, "请选择生成发票清单文件保存路径！", question,
                                   "路径 /nowhere 不存在，请选择正确的文件路径！", question, "清单生成完毕！"}));
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files),
              QStringList({"TRAVKEN2006-10_110101000000001_CRC.XML", "TRAVKEN2006-10_110101000000001_JK.XML"}));
}

TEST_F(InvoiceList, IsPrintedWithWhomReceivedTheInvoices)
{
    query("200610");
    boxes.answers = {true};
    QTimer waiting;
    // The click on the preview button comes back only when the preview is closed, so this timer
    // looks for the window every 10 ms and works it from inside.
    QObject::connect(&waiting, &QTimer::timeout, [&] {
        Window *preview = windows::find("w_lomt_qdgl_dyyl");
        if (!preview || !preview->isVisible())
            return;
        // Stopped before anything is clicked, as the timer could otherwise fire again while a box
        // or the printing runs.
        waiting.stop();
        EXPECT_EQ(gs_windowname, "Varnel统一发票清单打印预览");
        auto *report = preview->findChild<RecordView *>();
        EXPECT_EQ(report->textOf("t_ssrq"), "2006-10");
        EXPECT_EQ(report->textOf("t_nsrmc"), "示例运输公司");
        EXPECT_EQ(report->store().rowCount(), 2);
        // The report shows the receiver under cyr, while the list shows the carrier there. The
        // check after the preview makes sure that the list kept its own text.
        EXPECT_EQ(report->store().text(1, u"cyr"), "甲公司");
        EXPECT_EQ(report->store().text(1, u"cyrsbh"), "110102000000002");
        // Looked for in the preview, because 打印预览 in the main window begins with the same text.
        click(button("打印", preview));
        click(button("返回", preview));
    });
    waiting.start(10);
    click(button("打印预览"));
    EXPECT_EQ(told(), QStringList({"是否打印？", "数据打印成功！"}));
    EXPECT_EQ(QDir(installation::path("print")).entryList({"*.pdf"}).size(), 1);
    EXPECT_EQ(list->store().text(1, u"cyr"), "示例运输公司");
    EXPECT_FALSE(gb_response);
}

}
