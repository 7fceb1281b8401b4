/*
 * Plays a hand at keyboard, pointer and input method against one sheet and checks which text,
 * selection, focus and stored value are left. The fixture opens the sheet in a shown frame and
 * sends keys and clicks to the window in front, which is the popup if one is open. Composed words
 * go straight to the popup or the widget with the focus. Many checks run twice, in a cell of the
 * record view and in the edit of the same name. Clicks whose distance in time matters carry stamps
 * from the fixture's own clock.
 */
#include "support/print.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QClipboard>
#include <QComboBox>
#include <QListView>
#include <QMdiArea>
#include <QMdiSubWindow>
#include <QMenu>
#include <QScrollBar>
#include <QTest>
#include <QTimer>
#include <QWindow>

// Cells and edits as a hand meets them: in a sheet, with everything sent to the window system's windows, so that the
// toolkit moves the focus and passes unused events on as it does at the desk.
namespace {

const RecordLayout goods{.name = "goods", .columns = {{.name = "mc"}}};

// The limits count a Chinese character as two: typedLimit 8 holds "x一二三", which is 7, but no
// fourth one, which would make 9. The limit of 40 lets a name that is picked from the list be
// longer than one that is typed.
const RecordLayout form{
    .name = "form",
    .detailHeight = 900,
    .columns = {
        {.name = "name", .limit = 40, .place = {10, 10, 900, 80}, .tabOrder = 10, .edit = EditStyle::List,
         .typedLimit = 8, .list = &goods, .listStores = "mc"},
        {.name = "id", .limit = 8, .place = {10, 110, 900, 80}, .tabOrder = 20, .inputMethod = false},
        {.name = "digits", .place = {10, 210, 900, 80}, .tabOrder = 30, .edit = EditStyle::Mask, .mask = "########"},
        {.name = "date", .type = ValueType::DateTime, .place = {10, 310, 900, 80}, .tabOrder = 40},
        {.name = "amount", .type = ValueType::Number, .places = 2, .place = {10, 410, 900, 80}, .tabOrder = 50,
         .edit = EditStyle::Mask, .mask = "######0.00"},
        {.name = "kind", .place = {10, 510, 900, 80}, .tabOrder = 60, .edit = EditStyle::Choice,
         .codes = {{"1", "收货人"}, {"2", "发货人"}}},
        {.name = "remarks", .place = {10, 610, 900, 200}, .tabOrder = 70, .edit = EditStyle::Lines},
        {.name = "party", .limit = 20, .place = {10, 815, 900, 80}, .tabOrder = 80, .inputMethod = false},
    },
    .texts = {{.name = "caption", .text = "备注", .place = {1000, 610, 200, 80}}},
};

// The columns are 2400 wide together and the view gets 800, so the last one is out of sight until
// the list scrolls.
const RecordLayout wideList{
    .name = "list",
    .style = RecordStyle::Grid,
    .detailHeight = 80,
    .columns = {{.name = "first", .place = {0, 0, 1500, 80}}, {.name = "last", .place = {1500, 0, 900, 80}}},
};

// Shows the form's fields as cells in view and five of them again as edits, kept in edits by
// column name. That name is how a check finds the twin of a cell, so both need the same name and
// the same limit for typing.
class w_typing : public Window {
public:
    w_typing() : Window("票", 3000, 1500)
    {
        view = addView(form, {0, 0, 1400, 950});
        view->insertRow();
        edits = {{"name", addEdit({1500, 0, 900, 80}, {}, 8)},
                 {"id", addIdEdit({1500, 100, 900, 80}, {}, 8)},
                 {"digits", addDigitsEdit({1500, 200, 900, 80}, {}, 8)},
                 {"date", addDateEdit({1500, 300, 900, 80})},
                 {"party", addIdEdit({1500, 400, 900, 80}, {}, 20)}};
        recipient = addRadioButton("受票方", {1500, 500, 300, 80});
        // A click on this button leaves the focus in the field, which makes it a place beside the
        // fields.
        recipient->setFocusPolicy(Qt::NoFocus);
        list = addView(wideList, {0, 1000, 800, 350});
        list->insertRow();
        box = add(new QComboBox, {1500, 700, 900, 80});
    }

    RecordView *view;
    RecordView *list;
    QMap<QString, QLineEdit *> edits;
    QRadioButton *recipient;
    QComboBox *box;
};
PROGRAM_WINDOW(w_typing, WindowKind::Sheet)

class Typing : public testing::Test {
protected:
    void SetUp() override
    {
        room.resize(1200, 800);
        windows::setFrame(&room, &room);
        room.show();
        // Keys reach a focus widget only in an active window, so the sheet is opened after the
        // frame has become active.
        ASSERT_TRUE(QTest::qWaitForWindowActive(&room));
        sheet = static_cast<w_typing *>(windows::open("w_typing"));
        view = sheet->view;
    }

    static QWidget *popup() { return QApplication::activePopupWidget(); }
    // Looked up anew for each event, because a single key or click can open or close the popup
    // that takes the next one.
    QWindow *front() { return (popup() ? popup() : &room)->windowHandle(); }
    void key(int key, Qt::KeyboardModifiers held = {}) { QTest::keyClick(front(), Qt::Key(key), held); }
    void type(const char *text)
    {
        for (; *text; ++text)
            QTest::keyClick(front(), *text);
    }
    // The event bypasses the window, so its receiver is chosen here: an open popup before the
    // widget with the focus.
    void compose(const QString &text)
    {
        QInputMethodEvent event;
        event.setCommitString(text);
        QCoreApplication::sendEvent(popup() ? popup() : QApplication::focusWidget(), &event);
    }
    static void showUnfinished(const QString &word)
    {
        QInputMethodEvent event(word, {});
        QCoreApplication::sendEvent(popup() ? popup() : QApplication::focusWidget(), &event);
    }
    // The event that makes the toolkit take the word goes first and the empty word follows at
    // once. That event in front is what sets this apart from a word the user has wiped.
    void takeUnfinished(QEvent &&way)
    {
        QCoreApplication::sendEvent(front(), &way);
        showUnfinished("");
    }
    static bool offersInputMethod()
    {
        QInputMethodQueryEvent query(Qt::ImEnabled);
        QCoreApplication::sendEvent(popup() ? popup() : QApplication::focusWidget(), &query);
        return query.value(Qt::ImEnabled).toBool();
    }
    void click(const QPoint &onScreen, Qt::KeyboardModifiers held = {}, Qt::MouseButton button = Qt::LeftButton)
    {
        QTest::mouseClick(front(), button, held, front()->mapFromGlobal(onScreen));
    }
    // A hand moves a little while it holds the button.
    void clickByHand(const QPoint &onScreen, int moved)
    {
        const QPoint place = front()->mapFromGlobal(onScreen);
        // With moved = 2 the press is at x and the release at x + 2.
        QTest::mousePress(front(), Qt::LeftButton, {}, place);
        QTest::mouseMove(front(), place + QPoint(moved, 0));
        QTest::mouseRelease(front(), Qt::LeftButton, {}, place + QPoint(moved, 0));
    }
    static QPoint placeIn(const QWidget *edit, int x) { return edit->mapToGlobal(QPoint(x, edit->height() / 2)); }
    // In the edit that has the focus: "|" clicks at that place, "^" with Shift, "<" is Backspace, "~" Right and Left, "!"
    // Home and Delete, "&" Alt, "*" a 7 that is held down, and "_" a pause. The rest is typed.
    void follow(const char *steps, int x, int moved)
    {
        const QPoint place = placeIn(QApplication::focusWidget(), x);
        for (; *steps; ++steps) {
            // The pause outlasts the double click interval by 20 ms. The held key is eight presses
            // without a release between them, marked as repeats by the last argument.
            if (*steps == '|')
                clickByHand(place, moved);
            else if (*steps == '^')
                click(place, Qt::ShiftModifier);
            else if (*steps == '<')
                key(Qt::Key_Backspace);
            else if (*steps == '~')
                key(Qt::Key_Right), key(Qt::Key_Left);
            else if (*steps == '!')
                key(Qt::Key_Home), key(Qt::Key_Delete);
            else if (*steps == '&')
                key(Qt::Key_Alt);
            else if (*steps == '_')
                QTest::qWait(QApplication::doubleClickInterval() + 20);
            else if (*steps != '*')
                QTest::keyClick(front(), *steps);
            else
                for (int i = 0; i < 8; ++i)
                    qt_handleKeyEvent(front(), QEvent::KeyPress, Qt::Key_7, {}, "7", true);
        }
    }
    // Sends press, move and release with stamps one millisecond apart. The move has no button of
    // its own but reports the left one as held; the release reports none. Without a distance the
    // move is left out, so that a still click is just two events.
    void drag(const QPoint &from, const QPoint &to)
    {
        for (const QEvent::Type type : {QEvent::MouseButtonPress, QEvent::MouseMove, QEvent::MouseButtonRelease}) {
            const Qt::MouseButton button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
            const Qt::MouseButtons held = type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton;
            const QPoint place = type == QEvent::MouseButtonPress ? from : to;
            if (from != to || type != QEvent::MouseMove)
                qt_handleMouseEvent(front(), front()->mapFromGlobal(place), place, held, button, type, {}, ++clock);
        }
    }
    // So many milliseconds after the last such click; the test library's own clock would part any two.
    void clickAt(const QPoint &onScreen, int later, int moved = 0)
    {
        // For later = 100 the second press comes 102 ms after the first: one to the release, 100
        // here and one for the press itself. With a move between, it is 103.
        clock += later;
        drag(onScreen, onScreen + QPoint(moved, 0));
    }
    // Looks down the view in steps of four pixels and returns the middle of the first part of that
    // name, in screen coordinates. A second x is tried because the caption stands to the right of
    // the fields. If nothing is found, the test is marked as failed but goes on with the point (0,
    // 0).
    QPoint cell(const QString &name)
    {
        for (QPoint point(0, 0); point.y() < view->height(); point += QPoint(0, 4)) {
            for (const int x : {20, 240}) {
                if (const RecordPart part = view->partAt({x, point.y()}); part.name == name)
                    return view->mapToGlobal(part.area.center());
            }
        }
        ADD_FAILURE() << "no cell " << name.toStdString();
        return {};
    }

    // Works on row 1, which the window has inserted. The view hands the focus to its editor, so
    // QApplication::focusWidget() is that editor afterwards.
    void enterCell(const QString &name)
    {
        view->setCurrent(1, name);
        view->setFocus();
    }
    // The check runs in the cell of that name and in the edit, and gets a function that reads the text there.
    template <class Check> void inCellAndEdit(const QString &name, Check check)
    {
        {
            SCOPED_TRACE("cell " + name.toStdString());
            enterCell(name);
            check([this] { return view->editedText(); });
        }
        // Amount, kind and remarks have no edit, so for them the check runs only once.
        if (QLineEdit *edit = sheet->edits.value(name)) {
            SCOPED_TRACE("edit " + name.toStdString());
            focusAndSelect(edit);
            check([edit] { return edit->text(); });
        }
    }
    void offer(const QStringList &names)
    {
        RecordStore *list = view->list("name");
        for (const QString &name : names)
            list->setValue(list->insertRow(), u"mc", name);
    }
    // More than a list shows at once: 10 to 49.
    void offerNumbers()
    {
        QStringList names;
        for (int i = 10; i < 50; ++i)
            names.append(QString::number(i));
        offer(names);
    }

    QMdiArea room;
    w_typing *sheet = nullptr;
    RecordView *view = nullptr;
    int clock = 1'000'000;
};

}

TEST_F(Typing, OnlyWhereWordsBelongIsAnInputMethodOfferedOrHeard)
{
    for (const QString name : {"id", "name", "digits", "date", "remarks", "amount"}) {
        const bool words = name == "name" || name == "remarks";
        inCellAndEdit(name, [&](auto text) {
            EXPECT_EQ(offersInputMethod(), words);
            const QString before = text();
            compose("1");
            EXPECT_EQ(text(), words ? "1" : before);
        });
    }
    sheet->edits["name"]->setEchoMode(QLineEdit::Password);
    sheet->edits["name"]->setFocus();
    EXPECT_FALSE(offersInputMethod());
}

TEST_F(Typing, CellsAndEditsPasteAlike)
{
    // A name takes as much as fits and stops at the ™; an id or a code is taken whole or not at
    // all. So "12345" and "MA12", nine together, stay "12345". A paste that has the full length by
    // itself, like "MA345678", replaces what was typed. 2026-02-30 is refused because there is no
    // such day.
    const struct {
        const char *name, *typed, *pasted, *left;
    } cases[] = {
        {"name", "x", " 煤炭 \r\n", "x 煤炭"},
        {"name", "x", "一二三四五", "x一二三"},
        {"name", "x", "某\u00a0某", "x某 某"},
        {"name", "x", "某　某", "x某　某"},
        {"name", "x", "某\u200b某™某", "x某某"},
        {"id", "1", " MA1 \n", "1MA1"},
        {"id", "1", "\ufeffMA\u200b1\u00ad \n", "1MA1"},
        {"id", "1", "MA1™2", "1"},
        {"id", "1", "MA345678", "MA345678"},
        {"id", "12345", "MA12", "12345"},
        {"digits", "0", "0001001 \n", "00001001"},
        {"digits", "0", "00001001", "00001001"},
        {"digits", "00001001", "0000 1002", "00001002"},
        {"digits", "0", "000010011", "0"},
        {"date", "20260101", "2026-07-15\n", "2026-07-15"},
        {"date", "20260101", " 2026/7/5", "2026-07-05"},
        {"date", "20260101", "20260715", "2026-07-15"},
        {"date", "20260101", "2026-02-30", "2026-01-01"},
    };
    for (const auto &one : cases) {
        inCellAndEdit(one.name, [&](auto text) {
            type(one.typed);
            QApplication::clipboard()->setText(one.pasted);
            key(Qt::Key_V, Qt::ControlModifier);
            EXPECT_EQ(text(), one.left) << one.pasted;
        });
    }
}

TEST_F(Typing, ARightClickOpensTheMenuThatPastes)
{
    QApplication::clipboard()->setText("1001\n");
    for (const QString name : {"remarks", "name", "amount"}) {
        // Into another cell, then into the open one.
        for (const QString expected : {"1001", "10011001"}) {
            // The amount's mask has seven places before the point, and the second round would make
            // eight digits.
            if (name == "amount" && expected.size() > 4)
                continue;
            click(cell(name), {}, Qt::RightButton);
            auto *menu = qobject_cast<QMenu *>(popup());
            ASSERT_TRUE(menu) << name.toStdString();
            // The standard edit menu counts its separator: undo, redo, separator, cut, copy, and
            // then paste at index 5.
            const QAction *paste = menu->actions().at(5);
            menu->setActiveAction(const_cast<QAction *>(paste));
            key(Qt::Key_Return);
            EXPECT_EQ(view->editedText(), expected) << name.toStdString();
        }
    }
}

TEST_F(Typing, AfterADigitTooManyANumberStandsStillUntilItIsMended)
{
    // The eighth digit is refused, and so are the point and the 90 behind it. Otherwise 1234567.90
    // would stand there, which looks right but is about a tenth of what was meant. Backspace ends
    // the standstill: 123456 and then 7.90.
    enterCell("amount");
    type("12345678.90");
    EXPECT_EQ(view->editedText(), "1234567");
    key(Qt::Key_Backspace);
    type("7.90");
    EXPECT_EQ(view->editedText(), "1234567.90");

    // The point was taken by an input method that didn't keep away.
    enterCell("amount");
    // The refused full stop has to block the 5, or 1.5 would become 15.
    type("1");
    compose("。");
    type("5");
    EXPECT_EQ(view->editedText(), "1");
}

TEST_F(Typing, AStrayLetterDoesNotEraseASelectedDate)
{
    inCellAndEdit("date", [this](auto text) {
        type("2026-07-15");
        key(Qt::Key_A, Qt::ControlModifier);
        type("y ");
        EXPECT_EQ(text(), "2026-07-15");
    });
}

TEST_F(Typing, AfterAClickBehindADateItCanBeTypedAnewOrMended)
{
    // What follows the click decides. Eight digits behind a finished date are a new one, while a
    // date that has only year and month goes on with 15. Backspace takes the 5, and a 6 then makes
    // 16. The last case has lost its leading 2, so Backspace just shortens what is left.
    const struct {
        const char *steps, *left;
    } cases[] = {
        {"20260715|20261215", "2026-12-15"}, {"20260715|-", "2026-07-15"}, {"20260715|<6", "2026-07-16"},
        {"202607|15", "2026-07-15"},         {"2026|1215", "2026-12-15"},  {"20260715!|<", "026-07-1"},
    };
    for (const auto &one : cases) {
        inCellAndEdit("date", [&](auto text) {
            follow(one.steps, QApplication::focusWidget()->width() - 8, 0);
            EXPECT_EQ(text(), one.left) << one.steps;
            focusAndSelect(QApplication::focusWidget());
            key(Qt::Key_Delete);
        });
    }
    // What the pointer has selected is all that a digit replaces.
    inCellAndEdit("date", [&](auto text) {
        type("20260715");
        const QWidget *edit = QApplication::focusWidget();
        // Just at the left of the last digit, so that the pointer, pulled back from behind the
        // text, selects the 5 alone.
        const int lastDigit = edit->fontMetrics().horizontalAdvance("2026-07-1") + 3;
        const int behind = edit->width() - 8;
        clickByHand(placeIn(edit, behind), lastDigit - behind);
        type("6");
        EXPECT_EQ(text(), "2026-07-16");

        QTest::mouseDClick(front(), Qt::LeftButton, {}, front()->mapFromGlobal(placeIn(edit, behind)));
        type("20261215");
        EXPECT_EQ(text(), "2026-12-15");
    });
}

TEST_F(Typing, ADateThatIsTypedAfterAClickIsTheOneTyped)
{
    QLineEdit *edit = sheet->edits["date"];
    // Puts the same date into cell and edit, then moves the focus to the field or to the name
    // cell. The click thus either meets a field in use or is itself what enters it.
    const auto typeAfterClick = [&](bool inCell, bool hasFocus, const QPoint &place, int moved, const char *date) {
        view->store().setValue(1, u"date", QDate(2026, 12, 27).startOfDay());
        setDateIn(edit, QDate(2026, 12, 27));
        enterCell(inCell && hasFocus ? "date" : "name");
        if (!inCell && hasFocus)
            focusAndSelect(edit);
        clickByHand(place, moved);
        type(date);
        return inCell ? view->editedText() : edit->text();
    };
    enterCell("date");
    const auto areaOf = [](const QWidget *field) { return QRect(field->mapToGlobal(QPoint(0, 0)), field->size()); };
    // The second area is measured while the date cell is entered, for then the focus widget is the
    // editor in that cell's place.
    for (const auto &[inCell, area] : {std::pair(false, areaOf(edit)), {true, areaOf(QApplication::focusWidget())}}) {
        for (int x = area.left() + 3; x < area.right() - 3; x += 4) {
            for (const int moved : {0, 2, -2}) {
                for (const char *date : {"20261101", "2026-11-01"}) {
                    for (const bool hasFocus : {true, false})
                        EXPECT_EQ(typeAfterClick(inCell, hasFocus, {x, area.center().y()}, moved, date), "2026-11-01")
                            << date << " at " << x - area.left() << " moved " << moved << (inCell ? " cell " : " edit ")
                            << hasFocus;
                }
            }
        }
    }

    // Who types less mends a part of it.
    const int month = edit->fontMetrics().horizontalAdvance("2026-") + 5;
    const int day = edit->fontMetrics().horizontalAdvance("2026-12-") + 5;
    // On the day, 15 replaces just the day and a third digit is dropped. On the month, 11 keeps
    // day 27, while 11-05 runs on into the day. With a year in front it is a whole date, even if
    // month and day have one digit each.
    const struct {
        int x;
        const char *typed, *left;
    } mended[] = {{day, "15", "2026-12-15"}, {day, "20", "2026-12-20"}, {day, "151", "2026-12-15"},
                  {month, "11", "2026-11-27"}, {month, "11-05", "2026-11-05"}, {month, "2026-1-5", "2026-01-05"}};
    for (const auto &one : mended) {
        typeAfterClick(false, true, placeIn(edit, one.x), 0, one.typed);
        EXPECT_EQ(dateIn(edit), QDate::fromString(one.left, Qt::ISODate)) << one.typed;
    }
}

TEST_F(Typing, WhatStandsThereIsTypedOverAfterAClick)
{
    QLineEdit *password = sheet->edits["name"];
    password->setEchoMode(QLineEdit::Password);
    for (QLineEdit *edit : {sheet->edits["digits"], password}) {
        // For the mouse the edit stays without focus, so that the click under test is what brings
        // it.
        const auto comeBy = [&](Qt::FocusReason reason) {
            enterCell("name");
            edit->setText("00001001");
            if (reason != Qt::MouseFocusReason)
                edit->setFocus(reason);
        };
        for (int x = 3; x < edit->width() - 3; x += 4) {
            // Up to four pixels still count as a click; the nine further down are a drag.
            for (const int moved : {0, 2, -4}) {
                for (const auto reason : {Qt::MouseFocusReason, Qt::TabFocusReason, Qt::OtherFocusReason}) {
                    comeBy(reason);
                    clickByHand(placeIn(edit, x), moved);
                    type("00001002");
                    EXPECT_EQ(edit->text(), "00001002") << x << " moved " << moved << " reason " << reason;
                }
            }
        }

        // The second click sets the caret, and so does the first after the user has selected all.
        const int behindFirst = edit->fontMetrics().horizontalAdvance(edit->displayText().left(1)) + 5;
        // Four ways to have all eight characters selected: a first click, Ctrl+A, a double click
        // and a pull across the field. After each, a click behind the first character has to clear
        // the selection and leave the caret at 1.
        for (const int before : {0, 1, 2, 3}) {
            comeBy(Qt::TabFocusReason);
            if (before == 0)
                clickByHand(placeIn(edit, 100), 0);
            else if (before == 1)
                key(Qt::Key_A, Qt::ControlModifier);
            else if (before == 2)
                QTest::mouseDClick(front(), Qt::LeftButton, {}, front()->mapFromGlobal(placeIn(edit, 45)));
            else
                clickByHand(placeIn(edit, 3), edit->width() - 6);
            EXPECT_EQ(edit->selectedText().size(), 8) << before;
            clickByHand(placeIn(edit, behindFirst), 2);
            EXPECT_FALSE(edit->hasSelectedText()) << before;
            EXPECT_EQ(edit->cursorPosition(), 1) << before;
        }
        clickByHand(placeIn(edit, behindFirst), 9);
        EXPECT_TRUE(edit->hasSelectedText());
    }
}

TEST_F(Typing, AHandThatClicksAFullCodeSelectsNoDigitOfIt)
{
    inCellAndEdit("digits", [&](auto text) {
        type("00001001");
        const auto *edit = static_cast<QLineEdit *>(QApplication::focusWidget());
        for (const bool isDouble : {false, true}) {
            for (int x = 3; x < edit->width() - 3; x += 2) {
                for (const int moved : {1, -2, 3}) {
                    // A second sets this click apart from the one before. For a double click
                    // another follows after 100 ms and starts where this one ended, at x + moved.
                    clickAt(placeIn(edit, x), 1000, moved);
                    if (isDouble)
                        clickAt(placeIn(edit, x + moved), 100, moved);
                    // A single click may not select even the digit the pointer slid over; a double
                    // click selects the code as a whole.
                    EXPECT_EQ(edit->selectedText(), isDouble ? text() : "") << x << " moved " << moved;
                }
            }
        }
    });
}

TEST_F(Typing, AFullCodeGivesWayOnlyToAWholeOneThatIsTypedAfterAClick)
{
    // Keys into a full field change nothing until they amount to a whole code. Seven digits are
    // too few, another click or an arrow key between them breaks them up, and a held key doesn't
    // count towards one. In "|000000567" the eighth key completes 00000056 and the 7 finds no
    // room. A name is no code, so it stays as it is.
    const struct {
        const char *name, *steps, *left;
    } cases[] = {
        {"digits", "|00000056", "00000056"}, {"id", "|MA100056", "MA100056"},       {"name", "|12345678", "00000055"},
        {"digits", "|7", "00000055"},        {"digits", "|0000005", "00000055"},    {"digits", "|000000567", "00000056"},
        {"digits", "|0000|0056", "00000055"}, {"digits", "|0000~0056", "00000055"}, {"digits", "|7*", "00000055"},
        {"digits", "|0*5600000", "00000055"}, {"id", "|*", "00000055"},
        {"id", "|abcdefgh", "00000055"},
        // One key too many, and the same code again.
        {"digits", "9_00000055", "00000055"}, {"id", "9_00000055", "00000055"},
        {"digits", "|000000569_00000056", "00000056"},
        // A wrong last digit, and the code again at once.
        {"digits", "00000056", "00000056"}, {"digits", "|0000005700000056", "00000056"}, {"id", "00000056", "00000056"},
        {"digits", "|000000_5700000056", "00000056"},
        {"digits", "|56_00000056", "00000056"},
    };
    // In "|0000005700000056" the sixteen keys are two codes in a row, and the second one stays.
    for (const auto &one : cases) {
        inCellAndEdit(one.name, [&](auto text) {
            type("00000055");
            follow(one.steps, 30, 2);
            EXPECT_EQ(text(), one.left) << one.name << ' ' << one.steps;
        });
    }

    // What was refused in one cell counts for no other.
    enterCell("id");
    // Seven keys are refused here and Tab goes on to digits. If they still counted there, the 7
    // would be their eighth and bring in 00000057.
    type("MA100055");
    type("0000005");
    key(Qt::Key_Tab);
    type("00000056");
    type("7");
    EXPECT_EQ(view->editedText(), "00000056");

    // A stored one that is longer than what can be typed leaves no room behind.
    view->store().setValue(1, u"digits", "000000550000");
    // The first eight digits replace all twelve that were stored; the 9999 doesn't get the room
    // the longer code had.
    click(placeIn(QApplication::focusWidget(), 30));
    type("000000569999");
    EXPECT_EQ(view->editedText(), "00000056");
}

TEST_F(Typing, AnIdGivesWayToAnotherOneOfAnyLength)
{
    // Lengths of 15, 18 and 20, the last being the limit of the field. In each pair the two differ
    // only near the end, so a mix of both would be easy to miss without an exact comparison.
    const std::pair<const char *, const char *> ids[] = {{"110108123456789", "110108123456780"},
                                                         {"91110108MA01ABCD2X", "91110108MA01ABCE3Y"},
                                                         {"11010819800101123X99", "11010819800101123X00"}};
    const auto expect = [&](const char *before, const QByteArray &steps, const char *left, int x) {
        inCellAndEdit("party", [&](auto text) {
            key(Qt::Key_A, Qt::ControlModifier);
            type(before);
            follow(steps, x, 2);
            EXPECT_EQ(text(), left) << before << ' ' << steps.toStdString() << " at " << x;
        });
    };
    // A "_" waits the interval plus 20 ms, so this cuts each pause to 25 ms. The setting holds for
    // the whole application and is put back below.
    const int interval = QApplication::doubleClickInterval();
    QApplication::setDoubleClickInterval(5);
    for (const auto &[before, unused] : ids) {
        for (const auto &[other, id] : ids) {
            for (const int x : {2, 60, 180})
                expect(before, QByteArray("|") + id, id, x);
            // Read from paper, with a look up after four characters.
            QByteArray groups("|");
            // For 110108123456780 this gives "|1101_0812_3456_780".
            for (int i = 0; id[i]; ++i)
                groups.append(i > 0 && i % 4 == 0 ? "_" : "").append(id[i]);
            expect(before, groups, id, 60);
        }
    }
    QApplication::setDoubleClickInterval(interval);
    const char *id = ids[2].first;
    // The last digit was wrong.
    expect(ids[2].second, id, id, 0);
    // The first key was one too many.
    expect("291110108MA01ABCD2X", "_91110108MA01ABCD2X", "91110108MA01ABCD2X", 0);
    // Typed in two goes: the rest is no other id, whether a key is too many, or the first go had no room.
    expect("1101", "_0819800101123X999", id, 0);
    // Click or pause, the rest joins the 1101: four and sixteen characters make the 20 of the id,
    // and the last 9 is refused.
    expect("1101", "|0819800101123X999", id, 180);
    // Here the field is full, so the first four keys find no room, yet together with the rest they
    // have to make the whole id.
    expect(ids[2].second, "|1101_0819800101123X99", id, 180);
    // The 18 characters leave room for just two of the keys 911; the id has to come out whole all
    // the same.
    expect("91310115MA01ABCD3Y", "|911_10108MA01ABCD2X", ids[1].first, 180);
    // Alt+Q has searched for the first one.
    expect(ids[0].first, "|91110108MA01ABCD_2X&91110108MA01ABCE3Y", ids[1].second, 60);
}

TEST_F(Typing, BackspaceAfterAClickInADateTakesTheDigitBeforeTheClick)
{
    // Place 6 is between the digits of the month, so the 1 goes and 0 makes 02. Place 7 is behind
    // them, so the 2 goes and 0 makes 10. With Right and Left after the click at 7, Backspace
    // takes the 1 instead, and 0 makes 02.
    const struct {
        const char *typed;
        int place; // behind so many characters
        const char *steps, *left;
    } cases[] = {
        {"20261201", 4, "|<0", "2020-12-01"},  {"20261201", 6, "|<0", "2026-02-01"},
        {"20261201", 7, "|<0", "2026-10-01"},  {"20261201", 7, "|<<05", "2026-05-01"},
        {"20261201", 7, "|~<0", "2026-02-01"}, {"20261201", 7, "^<3", "2026-13-"},
        {"20260", 7, "|<1115", "2026-11-15"},
    };
    for (const auto &one : cases) {
        inCellAndEdit("date", [&](auto text) {
            auto *edit = static_cast<QLineEdit *>(QApplication::focusWidget());
            for (const int moved : {0, 2}) {
                edit->selectAll();
                type(one.typed);
                int x = 0;
                // Finds the first pixel at which a click would put the caret behind that many
                // characters, whatever the font.
                while (edit->cursorPositionAt({x, 5}) < one.place)
                    ++x;
                follow(one.steps, x + 1, moved);
                EXPECT_EQ(text(), one.left) << one.typed << ' ' << one.steps << " moved " << moved;
            }
        });
    }
}

TEST_F(Typing, ANumberReplacesAZeroHoweverItIsClicked)
{
    const QPoint amount = cell("amount");
    for (int x = -120; x <= 120; x += 4) {
        for (const int moved : {0, 2, -2}) {
            enterCell("name");
            view->store().setValue(1, u"amount", 0);
            // The library's clock keeps these two clicks from joining into a double one. Even so,
            // the 12 has to replace the zero and not be joined to it.
            for (int clicks = 0; clicks < 2; ++clicks)
                clickByHand(amount + QPoint(x, 0), moved);
            type("12");
            EXPECT_EQ(view->editedText(), "12") << x << " moved " << moved;
        }
    }
}

TEST_F(Typing, WhoComesBackToAWindowTypesOnAsItWasLeft)
{
    // from and to are the selection at the moment of leaving, equal for a bare caret. "202607"
    // leaves the caret at 8, behind the second hyphen, so 15 completes the date. In abc a selected
    // b gives axc, and a caret behind the a gives axbc.
    const struct {
        const char *name, *before;
        int from, to; // what is selected then
        const char *after, *left;
    } cases[] = {
        {"date", "20260715", 0, 10, "20261215", "2026-12-15"},
        {"date", "20260715", 10, 10, "20261215", "2026-12-15"},
        {"date", "202607", 8, 8, "15", "2026-07-15"},
        {"name", "abc", 1, 2, "x", "axc"},
        {"name", "abc", 1, 1, "x", "axbc"},
    };
    QMdiSubWindow *other = room.addSubWindow(new QLineEdit);
    for (const auto &one : cases) {
        QLineEdit *edit = sheet->edits[one.name];
        focusAndSelect(edit);
        type(one.before);
        edit->setSelection(one.from, one.to - one.from);
        other->show();
        room.setActiveSubWindow(other);
        ASSERT_FALSE(edit->hasFocus());
        // So does the toolkit at the desk, when a box closes there.
        edit->deselect();
        windows::bringToFront(sheet);
        ASSERT_TRUE(edit->hasFocus());
        type(one.after);
        EXPECT_EQ(edit->text(), one.left) << one.before << one.from;
    }

    // Unless something else has happened to the text or its selection meanwhile.
    QLineEdit *name = sheet->edits["name"];
    // With b selected as before, x would give axc if the old state were put back. Text that was
    // set meanwhile has its caret at the end, hence abcdx; a new selection of everything is
    // replaced, hence x.
    for (const bool isSelected : {false, true}) {
        focusAndSelect(name);
        type("abc");
        name->setSelection(1, 1);
        room.setActiveSubWindow(other);
        if (isSelected)
            name->selectAll();
        else
            name->setText("abcd");
        windows::bringToFront(sheet);
        type("x");
        EXPECT_EQ(name->text(), isSelected ? "x" : "abcdx");
    }

    enterCell("date");
    type("20260715");
    room.setActiveSubWindow(other);
    windows::bringToFront(sheet);
    type("20261215");
    EXPECT_EQ(view->editedText(), "2026-12-15");
}

TEST_F(Typing, AClickBehindAWordThatNeverComesAddsNoBlanks)
{
    inCellAndEdit("name", [this](auto text) {
        // The caret is between 1 and 2 while the word is shown there. The click lies behind the
        // text, so the finished word has to come directly after the 2, without blanks to fill the
        // way to the pointer.
        type("12");
        key(Qt::Key_Left);
        QWidget *edit = QApplication::focusWidget();
        showUnfinished("mei");
        click(edit->mapToGlobal(edit->rect().center()));
        compose("煤");
        EXPECT_EQ(text(), "12煤");
    });
}

TEST_F(Typing, AWordThatWasWipedOrHasComeBeforeIsLeftOut)
{
    // As input methods and the toolkit were seen to send them: a word that shows, one that is handed over ("+"), and
    // none any more (""), which the toolkit itself sends before the focus leaves ("taken"), also when the pointer or
    // Ctrl is let go.
    const struct {
        QStringList steps;
        const char *left;
    } cases[] = {
        {{"被", "", "later", "click", "+被"}, ""},
        {{"被", "", "later", "key", "+被"}, ""},
        {{"王", "", "+王"}, "王"},
        {{"王", "", "click", "+王"}, "王"},
        {{"王", "", "later", "+王"}, "王"},
        {{"王", "key", "", "later", "+王"}, "王"},
        {{"王", "click", "+王", "", "+王"}, "王"},
        {{"王", "click", "+王", "", "+王", "王", "", "+王"}, "王王"},
        {{"被", "taken"}, "被"},
        {{"被", "key", "taken by the pointer"}, "被"},
        {{"被", "key", "taken by Ctrl"}, "被"},
        {{"被", "", "taken by the pointer"}, ""},
        {{"被", "taken", "", "+被"}, "被"},
        {{"被", "", "taken"}, ""},
        {{"被", "click", ""}, ""},
    };
    const QPoint beside = sheet->recipient->mapToGlobal(QPoint(8, 8));
    // In the first two rows a wipe, a pause and then a click or key make the word void, so it is
    // left out when it comes after all. A pause or a click alone doesn't do that, nor does a key
    // before the wipe. Shortly after a word has come, the same one counts again only if it has
    // been shown again: 王, click, +王, "", +王 gives one, and a further 王, "", +王 gives two.
    for (const auto &one : cases) {
        inCellAndEdit("name", [&](auto text) {
            for (const QString &step : one.steps) {
                if (step == "later")
                    QTest::qWait(60);
                else if (step == "click")
                    click(beside);
                else if (step == "taken")
                    takeUnfinished(QFocusEvent(QEvent::FocusAboutToChange));
                else if (step == "taken by the pointer")
                    takeUnfinished(
                        QMouseEvent(QEvent::MouseButtonRelease, QPointF(), QPointF(), Qt::LeftButton, {}, {}));
                else if (step == "taken by Ctrl")
                    takeUnfinished(QKeyEvent(QEvent::KeyRelease, Qt::Key_Control, {}));
                else if (step == "key")
                    key(Qt::Key_End);
                else if (step.startsWith('+'))
                    compose(step.mid(1));
                else
                    showUnfinished(step);
            }
            EXPECT_EQ(text(), one.left) << one.steps.join(' ').toStdString();
        });
    }

    // Later it is typed anew, by an input method that doesn't show it.
    enterCell("name");
    showUnfinished("王");
    click(beside);
    compose("王");
    // After these two seconds the same word counts as typed again, although it wasn't shown; in
    // the table the repeat came at once and was dropped.
    QTest::qWait(2050);
    compose("王");
    EXPECT_EQ(view->editedText(), "王王");

    // Where none belongs, it would stop a number.
    enterCell("name");
    showUnfinished("王");
    click(beside);
    compose("王");
    enterCell("amount");
    // This repeat belongs to the word that the name cell has received. If the amount took it for
    // its own, it would stand still as after a wrong point and refuse the 12.
    showUnfinished("");
    compose("王");
    type("12");
    EXPECT_EQ(view->editedText(), "12");
}

TEST_F(Typing, AClickBesideTheFieldsLeavesTextAndCaretAlone)
{
    const QPoint besides[] = {sheet->recipient->mapToGlobal(QPoint(8, 8)), sheet->mapToGlobal(QPoint(200, -8)),
                              sheet->mapToGlobal(sheet->rect().bottomRight() - QPoint(20, 20)), cell("caption")};
    const struct {
        const char *name, *before, *after, *whole;
    } cases[] = {{"name", "ab", "c", "abc"}, {"remarks", "ab", "c", "abc"}, {"amount", "12.", "5", "12.5"}};
    for (const QPoint &beside : besides) {
        for (const auto &one : cases) {
            inCellAndEdit(one.name, [&](auto text) {
                const QWidget *field = QApplication::focusWidget();
                // The caption is part of the view, so for an edit outside the view this click may
                // move the focus.
                if (!view->isAncestorOf(field) && beside == cell("caption"))
                    return;
                // The 9 is typed and then selected again. So abc comes out only if the click has
                // kept text, focus and selection; a lost selection would leave the 9 in it.
                type(one.before);
                type("9");
                key(Qt::Key_Left, Qt::ShiftModifier);
                click(beside);
                type(one.after);
                EXPECT_EQ(text(), one.whole) << beside.x() << ' ' << beside.y();
            });
        }
    }
}

TEST_F(Typing, ARefusalSelectsAlsoWhereTheCaretIsAlready)
{
    inCellAndEdit("date", [&](auto text) {
        // With a cell entered, the view reports the focus that its editor has, so the view is what
        // gets selected again; otherwise it is the edit.
        QWidget *control = view->hasFocus() ? static_cast<QWidget *>(view) : QApplication::focusWidget();
        type("20260230");
        focusAndSelect(control);
        type("20260228");
        EXPECT_EQ(text(), "2026-02-28");
    });
    enterCell("amount");
    // Going to the cell that is current already selects its 0, so 99 replaces it. The refused move
    // to the caption has to leave that as it is, so the third 9 is added: 999, not 9.
    type("0");
    view->setCurrent(1, "amount");
    type("99");
    // A cell that takes no caret selects no other in its stead.
    EXPECT_FALSE(view->setCurrent(1, "caption"));
    type("9");
    EXPECT_EQ(view->editedText(), "999");
}

TEST_F(Typing, AnOpenListTakesChineseAndTabTakesItsMark)
{
    // 10 to 29 begin with 钢 and 30 to 49 with 煤, so 煤 has to bring 煤30 to the top of what is
    // visible.
    QStringList names;
    for (int i = 10; i < 50; ++i)
        names.append((i < 30 ? "钢" : "煤") + QString::number(i));
    offer(names);
    enterCell("name");
    key(Qt::Key_F4);
    ASSERT_TRUE(popup());
    EXPECT_TRUE(offersInputMethod());
    compose("煤");
    const auto *entries = popup()->findChild<QListView *>();
    EXPECT_EQ(entries->indexAt({4, 4}).data().toString(), "煤30");
    key(Qt::Key_Tab);
    EXPECT_EQ(view->store().text(1, u"name"), "煤30");
    EXPECT_EQ(view->currentColumnName(), "id");
}

TEST_F(Typing, AboveAnOpenListAWordIsTakenWhereverThePointerGoesAndEveryClickThatIsMeant)
{
    offer({"冷冻水产", "建材", "煤炭"});
    // The order matters: way >= ClickOnWord means the last two, where the word is picked with the
    // pointer in the input method's window above the third entry.
    enum Way { Enter, ClickOnEntry, ClickBeside, ClickOnWord, ThreeClicksOnWord };
    // 冷 marks 冷冻水产, and Return takes that although the pointer rests on the third entry. A click
    // beside closes the list and leaves 冷 as typed. Clicks on the word must not pick 煤炭, which
    // lies beneath it.
    const struct {
        Way way;
        const char *left;
    } cases[] = {
        {Enter, "冷冻水产"}, {ClickOnEntry, "煤炭"}, {ClickBeside, "冷"}, {ClickOnWord, "冷冻水产"},
        {ThreeClicksOnWord, "冷冻水产"},
    };
    const QLineEdit *other = sheet->edits["id"];
    const QPoint beside = placeIn(other, 20);
    for (const auto &[way, left] : cases) {
        enterCell("name");
        key(Qt::Key_F4);
        ASSERT_TRUE(popup());
        const auto *entries = popup()->findChild<QListView *>();
        const QRect third = entries->visualRect(entries->model()->index(2, 0));
        const QPoint onThird = entries->viewport()->mapToGlobal(third.center());

        // The toolkit remembers which entry was pressed.
        if (way == ClickOnWord)
            click(onThird, {}, Qt::RightButton);
        showUnfinished("leng");
        QCursor::setPos(beside);
        QCoreApplication::processEvents();
        // The list doesn't see a pointer that is in the input method's window.
        if (way >= ClickOnWord)
            QCursor::setPos(onThird);
        showUnfinished("");
        compose("冷");
        if (way == Enter)
            QCursor::setPos(onThird);
        QCoreApplication::processEvents();
        // That window goes at the press, so the release comes here, and so do the next clicks of a hasty hand.
        if (way >= ClickOnWord)
            QTest::mouseRelease(front(), Qt::LeftButton, {}, front()->mapFromGlobal(onThird));
        // Two more clicks, the second close enough to be a double one. The list has to stay open
        // through both, because the Return below does the picking.
        for (const int later : {1000, 100}) {
            if (way == ThreeClicksOnWord)
                clickAt(onThird, later, 2);
        }
        if (way == ClickOnEntry)
            clickAt(onThird, 1000, 2);
        else if (way == ClickBeside)
            clickAt(beside, 1000);
        if (way == Enter || way >= ClickOnWord)
            key(Qt::Key_Return);
        EXPECT_FALSE(popup());
        EXPECT_EQ(view->store().text(1, u"name"), left) << way;
        EXPECT_EQ(other->hasFocus(), way == ClickBeside) << way;
        // Empties the name, or the next way would start from the one just taken.
        view->store().setValue(1, u"name", "");
        QCursor::setPos(0, 0);
    }
}

TEST_F(Typing, AnOpenListGoesByWhereThePointerIsOnTheScreen)
{
    offerNumbers();
    enterCell("name");
    type("13");
    key(Qt::Key_F4);
    ASSERT_TRUE(popup());
    const auto *entries = popup()->findChild<QListView *>();
    const auto inSight = [entries](int line) {
        return entries->viewport()->mapToGlobal(QPoint(20, line * entries->sizeHintForRow(0) + 4));
    };
    const auto textAt = [entries](const QPoint &place) {
        return entries->indexAt(entries->viewport()->mapFromGlobal(place)).data().toString();
    };
    const auto marked = [entries] { return entries->selectionModel()->selectedIndexes().value(0).data().toString(); };
    const QPoint beside = inSight(4) + QPoint(entries->width(), 0);
    const QScrollBar *bar = entries->verticalScrollBar();

    drag(bar->mapToGlobal(QPoint(bar->width() / 2, 20)), beside);
    EXPECT_EQ(marked(), "13");
    const QString second = textAt(inSight(1));
    // An entry that is pressed and let go beside the list is marked but not taken; a press beside
    // that is let go on an entry takes nothing either. The list stays open through both, and Tab
    // takes the mark.
    drag(inSight(1), beside);
    EXPECT_EQ(marked(), second);
    drag(beside, inSight(1));
    ASSERT_TRUE(popup());
    key(Qt::Key_Tab);
    EXPECT_EQ(view->store().text(1, u"name"), second);

    // The helpers above still hold the entries of the first opening, so the cell has to open the
    // same list widget again.
    enterCell("name");
    key(Qt::Key_F4);
    const QString third = textAt(inSight(2));
    drag(inSight(1), inSight(2));
    EXPECT_FALSE(popup());
    EXPECT_EQ(view->store().text(1, u"name"), third);

    // A key closes the list while an entry is pressed. Newer toolkits still hand it the release.
    enterCell("name");
    key(Qt::Key_F4);
    QWidget *list = popup();
    const QPoint onSecond = inSight(1);
    const QString pressed = textAt(onSecond);
    // Tab takes the pressed entry and closes the list before any release. The release is then made
    // by hand for the closed list and may change neither the value nor the current column.
    QTest::mousePress(front(), Qt::LeftButton, {}, front()->mapFromGlobal(onSecond));
    key(Qt::Key_Tab);
    QMouseEvent release(QEvent::MouseButtonRelease, list->mapFromGlobal(onSecond), onSecond, Qt::LeftButton, {}, {});
    QCoreApplication::sendEvent(list, &release);
    EXPECT_EQ(view->store().text(1, u"name"), pressed);
    EXPECT_EQ(view->currentColumnName(), "id");
}

TEST_F(Typing, BesideAnOpenListADragAndADoubleClickAreMeantForWhatTheyBeginOn)
{
    offer({"煤", "铁"});
    QLineEdit *edit = sheet->edits["id"];
    edit->setText("MA100055");
    enterCell("name");
    key(Qt::Key_F4);
    ASSERT_TRUE(popup());
    // The press closes the list and begins a selection in the edit, which the pull to the left
    // extends over the whole text. The release falls on the radio button, which must not be
    // checked by it.
    drag(placeIn(edit, edit->width() - 5), placeIn(sheet->recipient, 1));
    EXPECT_FALSE(popup());
    EXPECT_FALSE(sheet->recipient->isChecked());
    EXPECT_TRUE(edit->hasFocus());
    EXPECT_EQ(edit->selectedText(), "MA100055");

    view->store().setValue(1, u"amount", 12);
    enterCell("name");
    key(Qt::Key_F4);
    ASSERT_TRUE(popup());
    // This click closes the list, yet it has to count as the first half of a double click, so that
    // the 5 replaces the 12.
    clickAt(cell("amount"), 1000);
    clickAt(cell("amount"), 100);
    type("5");
    EXPECT_EQ(view->editedText(), "5");
}

TEST_F(Typing, ASheetWhoseTitleWasClickedStaysWhereItIsBesideAnOpenList)
{
    offer({"煤", "铁"});
    QWidget *frame = sheet->parentWidget();
    const QPoint place = frame->pos();
    // If the frame took the later move by one pixel for a pull on this title, the sheet would
    // shift.
    clickAt(frame->mapToGlobal(QPoint(300, 10)), 1000);
    enterCell("name");
    key(Qt::Key_F4);
    ASSERT_TRUE(popup());
    clickAt(placeIn(sheet->box, sheet->box->width() - 5), 1000, 1);
    EXPECT_EQ(frame->pos(), place);
}

TEST_F(Typing, APointerThatRestsOnTheListDoesNotTakeTheMarkFromTheKeys)
{
    offerNumbers();
    enterCell("name");
    key(Qt::Key_F4);
    ASSERT_TRUE(popup());
    const auto *entries = popup()->findChild<QListView *>();
    const QModelIndex third = entries->model()->index(2, 0);
    QCursor::setPos(entries->viewport()->mapToGlobal(entries->visualRect(third).center()));
    // The pointer's mark has to be there first, or the key would have nothing to win it from. The
    // entry at index 2 is 12, and the 3 then moves the mark to 30.
    ASSERT_TRUE(QTest::qWaitFor([&] { return entries->currentIndex() == third; }));
    type("3");
    key(Qt::Key_Return);
    EXPECT_EQ(view->store().text(1, u"name"), "30");
    QCursor::setPos(0, 0);
}

TEST_F(Typing, ADoubleClickOnAnEntryLeavesAloneWhatLiesBeneathTheList)
{
    const QStringList names = {"煤", "铁", "铜", "铝"};
    offer(names);
    sheet->box->addItems(names);
    QCheckBox beneath(sheet);
    for (QWidget *owner : std::initializer_list<QWidget *>{view, sheet->box}) {
        // Makes name the current column, so that F4 opens its list when the view is the owner.
        enterCell("name");
        owner->setFocus();
        key(Qt::Key_F4);
        const auto *entries = popup()->findChild<QListView *>();
        const QPoint entry = entries->viewport()->mapToGlobal(entries->visualRect(entries->model()->index(2, 0)).center());
        beneath.setChecked(false);
        beneath.setGeometry(QRect(sheet->mapFromGlobal(entry) - QPoint(8, 10), QSize(60, 20)));
        beneath.show();

        clickAt(entry, 1000);
        ASSERT_TRUE(QTest::qWaitFor([] { return !popup(); }));
        // The list is gone by now, so without care this second half of the double click would
        // reach the check box at the same place.
        clickAt(entry, 100);
        EXPECT_EQ(owner == view ? view->store().text(1, u"name") : sheet->box->currentText(), "铜");
        EXPECT_FALSE(beneath.isChecked());
        EXPECT_TRUE(owner->hasFocus());

        // A second later it is a click of its own and checks the box. The next one, 100 ms on,
        // belongs to the box as well and takes the mark off again.
        clickAt(entry, 1000);
        EXPECT_TRUE(beneath.isChecked());
        clickAt(entry, 100);
        EXPECT_FALSE(beneath.isChecked());
    }
}

TEST_F(Typing, ADoubleClickOnAMenusEntryLeavesAloneWhatLiesBeneath)
{
    QCheckBox beneath(sheet), beside(sheet);
    QMenu menu;
    QAction *entry = menu.addAction("开具日期查询");
    menu.addAction("开票人查询");
    int chosen = 0;
    QObject::connect(entry, &QAction::triggered, [&] { ++chosen; });
    menu.popup(sheet->mapToGlobal(QPoint(500, 60)));
    const QPoint onEntry = menu.mapToGlobal(menu.actionGeometry(entry).center());
    const QPoint besideMenu = menu.mapToGlobal(QPoint(-60, 10));
    for (const auto &[box, place] : {std::pair(&beneath, onEntry), {&beside, besideMenu}}) {
        box->setGeometry(QRect(sheet->mapFromGlobal(place) - QPoint(8, 10), QSize(60, 20)));
        box->show();
    }
    // The first click triggers the entry and closes the menu; the second must not reach the check
    // box that lies there now.
    clickAt(onEntry, 1000);
    clickAt(onEntry, 100);
    EXPECT_EQ(chosen, 1);
    EXPECT_FALSE(beneath.isChecked());

    // The first click beside it only closes the menu.
    menu.popup(sheet->mapToGlobal(QPoint(500, 60)));
    // Nothing was picked by this click, so the one after it goes through and checks the box.
    clickAt(besideMenu, 1000);
    clickAt(besideMenu, 100);
    EXPECT_EQ(chosen, 1);
    EXPECT_TRUE(beside.isChecked());
}

TEST_F(Typing, APickedNameBeyondTheLimitCanBeCorrectedButNotOutgrown)
{
    offer({"一二三四五六"});
    enterCell("name");
    // F4 opens the list, and Down and Return take its entry of six characters, which counts twelve
    // where only eight can be typed. Backspace leaves ten.
    for (const int next : {Qt::Key_F4, Qt::Key_Down, Qt::Key_Return, Qt::Key_Backspace})
        key(next);
    // 七 brings it back to twelve, as long as it was, and 八 has no more room. With 七 selected, two
    // letters fit in its place. Once everything is replaced, the typed limit of eight holds again.
    compose("七八");
    EXPECT_EQ(view->editedText(), "一二三四五七");
    key(Qt::Key_Left, Qt::ShiftModifier);
    type("abc");
    EXPECT_EQ(view->editedText(), "一二三四五ab");
    key(Qt::Key_A, Qt::ControlModifier);
    type("0123456789");
    EXPECT_EQ(view->editedText(), "01234567");
}

TEST_F(Typing, ClicksThatAreMeantForTheRowOpenNoList)
{
    int clicks = 0;
    int doubleClicks = 0;
    view->clicked = [&](const RecordPart &) { ++clicks; };
    // Adds up rows, so the 1 expected below means one double click and that it was in row 1.
    view->doubleClicked = [&](const RecordPart &part) { doubleClicks += part.row; };
    for (const Qt::KeyboardModifier held : {Qt::ControlModifier, Qt::ShiftModifier}) {
        click(cell("kind"), held);
        EXPECT_FALSE(popup());
    }
    EXPECT_EQ(clicks, 2);
    click(cell("kind"));
    ASSERT_TRUE(popup());
    key(Qt::Key_Escape);

    // The second click meets the list that the first has opened.
    clickAt(cell("kind"), 1000);
    // The list has to close without a pick and let the view report the double click, so the value
    // stays null.
    clickAt(cell("kind"), 100);
    EXPECT_FALSE(popup());
    EXPECT_EQ(doubleClicks, 1);
    EXPECT_TRUE(view->store().value(1, u"kind").isNull());
}

TEST_F(Typing, LeftAndRightScrollAListInWhichNothingIsTyped)
{
    sheet->list->setFocus();
    for (const auto &[direction, shown] : {std::pair(Qt::Key_Right, "last"), std::pair(Qt::Key_Left, "first")}) {
        // Twelve steps have to be enough to reach either end; partAt then tells which column
        // stands at the left border.
        for (int i = 0; i < 12; ++i)
            key(direction);
        EXPECT_EQ(sheet->list->partAt({20, 8}).name, shown);
    }
}

TEST_F(Typing, DuringBusyWorkNoInputMethodIsOfferedOrHeard)
{
    enterCell("name");
    {
        const BusyNotice notice;
        // On the heap, because a posted event belongs to the queue, which deletes it.
        auto *composed = new QInputMethodEvent;
        composed->setCommitString("煤");
        QCoreApplication::postEvent(QApplication::focusWidget(), composed);
        bool offered = true;
        // Queued, so that the question is asked within keepAlive, while the work is still on. As
        // offered starts as true, the check below also fails if nobody has asked.
        QMetaObject::invokeMethod(sheet, [&] { offered = offersInputMethod(); }, Qt::QueuedConnection);
        BusyNotice::keepAlive();
        EXPECT_FALSE(offered);
    }
    EXPECT_EQ(view->editedText(), "");
    EXPECT_TRUE(offersInputMethod());
}

TEST_F(Typing, TheBusyNoticeStepsAsideForABox)
{
    const BusyNotice notice;
    // overrideCursor() gives null if none is set, so this is for use only while the notice lives.
    const auto looksBusy = [this] {
        const QLabel *label = room.findChild<QLabel *>(QString(), Qt::FindDirectChildrenOnly);
        return std::pair(label->isVisible(), QGuiApplication::overrideCursor()->shape() == Qt::WaitCursor);
    };
    QTimer answer;
    // tell returns when its box is closed, so the look at the frame and the closing have to come
    // from a timer that fires while the box is open.
    answer.callOnTimeout([&] {
        if (QWidget *box = QApplication::activeModalWidget()) {
            EXPECT_EQ(looksBusy(), std::pair(false, false));
            box->close();
        }
    });
    answer.start(1);
    tell("提示信息", "请插入发票！");
    // The box is gone and the notice isn't, so label and wait cursor have to be back.
    EXPECT_EQ(looksBusy(), std::pair(true, true));
}
