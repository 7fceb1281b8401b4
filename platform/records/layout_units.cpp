#include "records/layout_units.h"

#include <QtMath>

namespace units {

static double s_scale = 1;

double scale()
{
    return s_scale;
}

void setScale(double scale)
{
    s_scale = scale;
}

int scaled(double pixels)
{
    return qRound(pixels * s_scale);
}

int toPixelsX(double units)
{
    return qRound(units * s_scale * 7 / 32);
}

int toPixelsY(double units)
{
    return qRound(units * s_scale / 4);
}

// The edges are rounded, not the size: parts that touch in the design touch on the screen too.
QRect toPixels(const QRect &units)
{
    const QPoint from(toPixelsX(units.x()), toPixelsY(units.y()));
    const QPoint to(toPixelsX(units.x() + units.width()), toPixelsY(units.y() + units.height()));
    return QRect(from, QSize(to.x() - from.x(), to.y() - from.y()));
}

int fromPixelsX(int pixels)
{
    return qRound(pixels * 32 / 7 / s_scale);
}

}
