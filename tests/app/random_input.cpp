/*
 * Feeds random keys, clicks, pasted texts and input method events to the program's windows and
 * compares fields and cells before and after each step. Hand queues its steps one by one in the
 * event loop, so they go on inside modal boxes, and it keeps a snapshot from which the next check
 * decides what may have changed. Auditor remembers the total shown before an invoice is issued and
 * then compares disk, database and printed page. AtTheDesk prepares disk, user and a first invoice
 * for both suites: RandomInput runs a Hand on each entry of places, while RandomAmounts edits,
 * issues and reverses invoices directly. The seed comes from a setting, so a run can be repeated.
 */
#include "datawindows/common/invoice_tables.h"
#include "fpmx/fpmx.h"
#include "records/entry_rule.h"
#include "support/orders.h"
#include "values/gbk.h"
#include "windows/look.h"

#include <QClipboard>
#include <QComboBox>
#include <QFileDialog>
#include <QMessageBox>
#include <QPainter>
#include <QPlainTextEdit>
#include <QRandomGenerator>
#include <QTimer>

// A hand without a mind in each window with entries, with real boxes, lists and menus. Nothing may crash or hang, and
// nothing may get into a field or a cell that wasn't typed there, and each invoice that is issued has to be right in
// itself. MOSK_RANDOM_STEPS and MOSK_RANDOM_SEED make a long run of it.
namespace {

const QString issuedCode = "110000610001";
const QString unfinished = "ǖ"; // is composed, but never committed

int setting(const char *name, int otherwise)
{
    // A variable that is set but isn't a number gives 0, not the default.
    return qEnvironmentVariableIsSet(name) ? qEnvironmentVariableIntValue(name) : otherwise;
}

// The text that has the caret.
struct Field {
    // The widget may be destroyed between two snapshots; the pointer then becomes null instead of
    // dangling.
    QPointer<QWidget> control;
    QString text;
    // Bounds of the selection, equal when nothing is selected. Typing replaces what lies between
    // them.
    int from = 0;
    int to = 0;
    bool isMasked = false;
    QPointer<RecordView> view;
    int row = 0;
    int column = 0;

    // Takes the snapshot from whatever has the focus now. Without a focus widget all members keep
    // their defaults, and row and column stay 0 outside a cell.
    Field() : control(QApplication::focusWidget())
    {
        if (!control)
            return;
        const auto *line = qobject_cast<QLineEdit *>(control);
        // Null for a box that can't be edited, which then counts as a field without text.
        if (const auto *box = qobject_cast<QComboBox *>(control))
            line = box->lineEdit();
        if (line) {
            text = line->text();
            // Without a selection selectionStart() is -1, so the cursor position takes its place.
            from = line->hasSelectedText() ? line->selectionStart() : line->cursorPosition();
            to = from + line->selectionLength();
            isMasked = !line->inputMask().isEmpty();
        } else if (const auto *lines = qobject_cast<QPlainTextEdit *>(control)) {
            text = lines->toPlainText();
            from = lines->textCursor().selectionStart();
            to = lines->textCursor().selectionEnd();
        }
        // The editor of a cell is a child of its view. The view's text then counts instead of the
        // control's, and the place tells cells apart that share one editor.
        view = qobject_cast<RecordView *>(control->parent());
        if (view && !view->editedText().isNull()) {
            text = view->editedText();
            row = view->currentRow();
            column = view->currentColumn();
        }
    }

    // Compares the place, not the text: it answers whether the caret stayed where it was.
    bool isSameAs(const Field &other) const
    {
        return control == other.control && row == other.row && column == other.column;
    }
};

using Cells = QMap<std::tuple<const RecordView *, int, int>, Value>;

// What the program fills in by itself while something else is typed is left out.
Cells typedCells(const QWidget *window)
{
    static const QStringList followers = {"shr", "fhr", "je", "hj"};
    Cells cells;
    for (const RecordView *view : window->findChildren<RecordView *>()) {
        const QList<ColumnLayout> &columns = view->store().layout().columns;
        for (int column = 1; column <= columns.size(); ++column) {
            const ColumnLayout &layout = columns.at(column - 1);
            // Rows and columns count from 1. Columns without a tab order can't be entered, so they
            // are skipped.
            for (int row = 1; layout.tabOrder > 0 && row <= view->store().rowCount(); ++row) {
                // The hand sends this character as uncommitted text and never commits it, so
                // finding it in a store means that a composition got through. The columns left out
                // below are tested for it too.
                EXPECT_FALSE(view->store().value(row, column).text().contains(unfinished));
                if (!followers.contains(layout.name))
                    cells.insert({view, row, column}, view->store().value(row, column));
            }
        }
    }
    return cells;
}

// Holds each invoice that a window issues against its own lines, and against the total that stood on the form before.
class Auditor {
public:
    int invoices = 0;

    // Whenever no box is open.
    void look(const Window *window)
    {
        const RecordView *form = nullptr;
        const RecordView *image = nullptr;
        for (const RecordView *view : window->findChildren<RecordView *>()) {
            const QString name = view->store().layout().name;
            if (name == u"d_lomt_fpkj_main" || name == u"d_lomt_fptp_main")
                form = view;
            else if (name == u"d_lomt_fpkj_invoice")
                image = view;
        }
        if (!form)
            return;
        const RecordStore &header = form->store();
        // An empty skm means that the invoice isn't issued yet, so the total is noted at each
        // look. While the total is being typed, the store doesn't have it, and the editor's text
        // counts. Once skm is filled, a number other than the last one is checked, and exchange
        // makes sure that this happens once for each invoice.
        if (header.text(1, u"skm").isEmpty()) {
            const bool isTyping = form->currentColumnName() == u"hj" && !form->editedText().isEmpty();
            m_shown = isTyping ? Decimal::parse(form->editedText()) : header.number(1, u"hj");
        } else if (const QString number = header.text(1, u"jdhm"); std::exchange(m_last, number) != number) {
            check(number, *image);
            ++invoices;
        }
    }

private:
    // Transport items, other fees, their subtotals, total.
    static QStringList figures(const Decimal &freight, const Decimal &fees, const QList<Decimal> &sums)
    {
        QStringList texts;
        // The figures are compared as texts with two decimals, with "null" kept apart, so that a
        // missing amount can't pass for zero.
        for (const Decimal &figure : QList<Decimal>{freight, fees} + sums)
            texts.append(figure.isNull() ? "null" : figure.toString(2));
        return texts;
    }

    void check(const QString &number, const RecordView &image) const
    {
        SCOPED_TRACE("invoice " + number.toStdString());
        const RecordLayout layouts[] = {invoiceHeaders(), transportItems("items"), otherFees("fees")};
        RecordStore header(layouts[0]), items(layouts[1]), fees(layouts[2]);
        ASSERT_TRUE(f_skp_read_fpmx_code(false, issuedCode, number, header, items, fees, false));
        // The lines on the disk are the measure for everything else. With items of 60, fees of 5
        // and 65 shown before issuing, the figures have to be 60, 5, 60, 5 and 65 in all three
        // places. If no total was seen, the sum of both stands in for it.
        const Decimal freight = items.sum(u"je").or_(0), other = fees.sum(u"je").or_(0);
        const QStringList right = figures(freight, other, {freight, other, m_shown.or_(freight + other)});
        EXPECT_EQ(figures(freight, other, {header.number(1, u"yfxj"), header.number(1, u"qtfyxj"),
                                           header.number(1, u"hj")}), right) << "on the disk";

        // Adds up one table of lines, named by its suffix. Without lines the sum would be null, so
        // coalesce turns it into 0, as or_(0) does for the disk.
        const QString lines = "(select round(coalesce(sum(JE), 0), 2) from BDQMRLXVDCNZK%1 where JDHM = H.JDHM), ";
        Values row;
        ASSERT_EQ(sqlca.selectRow("select " + lines.arg("YSXM") + lines.arg("QTXM") + "YFXJ, QTFYXJ, HJ"
                                  " from BDQMRLXVDCNZK H where JDHM = ?", {number},
                                  QList<ResultColumn>(5, {ValueType::Number, 2}), row), 1);
        EXPECT_EQ(figures(row[0].number(), row[1].number(), {row[2].number(), row[3].number(), row[4].number()}), right)
            << "in the database";

        // The painter needs something to paint on, but just the texts that drawPage returns are
        // used, so one pixel is enough.
        QImage paper(1, 1, QImage::Format_RGB32);
        QPainter painter(&paper);
        // Sums the amounts by the name of the drawn text, since a text can hold several lines and
        // a name can come more than once. A line without an amount at its end adds 0.
        QMap<QString, Decimal> page;
        for (const DrawnText &drawn : image.drawPage(painter)) {
            // An amount ends its line.
            for (const QString &line : drawn.text.split("\r\n"))
                page[drawn.name] = page[drawn.name].or_(0) + Decimal::parse(line.section(' ', -1).remove(u'￥')).or_(0);
        }
        EXPECT_EQ(figures(page["ysxm"], page["qtxm"], {page["yfxj"], page["qtfyxj"], page["hj_x"]}), right)
            << "on the page";
    }

    Decimal m_shown;
    // Starts empty, so the first issued invoice is checked as well.
    QString m_last;
};

class Hand : public QObject {
public:
    Hand(const QString &name, const QByteArray &opening)
        : m_name(name), m_opening(opening), m_random(setting("MOSK_RANDOM_SEED", 1))
    {
    }

    // The program may end the event loop itself while steps are left; the loop here then starts it
    // again. It stops at the first failure, so the state that caused it isn't buried under later
    // ones.
    void work(int steps)
    {
        m_left = steps;
        // Leaving the login ends the run.
        while (m_left > 0 && !testing::Test::HasFailure()) {
            goOn();
            QApplication::exec();
        }
    }

private:
    // Before the step, which may not return until a box has been answered by later ones.
    void goOn()
    {
        // At most one step is queued at a time, however often this is called; step() clears the
        // flag when it begins.
        if (!std::exchange(m_goesOn, true))
            QMetaObject::invokeMethod(this, &Hand::step, Qt::QueuedConnection);
    }

    void step()
    {
        m_goesOn = false;
        // The release of a key or button is a step of its own, so boxes and popups opened by the
        // press are already there when it arrives. m_release is emptied before the call, because a
        // double click stores its second half in it.
        if (const auto release = std::exchange(m_release, {})) {
            goOn();
            release();
            return;
        }
        // Comes after the pending release, so the hand never stops with a key or button held down.
        if (m_left <= 0 || testing::Test::HasFailure()) {
            QCoreApplication::exit();
            return;
        }
        goOn();
        // Closed without typing, so no random file name is ever accepted.
        if (auto *chooser = qobject_cast<QFileDialog *>(QApplication::activeModalWidget())) {
            chooser->close();
            return;
        }
        // The window has been closed by an earlier step, or this is the first one. The opening
        // keys are due again, and the old snapshot belongs to a window that is gone.
        Window *window = windows::find(m_name);
        if (!window && !QApplication::activeModalWidget()) {
            m_script = m_opening;
            m_isPlain = false;
            windows::open(m_name);
            return;
        }
        // A window manager's part.
        QWidget *front = QApplication::activeModalWidget() ? QApplication::activeModalWidget() : window->window();
        if (!QApplication::activePopupWidget() && QApplication::activeWindow() != front)
            QApplication::setActiveWindow(front);
        // Looks at the effect of the step before; only then does act() cause the next one.
        if (window)
            check(window);
        if (window && !QApplication::activeModalWidget())
            m_auditor.look(window);
        // Releases, closed file dialogs and reopened windows have returned before this line, so
        // they don't use up steps.
        --m_left;
        act(QApplication::activePopupWidget() ? QApplication::activePopupWidget() : front);
    }

    // Compares with what was there before the last step, unless a box, a list or a button had a say in it.
    void check(Window *window)
    {
        const Field now;
        const Cells cells = typedCells(window);
        // Both this and the previous snapshot must be plain for a comparison. A different number
        // of cells means that rows came or went, and the places no longer match.
        const bool isPlain = !QApplication::activePopupWidget() && QApplication::activeWindow() == window->window();
        if (m_isPlain && isPlain && cells.size() == m_cells.size()) {
            checkField(now);
            checkCells(now, cells);
        }
        m_isPlain = isPlain;
        m_field = now;
        m_cells = cells;
        // act() notes anew what it types. An empty text tells checkField() that there is nothing
        // to hold the field against.
        m_typed.clear();
        // Repeated at each check because a window may create buttons later; the unique connection
        // keeps that from adding up. The pressed signal marks the start of a command, and clicked
        // comes with a later step.
        for (QAbstractButton *button : window->findChildren<QAbstractButton *>()) {
            // Steps go on while a button's work lasts.
            connect(button, &QAbstractButton::pressed, this, &Hand::noteCommand, Qt::UniqueConnection);
            connect(button, &QAbstractButton::clicked, this, &Hand::noteCommand, Qt::UniqueConnection);
        }
        for (QTabWidget *pages : window->findChildren<QTabWidget *>())
            connect(pages, &QTabWidget::currentChanged, this, &Hand::noteCommand, Qt::UniqueConnection);
        // Files are written only into the test's own folder.
        for (QLineEdit *edit : window->findChildren<QLineEdit *>()) {
            const QString own = installation::folder() + '/';
            // A path that leads out of the test's folder, also by way of "..", is set back before
            // a button can use it. The hand didn't type that change, so the next comparison is
            // dropped.
            if (tagOf(edit).contains("路径") && (!edit->text().startsWith(own) || edit->text().contains(".."))) {
                edit->setText(own);
                m_isPlain = false;
            }
        }
    }

    void noteCommand() { m_isPlain = false; }

    void checkField(const Field &now) const
    {
        // Nothing can be said if nothing was typed, the caret moved, or a mask rearranges the
        // text. An unchanged text means that the entry was refused, which is allowed.
        if (m_typed.isEmpty() || !now.isSameAs(m_field) || now.isMasked || now.text == m_field.text)
            return;
        const ColumnLayout *layout = now.column ? &now.view->store().layout().columns.at(now.column - 1) : nullptr;
        // The invoice turns the signs of its numbers, and writes them anew then.
        const auto meant = [layout](QString text) {
            // Numbers are compared by magnitude, so "5", "-5" and "05" are the same; a text that
            // is no number counts as 0.
            const bool isNumber = layout && layout->type == ValueType::Number;
            return isNumber ? Decimal::parse(text).or_(0).magnitude().toShortString() : text;
        };
        QStringList possible;
        const QString before = m_field.text.left(m_field.from);
        // A field may take all of the typed text, a part from its beginning or nothing, in place
        // of the selection. With "120", the "2" selected and "5" typed, "10" and "150" are
        // possible, but "125" is not.
        for (int taken = 0; taken <= m_typed.size(); ++taken)
            possible.append(meant(before + m_typed.left(taken) + m_field.text.mid(m_field.to)));
        EXPECT_TRUE(possible.contains(meant(now.text)))
            << m_left << ": " << qPrintable(m_typed) << " made " << qPrintable(now.text) << " of "
            << qPrintable(m_field.text);
    }

    void checkCells(const Field &now, const Cells &cells) const
    {
        for (const auto &[place, value] : cells.asKeyValueRange()) {
            const auto [view, row, column] = place;
            const ColumnLayout &layout = view->store().layout().columns.at(column - 1);
            // Of all cells just the one that had the caret in the last snapshot may take a new
            // value; the others have to keep theirs.
            const bool hadCaret = place == std::tuple(m_field.view.data(), m_field.row, m_field.column);
            // If the caret is still there, the text as it is now counts, otherwise the last one
            // seen before it left.
            const QString text = hadCaret && now.isSameAs(m_field) ? now.text : m_field.text;
            const EntryRule rule(layout);
            // Trimmed blanks count as unchanged, since a value may be stored without them.
            const bool isKept = value == m_cells.value(place)
                                || (value.isText() && value.text() == trimBlanks(m_cells.value(place).text()));
            const bool isTyped = hadCaret && rule.value(text) == value;
            // A cell that was left with an acceptable text must have taken it. If it held 5 and
            // was left with 7 typed, it fails when it still holds 5. Choices and empty texts are
            // exempt.
            const bool mustBeStored = hadCaret && !now.isSameAs(m_field) && rule.value(text) && !text.isEmpty()
                                      && layout.edit != EditStyle::Choice;
            EXPECT_TRUE(isTyped || (isKept && !mustBeStored) || (hadCaret && value.text() == trimBlanks(text)))
                << m_left << ": " << qPrintable(layout.name) << " holds " << qPrintable(value.text()) << " after "
                << qPrintable(text);
        }
    }

    template <class Thing> Thing oneOf(std::initializer_list<Thing> things)
    {
        // A thing that is listed twice is twice as likely: of Y, Y and Return, Y comes two times
        // in three.
        return things.begin()[m_random.bounded(int(things.size()))];
    }

    void act(QWidget *front)
    {
        // The opening keys are sent one per step before chance takes over. They aren't noted in
        // m_typed, so checkField() passes over them.
        if (!m_script.isEmpty()) {
            const char next = m_script.front();
            m_script.remove(0, 1);
            return key(front, QTest::asciiToKey(next));
        }
        // Of 100 steps about 30 type a character, 28 move or delete, 4 and 3 are short cuts with
        // Ctrl and Alt, 5 paste, 12 compose and 18 click. In a message box the first 60 go to
        // answers instead, so that it doesn't stay open for long.
        const int choice = m_random.bounded(100);
        if (qobject_cast<QMessageBox *>(front) && choice < 60)
            return key(front, oneOf({Qt::Key_Y, Qt::Key_Y, Qt::Key_Return}));
        if (choice < 30) {
            static const QByteArray characters = "00112233456789...--, amxy_%'";
            const char character = characters.at(m_random.bounded(characters.size()));
            m_typed = character;
            return key(front, QTest::asciiToKey(character));
        }
        if (choice < 58)
            return key(front, oneOf({Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Backtab, Qt::Key_Return, Qt::Key_Return,
                                     Qt::Key_Up, Qt::Key_Down, Qt::Key_Left, Qt::Key_Right, Qt::Key_Home, Qt::Key_End,
                                     Qt::Key_PageUp, Qt::Key_PageDown, Qt::Key_Backspace, Qt::Key_Backspace,
                                     Qt::Key_Delete, Qt::Key_Escape, Qt::Key_F4}),
                       oneOf<Qt::KeyboardModifiers>({{}, {}, {}, {}, Qt::ShiftModifier}));
        if (choice < 62)
            return key(front, oneOf({Qt::Key_A, Qt::Key_Z, Qt::Key_Y, Qt::Key_X}), Qt::ControlModifier);
        if (choice < 65)
            return key(front, oneOf({Qt::Key_P, Qt::Key_Q, Qt::Key_N, Qt::Key_S, Qt::Key_I, Qt::Key_D, Qt::Key_M,
                                     Qt::Key_T, Qt::Key_O, Qt::Key_Down}), Qt::AltModifier);
        if (choice < 70) {
            // Tabs, line breaks, a surrogate pair and an overlong text are among them. Pasted text
            // isn't noted in m_typed, so checkField() ignores it, while checkCells() still
            // applies.
            QApplication::clipboard()->setText(oneOf<QString>({"110101000000002 \n", issuedCode, "00001001", "1,234.50",
                                                               "2026-07-15", "煤\t炭\n钢材", "钢😀", QString(300, u'长')}));
            return key(front, Qt::Key_V, Qt::ControlModifier);
        }
        if (choice < 82)
            return compose();
        click(front);
    }

    void key(QWidget *front, Qt::Key key, Qt::KeyboardModifiers held = {})
    {
        // An input method lets only short cuts pass while it composes.
        if (m_composing && held != Qt::AltModifier) {
            // The key just ends the composition and is lost itself, so nothing counts as typed.
            // The empty event discards the uncommitted text.
            m_typed.clear();
            QInputMethodEvent givenUp;
            QCoreApplication::sendEvent(std::exchange(m_composing, nullptr), &givenUp);
            return;
        }
        // Qt's codes below 128 are those of ASCII. Tab, Return and the arrows lie far above, so
        // they are sent without a text.
        const char character = key < 128 ? QTest::keyToAscii(key) : 0;
        const QString text = character ? QString(character) : QString();
        const QPointer<QWindow> window = front->windowHandle();
        // Stored before the press is sent, because the press may open a box and not return until
        // later steps have answered it, and the first of those has to find the release. The window
        // may be gone by then, hence the QPointer.
        m_release = [=] {
            if (window)
                qt_handleKeyEvent(window, QEvent::KeyRelease, key, held, text);
        };
        qt_handleKeyEvent(window, QEvent::KeyPress, key, held, text);
    }

    // Also where none is offered, as some desktops do.
    void compose()
    {
        QWidget *receiver = QApplication::activePopupWidget() ? QApplication::activePopupWidget()
                                                              : QApplication::focusWidget();
        if (!receiver)
            return;
        // Two times in three a text is committed at once. Otherwise the composition is left open,
        // and m_composing keeps its receiver until a key gives it up or a commit replaces it.
        const bool isFinished = m_random.bounded(3) > 0;
        QInputMethodEvent event(isFinished ? QString() : unfinished, {});
        if (isFinished)
            m_typed = oneOf<QString>({"煤", "装卸费", "。", "ma", "１２", "\u1780", "大连示例煤炭运输有限公司"});
        event.setCommitString(m_typed);
        // Set before the event is sent, since that may run further steps.
        m_composing = isFinished ? nullptr : receiver;
        QCoreApplication::sendEvent(receiver, &event);
    }

    void click(QWidget *front)
    {
        QList<QWidget *> targets = {front};
        for (QWidget *control : front->findChildren<QWidget *>()) {
            // Cells are no widgets of their own, so a view is listed twelve times. With one view,
            // five other controls and the window itself, it gets 12 of 18 clicks. Empty controls
            // are left out because bounded() needs a positive range.
            if (control->isVisible() && control->window() == front && !control->size().isEmpty())
                targets.append(QList<QWidget *>(qobject_cast<RecordView *>(control) ? 12 : 1, control));
        }
        const QWidget *target = targets.at(m_random.bounded(targets.size()));
        // Rows begin at the top.
        const int height = m_random.bounded(2) ? target->height() : qMin(target->height(), 120);
        QPoint point = target->mapTo(front, QPoint(m_random.bounded(target->width()), m_random.bounded(height)));
        // Moves the point above the upper edge, so that about half of the clicks miss an open
        // popup.
        if (front == QApplication::activePopupWidget() && m_random.bounded(2))
            point.ry() -= front->height();
        const auto button = oneOf({Qt::LeftButton, Qt::LeftButton, Qt::LeftButton, Qt::RightButton});
        const auto held = oneOf<Qt::KeyboardModifiers>({{}, {}, {}, {}, Qt::ControlModifier, Qt::ShiftModifier});
        const bool twice = m_random.bounded(8) == 0;
        mouse(front->windowHandle(), point.isNull() ? QPoint(1, 1) : point, button, held, twice ? 2 : 1);
    }

    void mouse(const QPointer<QWindow> &window, const QPoint &point, Qt::MouseButton button,
               Qt::KeyboardModifiers held, int clicks)
    {
        const auto send = [=, this](QEvent::Type type) {
            // The state after the event: the button is down from the press on, and no button is
            // down after the release.
            const Qt::MouseButtons down = type == QEvent::MouseButtonPress ? button : Qt::NoButton;
            if (window)
                qt_handleMouseEvent(window, point, window->mapToGlobal(point), down, button, type, held, ++m_clock);
        };
        // The clock makes the difference between single and double clicks. From 0, a double click
        // presses at 1, releases at 2 and presses again at 3; then the clock jumps, the release
        // comes at 1004, and the next press at 1005 is too late to belong to it.
        m_release = [=, this] {
            if (clicks > 1)
                m_release = [=, this] { mouse(window, point, button, held, 1); };
            else
                m_clock += 1000;
            send(QEvent::MouseButtonRelease);
        };
        send(QEvent::MouseButtonPress);
    }

    const QString m_name;
    const QByteArray m_opening;
    QRandomGenerator m_random;
    // Steps that are left for act(); it lasts across restarts of the event loop.
    int m_left = 0;
    int m_clock = 0;
    // True while a step is waiting in the event queue.
    bool m_goesOn = false;
    QByteArray m_script;
    QPointer<QWidget> m_composing;
    // What lets go of the key or button that is held at the moment; empty if there is none.
    std::function<void()> m_release;

    // Whether the snapshot below may be compared with the next one. Commands, a reopened window
    // and a corrected path make it false.
    bool m_isPlain = false;
    Field m_field;
    Cells m_cells;
    QString m_typed;
    Auditor m_auditor;
};

// The opening keys lead to where chance would never get.
struct Place {
    const char *window;
    const char *opening = "";
    bool isAdministrators = false;
};

// Also provides the test names through PrintToStringParamName, so each window may be listed once
// only, and its name must consist of letters, digits and underscores.
void PrintTo(const Place &place, std::ostream *stream)
{
    *stream << place.window;
}

// Code and number are those of the invoice that issueFirstInvoice() makes, and have to change
// together with it.
const char issuedInvoice[] = "110000610001\t00001001\t\ry";
const Place places[] = {
    {"w_lomt_fpkj", "210202000000021\t\t110105000000048\t\t\tcoal\t1\t2\t3"},
    {"w_lomt_fptp", issuedInvoice}, {"w_lomt_fpzfsj", issuedInvoice}, {"w_lomt_fpbd", issuedInvoice},
    {"w_lomt_cyxxgl", "\rclerk\r\r"}, {"w_lomt_dysz"}, {"w_lomt_dysz_dyj"}, {"w_lomt_fpzfzz"},
    {"w_lomt_cxfphm"}, {"w_lomt_cxfpkjrq"}, {"w_lomt_cxfpkpr"}, {"w_lomt_cxfpzfr"}, {"w_lomt_cxfpzfrq"},
    {"w_lomt_cxfpcomplex"}, {"w_lomt_cxfpnsrsbh"},
    {"w_lomt_tjfpkjrq"}, {"w_lomt_tjfpshrsbh"}, {"w_lomt_tjfpfhrsbh"}, {"w_lomt_tjfpcyrsbh"}, {"w_lomt_tjfpnsrsbh"},
    {"w_lomt_tjfpfpdm"}, {"w_lomt_tjfpsdfx"},
    {"w_lomt_welcome", "clerk\r"},
    {"w_lomt_qdgl", "", true}, {"w_lomt_xxjhgl_hfmxsj", "", true}, {"w_lomt_xtgl_bfhf", "", true},
    {"w_lomt_xtgl_sjhb", "", true}, {"w_xtgl_rzgl", "", true}, {"w_xtgl_yhxx_yh", "", true},
    {"w_xtgl_yhxx", "", true}, {"w_lomt_xxjhgl_hzbg", "", true}, {"w_xtgl_rqsj", "", true},
};

class AtTheDesk : public InstallationTest {
protected:
    static void SetUpTestSuite()
    {
        // The windows are opened by name, so the libraries that contain them have to be loaded
        // first. They stay loaded, since a QLibrary doesn't unload when it is destroyed.
        for (const QString name : {"mosklomtfpkj", "mosklomtfpcx", "mosklomtfptj", "mosklomtfpqt", "mosklomt"})
            ASSERT_TRUE(QLibrary(qEnvironmentVariable("MOSK_LIBRARIES") + "/lib" + name + ".so").load());
        // The hand closes windows and opens them again, which must not end the event loop each
        // time.
        QApplication::setQuitOnLastWindowClosed(false);
        look::set();
    }

    void SetUp() override
    {
        InstallationTest::SetUp();
        // Has to be set before the disk is made and opened, so that both use the folder of this
        // test.
        qputenv("MOSK_DISKS", installation::path("disks of the test").toLocal8Bit());
        taxoffice({"new", "--code", issuedCode, "--count", "9000", "--positive-limit", "99999999"});
        gs_sysdir = installation::folder();
        gs_skpbh.clear();
        f_disk_public_opendisk(0, false);
        // The first invoice is issued as the clerk. A test for administrators logs in again
        // afterwards.
        logIn(false);
        gs_isenter = "1";
        gb_exit = true;
        gs_prnset = gs_pdef = {96, 96, 110, 110, 1.2, 12};
        room = new QMdiArea;
        room->resize(1600, 1000);
        room->show();
        windows::setFrame(room, room);
        issueFirstInvoice();
    }

    void TearDown() override
    {
        // The windows go while the disk is still open, and both before the installation is taken
        // down.
        windows::deleteAll();
        f_disk_public_closedisk(0);
        InstallationTest::TearDown();
    }

    static void logIn(bool administrator)
    {
        // Fills in the globals without the login window. The id is the password in capitals, as
        // with "clerk" and CLERK.
        gs_yh_kl = administrator ? "admin" : "clerk";
        gs_yh_id = gs_yh_kl.toUpper();
        gs_yh_mc = administrator ? "管理员" : "开票员";
        gs_yh_lx = administrator ? "1" : "2";
    }

    static void issueFirstInvoice()
    {
        // Replaces the boxes within this function only, so that the hand meets real ones later.
        const MessageBoxRecorder boxes({true, true, true});
        const IssuingControls form("w_lomt_fpkj");
        for (const QString cell : {"210202000000021", "", "110105000000048", "", "", "煤炭", "10", "20", "30"}) {
            type(cell);
            press({Qt::Key_Tab});
        }
        click(form.print);
        // A number alone isn't enough: skm is filled once the invoice has been issued, which is
        // also what the Auditor goes by.
        ASSERT_EQ(form.main->store().text(1, u"jdhm"), "00001001");
        ASSERT_NE(form.main->store().text(1, u"skm"), "") << boxes.texts().join(' ').toStdString();
        form.window->close();
    }

    QMdiArea *room = nullptr;
};

class RandomInput : public AtTheDesk, public testing::WithParamInterface<Place> {};

// Chance alone seldom gets as far as an invoice, so this hand keeps to the lines and the total, and then prints.
class RandomAmounts : public AtTheDesk {
protected:
    static void overtype(RecordView *view, int row, const QString &column, const QString &text)
    {
        // The focus comes first, then the cell. An empty text leaves it at the Backspace, which is
        // how edit() blanks a cell.
        view->setFocus();
        view->setCurrent(row, column);
        press({Qt::Key_Backspace});
        type(text);
    }

    // From 0.01 to 19.99, because the upper bound isn't included.
    QString amount() { return QString::number(random.bounded(1, 2000) / 100.0); }

    void fillIn(const IssuingControls &form)
    {
        overtype(form.main, 1, "shrsbh", "210202000000021");
        overtype(form.main, 1, "fhrsbh", "110105000000048");
        for (RecordView *grid : {form.transport, form.fees}) {
            focusAndSelect(grid);
            // One to three lines for each grid. A line of fees has a name and an amount; one of
            // transport has a name, a random number, 2, 3 and an empty cell that Enter passes
            // over.
            for (int line = random.bounded(1, 4); line > 0; --line) {
                const QStringList numbers = grid == form.fees ? QStringList{amount()} : QStringList{amount(), "2", "3", ""};
                for (const QString &cell : QStringList{"项目" + QString::number(line)} + numbers) {
                    type(cell);
                    press({Qt::Key_Enter});
                }
            }
        }
    }

    void edit(const IssuingControls &form)
    {
        const bool isFee = random.bounded(2);
        RecordView *grid = isFee ? form.fees : form.transport;
        // First, because a blank last line goes when its grid is left.
        grid->setFocus();
        const int last = grid->store().rowCount();
        // Of an original without such lines.
        if (last == 0)
            return;
        const int row = random.bounded(last) + 1;
        const QStringList numbers = isFee ? QStringList{"je"} : QStringList{"sl_zl", "dwyj", "jflc"};
        // Cases 0 to 2 overwrite a number, double click a line or type a total. The remaining half
        // blanks the last line cell by cell with its name at the end, and in a third of these the
        // total is typed while the line is half empty.
        switch (random.bounded(6)) {
        case 0:
            return overtype(grid, row, numbers.first(), amount());
        case 1:
            return doubleClick(grid, row);
        case 2:
            return editTotal(form);
        default:
            for (const QString &column : numbers)
                overtype(grid, last, column, {});
            if (random.bounded(3) == 0)
                editTotal(form);
            overtype(grid, last, isFee ? "fymc" : "hwmc", {});
        }
    }

    // That of a positive invoice can't be typed.
    void editTotal(const IssuingControls &form)
    {
        // Does nothing on a form without a query button. Otherwise three of four times an amount
        // is typed, and else the total is emptied.
        if (form.query)
            overtype(form.main, 1, "hj", random.bounded(4) ? amount() : QString());
    }

    // Gives the number of the invoice, if it has been issued.
    QString editAndPrint(const IssuingControls &form, Auditor &auditor)
    {
        // None to three edits, so some invoices are printed just as they were filled in or loaded.
        for (int edits = random.bounded(4); edits > 0; --edits)
            edit(form);
        // The total has to be seen before printing, since the look after it compares the issued
        // invoice with that.
        auditor.look(form.window);
        // By a click the focus leaves the grid before the question, by Alt+P it doesn't.
        random.bounded(2) ? click(form.print) : form.print->click();
        auditor.look(form.window);
        // Read before the form is closed. An empty result tells the caller that there is nothing
        // to reverse.
        const QString number = form.next->isEnabled() ? form.main->store().text(1, u"jdhm") : QString();
        form.window->close();
        return number;
    }

    QRandomGenerator random{quint32(setting("MOSK_RANDOM_SEED", 1))};
};

}

TEST_P(RandomInput, BreaksNothingAndStoresOnlyWhatWasTyped)
{
    // Replaces the clerk from SetUp() where the window is one for administrators.
    logIn(GetParam().isAdministrators);
    Hand(GetParam().window, GetParam().opening).work(setting("MOSK_RANDOM_STEPS", 300));
}

TEST_F(RandomAmounts, GiveOnlyInvoicesThatAreRightInThemselves)
{
    // One for each kind, so that the shown totals and the counts of the two forms don't mix.
    Auditor positive, negative;
    // The default of 300 steps gives 60 rounds.
    const int rounds = setting("MOSK_RANDOM_STEPS", 300) / 5;
    for (int round = 0; round < rounds && !HasFailure(); ++round) {
        // Made anew in each round, so there are always enough answers and each question gets a
        // yes.
        const MessageBoxRecorder boxes(QList<bool>(20, true));
        const IssuingControls original("w_lomt_fpkj");
        fillIn(original);
        const QString number = editAndPrint(original, positive);
        if (number.isEmpty())
            continue;
        const IssuingControls reversal("w_lomt_fptp");
        loadInvoice(reversal.window, number);
        editAndPrint(reversal, negative);
    }
    // With 60 rounds more than 30 invoices and more than 20 reversals must have been checked;
    // otherwise the test could pass although hardly anything was issued.
    EXPECT_GT(positive.invoices, rounds / 2);
    EXPECT_GT(negative.invoices, rounds / 3);
}

INSTANTIATE_TEST_SUITE_P(Windows, RandomInput, testing::ValuesIn(places), testing::PrintToStringParamName());
