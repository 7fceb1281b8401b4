/*
 * Paints the grounds, frames and marks of a band on screen and works out where the text of a part
 * may go. A part's own cell is measured from the corner of its band and so compares with m_width,
 * while a cell handed in beside the part is the place to paint. Selection and a row's own colour
 * come before what a field would show: fieldColor() gives no colour for such rows and leaves the
 * ground from drawRowGround() in sight. isCut() measures with textArea() too, so a change there
 * also changes which texts count as cut.
 */
#include "records/record_painter.h"

#include "records/colors.h"
#include "records/layout_units.h"
#include "records/marks.h"

#include <QPainter>

#include <algorithm>

static constexpr int sortArrowRoom = 9;

// RecordView::selectRow() gives the open editor this colour too, so that it matches the painted
// cell. Selection wins over protection.
QColor RecordPainter::caretGround(bool selected, bool isProtected)
{
    return selected ? colors::selected(colors::field) : isProtected ? colors::notTyped : colors::field;
}

bool RecordPainter::hasCaret(const Part &part, const RowSituation &situation)
{
    // Parts count columns from 0, the situation counts from 1: column 3 is the part with index 2.
    return situation.current && part.kind == Kind::Column && part.index == situation.column - 1;
}

bool RecordPainter::isProtected(const Part &part, int row) const
{
    if (part.kind != Kind::Column)
        return false;
    const ColumnLayout &column = m_look.columns.at(part.index);
    // The rule is an optional function: without one the column is open in all rows, and calling it
    // untested would fail.
    return column.isProtected && column.isProtected(m_store, row);
}

QRect RecordPainter::wholeBand(Band band, const QPointF &corner) const
{
    return {corner.toPoint(), QSize(qMax(int(m_width), m_room), int(height(band)))};
}

// The last column of a grid reaches to the edge of its view.
QRectF RecordPainter::groundOf(const Part &part) const
{
    // With m_width 300 and m_room 420, a cell from 250 to 300 is widened to end at 420. A layout
    // wider than the room adds 0.
    const bool isLast = part.joined && part.cell.right() >= m_width;
    return isLast ? part.cell.adjusted(0, 0, qMax(0.0, m_room - m_width), 0) : part.cell;
}

void RecordPainter::drawRowGround(QPainter &painter, const QPointF &corner, const RowSituation &situation) const
{
    const QColor color = situation.color;
    const QRect ground = wholeBand(Band::Detail, corner);
    if (color.isValid())
        painter.fillRect(ground, color);
    if (situation.selected)
        painter.fillRect(ground, colors::selected(color.isValid() ? color : colors::field));
}

// One frame goes around selected rows that follow each other.
void RecordPainter::drawSelection(QPainter &painter, const QPointF &corner, const RowSituation &situation) const
{
    const QRect row = wholeBand(Band::Detail, corner);
    const int line = 2;
    // Moving the right edge by line - width leaves a strip of 2 pixels: 400 wide, it moves by
    // -398. The other three sides work alike.
    painter.fillRect(row.adjusted(0, 0, line - row.width(), 0), colors::accent);
    painter.fillRect(row.adjusted(row.width() - line, 0, 0, 0), colors::accent);
    // With rows 3 and 4 selected, row 3 draws the top edge and row 4 the bottom one.
    if (!situation.followsSelected)
        painter.fillRect(row.adjusted(0, 0, 0, line - row.height()), colors::accent);
    if (!situation.precedesSelected)
        painter.fillRect(row.adjusted(0, row.height() - line, 0, 0), colors::accent);
}

// A band of notes has none.
void RecordPainter::drawTotalsGround(QPainter &painter, const QPointF &corner) const
{
    if (std::ranges::none_of(parts(Band::Summary), [](const Part &part) { return part.kind == Kind::Computed; }))
        return;
    const QRect band = wholeBand(Band::Summary, corner);
    painter.fillRect(band, colors::heading);
    painter.fillRect(band.adjusted(0, 0, 0, 1 - band.height()), colors::frame);
}

// An invalid colour means that nothing is filled, so the order of these tests decides what stays
// visible.
QColor RecordPainter::fieldColor(const Part &part, const RowSituation &situation) const
{
    if (situation.selected || situation.color.isValid())
        return {};
    if (!situation.enabled)
        return {};
    if (part.typed)
        return isProtected(part, situation.row) ? colors::notTyped : colors::field;
    // Cells that can't be typed in are set off only in a grid where some column has a tab order; a
    // grid just for reading stays plain.
    const bool entryGrid = m_look.style == RecordStyle::Grid
                           && std::any_of(m_look.columns.begin(), m_look.columns.end(),
                                          [](const ColumnLayout &column) { return column.tabOrder > 0; });
    return entryGrid ? colors::notTyped : QColor();
}

void RecordPainter::drawHeading(QPainter &painter, const Part &part, const QRectF &cell) const
{
    const QRect box = cell.toRect();
    const QColor ground = m_look.framed ? colors::heading : m_look.background;
    // A pressed heading looks pressed even if it carries the sort arrow.
    painter.fillRect(box, part.border == Border::Lowered ? colors::pressed(ground)
                          : arrowOf(part) != Qt::NoArrow ? colors::underPointer(ground)
                                                         : ground);
    if (part.cell.right() < m_width)
        painter.fillRect(QRect(box.right(), box.top(), 1, box.height()), colors::gridLine);
    painter.fillRect(QRect(box.left(), box.bottom(), box.width(), 1), colors::frame);
}

Qt::ArrowType RecordPainter::arrowOf(const Part &part) const
{
    return part.kind == Kind::Text ? m_look.texts.at(part.index).arrow : Qt::NoArrow;
}

void RecordPainter::drawSortArrow(QPainter &painter, const Part &part, const QPointF &corner) const
{
    const QRectF area = textArea(part, true).translated(corner);
    // This holds for centred headings: with the centre at 50 and a text 40 wide, the text ends at
    // 70 and the arrow stands in the room that textArea() took off at the right.
    const double textEnd = area.center().x() + part.metrics.horizontalAdvance(text(part, 0)) / 2;
    marks::drawArrow(painter, {textEnd + units::scaled(sortArrowRoom) / 2.0, area.center().y() + 1}, arrowOf(part),
                     colors::accent, 5);
}

void RecordPainter::drawField(QPainter &painter, const Part &part, const QRectF &cell,
                              const RowSituation &situation) const
{
    const QRect box = cell.toRect();
    const QColor ground = fieldColor(part, situation);
    const bool withCaret = hasCaret(part, situation);
    // Joined cells draw just their right and bottom lines, so neighbours share one line instead of
    // doubling it.
    if (part.joined) {
        if (ground.isValid())
            painter.fillRect(box, ground);
        if (part.cell.right() < m_width)
            painter.fillRect(QRect(box.right(), box.top(), 1, box.height()), colors::gridLine);
        painter.fillRect(QRect(box.left(), box.bottom(), box.width(), 1), colors::gridLine);
        if (withCaret) {
            painter.setPen(QPen(colors::accent, 2));
            painter.setBrush(caretGround(situation.selected, isProtected(part, situation.row)));
            // A pen 2 wide lies half outside its path; moving the path in by 1 keeps the frame
            // within the cell.
            painter.drawRect(QRectF(box).adjusted(1, 1, -1, -1));
        }
        return;
    }

    const bool open = part.typed && situation.enabled;
    // A field that can't be typed in and has no border gets no frame, but an open one is framed
    // whatever its border.
    if (!open && part.border == Border::None) {
        if (ground.isValid())
            painter.fillRect(box, ground);
        return;
    }
    marks::drawField(painter, box, ground,
                     withCaret ? marks::Field::WithCaret : open ? marks::Field::Open : marks::Field::Closed);
}

QRectF RecordPainter::listButton(const Part &part) const
{
    const double width = units::scaled(17);
    return QRectF(part.cell.right() - width, part.cell.top(), width, part.cell.height());
}

QRectF RecordPainter::textArea(const Part &part, bool enabled) const
{
    if (part.kind == Kind::Text && part.joined)
        return part.cell.adjusted(0, 0, arrowOf(part) == Qt::NoArrow ? 0 : -units::scaled(sortArrowRoom), -1);
    if (part.kind == Kind::Text || m_onPaper)
        return part.area;
    QRectF area = part.cell.adjusted(marks::textInset(), 0, -marks::textInset(), part.joined ? -1 : 0);
    // The text ends where the list button begins. A disabled field gives that width back to the
    // text.
    if (part.lists && enabled)
        area.setRight(listButton(part).left());
    return area;
}
