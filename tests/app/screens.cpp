// The whole program on the screen that the test is started with; see CMakeLists.txt.
#include "base/globals.h"
#include "records/layout_units.h"
#include "records/marks.h"
#include "support/installation.h"
#include "support/print.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QLibrary>
#include <QMainWindow>
#include <QMdiArea>
#include <QMenuBar>
#include <QScreen>
#include <QScrollBar>
#include <QTest>
#include <QTimer>
#include <QToolBar>

namespace {

// Hands a test's checks to the program itself: workAs starts the real application in this process,
// signs a user in by keystrokes and calls the checks from inside the running event loop.
class Screens : public InstallationTest {
protected:
    // Blocks until the application's loop has ended, so work may refer to the caller's local
    // variables. An ASSERT that fails here leaves only workAs, and the calling test goes on.
    void workAs(const char *user, const std::function<void()> &work)
    {
        sqlca.disconnect();
        const QString libraries = qEnvironmentVariable("MOSK_LIBRARIES");
        // Destroying a QLibrary does not unload it, so these stay loaded although each object
        // lasts for one line only.
        for (const char *name : {"fpkj", "fpcx", "fptj", "fpqt"})
            ASSERT_TRUE(QLibrary(libraries + "/libmosklomt" + name + ".so").load());
        QLibrary application(libraries + "/libmosklomt.so");
        // resolve loads the library on demand and gives null if either the library or the function
        // is missing, so the one check below covers both.
        const auto run = reinterpret_cast<int (*)()>(application.resolve("runApplication"));
        ASSERT_TRUE(run);
        QTimer start;
        // Looks every millisecond until the welcome window is there and some widget has the focus;
        // keys sent earlier would have nowhere to go.
        start.callOnTimeout([&] {
            if (!windows::find("w_lomt_welcome") || !QApplication::focusWidget())
                return;
            // Must come before the keys: sending them and waiting both process events, and a timer
            // still running would enter this function again.
            start.stop();
            // For "clerk" this types clerk, Return, clerk, Return, Return. The focus window is
            // asked for anew at each key, since a Return may bring up another one.
            for (const char key : QByteArray(user) + '\r' + user + "\r\r")
                QTest::keyClick(QGuiApplication::focusWindow(), key);
            if (QTest::qWaitFor([] { return windows::frame() && QApplication::activeWindow() == windows::frame(); }))
                work();
            else
                ADD_FAILURE() << "no frame";
            // Reached after a failure too, as an ASSERT within work only leaves work. Without it
            // the loop inside run() would go on.
            QTimer::singleShot(0, [] { QCoreApplication::exit(0); });
        });
        start.start(1);
        run();
    }

    static int screenWidth() { return QGuiApplication::primaryScreen()->size().width(); }

    // The short wait lets pending show and layout events through, so that callers measure the
    // sheet in its final place.
    static Window *open(const QString &name)
    {
        Window *sheet = windows::open(name);
        QTest::qWait(0);
        return sheet;
    }

    static bool scrolls(const QWidget *widget, Qt::Orientation orientation)
    {
        return std::ranges::any_of(widget->findChildren<QScrollBar *>(), [&](const QScrollBar *bar) {
            return bar->isVisible() && bar->orientation() == orientation;
        });
    }

    // Finds a view by the name of its layout, as a window may hold several. The window must
    // contain that layout, for the result is dereferenced at once.
    static RecordView *viewOf(const QWidget *window, const QString &layout)
    {
        const QList<RecordView *> views = window->findChildren<RecordView *>();
        return *std::ranges::find(views, layout, [](RecordView *view) { return view->store().layout().name; });
    }

    MessageBoxRecorder boxes;
};

}

// Measured on the live frame, in contrast to windows::room(), which is the program's own
// reckoning. The first test requires the two to agree.
static QSize roomBetweenBars()
{
    return windows::frame()->findChild<QMdiArea *>()->viewport()->size();
}

TEST_F(Screens, EverySheetFitsAndNoListScrollsAcrossWhileThereIsRoom)
{
    workAs("admin", [] {
        const QRect room({}, windows::room());
        for (const QString name : {"fpkj", "fptp", "fpbd", "fpzfsj", "fpzfzz", "cxfphm", "cxfpkjrq", "cxfpkpr",
                                   "cxfpcomplex", "cxfpnsrsbh", "cxfpzfrq", "cxfpzfr", "cxfpdxx", "cxyhjbxx", "cxjksj",
                                   "tjfpkjrq", "tjfpshrsbh", "tjfpnsrsbh", "tjfpsdfx", "qdgl", "xxjhgl_hfmxsj"}) {
            SCOPED_TRACE(name.toStdString());
            Window *sheet = open("w_lomt_" + name);
            ASSERT_TRUE(sheet);
            // The parent is the frame around the sheet, placed in the coordinates of the area;
            // hence the room starts at 0,0. It is measured before rows are added.
            const QRect place = sheet->parentWidget()->geometry();
            EXPECT_TRUE(room.contains(place));
            for (RecordView *view : sheet->findChildren<RecordView *>()) {
                // Only visible, enabled grids without strong focus are filled as lists; other
                // views are passed over.
                if (view->isHidden() || view->store().layout().style != RecordStyle::Grid || !view->isEnabled()
                    || view->focusPolicy() == Qt::StrongFocus)
                    continue;
                // They bring the vertical bar.
                for (int row = 0; row < 60; row++)
                    view->store().insertRow();
                QTest::qWait(0);
                EXPECT_EQ(sheet->parentWidget()->height(), room.height());
                // The restore's list has every column of an invoice.
                const bool isTooWide = screenWidth() < 1920 || name == "xxjhgl_hfmxsj";
                // A bar across is allowed only if the list may be too wide and the sheet already
                // takes the full width. At 1920 pixels that leaves the restore's list alone; at
                // 1366 it can be any of them.
                EXPECT_TRUE(!scrolls(view, Qt::Horizontal) || (isTooWide && place.width() == room.width()));
            }
        }
        EXPECT_EQ(roomBetweenBars(), room.size());
    });
}

TEST_F(Screens, TheFrameStillHoldsAnInvoiceWhenItIsNoLongerMaximised)
{
    workAs("clerk", [] {
        QWidget *frame = windows::frame();
        const QWidget *sheet = open("w_lomt_fptp")->parentWidget();
        const QSize maximised = frame->size();
        frame->showNormal();
        // The window system may apply the new size later, so the change is awaited before anything
        // is measured.
        ASSERT_TRUE(QTest::qWaitFor([&] { return frame->size() != maximised; }));
        QTest::qWait(0);
        EXPECT_TRUE(QRect({}, roomBetweenBars()).contains(sheet->geometry()));
        // A tool bar narrower than its size hint would move buttons into an overflow menu.
        EXPECT_LE(frame->findChild<QToolBar *>()->sizeHint().width(), frame->width());
        EXPECT_TRUE(frame->screen()->availableGeometry().contains(frame->geometry()));
    });
}

TEST_F(Screens, TheTextIsAsLargeAsTheWidestListAllowsAndTheAmountIsInSight)
{
    workAs("clerk", [] {
        // Every supported width needs an entry: an unlisted one yields 0, which no font has, and
        // the check fails.
        const QMap<int, int> pixels = {{1024, 14}, {1280, 16}, {1366, 16}, {1920, 18}, {2560, 21}};
        EXPECT_EQ(QApplication::font().pixelSize(), pixels.value(screenWidth()));
        if (screenWidth() < 1366)
            return;
        for (const QString query : {"cxfphm", "cxfpkjrq", "cxfpkpr", "cxfpcomplex", "cxfpzfrq", "cxfpzfr"}) {
            const RecordView *list = viewOf(open("w_lomt_" + query), "d_lomt_" + query);
            // The right edge of the column less the text inset is where right-aligned figures end.
            // That point must lie within the list without scrolling.
            const int figuresEnd = units::toPixels(list->partPlace("hj")).right() - marks::textInset();
            EXPECT_LT(figuresEnd, list->width() - units::scaled(12)) << query.toStdString();
        }
    });
}

TEST_F(Screens, EveryMenuItemOpensItsWindow)
{
    // Goes through all widgets, not just top-level ones, because sheets are children of the frame.
    const auto windowsInSight = [] {
        return std::ranges::count_if(QApplication::allWidgets(), [](const QWidget *widget) {
            return qobject_cast<const Window *>(widget) && widget->isVisible();
        });
    };
    for (const char *user : {"admin", "clerk"}) {
        workAs(user, [&] {
            // The recorder outlives the first user's run, so its boxes would otherwise count for
            // the second.
            boxes.shown.clear();
            for (const QAction *top : qobject_cast<QMainWindow *>(windows::frame())->menuBar()->actions()) {
                // A top entry without a menu is an item in its own right.
                const QList<QAction *> items = top->menu() ? top->menu()->actions() : QList{const_cast<QAction *>(top)};
                for (QAction *item : items) {
                    if (!top->isVisible() || !item->isVisible() || item->isSeparator())
                        continue;
                    // Leaving the program asks a question instead of opening a window, so
                    // questions are counted as well: 3 windows and no question become 3 + 1 = 4.
                    const auto before = windowsInSight() + boxes.texts().count("是否退出本系统？");
                    // Some windows keep the others waiting until they close.
                    bool hasWaited = false;
                    // A modal window holds up trigger() in a loop of its own; this timer fires
                    // inside that loop and closes it. Otherwise it fires during the wait below,
                    // while hasWaited still exists.
                    QTimer::singleShot(0, qApp, [&] {
                        if (QWidget *window = QApplication::activeModalWidget())
                            hasWaited = window->close();
                    });
                    item->trigger();
                    QTest::qWait(1);
                    const auto after = windowsInSight() + boxes.texts().count("是否退出本系统？");
                    EXPECT_TRUE(hasWaited || after == before + 1) << item->text().toStdString();
                }
            }
            for (const QString &text : boxes.texts())
                EXPECT_EQ(text, "是否退出本系统？");
        });
    }
}

TEST_F(Screens, ToolbarAndStatusBarAreWhole)
{
    for (const char *user : {"admin", "clerk"}) {
        workAs(user, [] {
            const QToolBar *toolBar = windows::frame()->findChild<QToolBar *>();
            EXPECT_LE(toolBar->sizeHint().width(), toolBar->width());

            const RecordView *bar = viewOf(windows::frame(), "d_status_bar");
            // Forty full-width characters stand in for a very long name while the bar is filled;
            // the old value is put back afterwards.
            const QString unit = std::exchange(gs_dkdw_mc, QString(40, u'运'));
            // It needn't wait for the clock.
            windows::open("w_lomt_cxfphm");
            EXPECT_EQ(bar->store().text(1, u"other"), "    发票号码查询");
            gs_dkdw_mc = unit;
            for (const QString cell : {"user", "sysdate", "systime", "other"}) {
                EXPECT_GT(units::toPixels(bar->partPlace(cell)).width(),
                          bar->fontMetrics().horizontalAdvance(bar->store().text(1, cell))) << cell.toStdString();
            }
            EXPECT_EQ(bar->width(), windows::frame()->width());
            // Allows the last cell to end 0 to 4 pixels before the bar does: at a width of 1920,
            // from 1916 to 1920.
            EXPECT_NEAR(units::toPixels(bar->partPlace("other")).right(), bar->width() - 2, 2);
        });
    }
}
