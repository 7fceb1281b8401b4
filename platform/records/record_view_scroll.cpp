/*
 * Keeps the scroll bars, the offsets left and top, and the cell editor in step while the view is
 * resized or scrolled. arrange() decides which bars are shown and sets their ranges; wheel, keys
 * and showCell() then work out a target and pass it to scrollTo(), which limits it to those
 * ranges. The vertical bar may hold a finer position than top, which goes through wholeRows(). If
 * a rowFocusChanged handler is set, the keys move the current row instead of only the visible
 * part.
 */
#include "records/record_view_private.h"

#include "records/layout_units.h"
#include "records/marks.h"

#include <QApplication>
#include <QWheelEvent>

void RecordView::Private::arrange()
{
    // A form may be drawn a little beyond its edge; that is nothing to scroll to.
    const int spare = look.style == RecordStyle::Form ? units::scaled(12) : 0;
    // Nor is the room behind the last column's text.
    const int spareAcross = qMax(spare, marks::textInset());
    const QSize room = view->rect().adjusted(1, 1, -1, -1).size();
    const int thickness = down->sizeHint().width();
    const int width = int(painter->width());
    const int height = headerHeight() + contentHeight() + heightBelowRows();
    // In a view of one line a bar would hide what it scrolls.
    const bool line = room.height() < 4 * thickness;
    // Each bar takes room from the other, so the height is judged twice. With a room of 300, a bar
    // of 16, no spare and a height of 290, no vertical bar is needed at first; once the horizontal
    // one takes 16, 290 exceeds 284 and it is.
    bool high = !line && height > room.height() + spare;
    const bool wide = !line && width > room.width() - (high ? thickness : 0) + spareAcross;
    high = !line && height > room.height() - (wide ? thickness : 0) + spare;
    down->setVisible(high);
    across->setVisible(wide);
    down->setGeometry(view->width() - 1 - thickness, 1, thickness, room.height() - (wide ? thickness : 0));
    across->setGeometry(1, view->height() - 1 - thickness, room.width() - (high ? thickness : 0), thickness);

    const QRect details = detailRoom();
    painter->setRoom(details.width());
    // The bars stay quiet while ranges and values change; left and top are brought into range here
    // directly.
    const QSignalBlocker quietDown(down);
    const QSignalBlocker quietAcross(across);
    down->setRange(0, high ? qMax(0, contentHeight() - details.height()) : 0);
    down->setPageStep(qMax(1, details.height()));
    down->setSingleStep(rowHeight());
    across->setRange(0, wide ? qMax(0, width - details.width()) : 0);
    across->setPageStep(qMax(1, details.width()));
    across->setSingleStep(qRound(24 * units::scale()));
    // The ranges may have shrunk, so old offsets could lie beyond the new end.
    left = qMin(left, across->maximum());
    top = qMin(top, down->maximum());
    down->setValue(top);
    across->setValue(left);
    placeEditor();
    view->updateGeometry();
    view->update();
}

void RecordView::Private::scrollTo(int newLeft, int newTop)
{
    newLeft = qBound(0, newLeft, across->maximum());
    // The bar keeps what is less than a row, so that small steps add up.
    const QSignalBlocker quietDown(down);
    down->setValue(newTop);
    newTop = wholeRows(down->value());
    // Nothing to paint, but the bar has already taken the new value for the next small step.
    if (newLeft == left && newTop == top)
        return;
    const QRect room = detailRoom();
    // From 40 to 60 this is -20: the picture moves up by 20 pixels.
    const int distance = top - newTop;
    const bool onlyRows = newLeft == left;
    // The editor's own picture must not be scrolled along with the rows.
    editor->widget()->move(-editor->widget()->width() - 100, 0);
    left = newLeft;
    top = newTop;
    // Painted rows can be reused only if some stay in sight and nothing moves sideways.
    if (onlyRows && qAbs(distance) < room.height())
        view->scroll(0, distance, room);
    else
        view->update();
    const QSignalBlocker quietAcross(across);
    across->setValue(left);
    // Fetches the editor back from outside the view, where it was put above.
    placeEditor();
}

void RecordView::Private::showCell(int number, int numberOfColumn)
{
    const QRect room = detailRoom();
    const RecordPainter::Part *part = painter->column(numberOfColumn);
    int newLeft = left;
    if (part) {
        // The left edge is checked last and wins. With a room of 300 and a cell from 100 to 500,
        // the right edge asks for 200, then the left one for 100, so the cell's beginning shows.
        if (part->cell.right() > newLeft + room.width())
            newLeft = int(part->cell.right()) - room.width();
        if (part->cell.left() < newLeft)
            newLeft = int(part->cell.left());
    }
    int from = (number - 1) * rowHeight();
    int height = rowHeight();
    // A row taller than the room can't be shown whole, so only the cell's part of it counts.
    if (part && height > room.height()) {
        from += int(part->cell.top());
        height = int(part->cell.height());
    }
    int newTop = top;
    if (from + height > newTop + room.height())
        newTop = from + height - room.height();
    if (from < newTop)
        newTop = from;
    scrollTo(newLeft, newTop);
}

void RecordView::Private::wheel(QWheelEvent *event)
{
    const QPoint pixels = event->pixelDelta();
    const QPoint steps = event->angleDelta();
    const bool sideways = (event->modifiers() & Qt::ShiftModifier) || down->isHidden();
    const int rows = QApplication::wheelScrollLines();
    // A notch of the wheel is 120: with 3 lines and rows of 20 pixels, 120 * 3 * 20 / 120 is 60
    // down. Multiplying first keeps small steps from being rounded to 0.
    int x = pixels.isNull() ? steps.x() * rows * across->singleStep() / 120 : pixels.x();
    int y = pixels.isNull() ? steps.y() * rows * rowHeight() / 120 : pixels.y();
    if (sideways && x == 0)
        std::swap(x, y);
    const QPoint before(left, top);
    // Starts from the bar's value and not from top, so that the part below a row isn't lost.
    scrollTo(left - x, down->value() - y);
    // At the end the wheel must not go on to scroll what is around the view.
    event->setAccepted(before != QPoint(left, top) || down->isVisible());
}

bool RecordView::Private::rowKey(int key)
{
    const int rows = store->rowCount();
    const int page = qMax(1, int(detailRoom().height() / rowHeight()));
    // End isn't named and falls to the last branch, as any other key would; so only keys for
    // moving may be passed in. Targets outside the rows are bounded below.
    const int lands = key == Qt::Key_Up ? row - 1
        : key == Qt::Key_Down           ? row + 1
        : key == Qt::Key_PageUp         ? row - page
        : key == Qt::Key_PageDown       ? row + page
        : key == Qt::Key_Home           ? 1
                                        : rows;
    if (rows == 0)
        return false;
    view->setCurrent(qBound(1, lands, rows));
    view->scrollToRow(row);
    return true;
}

bool RecordView::Private::scrollAcrossKey(int key)
{
    // At least a quarter of the visible width: 200 for a page of 800, even if a single step is 24.
    const int step = qMax(across->singleStep(), across->pageStep() / 4);
    scrollTo(key == Qt::Key_Left ? left - step : left + step, top);
    // True also at either end, so the key counts as used as long as there is a bar.
    return !across->isHidden();
}

bool RecordView::Private::scrollKey(int key)
{
    if (view->rowFocusChanged)
        return rowKey(key);
    if (down->isHidden())
        return false;
    // Whole rows only: a room of 110 with rows of 20 gives 100. A room lower than a row still
    // moves by one.
    const int page = qMax(rowHeight(), detailRoom().height() / rowHeight() * rowHeight());
    switch (key) {
    case Qt::Key_Up:
        scrollTo(left, top - rowHeight());
        return true;
    case Qt::Key_Down:
        scrollTo(left, top + rowHeight());
        return true;
    case Qt::Key_PageUp:
        scrollTo(left, top - page);
        return true;
    case Qt::Key_PageDown:
        scrollTo(left, top + page);
        return true;
    case Qt::Key_Home:
        scrollTo(left, 0);
        return true;
    case Qt::Key_End:
        scrollTo(left, down->maximum());
        return true;
    default:
        return false;
    }
}

void RecordView::resizeEvent(QResizeEvent *)
{
    d->arrange();
}

void RecordView::wheelEvent(QWheelEvent *event)
{
    d->wheel(event);
}
