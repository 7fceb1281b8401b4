#pragma once

#include <QColor>
#include <QRectF>

class QPainter;

// What the toolkit's controls and the cells of record views have in common, so that one can't tell them apart.
namespace marks {

// Between the outer edge of a field and its text, in pixels.
int textInset();

// A rounded box; an invalid colour leaves that part out.
void drawPanel(QPainter &painter, const QRectF &place, const QColor &fill, const QColor &edge, double edgeWidth = 1);

enum class Field { Closed, Open, WithCaret };
void drawField(QPainter &painter, const QRectF &place, const QColor &fill, Field state);

// The open arrow of drop-down lists, scroll bars and sorted headings, so many pixels across at scale 1.
void drawArrow(QPainter &painter, const QPointF &center, Qt::ArrowType direction, const QColor &color, double size = 7);

}
