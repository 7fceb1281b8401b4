#include "records/record_view_private.h"

#include "records/entry_list.h"
#include "records/layout_units.h"
#include "records/value_format.h"

#include <QApplication>
#include <QKeyEvent>

#include <algorithm>

// The application only stands back for a moment: a message box, a menu or another program is in front.
static bool isShortLeave(Qt::FocusReason reason)
{
    return reason == Qt::PopupFocusReason || reason == Qt::ActiveWindowFocusReason || reason == Qt::MenuBarFocusReason;
}

bool RecordView::Private::hasCaret() const
{
    return view->window()->focusWidget() == editor->widget();
}

bool RecordView::Private::canType(int number) const
{
    const ColumnLayout *layout = columnLayout(number);
    return layout && layout->tabOrder > 0 && painter->column(number);
}

QList<int> RecordView::Private::tabColumns() const
{
    QList<int> columns;
    for (int number = 1; number <= look.columns.size(); ++number) {
        if (canType(number))
            columns.append(number);
    }
    std::stable_sort(columns.begin(), columns.end(), [this](int a, int b) {
        return columnLayout(a)->tabOrder < columnLayout(b)->tabOrder;
    });
    return columns;
}

bool RecordView::Private::hasTypedColumns() const
{
    return !tabColumns().isEmpty();
}

bool RecordView::Private::isProtected() const
{
    const RecordPainter::Part *part = painter->column(column);
    return part && painter->isProtected(*part, row);
}

// The editor of a choice or of a protected cell holds the caret, but takes no text.
bool RecordView::Private::onlyShows() const
{
    return columnLayout(column)->edit == EditStyle::Choice || isProtected();
}

void RecordView::Private::useEditor(CellEditor *next)
{
    if (next == editor)
        return;
    const bool focused = hasCaret();
    switching = true;
    next->widget()->setFocusPolicy(editor->widget()->focusPolicy());
    next->widget()->move(-next->widget()->width() - 100, 0);
    next->widget()->show();
    view->setFocusProxy(next->widget());
    if (focused)
        next->widget()->setFocus();
    editor->widget()->setFocusPolicy(Qt::NoFocus);
    editor->widget()->hide();
    editor = next;
    switching = false;
}

void RecordView::Private::openEditor()
{
    const ColumnLayout *layout = columnLayout(column);
    if (!view->isEnabled() || row == 0 || !canType(column)) {
        closeEditor();
        return;
    }
    const bool shows = onlyShows();
    const RecordPainter::Part *part = painter->column(column);
    useEditor(layout->edit == EditStyle::Lines ? lines : line);
    rule = EntryRule(*layout);
    const QColor ground = RecordPainter::caretGround(view->isSelected(row), isProtected());
    editor->setUp(rule, {part->font, part->look.color, ground, part->align, shows});
    const Value value = store->value(row, column);
    const QString text = shows ? shownText(value, *layout) : rule.text(value);
    editor->setText(text, int(text.size()));
    if (!kept && !shows) {
        editor->selectAll();
    } else if (kept && !shows && !kept->text.isEmpty() && rule.denotes(kept->text, value)) {
        // As it was typed: "12." must still be able to become "12.5".
        editor->setText(kept->text, kept->caret);
        editor->select(kept->anchor, kept->caret);
    }
    open = true;
    placeEditor();
    updateRow(row);
}

// It keeps the focus, because hiding a focused control would give it away.
void RecordView::Private::closeEditor()
{
    if (open)
        kept = {editor->text(), editor->anchor(), editor->caret()};
    open = false;
    CellEditorLook look;
    look.readOnly = true;
    editor->setText({}, 0);
    editor->setUp(EntryRule(), look);
    placeEditor();
    updateRow(row);
}

void RecordView::Private::selectText()
{
    kept.reset();
    if (open && !onlyShows())
        editor->selectAll();
}

void RecordView::Private::placeEditor()
{
    QWidget *control = editor->widget();
    const RecordPainter::Part *part = open ? painter->column(column) : nullptr;
    const QRect cell = part ? cellArea(row, *part) : QRect();
    const QRect room = detailRoom();
    if (!cell.intersects(room)) {
        control->move(-control->width() - 100, 0);
        return;
    }
    const QRect text = painter->textArea(*part, true).toRect().translated(rowArea(row).topLeft());
    // A line edit keeps two pixels beside its text.
    const QRect place = editor == lines
                            ? QRect(text.left(), text.top() + qRound(2 * units::scale()), text.width(),
                                    text.height() - qRound(4 * units::scale()))
                            : text.adjusted(-2, 2, 2, -2);
    control->setGeometry(place);
    if (room.contains(place))
        control->clearMask();
    else
        control->setMask((place & room).translated(-place.topLeft()));
}

// What code sets wins over the text that is being accepted.
void RecordView::Private::valueSet(int setRow, int setColumn)
{
    if (storing || setRow != row || setColumn != column)
        return;
    setByCode = true;
    if (open)
        showValue();
}

// A sign or a leading 0 may have come or gone, and zeros at the end: only the point stays where it is.
static int caretBehindSameDigit(const QString &before, int caret, const QString &after)
{
    if (caret == before.size())
        return int(after.size());
    const auto point = [](const QString &number) { return int(number.section(u'.', 0, 0).size()); };
    return qBound(after.startsWith(u'-') ? 1 : 0, caret - point(before) + point(after), int(after.size()));
}

void RecordView::Private::showValue()
{
    const Value value = store->value(row, column);
    const QString before = editor->text();
    const ColumnLayout *layout = columnLayout(column);
    if (onlyShows()) {
        editor->setText(shownText(value, *layout), 0);
        return;
    }
    if (rule.denotes(before, value) || (value.isNull() && before.isEmpty()))
        return;
    const QString text = rule.text(value);
    editor->setText(text, rule.isNumber() ? caretBehindSameDigit(before, editor->caret(), text) : editor->caret());
}

void RecordView::Private::storeTyped(const Value &value)
{
    storing = true;
    store->setValue(row, column, value);
    storing = false;
}

bool RecordView::Private::acceptText()
{
    if (!open || onlyShows())
        return true;
    editor->finishWord();
    const QString text = editor->text();
    const Value before = store->value(row, column);
    if (rule.denotes(text, before) || (before.isNull() && text.isEmpty()))
        return true;
    const std::optional<Value> typed = rule.value(text);
    if (!typed)
        return false;
    acceptValue(*typed, text);
    return true;
}

void RecordView::Private::acceptValue(const Value &value, const QString &text)
{
    if (inItemChanged) {
        storeTyped(value);
        return;
    }
    const int movesBefore = moves;
    inItemChanged = true;
    setByCode = false;
    if (view->itemChanged)
        view->itemChanged(row, columnLayout(column)->name, text);
    inItemChanged = false;
    // What the handler has set wins; where it has moved the caret, the text is stored already.
    if (!setByCode && moves == movesBefore && row > 0)
        storeTyped(value);
}

bool RecordView::Private::leaveCell()
{
    const int movesBefore = moves;
    const QWidget *focused = view->window()->focusWidget();
    const int leftRow = row;
    const QString name = view->currentColumnName();
    if (!acceptText()) {
        if (view->itemError)
            view->itemError(leftRow, name, editor->text());
        return false;
    }
    return moves == movesBefore && view->window()->focusWidget() == focused;
}

void RecordView::Private::moveTo(int newRow, int newColumn, bool selects)
{
    ++moves;
    const int oldRow = row;
    open = false;
    kept = selects ? std::nullopt : std::optional(EditorState());
    row = newRow;
    column = newColumn;
    updateRow(oldRow);
    if (row > 0 && hasTypedColumns())
        showCell(row, column);
    if (hasCaret())
        openEditor();
    else
        closeEditor();
    if (row != oldRow && row > 0 && view->rowFocusChanged)
        view->rowFocusChanged(row);
}

bool RecordView::Private::findNext(int &nextRow, int &nextColumn, bool forward) const
{
    const QList<int> columns = tabColumns();
    if (columns.isEmpty() || row == 0)
        return false;
    const qsizetype place = columns.indexOf(column);
    const qsizetype next = place < 0 ? 0 : place + (forward ? 1 : -1);
    nextRow = row;
    if (next < 0 || next >= columns.size())
        nextRow += forward ? 1 : -1;
    nextColumn = next < 0 ? columns.last() : columns.at(next % columns.size());
    return nextRow >= 1 && nextRow <= store->rowCount();
}

void RecordView::Private::step(bool forward)
{
    if (!leaveCell())
        return;
    int nextRow = 0;
    int nextColumn = 0;
    if (findNext(nextRow, nextColumn, forward))
        moveTo(nextRow, nextColumn);
    else
        view->focusNextPrevChild(forward);
}

bool RecordView::Private::keyPressed(QKeyEvent *event)
{
    unusedKey = nullptr;
    if (entries->isVisible())
        return listKey(event);

    const int key = event->key();
    const Qt::KeyboardModifiers modifiers = event->modifiers() & ~(Qt::KeypadModifier | Qt::ShiftModifier);
    const bool entry = hasTypedColumns() && view->isEnabled();
    const ColumnLayout *layout = columnLayout(column);
    const bool upOrDown = key == Qt::Key_Up || key == Qt::Key_Down;
    if ((key == Qt::Key_F4 && modifiers == Qt::NoModifier) || (upOrDown && modifiers == Qt::AltModifier))
        return openList();
    if (modifiers != Qt::NoModifier)
        return false;

    switch (key) {
    case Qt::Key_Tab:
    case Qt::Key_Backtab:
        step(key == Qt::Key_Tab && !(event->modifiers() & Qt::ShiftModifier));
        return true;
    case Qt::Key_Down:
    case Qt::Key_PageDown:
    case Qt::Key_Up:
    case Qt::Key_PageUp:
        if (!entry)
            return scrollKey(key);
        step(key == Qt::Key_Down || key == Qt::Key_PageDown);
        return true;
    case Qt::Key_Home:
    case Qt::Key_End:
        return !entry && scrollKey(key);
    case Qt::Key_Left:
    case Qt::Key_Right:
        return !entry && scrollAcrossKey(key);
    case Qt::Key_Return:
    case Qt::Key_Enter:
        // A held key would answer the question that its first press has opened.
        if (event->isAutoRepeat())
            return true;
        if (view->enterKey && view->enterKey())
            return true;
        if (!entry)
            return false;
        step(true);
        return true;
    default:
        break;
    }
    if (!entry || !layout || event->text().isEmpty() || !event->text().at(0).isPrint())
        return false;
    if (layout->edit == EditStyle::Choice && openList()) {
        typeInChoice(event->text());
        return true;
    }
    // Typing goes on where the caret is, even if it has been scrolled out of sight.
    if (open)
        showCell(row, column);
    return false;
}

void RecordView::Private::textTyped()
{
    if (entries->isVisible())
        entries->markFirst(editor->text());
    if (view->editChanged && row > 0)
        view->editChanged(row, columnLayout(column)->name, editor->text());
}

// Only Tab moves the caret. However else the focus comes back, it finds the cell as it was left.
void RecordView::Private::focusGained(Qt::FocusReason reason)
{
    if (switching)
        return;
    const QList<int> columns = tabColumns();
    const bool byTab = (reason == Qt::TabFocusReason || reason == Qt::BacktabFocusReason) && row > 0
                       && !columns.isEmpty();
    // A text that couldn't become a value is still waiting to be mended.
    if (byTab && open && !rule.value(editor->text()))
        selectText();
    else if (byTab && reason == Qt::TabFocusReason)
        moveTo(1, columns.first());
    else if (byTab)
        moveTo(store->rowCount(), columns.last());
    else if (!open)
        openEditor();
    updateRow(row);
}

void RecordView::Private::focusLost(Qt::FocusReason reason)
{
    if (switching || isShortLeave(reason))
        return;
    if (acceptText() && !hasCaret())
        closeEditor();
}

// Keys reach the editor first. One that comes up from there unused goes on to the window; one that was sent to the
// view itself is meant for the editor.
void RecordView::keyPressEvent(QKeyEvent *event)
{
    if (event != d->unusedKey) {
        if (!d->open && d->hasCaret())
            d->openEditor();
        QCoreApplication::sendEvent(d->editor->widget(), event);
    } else {
        event->ignore();
    }
    d->unusedKey = nullptr;
}

void RecordView::inputMethodEvent(QInputMethodEvent *event)
{
    QCoreApplication::sendEvent(d->editor->widget(), event);
}

void RecordView::changeEvent(QEvent *event)
{
    QWidget::changeEvent(event);
    if (event->type() != QEvent::EnabledChange)
        return;
    d->entries->hide();
    if (isEnabled() && d->hasCaret())
        d->openEditor();
    else
        d->closeEditor();
    update();
}

bool RecordView::setCurrent(int row, const QString &column)
{
    const int number = column.isEmpty() ? d->column : d->store->column(column);
    if (row == d->row && number == d->column && d->open) {
        d->selectText();
        return true;
    }
    if (!d->leaveCell() || row < 1 || row > d->store->rowCount())
        return false;
    const bool found = d->canType(number) || !d->hasTypedColumns();
    if (found || row != d->row)
        d->moveTo(row, found ? number : d->column, found);
    return found;
}

void RecordView::selectText()
{
    d->selectText();
}

bool RecordView::acceptText()
{
    return d->acceptText();
}

QString RecordView::editedText() const
{
    return d->open ? d->editor->text() : QString();
}
