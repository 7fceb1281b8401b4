/*
 * Turns the size of a chart into fonts and a line width once, in the constructor, and then
 * measures and draws texts with them. The layout relies on width() using the same font and device
 * that drawText() paints with. Each text that is drawn leaves its box in the drawn list, in the
 * order of drawing.
 */
#include "stats/chart_pens.h"

#include "base/invoice_colors.h"
#include "records/fonts.h"

#include <QFontMetricsF>
#include <QPainter>

#include <algorithm>
#include <cmath>

static QFont chartFont(double pixels, bool bold)
{
    return fonts::font({.family = "Arial", .bold = bold}, fonts::Medium::Paper, qRound(pixels));
}

ChartPens::ChartPens(QPainter &painter, const QSizeF &size, double unit)
    : painter(painter), m_hair(std::max(1.0, std::round(unit * 0.75)))
{
    // Four times the area gives texts half as large again.
    const double pixels = unit * std::min(16.0, 0.63 * std::sqrt(std::sqrt(size.width() * size.height()) / unit));
    // In the order of ChartText, whose value is the index in font(). The small size is 0.7 of the
    // plain one but at least 8.5 units, unless the plain one is smaller itself.
    m_fonts = {chartFont(pixels, false), chartFont(pixels * 1.12, true),
               chartFont(std::min(pixels, std::max(pixels * 0.7, unit * 8.5)), false)};
}

QColor ChartPens::seriesColor(int series)
{
    // With a fourth series the colours start again.
    static constexpr std::array kinds = {colors::positive, colors::voided, colors::negative};
    return kinds.at(series % kinds.size()).mark;
}

double ChartPens::width(const QString &text, ChartText kind) const
{
    return QFontMetricsF(font(kind), painter.device()).horizontalAdvance(text);
}

void ChartPens::drawText(const QString &text, const QRectF &place, Qt::Alignment align, ChartText kind,
                         const QColor &color)
{
    if (text.isEmpty())
        return;
    // The place gives an edge or a middle, not a limit: longer text runs over it.
    const double width = this->width(text, kind);
    const double left = align & Qt::AlignHCenter ? place.center().x() - width / 2
                        : align & Qt::AlignRight ? place.right() - width
                                                 : place.left();
    const QFont &font = this->font(kind);
    // Digits and Chinese characters look centred if their own height is.
    const double baseline = place.center().y() + font.pixelSize() * 0.36;
    painter.setFont(font);
    painter.setPen(color);
    painter.drawText(QPointF(std::round(left), std::round(baseline)), text);
    drawn.append({text, QRectF(left, place.center().y() - font.pixelSize() / 2.0, width, font.pixelSize())});
}

void ChartPens::drawUpright(const QString &text, const QRectF &place)
{
    painter.save();
    painter.translate(place.center().x(), place.center().y());
    painter.rotate(-90);
    // After the turn, the place's height is what the text runs along.
    drawText(text, QRectF(-place.height() / 2, -place.width() / 2, place.height(), place.width()), Qt::AlignHCenter);
    painter.restore();
    const QSizeF size = drawn.last().place.size().transposed();
    drawn.last().place = QRectF(place.center() - QPointF(size.width(), size.height()) / 2, size);
}
