#include "records/record_view_private.h"

#include <QAbstractScrollArea>
#include <QContextMenuEvent>
#include <QGuiApplication>
#include <QMouseEvent>

void RecordView::Private::forwardMouse(QMouseEvent *event)
{
    QWidget *control = editor->widget();
    QWidget *receiver = editor == lines ? static_cast<QAbstractScrollArea *>(control)->viewport() : control;
    QMouseEvent moved(event->type(), receiver->mapFromGlobal(event->globalPosition()), event->globalPosition(),
                      event->button(), event->buttons(), event->modifiers());
    // Without it the toolkit doesn't recognise the next press as a double click.
    moved.setTimestamp(event->timestamp());
    forwarding = true;
    QCoreApplication::sendEvent(receiver, &moved);
    forwarding = false;
}

// With Control or Shift a click is meant for the row.
static bool marksRow(const QMouseEvent *event)
{
    return event->modifiers() & (Qt::ControlModifier | Qt::ShiftModifier);
}

void RecordView::Private::press(QMouseEvent *event)
{
    const RecordPart part = view->partAt(event->position().toPoint());
    const int number = part.row > 0 ? store->column(part.name) : 0;
    const bool typed = canType(number);
    dragging = false;
    if (part.row != row || number != column) {
        if (!leaveCell())
            return;
        if (part.row > 0 && part.row <= store->rowCount() && (typed || part.row != row)) {
            // The focus stays, so a word that shows only in the input method's own window would go on in the next cell.
            QGuiApplication::inputMethod()->reset();
            moveTo(part.row, typed ? number : column, typed && !marksRow(event));
        }
    }
    if (event->button() != Qt::LeftButton)
        return;
    if (open && part.row == row && number == column && !marksRow(event))
        pressInCell(event);
    if (view->clicked)
        view->clicked(part);
}

void RecordView::Private::pressInCell(QMouseEvent *event)
{
    const RecordPainter::Part *cell = painter->column(column);
    const QRect button = painter->listButton(*cell).toRect().translated(rowArea(row).topLeft());
    const bool onButton = cell->lists && button.contains(event->position().toPoint());
    if (onButton || columnLayout(column)->edit == EditStyle::Choice) {
        openList();
    } else if (rule.isNumber()) {
        selectText();
    } else {
        // Until it is painted, the editor reckons with the place and side of its last text. One that has only just
        // opened covers a text whose beginning was in sight. Not a date's caret: from its start it would jump over the
        // "-" behind a digit.
        if (rule.inputMask().isEmpty() && editor->widget()->geometry().contains(event->position().toPoint()))
            editor->select(0, 0);
        editor->widget()->repaint();
        dragging = true;
        forwardMouse(event);
    }
}

void RecordView::Private::mouseUsed(QMouseEvent *event)
{
    if (forwarding)
        return;
    const RecordPart part = view->partAt(view->mapFromGlobal(event->globalPosition()).toPoint());
    const bool leftButton = event->button() == Qt::LeftButton;
    if (event->type() == QEvent::MouseButtonPress && leftButton && view->clicked)
        view->clicked(part);
    else if (event->type() == QEvent::MouseButtonDblClick && leftButton && view->doubleClicked)
        view->doubleClicked(part);
    else if (event->type() == QEvent::MouseButtonRelease && leftButton && rule.isNumber() && editor->text() == u"0")
        selectText(); // a 12 that is typed before it would become 120
}

void RecordView::mousePressEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton || event->button() == Qt::RightButton)
        d->press(event);
}

void RecordView::mouseReleaseEvent(QMouseEvent *event)
{
    if (d->dragging)
        d->forwardMouse(event);
    d->dragging = false;
}

void RecordView::mouseDoubleClickEvent(QMouseEvent *event)
{
    if (doubleClicked && event->button() == Qt::LeftButton)
        doubleClicked(partAt(event->position().toPoint()));
}

void RecordView::mouseMoveEvent(QMouseEvent *event)
{
    if (d->dragging) {
        d->forwardMouse(event);
        return;
    }
    const RecordPart part = partAt(event->position().toPoint());
    const ColumnLayout *column = part.row > 0 ? d->columnLayout(store().column(part.name)) : nullptr;
    const bool text = column && column->tabOrder > 0 && column->edit != EditStyle::Choice
                      && !(column->isProtected && column->isProtected(store(), part.row));
    setCursor(text ? Qt::IBeamCursor : Qt::ArrowCursor);
}

void RecordView::contextMenuEvent(QContextMenuEvent *event)
{
    const bool byKey = event->reason() == QContextMenuEvent::Keyboard;
    if (d->open && (byKey || d->cellArea(d->row, *d->painter->column(d->column)).contains(event->pos())))
        d->editor->showMenu(event->globalPos());
}
