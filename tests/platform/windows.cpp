/*
 * Drives real windows inside a real frame, mostly with key and mouse events, and checks focus,
 * size, place and closing. The small window classes are registered by name through PROGRAM_WINDOW,
 * so the tests open them with windows::open() as a program would. The fixture must hand its frame
 * and room to windows::setFrame() before the first window opens. Windows note their life cycle in
 * one shared list, which is emptied before each test. Questions are answered by a
 * MessageBoxRecorder with prepared answers or, where the real box matters, by a timer.
 */
#include "support/print.h"
#include "records/layout_units.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QComboBox>
#include <QMainWindow>
#include <QMdiArea>
#include <QMdiSubWindow>
#include <QMenu>
#include <QScrollBar>
#include <QTest>
#include <QTimer>

#include <memory>

namespace {

// Windows are created by name, so a test cannot hand them a log of its own; they all write here.
QStringList events;

// A form with one or more of each common control. The keys walk through the controls in the order
// they are created here, not by their place: button comes before second although it lies lower.
class w_sheet : public Window {
public:
    using Window::setTabSequence;

    w_sheet() : Window("票", 2000, 1000)
    {
        first = addEdit({100, 100, 500, 80}, "第一");
        button = addButton("打印", {100, 200, 256, 92});
        second = addEdit({700, 100, 500, 80});
        hidden = addEdit({700, 300, 500, 80});
        // Moving by key has to pass over this one, even where a tab sequence names it.
        hidden->hide();
        box = add(new QComboBox, {100, 400, 500, 80});
        box->addItems({"一", "二"});
        left = addRadioButton("甲", {120, 620, 200, 60});
        right = addRadioButton("乙", {400, 620, 200, 60});
        // At 1500 this button lies beyond the group box, which ends at 800, so it does not take
        // part in the choice between the other two.
        outside = addRadioButton("丙", {1500, 620, 200, 60});
        // The box is created after the buttons it surrounds, so it could come to lie over them;
        // the mouse test looks for that.
        around = addGroupBox({}, {100, 560, 700, 200});
        connect(button, &QPushButton::clicked, this, [this] { clicks++; });
    }
    // Runs before the window is shown. The focus set here is where the key tests start.
    void open() override
    {
        events.append("open " + parameter);
        EXPECT_FALSE(isVisible());
        second->setFocus();
    }
    void openedAgain() override { events.append("again"); }
    bool closeQuery() override
    {
        // Noted before the question is asked, so a refused attempt to close is in the list as
        // well.
        events.append("query");
        return ask("提示信息", "是否退出？");
    }
    void closed() override { events.append("closed"); }

    QLineEdit *first, *second, *hidden;
    QPushButton *button;
    QComboBox *box;
    QRadioButton *left, *right, *outside;
    QGroupBox *around;
    int clicks = 0;
};
PROGRAM_WINDOW(w_sheet, WindowKind::Sheet)

class w_other : public Window {
public:
    w_other() : Window("另", 800, 600) { addEdit({100, 100, 500, 80}); }
};
PROGRAM_WINDOW(w_other, WindowKind::Sheet)

const RecordLayout wideList = {.name = "wide", .style = RecordStyle::Grid, .headerHeight = 80, .detailHeight = 80,
                               .columns = {{.name = "a", .place = {0, 0, 3200, 80}}}};

// A sheet whose list takes up spare room, with one button above the list and one below it, to show
// which of them moves.
class w_list : public Window {
public:
    w_list() : Window("表", 2000, 1292)
    {
        above = addButton("查询", {1600, 20, 256, 92});
        list = addView(wideList, {128, 160, 1760, 800});
        below = addButton("退出", {1632, 1000, 256, 92});
    }
    // Any parameter at all selects the list that grows with its rows; without one it fills the
    // room.
    void open() override { giveRoomTo(list, parameter.isEmpty() ? Rows::Many : Rows::AsShown); }

    QPushButton *above, *below;
    RecordView *list;
};
PROGRAM_WINDOW(w_list, WindowKind::Sheet)

class w_identity : public Window {
public:
    w_identity() : Window({}, 800, 400)
    {
        setFrameless();
        auto *yes = addButton("确定", {100, 100, 256, 92});
        connect(yes, &QPushButton::clicked, this, [this] {
            // The answer has to stand before close(), because closing is what lets openForAnswer()
            // return.
            answer = parameter + "!";
            close();
        });
    }
};
PROGRAM_WINDOW(w_identity, WindowKind::Response)

class w_refuses : public Window {
public:
    w_refuses() : Window({}, 800, 400) {}
    // A window may close itself while it opens; windows::open() then returns null.
    void open() override { close(); }
};
PROGRAM_WINDOW(w_refuses, WindowKind::Response)

class w_dialog : public w_sheet {
public:
    w_dialog() : view(addView(list, {1200, 100, 600, 300}))
    {
        view->store().insertRow();
    }

    // The layout must stay declared before the view: members are initialised in the order of
    // declaration, and addView() is given this layout.
    const RecordLayout list = {.name = "list", .style = RecordStyle::Grid, .detailHeight = 80,
                               .columns = {{.name = "text", .place = {0, 8, 400, 64}, .tabOrder = 1}}};
    RecordView *view;
};
PROGRAM_WINDOW(w_dialog, WindowKind::Popup)

QString nameOf(const QWidget *control)
{
    if (!control)
        return "nothing";
    // Class and position tell controls apart in a failure message, where bare pointers would say
    // nothing.
    return QString::fromLatin1(control->metaObject()->className()) + QString(" at %1 %2")
        .arg(control->x()).arg(control->y());
}

class Windows : public testing::Test {
protected:
    void SetUp() override
    {
        events.clear();
        frame = std::make_unique<QMainWindow>();
        // The frame takes ownership of the room, so the plain pointer is valid as long as the
        // frame lives.
        room = new QMdiArea;
        frame->setCentralWidget(room);
        frame->resize(1200, 800);
        windows::setFrame(frame.get(), room);
        frame->show();
        // Without an active window there is no focus window, and press() would have nowhere to
        // send its keys.
        ASSERT_TRUE(QTest::qWaitForWindowActive(frame.get()));
    }
    w_sheet *openSheet() { return static_cast<w_sheet *>(windows::open("w_sheet", "3")); }
    // As from the keyboard: to the window system's active window, not to a widget of the test's choice.
    void press(int key)
    {
        // An open popup receives the keys although the focus window stays the one beneath it, so
        // it is looked for first.
        const QWidget *popup = QApplication::activePopupWidget();
        QTest::keyClick(popup ? popup->windowHandle() : QGuiApplication::focusWindow(), Qt::Key(key));
    }

    std::unique_ptr<QMainWindow> frame;
    QMdiArea *room = nullptr;
};

}

TEST_F(Windows, SheetOpensOnceAndClosesWhenItsQueryAgrees)
{
    Window *sheet = openSheet();
    ASSERT_TRUE(sheet);
    EXPECT_EQ(windows::activeSheet(), sheet);
    windows::open("w_other");
    EXPECT_NE(windows::activeSheet(), sheet);
    // Opening it a second time brings the same window forward and calls openedAgain() instead of
    // open().
    EXPECT_EQ(openSheet(), sheet);
    EXPECT_EQ(windows::activeSheet(), sheet);
    EXPECT_EQ(windows::sheets().size(), 2);

    // The first answer refuses sheet->close(), the second agrees to windows::close().
    MessageBoxRecorder boxes({false, true});
    EXPECT_FALSE(sheet->close());
    EXPECT_EQ(windows::find("w_sheet"), sheet);
    windows::close("w_sheet");
    EXPECT_FALSE(windows::find("w_sheet"));
    // The name is free at once, but the sub window around the sheet needs a turn of the event loop
    // to go.
    QTest::qWait(0);
    EXPECT_EQ(room->subWindowList().size(), 1);
    EXPECT_EQ(events, QStringList({"open 3", "again", "query", "query", "closed"}));
    EXPECT_TRUE(openSheet());
}

TEST_F(Windows, EscapeClosesADialogFromAnyControlButNoSheet)
{
    // No answers are prepared, and the dialog has to stay open through all five controls below.
    MessageBoxRecorder boxes;
    openSheet();
    press(Qt::Key_Escape);
    EXPECT_EQ(boxes.shown.size(), 0);

    auto *dialog = static_cast<w_dialog *>(windows::open("w_dialog"));
    ASSERT_TRUE(QTest::qWaitFor([&] { return QApplication::activeWindow() == dialog; }));
    for (QWidget *control : QList<QWidget *>{dialog->first, dialog->button, dialog->box, dialog->left, dialog->view}) {
        boxes.shown.clear();
        control->setFocus();
        press(Qt::Key_Escape);
        EXPECT_EQ(boxes.texts(), QStringList("是否退出？")) << nameOf(control).toStdString();
    }

    // An open list closes first, and holding the key does no more.
    boxes.answers = {true};
    dialog->box->setFocus();
    dialog->box->showPopup();
    press(Qt::Key_Escape);
    // The last argument marks a key repeat. The prepared yes would close the dialog if the repeat
    // were taken for a new press.
    QKeyEvent held(QEvent::KeyPress, Qt::Key_Escape, {}, {}, true);
    QApplication::sendEvent(dialog->box, &held);
    ASSERT_TRUE(windows::find("w_dialog"));
    QTest::keyClick(dialog->box, Qt::Key_Escape);
    EXPECT_FALSE(windows::find("w_dialog"));
}

TEST_F(Windows, ClosingByTheTitleBarAsksToo)
{
    openSheet();
    MessageBoxRecorder boxes({false, false});
    // This takes the same way as the close button in the title bar, and the refused question must
    // keep the sheet.
    room->activeSubWindow()->close();
    EXPECT_TRUE(windows::find("w_sheet"));
    EXPECT_EQ(boxes.texts(), QStringList("是否退出？"));
    // Ctrl+F4 goes to the frame's window, since a sheet has no window of its own in the window
    // system.
    QTest::keyClick(frame->windowHandle(), Qt::Key_F4, Qt::ControlModifier);
    EXPECT_EQ(boxes.shown.size(), 2);
}

TEST_F(Windows, ClosingASheetBringsBackTheOneUsedBefore)
{
    // The order of use is list, form, other. When the last closes, the form must come back, not
    // the list, with the focus on the control it had.
    windows::open("w_list");
    Window *used = openSheet();
    windows::open("w_other")->close();
    QTest::qWait(0);
    EXPECT_EQ(windows::activeSheet(), used);
    EXPECT_EQ(QApplication::focusWidget(), static_cast<w_sheet *>(used)->second);
}

TEST_F(Windows, AListFollowsTheFrameAndAFormKeepsItsSize)
{
    const Window *form = openSheet();
    const QSize formSize = form->size();
    auto *sheet = static_cast<w_list *>(windows::open("w_list"));
    const QRect above = sheet->above->geometry();
    // The last size repeats the first, so the list must also grow again after it has shrunk.
    for (const QSize size : {QSize(1000, 700), QSize(600, 400), QSize(500, 290), QSize(1000, 700)}) {
        SCOPED_TRACE(size.width());
        frame->resize(size);
        const QWidget *whole = sheet->parentWidget();
        EXPECT_TRUE(QTest::qWaitFor([&] { return windows::room() == size && whole->height() == size.height(); }));
        // Below 700 the sheet takes the full width of the room. Above that the list stops near 715
        // pixels and the sheet is centred.
        if (size.width() < 700)
            EXPECT_EQ(whole->width(), size.width());
        else
            EXPECT_NEAR(sheet->list->width(), 715, 15);
        EXPECT_NEAR(whole->geometry().center().x(), size.width() / 2, 2);
        EXPECT_EQ(sheet->above->geometry(), above);
        // The layout puts the list's bottom at 960 and the button at 1000, with both right edges
        // at 1888. QRect counts its bottom as the last row inside, so 11 means a gap of 10 pixels.
        EXPECT_EQ(sheet->below->geometry().topRight(), sheet->list->geometry().bottomRight() + QPoint(0, 11));
        EXPECT_TRUE(sheet->rect().contains(sheet->below->geometry()));
        EXPECT_EQ(form->size(), formSize);
        EXPECT_TRUE(room->rect().contains(form->parentWidget()->geometry()));
    }
}

TEST_F(Windows, ASheetStaysWhereItWasPutButNeverOnTop)
{
    room->setHorizontalScrollBarPolicy(Qt::ScrollBarAsNeeded);
    room->setVerticalScrollBarPolicy(Qt::ScrollBarAsNeeded);
    auto *sheet = static_cast<QMdiSubWindow *>(openSheet()->parentWidget());
    // Past the edge the scroll bars appear and make the viewport smaller than the room; back
    // inside they go. Neither change may move the sheet.
    for (const auto &[place, isOverEdge] : {std::pair(QPoint(1000, 700), true), {{20, 30}, false}}) {
        sheet->move(place);
        EXPECT_TRUE(QTest::qWaitFor([&] { return (room->viewport()->size() != room->size()) == isOverEdge; }));
        EXPECT_EQ(sheet->pos(), place);
    }

    // A list that gave way to the scroll bars would make them go again, for ever.
    QWidget *list = windows::open("w_list")->parentWidget();
    // The list's right edge ends three pixels outside the room, just enough to call up a scroll
    // bar.
    const QRect nudged(room->width() - list->width() + 3, 3, list->width(), list->height());
    list->move(nudged.topLeft());
    // Gives a list that keeps adjusting itself time to show it.
    QTest::qWait(50);
    EXPECT_EQ(list->geometry(), nudged);

    for (QAction *item : sheet->systemMenu()->actions())
        EXPECT_FALSE(item->text().contains("Top"));
}

TEST_F(Windows, ASheetIsCalledBackOnceItsTitleIsOutOfSight)
{
    room->setHorizontalScrollBarPolicy(Qt::ScrollBarAsNeeded);
    room->setVerticalScrollBarPolicy(Qt::ScrollBarAsNeeded);
    Window *window = openSheet();
    QWidget *sheet = window->parentWidget();
    const QPoint home = sheet->pos();
    // The first leaves five pixels of the title in sight, which counts as lost. The second leaves
    // 100 of the room's 800 pixels and is left alone.
    const QPoint sliver(20, room->height() - 5), partlyOut(20, 700);
    for (const auto &[dragged, found] : {std::pair(QPoint(20, 900), home), {sliver, home}, {partlyOut, partlyOut}}) {
        // Another sheet in front makes sure that bringToFront() has something to do.
        windows::open("w_other");
        sheet->move(dragged);
        QTest::qWait(0);
        windows::bringToFront(window);
        EXPECT_EQ(windows::activeSheet(), window);
        EXPECT_EQ(sheet->pos(), found);
    }
    // The room is scrolled to another sheet.
    windows::find("w_other")->parentWidget()->move(20, 1500);
    QTest::qWait(0);
    // Scrolling moves the sheets as well, so the form is out of sight without having been dragged
    // there.
    room->verticalScrollBar()->setValue(room->verticalScrollBar()->maximum());
    windows::bringToFront(window);
    EXPECT_EQ(sheet->pos(), home);
}

TEST_F(Windows, AListOfFewRowsGrowsWithThem)
{
    auto *sheet = static_cast<w_list *>(windows::open("w_list", "as shown"));
    const QPoint corner = sheet->parentWidget()->pos();
    // The list may grow by the height that the sheet leaves free in the room.
    const int most = sheet->list->height() + room->height() - sheet->parentWidget()->height();
    // 800 units show as 200 pixels, so a row of 80 takes 20. Three rows fit the designed height.
    // Fifteen and the header need 320, and the list comes to 322. The final 0 checks that it
    // shrinks back.
    for (const auto &[rows, height] : {std::pair{3, 200}, {15, 322}, {100, most}, {0, 200}}) {
        sheet->list->store().reset();
        for (int row = 0; row < rows; row++)
            sheet->list->insertRow();
        // The height follows the rows only once the event loop has run.
        QTest::qWait(0);
        EXPECT_EQ(sheet->list->height(), height);
        EXPECT_EQ(sheet->parentWidget()->pos(), corner);
    }
}

TEST_F(Windows, UnknownNamesOpenNothing)
{
    EXPECT_FALSE(windows::isKnown("w_nothing"));
    EXPECT_FALSE(windows::open("w_nothing"));
}

TEST_F(Windows, KeysMoveThroughTheControls)
{
    w_sheet *sheet = openSheet();
    EXPECT_EQ(QApplication::focusWidget(), sheet->second);
    // Each step starts where the one before ended, so the order is part of the test. Return moves
    // on from a field or a closed list but stays on a button, and both ends wrap round: Down from
    // outside leads to first, and Backtab leads back.
    const struct {
        int key;
        QWidget *lands;
    } steps[] = {
        {Qt::Key_Down, sheet->box},      {Qt::Key_PageDown, sheet->left}, {Qt::Key_Return, sheet->left},
        {Qt::Key_Up, sheet->box},        {Qt::Key_Return, sheet->left},   {Qt::Key_Tab, sheet->right},
        {Qt::Key_Down, sheet->outside},  {Qt::Key_Down, sheet->first},    {Qt::Key_Enter, sheet->button},
        {Qt::Key_Return, sheet->button}, {Qt::Key_PageUp, sheet->first},  {Qt::Key_Backtab, sheet->outside},
    };
    for (const auto &step : steps) {
        press(step.key);
        EXPECT_EQ(nameOf(QApplication::focusWidget()), nameOf(step.lands)) << "after key " << std::hex << step.key;
    }
    // Enter on the field only moved to the button; the Return after it made the one click.
    EXPECT_EQ(sheet->clicks, 1);
    // Up and Down passed through the closed list without changing its choice.
    EXPECT_EQ(sheet->box->currentIndex(), 0);
}

TEST_F(Windows, AnOpenListKeepsItsKeys)
{
    w_sheet *sheet = openSheet();
    sheet->box->setFocus();
    press(Qt::Key_F4);
    ASSERT_TRUE(QApplication::activePopupWidget());
    press(Qt::Key_Down);
    // Return here only picks the entry. Were it also handled as a move, the focus would leave the
    // box.
    press(Qt::Key_Return);
    EXPECT_EQ(sheet->box->currentIndex(), 1);
    EXPECT_EQ(QApplication::focusWidget(), sheet->box);
}

TEST_F(Windows, TheWheelLeavesAClosedListAlone)
{
    w_sheet *sheet = openSheet();
    const QPointF inside = sheet->box->rect().center();
    // One notch downwards, which would otherwise choose the second entry.
    QWheelEvent step(inside, sheet->box->mapToGlobal(inside), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
    // Marks the step as coming from the window system. sendEvent() would clear the mark again, so
    // notify() is called directly.
    QSpontaneKeyEvent::setSpontaneous(&step);
    qApp->notify(sheet->box, &step);
    EXPECT_EQ(sheet->box->currentIndex(), 0);
    EXPECT_EQ(QApplication::focusWidget(), sheet->second);
}

TEST_F(Windows, AHeldEnterClicksOnce)
{
    w_sheet *sheet = openSheet();
    sheet->button->setFocus();
    press(Qt::Key_Return);
    // A repeat of the same key, as it comes while Enter is held down.
    QKeyEvent held(QEvent::KeyPress, Qt::Key_Return, {}, "\r", true);
    QApplication::sendEvent(sheet->button, &held);
    EXPECT_EQ(sheet->clicks, 1);
}

TEST_F(Windows, AnUnusedAltKeyLeavesASelectedTextAlone)
{
    w_sheet *sheet = openSheet();
    sheet->first->setText("2026-12-01");
    sheet->first->setFocus();
    sheet->first->selectAll();
    // No control has Z as its Alt key. A field that took it as a letter would replace the whole
    // selected text.
    QTest::keyClick(QGuiApplication::focusWindow(), Qt::Key_Z, Qt::AltModifier);
    EXPECT_EQ(sheet->first->text(), "2026-12-01");
}

TEST_F(Windows, AnAltKeyClicksBeforeAnythingElseCanBeTyped)
{
    w_sheet *sheet = openSheet();
    sheet->button->setText("打印[&P]");
    sheet->first->setFocus();
    QTest::keyClick(frame->windowHandle(), Qt::Key_P, Qt::AltModifier);
    // Checked without a turn of the event loop: the click must have happened by the time the key
    // has been handled.
    EXPECT_EQ(sheet->clicks, 1);
}

// The questions are real ones here, so a timer answers them.
TEST_F(Windows, ALetterAnswersAQuestionBeforeAnythingElseCanBeTyped)
{
    // ask() blocks, so the timer fires inside the event loop of the box itself.
    QTimer::singleShot(0, [] {
        QWindow *box = QApplication::activeModalWidget()->windowHandle();
        QTest::keyClick(box, Qt::Key_Y);
        // Y alone should close the box. Return is there to end the question if it did not, so that
        // the test does not hang.
        if (box->isVisible())
            QTest::keyClick(box, Qt::Key_Return);
    });
    EXPECT_TRUE(ask("提示信息", "是否打印发票？"));
}

TEST_F(Windows, TabKeepsToTheSequence)
{
    w_sheet *sheet = openSheet();
    // The sequence replaces the order of creation, passes over the hidden field and starts again
    // after its last control.
    sheet->setTabSequence({sheet->second, sheet->hidden, sheet->button, sheet->first});
    for (QWidget *lands : std::initializer_list<QWidget *>{sheet->button, sheet->first, sheet->second}) {
        press(Qt::Key_Tab);
        EXPECT_EQ(nameOf(QApplication::focusWidget()), nameOf(lands));
    }
}

TEST_F(Windows, RadioButtonsExcludeEachOtherInsideTheirBox)
{
    w_sheet *sheet = openSheet();
    for (QRadioButton *button : {sheet->left, sheet->right, sheet->outside}) {
        // The click goes to whatever lies on top at that spot, so a group box covering the buttons
        // would be noticed.
        QTest::mouseClick(sheet->childAt(button->geometry().center()), Qt::LeftButton);
        EXPECT_TRUE(button->isChecked());
    }
    EXPECT_FALSE(sheet->left->isChecked());
    // The click on outside came last and must not have cleared the choice inside the box.
    EXPECT_TRUE(sheet->right->isChecked());
}

TEST_F(Windows, AResponseWindowHandsBackItsAnswer)
{
    // openForAnswer() returns only when the window has closed, so the key is pressed from a timer
    // while it waits.
    QTimer::singleShot(0, frame.get(), [this] {
        Window *window = windows::find("w_identity");
        EXPECT_TRUE(window->isModal());
        EXPECT_TRUE(QTest::qWaitFor([window] { return QApplication::activeWindow() == window; }));
        press(Qt::Key_Return);
    });
    EXPECT_EQ(windows::openForAnswer("w_identity", "abc"), QString("abc!"));
    EXPECT_FALSE(windows::find("w_identity"));
    EXPECT_FALSE(windows::open("w_refuses"));
}

TEST_F(Windows, WhatIsTypedDuringBusyWorkIsLost)
{
    w_sheet *sheet = openSheet();
    sheet->button->setFocus();
    {
        // Both keys are queued while the notice is up, and it ends at the closing brace. Return
        // would click the button and Down would move the focus, so each would leave a trace.
        BusyNotice notice;
        QApplication::postEvent(sheet->button, new QKeyEvent(QEvent::KeyPress, Qt::Key_Return, {}));
        QApplication::postEvent(sheet->button, new QKeyEvent(QEvent::KeyPress, Qt::Key_Down, {}));
    }
    EXPECT_EQ(sheet->clicks, 0);
    EXPECT_EQ(QApplication::focusWidget(), sheet->button);
}

TEST(LayoutUnits, TouchingPartsTouchOnTheScreen)
{
    units::setScale(16 / 12.0);
    // Steps of 7 give starting points with different remainders, so edges are rounded up as well
    // as down.
    for (int x = 0; x < 200; x += 7) {
        const QRect left = units::toPixels({x, x, 101, 33});
        const QRect right = units::toPixels({x + 101, x + 33, 50, 50});
        // QRect's right() is the last column inside, hence the 1. Edges must be converted, not
        // widths: a width rounded by itself could leave a gap or an overlap of one pixel.
        EXPECT_EQ(left.right() + 1, right.left());
        EXPECT_EQ(left.bottom() + 1, right.top());
    }
    EXPECT_EQ(units::toPixelsX(3351), 977);
    // The scale is shared by all conversions, so it is set back for whatever runs next.
    units::setScale(1);
}
