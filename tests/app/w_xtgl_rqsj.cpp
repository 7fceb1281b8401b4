/*
 * Works the date and time window by keys alone and judges its state from the labels in sight. The
 * first Return replaces the clock with the choice of a date, and the second brings the clock back.
 */
#include "windows/window_book.h"

#include "support/print.h"

#include <QApplication>
#include <QLibrary>
#include <QTest>

// Keys go where the caret is, through the program's own key rule.
static void press(Qt::Key key, Qt::KeyboardModifiers modifiers = {})
{
    ASSERT_TRUE(QApplication::focusWidget());
    QTest::keyClick(QApplication::focusWidget(), key, modifiers);
}

TEST(DateAndTimeWindow, ADateIsChosenByKeysAndTheClockComesBack)
{
    QLibrary library(QCoreApplication::applicationDirPath() + "/../lib/libmosklomt.so");
    ASSERT_TRUE(library.load()) << library.errorString().toStdString();
    Window *window = windows::open("w_xtgl_rqsj");
    ASSERT_TRUE(window);
    ASSERT_TRUE(QTest::qWaitForWindowActive(window));
    // Hidden labels don't count, so text left in a part that is out of sight can't satisfy a
    // check.
    const auto shows = [window](const QString &text) {
        for (const QLabel *label : window->findChildren<QLabel *>()) {
            if (label->isVisible() && label->text().contains(text))
                return true;
        }
        return false;
    };
    const QString clock = ":";
    const QDate today = QDate::currentDate();
    EXPECT_TRUE(shows(today.toString("yyyy年MM月dd日")));
    EXPECT_TRUE(shows(clock));

    press(Qt::Key_Return);
    EXPECT_FALSE(shows(clock));
    press(Qt::Key_Down, Qt::ControlModifier);
    // addMonths shortens the day where necessary: 31 January leads to the end of February, not
    // into March.
    EXPECT_TRUE(shows(today.addMonths(1).toString("yyyy年MM月")));
    press(Qt::Key_Return);
    EXPECT_TRUE(shows(clock));
    EXPECT_TRUE(shows(today.toString("yyyy年MM月dd日")));
    window->close();
}
