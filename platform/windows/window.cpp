/*
 * Builds a program window out of controls at given places and rules how keys, focus and closing
 * work in it. Each add function ends in prepare(), which makes the control a child, turns its
 * place into pixels and appends it to the list that focusNextPrevChild() walks. keyDown() moves
 * the focus by that same walk, so arrows, Enter and Tab skip the same controls. A close passes
 * through closeEvent(), which asks closeQuery() and then tells the window book, the listeners and
 * the window itself, in that order.
 */
#include "windows/window.h"

#include "records/colors.h"
#include "records/entry_rule.h"
#include "records/layout_units.h"
#include "windows/input_filter.h"
#include "windows/look.h"
#include "windows/selecting_edit.h"
#include "windows/upright_label.h"
#include "windows/window_book.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QButtonGroup>
#include <QCloseEvent>
#include <QKeyEvent>
#include <QMdiSubWindow>
#include <QPlainTextEdit>
#include <QTextEdit>

static const char tagProperty[] = "tag";

void setTag(QWidget *control, const QString &tag)
{
    control->setProperty(tagProperty, tag);
}

// Shared by the date edits and by dateIn() and setDateIn(), so that what an edit accepts is read
// and written by the same rule.
static const ColumnLayout dateColumn = {.name = {}, .type = ValueType::DateTime};

QDate dateIn(const QLineEdit *edit)
{
    const std::optional<Value> typed = EntryRule(dateColumn).value(edit->text());
    return typed ? typed->dateTime().date() : QDate();
}

void setDateIn(QLineEdit *edit, const QDate &date)
{
    edit->setText(EntryRule(dateColumn).text(date));
}

QString tagOf(const QWidget *control)
{
    return control->property(tagProperty).toString();
}

void focusAndSelect(QWidget *control)
{
    // The focus comes first, because a SelectingEdit may restore an older selection when it
    // arrives. The last branch serves controls that hold an edit inside them.
    control->setFocus();
    if (auto *view = qobject_cast<RecordView *>(control))
        view->selectText();
    else if (auto *edit = qobject_cast<QLineEdit *>(control))
        edit->selectAll();
    else if (auto *inner = control->findChild<QLineEdit *>())
        inner->selectAll();
}

Window *windowOf(const QWidget *control)
{
    // A Window is looked for before the test for a top-level widget, since it can be one itself.
    // The climb ends at a foreign top-level widget, even if that has a Window as its parent.
    for (const QWidget *widget = control; widget; widget = widget->parentWidget()) {
        if (auto *window = qobject_cast<const Window *>(widget))
            return const_cast<Window *>(window);
        if (widget->isWindow())
            return nullptr;
    }
    return nullptr;
}

Window::Window(const QString &title, int width, int height)
    : m_designed(units::toPixelsX(width), units::toPixelsY(height - titleBarHeight))
{
    InputFilter::instance();
    setAttribute(Qt::WA_DeleteOnClose);
    setWindowTitle(title);
    setFixedSize(m_designed);
}

void Window::setFrameless()
{
    // The dialog type set here makes showOverFrame() keep these flags instead of giving the window
    // a title bar. The height that the constructor took off for the bar goes back to the contents.
    setWindowFlags(Qt::Dialog | Qt::FramelessWindowHint);
    m_designed.rheight() += units::toPixelsY(titleBarHeight);
    setFixedSize(m_designed);
}

bool Window::close()
{
    // The sub-window in turn calls QWidget::close() on its contents, not this function, which
    // isn't virtual. So closeEvent() is still asked and nothing recurs.
    if (auto *sheet = qobject_cast<QMdiSubWindow *>(parentWidget()))
        return sheet->close();
    return QWidget::close();
}

static bool usesArrowKeys(const QWidget *control)
{
    return qobject_cast<const QAbstractItemView *>(control) || qobject_cast<const QPlainTextEdit *>(control)
        || qobject_cast<const QTextEdit *>(control);
}

bool Window::keyDown(int key)
{
    QWidget *control = QApplication::focusWidget();
    // Lists and text areas move their own cursor by these keys, and take Enter too.
    if (usesArrowKeys(control))
        return false;
    switch (key) {
    case Qt::Key_Down:
    case Qt::Key_PageDown:
        return focusNextPrevChild(true);
    case Qt::Key_Up:
    case Qt::Key_PageUp:
        return focusNextPrevChild(false);
    case Qt::Key_Return:
    case Qt::Key_Enter:
        // Radio buttons and check boxes fall through both branches: the key is used up without
        // effect.
        if (auto *button = qobject_cast<QPushButton *>(control))
            button->click();
        else if (!qobject_cast<QAbstractButton *>(control))
            focusNextPrevChild(true);
        return true;
    default:
        return false;
    }
}

// Only the keys that a record view has passed on arrive here unasked: those of the other controls
// have been through keyDown() already. Esc arrives from any control that had no use for it.
void Window::keyPressEvent(QKeyEvent *event)
{
    // Shift is let through, and so is the keypad's mark, which its Enter key carries.
    const bool isPlain = !(event->modifiers() & ~(Qt::ShiftModifier | Qt::KeypadModifier));
    if (isPlain && InputFilter::isInRecordView(QApplication::focusWidget()) && keyDown(event->key()))
        return;
    if (event->matches(QKeySequence::Cancel) && windowType() == Qt::Dialog) {
        // Held down, it would go on to close the window beneath.
        if (!event->isAutoRepeat())
            close();
        return;
    }
    QWidget::keyPressEvent(event);
}

void Window::closeEvent(QCloseEvent *event)
{
    event->ignore();
    if (m_asksToClose)
        return;
    // closeQuery() may open a response window and so run events; a second close that arrives
    // meanwhile is ignored instead of asking again.
    m_asksToClose = true;
    const bool agreed = closeQuery();
    m_asksToClose = false;
    if (!agreed)
        return;
    event->accept();
    // This copies the answer and ends the wait of the opener, so the answer must be set by the end
    // of closeQuery(); closed() is too late. From here on find() no longer gives this window, and
    // its name can be opened anew.
    windows::forget(this);
    emit gone();
    closed();
}

// The toolkit lets Tab reach only one radio button of a group.
static bool isTabStop(const QWidget *control)
{
    return control->focusPolicy() & Qt::TabFocus || qobject_cast<const QRadioButton *>(control);
}

bool Window::focusNextPrevChild(bool next)
{
    QList<QWidget *> controls;
    // Controls deleted since they were added have become null and drop out.
    for (const QPointer<QWidget> &control : m_tabSequence.isEmpty() ? m_controls : m_tabSequence) {
        if (control)
            controls.append(control);
    }
    const int count = int(controls.size());
    const QWidget *focused = QApplication::focusWidget();
    // Without a focused control the walk starts just outside the list, so that the first step
    // lands on the first control, or on the last when going back.
    int current = next ? -1 : count;
    for (int i = 0; i < count && focused; i++) {
        // The focus may lie in a part of a control, such as the edit inside a spin box.
        if (controls[i] == focused || controls[i]->isAncestorOf(focused))
            current = i;
    }
    for (int step = 1; step <= count; step++) {
        // The remainder can be negative, hence the added count: one step back from 0 among 5 gives
        // -1, then 4. The last step comes round to the current control itself.
        QWidget *control = controls[((current + (next ? step : -step)) % count + count) % count];
        // Judged relative to this window, so that it also works in open(), before the window is
        // shown.
        if (!control->isEnabledTo(this) || !control->isVisibleTo(this) || !isTabStop(control))
            continue;
        // The Tab reasons make a SelectingEdit select its whole text, also when an arrow key or
        // Enter moved the focus.
        control->setFocus(next ? Qt::TabFocusReason : Qt::BacktabFocusReason);
        return true;
    }
    return false;
}

void Window::setTabSequence(const QList<QWidget *> &controls)
{
    m_tabSequence = QList<QPointer<QWidget>>(controls.begin(), controls.end());
}

// The radio buttons inside one group box exclude each other, and so do those outside of all.
void Window::groupRadioButtons()
{
    const QList<QGroupBox *> boxes = findChildren<QGroupBox *>();
    QHash<QWidget *, QButtonGroup *> groups;
    for (QRadioButton *button : findChildren<QRadioButton *>()) {
        // A second call leaves existing groups alone, but buttons added since then get a new
        // group, even in the same box.
        if (button->group())
            continue;
        QWidget *around = button->parentWidget();
        for (QGroupBox *box : boxes) {
            // Group boxes are siblings of the buttons they surround, not parents, so the place
            // decides. Of several boxes around a button's centre the narrowest wins.
            const bool isSmaller = around == button->parentWidget() || box->width() < around->width();
            if (box->parentWidget() == button->parentWidget() && isSmaller
                && box->geometry().contains(button->geometry().center()))
                around = box;
        }
        if (!groups.contains(around))
            groups.insert(around, new QButtonGroup(this));
        groups.value(around)->addButton(button);
    }
}

RecordView *Window::addView(const RecordLayout &layout, const QRect &place, const QString &tag)
{
    return add(new RecordView(layout), place, tag);
}

QPushButton *Window::addButton(const QString &text, const QRect &place, const QString &tag)
{
    return add(new QPushButton(text), place, tag);
}

QRadioButton *Window::addRadioButton(const QString &text, const QRect &place, const QString &tag)
{
    return add(new QRadioButton(text), place, tag);
}

QCheckBox *Window::addCheckBox(const QString &text, const QRect &place, const QString &tag)
{
    return add(new QCheckBox(text), place, tag);
}

QLabel *Window::addLabel(const QString &text, const QRect &place)
{
    auto *label = add(new QLabel(text), place);
    label->setTextFormat(Qt::PlainText);
    return label;
}

QLabel *Window::addCaption(const QString &text, const QRect &place, Qt::Alignment side)
{
    QLabel *label = addLabel(text, place);
    label->setAlignment(side | Qt::AlignVCenter);
    look::setTextColor(label, colors::caption);
    return label;
}

void Window::addUprightCaption(const QString &text, const QRect &place)
{
    add(new UprightLabel(text), place);
}

QLineEdit *Window::addEdit(const QRect &place, const QString &tag, int limit)
{
    return add(new SelectingEdit(EntryRule({.name = {}, .limit = limit})), place, tag);
}

QLineEdit *Window::addIdEdit(const QRect &place, const QString &tag, int limit)
{
    return add(new SelectingEdit(EntryRule({.name = {}, .limit = limit, .inputMethod = false})), place, tag);
}

QLineEdit *Window::addDigitsEdit(const QRect &place, const QString &tag, int digits)
{
    return add(new SelectingEdit(EntryRule::digits(digits)), place, tag);
}

QLineEdit *Window::addDateEdit(const QRect &place, const QString &tag)
{
    return add(new SelectingEdit(EntryRule(dateColumn)), place, tag);
}

QGroupBox *Window::addGroupBox(const QString &text, const QRect &place)
{
    return add(new QGroupBox(text), place);
}

void Window::prepare(QWidget *control, const QRect &place, const QString &tag)
{
    control->setParent(this);
    QRect area = units::toPixels(place);
    // The screen's font needs more room above and below its characters than these places have.
    if (qobject_cast<QRadioButton *>(control) || qobject_cast<QCheckBox *>(control)) {
        // The extra height is split between top and bottom: a font 20 high in a place of 15 lacks
        // 5, so the top goes up by 2 and the bottom down by 3.
        const int missing = qMax(0, control->fontMetrics().height() - area.height());
        area.adjust(0, -missing / 2, 0, missing - missing / 2);
    }
    control->setGeometry(area);
    // The designed place, from which placeControls() works out each later one, so that repeated
    // growing and shrinking adds up no rounding errors.
    m_places.insert(control, area);
    setTag(control, tag);
    m_controls.append(control);
    // It would take the clicks of the buttons that it surrounds.
    if (qobject_cast<QGroupBox *>(control))
        control->lower();
}
