/*
 * Drives a RecordView by keys, mouse, clipboard and input method and checks what it tells its
 * handlers, what it stores and how it looks. Typing changes the text of the open cell and is told
 * by editChanged. Accepting tells itemChanged and then writes the value into the store, unless the
 * handler has stored one of its own. A text that can't become a value goes to itemError and holds
 * the caret. RecordViewTest collects the calls in edits and items; the tests at the end look at
 * pixels and scrolling instead.
 */
#include "records/entry_rule.h"
#include "records/layout_units.h"
#include "records/record_view.h"
#include "support/print.h"
#include "values/gbk.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QClipboard>
#include <QInputMethodEvent>
#include <QLineEdit>
#include <QPushButton>
#include <QScrollBar>
#include <QTest>

namespace {

// Names and numbers of goods, to be picked from.
const RecordLayout goods{
    .name = "goods",
    .style = RecordStyle::Grid,
    .detailHeight = 64,
    .columns = {{.name = "mc"}},
    .computed = {{.name = "both",
                  .compute = [](const RecordStore &store, int row) {
                      // The popup shows this text, but listStores names mc, so picking 煤炭 puts 煤炭
                      // into the cell without the added word.
                      return Value(store.text(row, u"mc") + " 货物");
                  }}},
};

RecordLayout items()
{
    RecordLayout layout{.name = "items", .style = RecordStyle::Grid, .headerHeight = 72,
                        .detailHeight = 72};
    // tabOrder sets the way of the keys; je has none, so the caret passes it by. The first column
    // points to goods, which stands at namespace scope and so outlives the views.
    layout.columns = {
        {.name = "hwmc", .limit = 16, .place = QRect(9, 8, 400, 56), .tabOrder = 10,
         .edit = EditStyle::List, .list = &goods, .listStores = "mc",
         .listShows = "both"},
        {.name = "sl", .type = ValueType::Number, .places = 4, .place = QRect(420, 8, 270, 56),
         .align = Qt::AlignRight, .tabOrder = 20, .edit = EditStyle::Mask, .mask = "#####0.0000"},
        {.name = "rq", .type = ValueType::DateTime, .place = QRect(700, 8, 330, 56), .tabOrder = 30,
         .edit = EditStyle::Mask, .mask = "yyyy-mm-dd"},
        {.name = "lx", .place = QRect(1040, 8, 360, 56), .tabOrder = 40, .edit = EditStyle::Choice,
         .codes = {{"1", "管理员"}, {"2", "开票员"}}},
        {.name = "id", .limit = 20, .place = QRect(1410, 8, 300, 56), .tabOrder = 50},
        {.name = "je", .type = ValueType::Number, .places = 2, .place = QRect(1720, 8, 270, 56)},
    };
    layout.texts = {{.name = "hwmc_t", .text = "货物名称",
                     .place = QRect(9, 8, 400, 56), .band = Band::Header}};
    return layout;
}

const RecordLayout itemLayout = items();

struct Typed {
    QString column;
    QString text;
    friend bool operator==(const Typed &, const Typed &) = default;
};

// GoogleTest finds this by argument-dependent lookup and prints a failed comparison as column=text
// instead of raw bytes.
void PrintTo(const Typed &typed, std::ostream *stream)
{
    *stream << typed.column.toStdString() << '=' << typed.text.toStdString();
}

// A view between two buttons, with two rows and the caret in the first cell.
class RecordViewTest : public testing::Test {
protected:
    // Qt's focus order follows the order of construction, so Tab leads from before through view to
    // after.
    RecordViewTest() : before(&window), view(itemLayout, &window), after(&window)
    {
        window.resize(900, 400);
        before.setGeometry(0, 0, 80, 20);
        view.setGeometry(0, 30, 800, 300);
        after.setGeometry(0, 340, 80, 20);
        view.insertRow();
        view.insertRow();
        view.store().setValue(1, u"sl", 0);
        view.editChanged = [this](int, const QString &column, const QString &text) { edits.append({column, text}); };
        view.itemChanged = [this](int, const QString &column, const QString &text) { items.append({column, text}); };
        // The window must be shown and active before setFocus(), or QApplication::focusWidget(),
        // to which the helpers send their keys, could be null.
        window.show();
        QApplication::setActiveWindow(&window);
        view.setFocus();
    }

    // Sends text without key codes, since Chinese characters have none. The receiver is looked up
    // anew for each character, because the one before may have opened or closed a popup.
    void keys(const QString &text)
    {
        for (const QChar character : text) {
            QWidget *popup = QApplication::activePopupWidget();
            QKeyEvent press(QEvent::KeyPress, 0, Qt::NoModifier, QString(character));
            QCoreApplication::sendEvent(popup ? popup : QApplication::focusWidget(), &press);
        }
    }
    void key(int key, Qt::KeyboardModifiers modifiers = {})
    {
        QWidget *popup = QApplication::activePopupWidget();
        QTest::keyClick(popup ? popup : QApplication::focusWidget(), Qt::Key(key), modifiers);
    }
    void paste(const QString &text)
    {
        QApplication::clipboard()->setText(text);
        key(Qt::Key_V, Qt::ControlModifier);
    }
    // A preedit without a commit leaves the word unfinished; an empty preedit with a commit ends
    // it.
    void compose(const QString &preedit, const QString &commit)
    {
        QInputMethodEvent event(preedit, {});
        event.setCommitString(commit);
        QCoreApplication::sendEvent(QApplication::focusWidget(), &event);
    }
    // Looks for the cell in steps of 4 pixels and returns the middle of the area found. If no step
    // meets the cell, it adds a failure and returns the point 0,0, where a click would hit
    // something else.
    QPoint cell(int row, const QString &column)
    {
        for (int x = 0; x < view.width(); x += 4) {
            for (int y = 0; y < view.height(); y += 4) {
                const RecordPart part = view.partAt(QPoint(x, y));
                if (part.row == row && part.name == column)
                    return part.area.center();
            }
        }
        ADD_FAILURE() << "no cell " << column.toStdString();
        return {};
    }
    void click(int row, const QString &column) { QTest::mouseClick(&view, Qt::LeftButton, {}, cell(row, column)); }
    QString place() const { return QString::number(view.currentRow()) + view.currentColumnName(); }

    // Declared first and so destroyed last: the widgets below are its children but also members,
    // and must leave it before it would delete them itself.
    QWidget window;
    QPushButton before;
    RecordView view;
    QPushButton after;
    QList<Typed> edits;
    QList<Typed> items;
};

TEST_F(RecordViewTest, EveryChangeOfTheTextIsTold)
{
    keys("ab");
    paste("cd");
    key(Qt::Key_Z, Qt::ControlModifier);
    const QString name = "hwmc";
    EXPECT_EQ(edits.mid(0, 3), (QList<Typed>{{name, "a"}, {name, "ab"}, {name, "abcd"}}));
    ASSERT_EQ(edits.size(), 4);
    EXPECT_TRUE(QString("abcd").startsWith(edits.last().text));
    EXPECT_TRUE(items.isEmpty());

    view.setCurrent(1, "sl");
    edits.clear();
    // Entering the cell selected its 0, so the paste replaces it. The comma is dropped, and the
    // replacement is told as a single change.
    paste("1,234.50");
    EXPECT_EQ(edits, (QList<Typed>{{"sl", "1234.50"}}));
    EXPECT_EQ(view.editedText(), "1234.50");
}

TEST_F(RecordViewTest, AcceptingTellsAChangeOnceAndThenStoresIt)
{
    // Not empty, so that a handler that is never called fails the comparison below. The handler
    // must still find the old, null value in the store.
    QString during = "?";
    view.itemChanged = [&](int row, const QString &column, const QString &text) {
        items.append({column, text});
        during = view.store().text(row, column);
    };
    keys("钢材");
    EXPECT_TRUE(view.store().value(1, u"hwmc").isNull());
    EXPECT_TRUE(view.acceptText());
    EXPECT_TRUE(view.acceptText());
    EXPECT_EQ(items, (QList<Typed>{{"hwmc", "钢材"}}));
    EXPECT_EQ(during, QString());
    EXPECT_EQ(view.store().text(1, u"hwmc"), "钢材");
    key(Qt::Key_Tab);
    EXPECT_EQ(items.size(), 1);
}

TEST_F(RecordViewTest, AcceptingWhileTypingNeverRewritesTheText)
{
    view.setCurrent(1, "sl");
    QStringList stored;
    view.editChanged = [&](int row, const QString &, const QString &) {
        EXPECT_TRUE(view.acceptText());
        stored.append(view.store().text(row, u"sl"));
    };
    keys("-12.50");
    EXPECT_EQ(view.editedText(), "-12.50");
    // One entry for each key. The lone "-" leaves the 0, and "-12." and "-12.50" equal the value
    // already stored, so they are accepted without another itemChanged.
    EXPECT_EQ(stored, (QStringList{"0.0000", "-1.0000", "-12.0000", "-12.0000", "-12.5000", "-12.5000"}));
    EXPECT_EQ(items, (QList<Typed>{{"sl", "-1"}, {"sl", "-12"}, {"sl", "-12.5"}}));
    key(Qt::Key_A, Qt::ControlModifier);
    key(Qt::Key_Delete);
    EXPECT_TRUE(view.store().value(1, u"sl").isNull());
}

TEST_F(RecordViewTest, AcceptingInsideItemChangedStoresAtOnceAndTellsNothing)
{
    view.itemChanged = [&](int row, const QString &column, const QString &text) {
        items.append({column, text});
        // Accepting from inside the handler writes the pending text at once, so code that reads
        // the store next finds it. It must not call the handler again, which would never end.
        EXPECT_TRUE(view.acceptText());
        EXPECT_EQ(view.store().text(row, column), text);
    };
    keys("x");
    key(Qt::Key_Tab);
    EXPECT_EQ(items.size(), 1);
}

TEST_F(RecordViewTest, AValueSetByCodeShowsAtOnceWithTheCaretBehindTheSameDigit)
{
    view.setCurrent(1, "sl");
    view.editChanged = [&](int row, const QString &column, const QString &text) {
        edits.append({column, text});
        view.acceptText();
        const Decimal typed = Decimal::parse(text);
        // Turns a positive number negative, once: after 1 the cell shows -1 with the caret behind
        // the 1, so 5 gives -15. A caret kept at its old position, behind one character, would
        // give -51.
        if (!typed.isNegative() && !typed.isZero())
            view.store().setValue(row, column, -typed);
    };
    keys("1");
    EXPECT_EQ(view.editedText(), "-1");
    keys("5.5");
    EXPECT_EQ(view.editedText(), "-15.5");
    EXPECT_EQ(view.store().text(1, u"sl"), "-15.5000");
    EXPECT_EQ(edits, (QList<Typed>{{"sl", "1"}, {"sl", "-15"}, {"sl", "-15."}, {"sl", "-15.5"}}));
}

TEST_F(RecordViewTest, AValueSetByCodeWinsOverTheTextThatIsAccepted)
{
    view.store().setValue(1, u"hwmc", "旧");
    // The handler stores its own value while "typed" waits to be stored. Writing the typed text
    // afterwards would undo that, so both the store and the open cell must keep the handler's
    // value.
    for (const QString set : {"新", "旧"}) {
        view.setCurrent(1, "hwmc");
        view.itemChanged = [&](int row, const QString &column, const QString &) {
            view.store().setValue(row, column, set);
        };
        key(Qt::Key_A, Qt::ControlModifier);
        keys("typed");
        EXPECT_TRUE(view.acceptText());
        EXPECT_EQ(view.store().text(1, u"hwmc"), set);
        EXPECT_EQ(view.editedText(), set);
    }
}

TEST_F(RecordViewTest, NothingIsToldOrAcceptedWhileAnInputMethodComposes)
{
    keys("a");
    key(Qt::Key_A, Qt::ControlModifier);
    edits.clear();
    // acceptText() answers true while gang is being composed, yet the store stays null. The
    // finished 钢材 is then told as one change.
    compose("gang", {});
    EXPECT_TRUE(view.acceptText());
    EXPECT_TRUE(edits.isEmpty());
    EXPECT_TRUE(items.isEmpty());
    EXPECT_TRUE(view.store().value(1, u"hwmc").isNull());
    compose({}, "钢材");
    EXPECT_EQ(edits, (QList<Typed>{{"hwmc", "钢材"}}));
    EXPECT_TRUE(view.acceptText());
    EXPECT_EQ(view.store().text(1, u"hwmc"), "钢材");

    // The limit holds for what comes from the input method too.
    compose({}, "一二三四五六七八九");
    EXPECT_EQ(view.editedText(), "钢材一二三四五六");

    view.setCurrent(1, "sl");
    EXPECT_FALSE(QApplication::focusWidget()->testAttribute(Qt::WA_InputMethodEnabled));
}

TEST_F(RecordViewTest, AnUnfinishedWordDoesNotCostTheTextBeforeIt)
{
    compose({}, "钢材");
    compose("mei", {});
    click(2, "hwmc");
    EXPECT_EQ(view.store().text(1, u"hwmc"), "钢材");
}

TEST_F(RecordViewTest, OnlyWhatFitsCanBeTyped)
{
    struct Case {
        const char *column, *typed, *pasted, *left;
    };
    // hwmc holds 16, two for a Chinese character: a and seven of them take 15, and an eighth would
    // need 17. U+1780 is not in GBK; typed it is skipped, pasted it ends the text. sl takes six
    // digits before the point and four behind it. A pasted number goes in whole or not at all, so
    // 12,500.123456 leaves nothing, while 12,500.123400 loses just zeros.
    const Case cases[] = {
        {"hwmc", "一二三四五六七八九", "", "一二三四五六七八"},
        {"hwmc", "a一二三四五六七八", "", "a一二三四五六七"},
        {"hwmc", "", "一二三四五六七八九十", "一二三四五六七八"},
        {"hwmc", "钢\u1780材", "", "钢材"},
        {"hwmc", "", "钢\u1780材", "钢"},
        {"hwmc", "", "钢材\t\r\n", "钢材"},
        {"sl", "123456.123456", "", "123456.1234"},
        {"sl", "1-2a.3.4", "", "12.34"},
        {"sl", "", "１２．５", "12.5"},
        {"sl", "", "￥97.55", "97.55"},
        {"sl", "", " 12 500.00元\r\n", "12500.00"},
        {"sl", "", "12,500.123400", "12500.1234"},
        {"sl", "", "12,500.123456", ""},
        {"sl", "1234567.123456", "", "123456"},
        {"sl", "5", "1234567.50", "5"},
        {"sl", "5", "12\n13", "5"},
        {"sl", "5", "12 13", "5"},
        {"sl", "5", "1.5万", "5"},
        {"id", "ab1", "c", "ab1c"},
        {"id", "", "  110101000000002 ", "110101000000002"},
        {"hwmc", "大", " 钢 材 ", "大 钢 材"},
        {"rq", "20260228", "", "2026-02-28"},
    };
    // Typing 1234567.123456 stops at 123456: after the refused 7 the point and the decimals are
    // refused too, or 123456.1234 would stand there, a wrong number that looks complete.
    for (const Case &one : cases) {
        view.setCurrent(2, QString::fromUtf8(one.column));
        key(Qt::Key_A, Qt::ControlModifier);
        key(Qt::Key_Delete);
        keys(QString::fromUtf8(one.typed));
        if (*one.pasted)
            paste(QString::fromUtf8(one.pasted));
        EXPECT_EQ(view.editedText(), QString::fromUtf8(one.left)) << one.column << one.typed << one.pasted;
    }
}

TEST(EntryRule, TakesPastedDigitsWholeOrNotAtAll)
{
    // The mask has eight places. 0000 1001 keeps its leading zeros and loses the space. With a 7
    // already there nine places would be needed, and 号 is no digit, so both give an empty text,
    // nothing to insert.
    const EntryRule rule({.name = "hm", .edit = EditStyle::Mask, .mask = "########"});
    EXPECT_EQ(rule.fitting({}, "0000 1001\n", {}), "00001001");
    EXPECT_EQ(rule.fitting("7", "00001001", {}), "");
    EXPECT_EQ(rule.fitting({}, "1001号", {}), "");
}

TEST_F(RecordViewTest, EnteringByKeySelectsSoThatTypingReplaces)
{
    key(Qt::Key_Tab);
    keys("7");
    EXPECT_EQ(view.editedText(), "7");
    view.store().setValue(2, u"sl", 12);
    view.store().setValue(2, u"hwmc", "水泥");
    click(2, "sl");
    keys("3");
    EXPECT_EQ(view.editedText(), "3");
    // In the number cell the click selected as well, so 3 replaced the 12. In a plain text it sets
    // the caret, here behind 水泥, because the middle of the cell is past the text.
    click(2, "hwmc");
    keys("3");
    EXPECT_EQ(view.editedText(), "水泥3");
}

TEST_F(RecordViewTest, ADoubleClickIsToldWhereverTheCaretWas)
{
    QStringList told;
    view.doubleClicked = [&](const RecordPart &part) { told += QString::number(part.row) + part.name; };
    for (const char *column : {"hwmc", "sl", "hwmc"}) {
        // The clicks go to the window, as real ones do. The first press may lay an editor over the
        // cell, and the double click must be told all the same.
        const QPoint position = view.mapTo(&window, cell(2, QString(column)));
        QTest::mouseDClick(window.windowHandle(), Qt::LeftButton, {}, position);
    }
    EXPECT_EQ(told, (QStringList{"2hwmc", "2sl", "2hwmc"}));
}

TEST_F(RecordViewTest, AClickPutsTheCaretWhereItPoints)
{
    for (const QString name : {"abcdef", "longer than this"}) {
        for (const char *before : {"sl", "id"}) {
            view.store().setValue(1, u"hwmc", name);
            view.setCurrent(1, "hwmc");
            // The cell is opened to measure where the third letter ends, then left, so that the
            // click meets a closed one. Delete takes the letter behind the caret: abcdef must
            // become abcef.
            const QWidget *editor = QApplication::focusWidget();
            const QPoint behindThird(2 + editor->fontMetrics().horizontalAdvance(name.left(3)), editor->height() / 2);
            const QPoint place = editor->mapTo(&window, behindThird);
            view.setCurrent(1, before);
            QTest::qWait(0);
            QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, place);
            key(Qt::Key_Delete);
            EXPECT_EQ(view.editedText(), QString(name).remove(3, 1)) << before;
        }
    }
    // The open one has scrolled to its end: above its first letter in sight there is something to erase.
    key(Qt::Key_End);
    QTest::qWait(0);
    // The point is one pixel above the editor, so the press falls outside it. Delete has left 15
    // letters; with the caret at the very start Backspace would find nothing, and 15 would remain.
    const QPoint edge = QApplication::focusWidget()->mapTo(&window, QPoint(2, -1));
    QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, edge);
    key(Qt::Key_Backspace);
    EXPECT_EQ(view.editedText().size(), 14);

    // Behind the year's last digit, not behind the "-" that follows it.
    view.store().setValue(1, u"rq", QDateTime(QDate(2026, 12, 26), QTime()));
    view.setCurrent(1, "rq");
    const QWidget *date = QApplication::focusWidget();
    const QPoint rightHalf(1 + date->fontMetrics().horizontalAdvance("2026"), date->height() / 2);
    const QPoint place = date->mapTo(&window, rightHalf);
    view.setCurrent(1, "id");
    QTest::qWait(0);
    QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, place);
    // The 7 must take the place of the 6 in 2026. A caret beyond the "-" would change the month.
    keys("7");
    EXPECT_EQ(view.editedText(), "2027-12-26");
}

TEST_F(RecordViewTest, LeavingAcceptsUnlessTheTextCannotBecomeAValue)
{
    QStringList refused;
    view.itemError = [&](int, const QString &column, const QString &text) { refused = QStringList{column, text}; };
    view.setCurrent(1, "rq");
    // February 30 fits the mask but is no day, so accepting fails, and Tab, setCurrent() and a
    // click leave the caret where it is.
    keys("20260230");
    EXPECT_FALSE(view.acceptText());
    key(Qt::Key_Tab);
    EXPECT_EQ(place(), "1rq");
    EXPECT_EQ(refused, (QStringList{"rq", "2026-02-30"}));
    EXPECT_FALSE(view.setCurrent(2, "sl"));
    click(2, "sl");
    EXPECT_EQ(place(), "1rq");

    // Out of the view it stays as well, and is still there when the caret comes back.
    after.setFocus();
    EXPECT_FALSE(view.acceptText());
    view.setFocus();
    EXPECT_EQ(view.editedText(), "2026-02-30");
    EXPECT_TRUE(view.store().value(1, u"rq").isNull());
    key(Qt::Key_A, Qt::ControlModifier);
    keys("20260228");
    after.setFocus();
    EXPECT_EQ(view.store().dateTime(1, u"rq").date(), QDate(2026, 2, 28));
    // A null text means that no cell is open; an open cell without text gives an empty one.
    EXPECT_TRUE(view.editedText().isNull());
}

TEST_F(RecordViewTest, AMoveIsDroppedIfAHandlerMovesTheCaret)
{
    // Tab accepts before it moves, and meanwhile this handler goes to row 2. Tab must then give up
    // its own step to sl in row 1, while the typed a is stored all the same.
    view.itemChanged = [&](int, const QString &, const QString &) { view.setCurrent(2, "sl"); };
    keys("a");
    key(Qt::Key_Tab);
    EXPECT_EQ(place(), "2sl");
    EXPECT_EQ(view.store().text(1, u"hwmc"), "a");

    view.itemChanged = [&](int, const QString &, const QString &) { before.setFocus(); };
    keys("5");
    click(1, "id");
    EXPECT_EQ(place(), "2sl");
    EXPECT_EQ(view.store().text(2, u"sl"), "5.0000");
}

TEST_F(RecordViewTest, AMessageBoxInBetweenAcceptsNothing)
{
    keys("a");
    // Qt gives this reason when another window becomes active or the own one returns. The cell
    // stays open and isn't selected anew, or b would replace the a.
    QFocusEvent away(QEvent::FocusOut, Qt::ActiveWindowFocusReason);
    QCoreApplication::sendEvent(QApplication::focusWidget(), &away);
    EXPECT_TRUE(items.isEmpty());
    QFocusEvent back(QEvent::FocusIn, Qt::ActiveWindowFocusReason);
    QCoreApplication::sendEvent(QApplication::focusWidget(), &back);
    keys("b");
    EXPECT_EQ(view.editedText(), "ab");
}

TEST_F(RecordViewTest, AFocusThatMovesBehindAMessageBoxLeavesTheCell)
{
    keys("7");
    QWidget box;
    box.show();
    QApplication::setActiveWindow(&box);
    // The focus moves while the window is inactive, when the editor has already lost it for
    // another reason. So the cell must be accepted and closed at the latest when the window is
    // active again.
    after.setFocus();
    QApplication::setActiveWindow(&window);
    EXPECT_TRUE(view.editedText().isNull());
    EXPECT_EQ(items.size(), 1);
}

TEST_F(RecordViewTest, KeysGoThroughTheCellsAndOutOfTheView)
{
    const QStringList forward{"1hwmc", "1sl", "1rq", "1lx", "1id", "2hwmc", "2sl", "2rq", "2lx", "2id"};
    struct Pair {
        int next, previous;
        Qt::KeyboardModifiers modifiers;
    };
    // Return has no key of its own for the way back, so it is paired with Up.
    for (const Pair &pair : {Pair{Qt::Key_Tab, Qt::Key_Backtab, Qt::ShiftModifier}, Pair{Qt::Key_Down, Qt::Key_Up, {}},
                             Pair{Qt::Key_PageDown, Qt::Key_PageUp, {}}, Pair{Qt::Key_Return, Qt::Key_Up, {}}}) {
        before.setFocus();
        QTest::keyClick(&before, Qt::Key_Tab);
        QStringList places{place()};
        for (int i = 1; i < forward.size(); ++i) {
            key(pair.next);
            places.append(place());
        }
        EXPECT_EQ(places, forward);
        key(pair.next);
        EXPECT_TRUE(after.hasFocus());

        QTest::keyClick(&after, Qt::Key_Backtab, Qt::ShiftModifier);
        places = QStringList{place()};
        for (int i = 1; i < forward.size(); ++i) {
            key(pair.previous, pair.modifiers);
            places.prepend(place());
        }
        EXPECT_EQ(places, forward);
        key(pair.previous, pair.modifiers);
        EXPECT_TRUE(before.hasFocus());
    }
}

TEST_F(RecordViewTest, EnterIsTheWindowsFirstAndAHeldOneIsIgnored)
{
    int enters = 0;
    // True means that the window has used the key, and the caret stays; false lets it go on to the
    // next cell.
    view.enterKey = [&] { return ++enters == 1; };
    key(Qt::Key_Return);
    EXPECT_EQ(place(), "1hwmc");
    key(Qt::Key_Return);
    EXPECT_EQ(place(), "1sl");
    // The last argument marks the repeat of a held key, which neither calls enterKey nor moves the
    // caret.
    QKeyEvent held(QEvent::KeyPress, Qt::Key_Return, {}, "\r", true);
    QCoreApplication::sendEvent(QApplication::focusWidget(), &held);
    EXPECT_EQ(enters, 2);
    EXPECT_EQ(place(), "1sl");
}

TEST_F(RecordViewTest, AListOpensByF4AndItsEntryIsTakenAtOnce)
{
    RecordStore *list = view.list("hwmc");
    for (const char16_t *name : {u"钢材", u"煤炭", u"木材", u"木炭和许多其他的货物"}) {
        const int row = list->insertRow();
        list->setValue(row, u"mc", name);
    }
    key(Qt::Key_F4);
    ASSERT_TRUE(QApplication::activePopupWidget());
    key(Qt::Key_Down);
    key(Qt::Key_Down);
    key(Qt::Key_Return);
    EXPECT_FALSE(QApplication::activePopupWidget());
    EXPECT_EQ(items, (QList<Typed>{{"hwmc", "煤炭"}}));
    EXPECT_EQ(view.store().text(1, u"hwmc"), "煤炭");
    EXPECT_EQ(place(), "1hwmc");

    // Typing marks the first entry that begins with the text; what matches none stands as typed.
    key(Qt::Key_A, Qt::ControlModifier);
    key(Qt::Key_F4);
    // Two entries begin with 木, and the first, 木材, is taken whole. The x typed later lands behind
    // it, and since no entry begins with 木材x, that text stays.
    keys("木");
    key(Qt::Key_Return);
    EXPECT_EQ(view.editedText(), "木材");
    key(Qt::Key_F4);
    keys("x");
    key(Qt::Key_Return);
    EXPECT_FALSE(QApplication::activePopupWidget());
    EXPECT_EQ(view.editedText(), "木材x");
    key(Qt::Key_Tab);
    EXPECT_EQ(view.store().text(1, u"hwmc"), "木材x");

    // A picked entry is cut to the column's limit.
    view.setCurrent(1, "hwmc");
    key(Qt::Key_F4);
    key(Qt::Key_Up);
    key(Qt::Key_Up);
    key(Qt::Key_Return);
    // The longest entry has ten characters and would take 20 bytes in GBK.
    EXPECT_LE(gbk::length(view.store().text(1, u"hwmc")), 16);
}

TEST_F(RecordViewTest, AClickBesideTheOpenListDoesWhatItAlwaysDoes)
{
    view.list("hwmc")->insertRow();
    bool pressed = false;
    QObject::connect(&after, &QPushButton::clicked, [&pressed] { pressed = true; });
    // While a popup is open the mouse goes to it, wherever the pointer is, so the click is sent
    // there in the popup's own coordinates. A failed ASSERT_TRUE leaves just this lambda, not the
    // test.
    const auto clickAt = [](const QPoint &position) {
        QWidget *popup = QApplication::activePopupWidget();
        ASSERT_TRUE(popup);
        QTest::mouseClick(popup, Qt::LeftButton, {}, popup->mapFromGlobal(position));
        EXPECT_FALSE(QApplication::activePopupWidget());
    };
    key(Qt::Key_F4);
    clickAt(view.mapToGlobal(cell(1, "hwmc")));
    EXPECT_EQ(place(), "1hwmc");
    key(Qt::Key_F4);
    clickAt(view.mapToGlobal(cell(2, "id")));
    EXPECT_EQ(place(), "2id");
    view.setCurrent(1, "hwmc");
    key(Qt::Key_F4);
    clickAt(after.mapToGlobal(after.rect().center()));
    EXPECT_TRUE(pressed);
    EXPECT_TRUE(after.hasFocus());
}

TEST_F(RecordViewTest, AnEmptyDateIsAnEmptyText)
{
    view.setCurrent(1, "rq");
    EXPECT_EQ(view.editedText(), "");
    EXPECT_TRUE(edits.isEmpty());
    // The separators of the mask don't show up in the text of an empty date. After the 2 is erased
    // the value is null as before, so accepting has nothing to tell.
    keys("2");
    key(Qt::Key_Backspace);
    EXPECT_EQ(edits.last().text, "");
    EXPECT_TRUE(view.acceptText());
    EXPECT_TRUE(items.isEmpty());
}

TEST_F(RecordViewTest, AChoiceStoresTheCodeOfItsText)
{
    view.setCurrent(1, "lx");
    // A choice can be picked by the beginning of its text or by its code: 开 stores 2, and 1
    // further down stores 1.
    keys("开");
    key(Qt::Key_Return);
    EXPECT_EQ(view.store().text(1, u"lx"), "2");
    EXPECT_EQ(view.editedText(), "开票员");
    EXPECT_EQ(items, (QList<Typed>{{"lx", "2"}}));
    keys("1");
    key(Qt::Key_Return);
    EXPECT_EQ(view.store().text(1, u"lx"), "1");
}

TEST_F(RecordViewTest, ADoubleClickInTheEditorIsTheViewsAndMayDeleteTheRow)
{
    QList<int> rows;
    view.doubleClicked = [&](const RecordPart &part) {
        rows.append(part.row);
        // The row goes while its own editor is still handling the double click. The half-typed
        // text is dropped without itemChanged, and the former row 2, now row 1, opens empty.
        view.deleteRow(part.row);
    };
    keys("half typed");
    QWidget *editor = QApplication::focusWidget();
    QTest::mouseDClick(editor, Qt::LeftButton);
    EXPECT_EQ(rows, QList<int>{1});
    EXPECT_EQ(view.store().rowCount(), 1);
    EXPECT_TRUE(items.isEmpty());
    EXPECT_EQ(view.currentRow(), 1);
    EXPECT_EQ(view.editedText(), "");
    EXPECT_TRUE(view.hasFocus());
}

TEST_F(RecordViewTest, ADisabledViewTakesNoInputButCodeStillWrites)
{
    view.setEnabled(false);
    QTest::mouseClick(&view, Qt::LeftButton, {}, QPoint(20, 40));
    QTest::keyClicks(&view, "abc");
    EXPECT_TRUE(edits.isEmpty());
    EXPECT_TRUE(view.editedText().isNull());
    view.store().setValue(1, u"hwmc", "钢材");
    EXPECT_EQ(view.store().text(1, u"hwmc"), "钢材");
    view.setEnabled(true);
    view.setFocus();
    EXPECT_EQ(view.editedText(), "钢材");
}

TEST_F(RecordViewTest, TheCurrentRowFollowsItsRecord)
{
    view.setCurrent(2, "sl");
    keys("4");
    // A row put in above moves the caret from row 2 to 3 together with the unaccepted 4, and
    // deleting it moves both back. Otherwise the 4 would be stored in another record.
    view.insertRow(1);
    EXPECT_EQ(place(), "3sl");
    EXPECT_EQ(view.editedText(), "4");
    view.deleteRow(1);
    EXPECT_EQ(place(), "2sl");
    EXPECT_TRUE(view.acceptText());
    EXPECT_EQ(view.store().text(2, u"sl"), "4.0000");
    view.store().reset();
    EXPECT_EQ(view.currentRow(), 0);
    EXPECT_TRUE(view.editedText().isNull());
    // The view still has the focus, so the first new row is opened at once.
    view.store().insertRow();
    EXPECT_EQ(place(), "1hwmc");
    EXPECT_EQ(view.editedText(), "");
}

// The place of the dark dots inside an area.
QRect ink(const QImage &image, const QRect &area)
{
    QRect result;
    for (int y = area.top(); y <= area.bottom(); ++y) {
        for (int x = area.left(); x <= area.right(); ++x) {
            // The places stay in coordinates of the whole picture, so the results for two pictures
            // can be compared directly.
            if (qGray(image.pixel(x, y)) < 110)
                result |= QRect(x, y, 1, 1);
        }
    }
    return result;
}

TEST(RecordViewLook, ATextDoesNotMoveWhenItsCellIsOpened)
{
    for (const double scale : {1.0, 1.25, 1.5, 1.75}) {
        // The scale is global: it is set before the view is made and put back to 1 at the end for
        // the tests that follow.
        units::setScale(scale);
        QWidget window;
        window.resize(1200, 400);
        RecordView view(itemLayout, &window);
        view.setGeometry(0, 0, 1200, 300);
        QPushButton other(&window);
        view.insertRow();
        view.store().setValue(1, u"hwmc", "钢材");
        view.store().setValue(1, u"sl", Decimal::parse(u"12.3456"));
        view.store().setValue(1, u"rq", QDate(2026, 2, 28));
        view.store().setValue(1, u"lx", 1);
        window.show();
        QApplication::setActiveWindow(&window);
        for (const char *column : {"hwmc", "sl", "rq", "lx"}) {
            other.setFocus();
            // With the focus on the button the cell is closed and painted by the view itself; in
            // the second picture the editor draws the same text.
            const QImage closed = view.grab().toImage();
            view.setFocus();
            view.setCurrent(1, QString::fromLatin1(column));
            auto *editor = qobject_cast<QLineEdit *>(QApplication::focusWidget());
            ASSERT_TRUE(editor);
            // Entering the cell may select its text, and the highlight would count as a
            // difference.
            editor->deselect();
            editor->setReadOnly(true); // no caret in the picture
            const QImage open = view.grab().toImage();
            const QRect area = editor->geometry().adjusted(0, 2, 0, -2);
            EXPECT_FALSE(ink(closed, area).isEmpty());
            EXPECT_EQ(ink(closed, area), ink(open, area)) << column << " at " << scale;
        }
    }
    units::setScale(1);
}

TEST_F(RecordViewTest, AViewOfOneLineHasNoBarOverIt)
{
    const auto bars = [this] {
        int shown = 0;
        for (const QScrollBar *bar : view.findChildren<QScrollBar *>(QString(), Qt::FindDirectChildrenOnly))
            shown += bar->isVisible() ? 1 : 0;
        return shown;
    };
    // The columns need more than 200 pixels, so one bar shows. At a height of 30 it would cover
    // the one line there is.
    view.resize(200, 300);
    EXPECT_EQ(bars(), 1);
    view.resize(200, 30);
    EXPECT_EQ(bars(), 0);
}

TEST_F(RecordViewTest, ScrollingLeavesTheSamePictureAsPaintingAnew)
{
    // Without this the view could repaint again and again while 100000 rows go in.
    view.setUpdatesEnabled(false);
    for (int row = 3; row <= 100000; ++row) {
        view.store().insertRow();
        view.store().setValue(row, u"sl", row);
    }
    view.setUpdatesEnabled(true);
    view.setCurrent(4, "sl");
    QTest::qWait(1);
    const QPoint center = view.rect().center();
    for (const int turn : {-120, -120, -240, 120, -1200, 2400}) {
        QWheelEvent wheel(center, view.mapToGlobal(center), {}, QPoint(0, turn), {}, {}, Qt::NoScrollPhase, false);
        QCoreApplication::sendEvent(&view, &wheel);
        // The screen holds what scrolling left, while grab() paints the view anew. The screen may
        // follow later, so the comparison is repeated until it holds or times out. Both pictures
        // need one format, since QImage compares that too.
        EXPECT_TRUE(QTest::qWaitFor([this] {
            const QPixmap shown = window.screen()->grabWindow(window.winId(), 0, 30, 800, 300);
            return shown.toImage().convertToFormat(QImage::Format_RGB32)
                   == view.grab().toImage().convertToFormat(QImage::Format_RGB32);
        })) << turn;
    }
    view.store().sort("sl D");
    EXPECT_EQ(view.store().text(1, u"sl"), "100000.0000");
}

TEST(RecordViewTotals, FollowTheLastRowAndStayInSight)
{
    RecordLayout layout = items();
    layout.summaryHeight = 72;
    layout.texts.append({.name = "t_sum", .text = "合计：", .place = QRect(9, 8, 400, 56), .band = Band::Summary});
    RecordView view(layout);
    view.resize(600, 300);
    // Walks down at x = 20 to the first pixel of the totals' text and gives the view's height if
    // there is none.
    const auto totals = [&view] {
        int y = 0;
        while (y < view.height() && view.partAt({20, y}).name != "t_sum")
            ++y;
        return y;
    };
    const int line = units::toPixelsY(72);
    view.store().insertRow();
    view.store().insertRow();
    // The header and two rows come first. The text starts 8 units inside its band, hence the
    // tolerance.
    EXPECT_NEAR(totals(), 3 * line, 5);
    for (int row = 3; row <= 50; ++row)
        view.store().insertRow();
    // The lowest place that leaves only whole rows above them.
    EXPECT_NEAR(totals(), (view.height() / line - 1) * line, 5);
    for (int step = 1; step <= 12; ++step) {
        // 7 pixels can be less than a row, so the remainders must add up over the events while the
        // rows in sight stay whole. At 18 pixels to a row, step 3 comes to 21 and row 2 is the
        // first, its top still right under the header.
        QWheelEvent wheel({20, 50}, {}, {0, -7}, {0, -10}, {}, {}, Qt::NoScrollPhase, false);
        QCoreApplication::sendEvent(&view, &wheel);
        const RecordPart first = view.partAt({20, line + 2});
        EXPECT_EQ(first.row, 1 + 7 * step / line);
        EXPECT_EQ(first.area.top(), line + 1);
    }
    // The last row ends where they begin.
    view.scrollToRow(50);
    EXPECT_EQ(view.partAt({20, totals() - 5}).row, 50);
}

}
