/*
 * Drives the print settings window and the about box through their real widgets, then checks the
 * global gs_prnset, the prn_conf section of ini/mosk.ini, the recorded message boxes and the
 * printed files. Opening such a window blocks until it closes, so a test hands its clicks to
 * inWindow, which runs them from a timer, and looks at the outcome afterwards. SetUp gives gs_pdef
 * and gs_prnset different values, so a result shows which of the two it came from.
 */
#include "base/globals.h"
#include "printing/printer.h"
#include "records/record_view.h"
#include "settings/ini_file.h"
#include "settings/installation.h"
#include "support/full_disk.h"
#include "support/installation.h"
#include "support/print.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QDir>
#include <QImage>
#include <QLibrary>
#include <QPainter>
#include <QRegularExpression>
#include <QSpinBox>
#include <QTest>
#include <QTimer>

namespace {

class PrintSettingsTest : public InstallationTest {
protected:
    void SetUp() override
    {
        InstallationTest::SetUp();
        gs_pdef = {96, 96, 110, 110, 1.2, 12};
        gs_prnset = {100, 90, 120, 80, 1.5, 9};
        // Static, so the library object outlives the single test; a later load() of a loaded
        // library just returns true.
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfpqt.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
    }

    // The window waits until it is closed, so what a clerk does in it comes from outside.
    void inWindow(const std::function<void(Window *)> &work)
    {
        // Queued before the blocking open below and run by its event loop. Capturing by reference
        // works because open has not returned yet.
        QTimer::singleShot(0, [&] {
            Window *window = windows::find("w_lomt_dysz");
            margins = window->findChildren<QSpinBox *>();
            // Without an active window there is no focus widget, and press would have no target.
            QApplication::setActiveWindow(window);
            QTest::qWait(10);
            work(window);
            // The work may have closed the window itself through a button. If it has not, open
            // would never return.
            if (windows::find("w_lomt_dysz"))
                window->close();
        });
        windows::open("w_lomt_dysz");
    }

    static void click(Window *window, const QString &text)
    {
        for (QPushButton *button : window->findChildren<QPushButton *>()) {
            if (button->text() == text)
                button->click();
        }
    }

    // Goes to whichever widget has the focus at that moment, so successive presses follow the
    // focus from field to field.
    static void press(int key) { QTest::keyClick(QApplication::focusWidget(), Qt::Key(key)); }

    static QString stored(const QString &key)
    {
        return IniFile(installation::path("ini/mosk.ini")).text("prn_conf", key, "none");
    }

    QList<QSpinBox *> margins; // top, bottom, left, right
    MessageBoxRecorder boxes;
};

TEST_F(PrintSettingsTest, marginsAreTypedAndApplied)
{
    inWindow([&](Window *window) {
        EXPECT_TRUE(gb_response);
        EXPECT_EQ(gs_windowname, "打印边界设置");
        // The typed 50 replaces the 100 in the field, and the Up key makes it 51.
        QTest::keyClicks(QApplication::focusWidget(), "50");
        press(Qt::Key_Up);
        press(Qt::Key_Return);
        EXPECT_EQ(QApplication::focusWidget(), margins[1]);
        press(Qt::Key_PageDown);
        EXPECT_EQ(QApplication::focusWidget(), margins[2]);
        // Typing alone leaves the global as it was; it takes the 51 when the window is confirmed.
        EXPECT_EQ(gs_prnset.top, 100);
        click(window, "确 定");
    });
    EXPECT_FALSE(gb_response);
    EXPECT_EQ(gs_prnset.top, 51);
    // The paper size in memory stays 9 from gs_prnset, while the file gets 12 from gs_pdef.
    EXPECT_EQ(gs_prnset.papersize, 9);
    EXPECT_EQ(stored("TOP") + ' ' + stored("LEFT") + ' ' + stored("ROWSPACING") + ' ' + stored("PAPERSIZE"),
              "51 120 1.5 12");
}

TEST_F(PrintSettingsTest, defaultsStayAfterCancel)
{
    inWindow([&](Window *window) {
        click(window, "缺省设置");
        EXPECT_EQ(margins[3]->value(), 110);
        // Cancel drops this 7, but the defaults were applied and stored by their button already,
        // so 110 remains.
        margins[3]->setValue(7);
        click(window, "取 消");
    });
    EXPECT_EQ(gs_prnset.right, 110);
    EXPECT_EQ(gs_prnset.papersize, 9);
    EXPECT_EQ(stored("RIGHT") + ' ' + stored("PAPERSIZE"), "110 12");
}

TEST_F(PrintSettingsTest, settingsThatCannotBeStoredAreTold)
{
    inWindow([&](Window *window) {
        margins[0]->setValue(5);
        // Lives until the end of the lambda, so the disk is full just while the settings are
        // applied.
        const FullDisk full;
        click(window, "应 用");
    });
    EXPECT_EQ(boxes.texts(), QStringList{"打印设置无法保存，只在本次运行中有效！"});
    EXPECT_EQ(gs_prnset.top, 5);
}

TEST_F(PrintSettingsTest, theTestPageIsAnInvoiceWithoutContent)
{
    QStringList drawn;
    boxes.answers = {true, true};
    inWindow([&](Window *window) {
        click(window, "打印测试");
        click(window, "打印测试");
        QImage paper(800, 800, QImage::Format_RGB32);
        QPainter painter(&paper);
        for (const DrawnText &text : window->findChild<RecordView *>()->drawPage(painter))
            drawn.append(text.text);
    });
    // The first two texts belong to the first printing.
    EXPECT_EQ(boxes.texts().mid(2), (QStringList{"是否打印测试？", "发票测试打印成功！"}));
    // The second printing gets a file of its own and does not overwrite the first.
    EXPECT_EQ(QDir(installation::path("print")).entryList(QDir::Files).size(), 2);
    EXPECT_EQ(drawn.filter(QRegularExpression("^20..-..-..$")).size(), 1);
    const QString page = drawn.join('\n');
    for (const QString text : {"测试", "收货人名称", "零元整", "￥0.00", "000000000000000000",
                               "运输项目名称         0.0000      0.0000     0.000       0.00",
                               "其他项目名称                   0.00"})
        EXPECT_TRUE(page.contains(text)) << text.toStdString() << "\n" << page.toStdString();
}

TEST_F(PrintSettingsTest, theTestPageTellsOfACodeThatWouldBeCutAlthoughItHasNone)
{
    // The left margin alone decides here: at 120 the code would fit, at 140 it would be cut. The
    // page is printed either way, and the warning is only a note in the success box.
    for (const auto &[left, isCut] : {std::pair(120, false), {140, true}}) {
        gs_prnset.left = left;
        boxes.answers = {true};
        inWindow([](Window *window) {
            click(window, "打印测试");
            EXPECT_EQ(window->findChild<RecordView *>()->textOf("t_skm_1"), "");
        });
        EXPECT_EQ(boxes.shown.last().text, "发票测试打印成功！");
        EXPECT_EQ(boxes.shown.last().note.contains("打印不全"), isCut);
    }
}

TEST_F(PrintSettingsTest, withoutAPrinterThereIsNoTest)
{
    qputenv("MOSK_PRINTER", "none");
    inWindow([&](Window *window) { click(window, "打印测试"); });
    EXPECT_EQ(boxes.texts(), QStringList());
    // The environment belongs to the process, so later tests would inherit the change.
    qputenv("MOSK_PRINTER", "pdf");
}

TEST_F(PrintSettingsTest, aPrinterIsChosenForThisAndLaterRuns)
{
    qunsetenv("MOSK_PRINTER");
    inWindow([&](Window *window) {
        // The printer window blocks inside the click below, so its confirmation has to be queued
        // first.
        QTimer::singleShot(0, [] { click(windows::find("w_lomt_dysz_dyj"), "确 定"); });
        click(window, "其它设置");
    });
    EXPECT_EQ(stored("PRINTER"), builtInPrinter);
    qputenv("MOSK_PRINTER", "pdf");
}

TEST_F(PrintSettingsTest, enterClosesTheAboutBox)
{
    QTimer::singleShot(0, [] {
        QApplication::setActiveWindow(windows::find("w_lomt_about"));
        press(Qt::Key_Return);
    });
    windows::open("w_lomt_about");
    EXPECT_FALSE(windows::find("w_lomt_about"));
}

}
