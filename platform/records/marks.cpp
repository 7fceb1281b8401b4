/*
 * Draws field boxes and arrows in sizes that follow units::scale(), except for the edge widths,
 * which are plain painter units. The drawing functions put the painter's state back, so callers
 * can go on with their own pen and brush.
 */
#include "records/marks.h"

#include "records/colors.h"
#include "records/layout_units.h"

#include <QPainter>

#include <cmath>

namespace marks {

int textInset()
{
    return qRound(4 * units::scale());
}

void drawPanel(QPainter &painter, const QRectF &place, const QColor &fill, const QColor &edge, double edgeWidth)
{
    const double radius = 2.5 * units::scale();
    // A pen paints half its width on either side of the path. Moving the path inwards by that
    // half, 1 for an edge of 2, keeps the edge within the place, so a field doesn't grow when it
    // gets the caret.
    const double inset = edge.isValid() ? edgeWidth / 2 : 0;
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(edge.isValid() ? QPen(edge, edgeWidth) : QPen(Qt::NoPen));
    painter.setBrush(fill.isValid() ? QBrush(fill) : QBrush(Qt::NoBrush));
    painter.drawRoundedRect(place.adjusted(inset, inset, -inset, -inset), radius, radius);
    painter.restore();
}

void drawField(QPainter &painter, const QRectF &place, const QColor &fill, Field state)
{
    if (state == Field::WithCaret)
        drawPanel(painter, place, fill, colors::accent, 2);
    else
        drawPanel(painter, place, fill, state == Field::Open ? colors::fieldEdge : colors::gridLine);
}

void drawArrow(QPainter &painter, const QPointF &center, Qt::ArrowType direction, const QColor &color, double size)
{
    const double half = std::round(size * units::scale() / 2);
    const double sign = direction == Qt::DownArrow || direction == Qt::RightArrow ? 1 : -1;
    const bool isUpright = direction == Qt::UpArrow || direction == Qt::DownArrow;
    const QPointF ahead = (isUpright ? QPointF(0, half) : QPointF(half, 0)) * sign;
    const QPointF aside = isUpright ? QPointF(half, 0) : QPointF(0, half);
    // Size 7 at scale 1 gives a half of 4: the tip lies 2 ahead of the centre and the arms end 2
    // behind it. Rounding the tip to a whole pixel keeps arrows equally sharp wherever they stand.
    const QPointF tip = (center + ahead / 2).toPoint();
    const QPointF arms[] = {tip - ahead - aside, tip, tip - ahead + aside};
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(color, 1.25 * units::scale(), Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.drawPolyline(arms, 3);
    painter.restore();
}

}
