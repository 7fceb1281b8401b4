#include "stats/chart_plot.h"

#include <QPainter>

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

struct Pie {
    QRectF rim;
    double thickness;
    QColor color;
};

struct Slice {
    int category;
    double from; // parts of the whole, clockwise from the top
    double part;
};

}

static QPointF rimPoint(const QRectF &rim, double part, double distance = 1)
{
    const double angle = part * 2 * M_PI;
    return rim.center() + QPointF(std::sin(angle) * rim.width(), -std::cos(angle) * rim.height()) * distance / 2;
}

static QPolygonF arc(const QRectF &rim, double from, double to)
{
    const int steps = std::max(2, int((to - from) * 180));
    QPolygonF points;
    for (int step = 0; step <= steps; ++step)
        points.append(rimPoint(rim, from + (to - from) * step / steps));
    return points;
}

static QList<Slice> slicesOf(const ChartSeries &series)
{
    const auto add = [](double sum, double value) { return sum + std::abs(value); };
    const double whole = std::accumulate(series.values.begin(), series.values.end(), 0.0, add);
    QList<Slice> slices;
    double from = 0;
    for (int category = 0; category < series.values.size(); ++category) {
        const double part = whole == 0 ? 0 : std::abs(series.values[category]) / whole;
        if (part > 0)
            slices.append({category, from, part});
        from += part;
    }
    return slices;
}

// From its series' own colour to a light one.
static QColor sliceColor(const QColor &color, int slice, int slices)
{
    const double part = slices < 2 ? 0 : double(slice) / (slices - 1);
    return colors::mixed(color, Qt::white, 0.65 * part);
}

// The part of the side that can be seen from the front.
static void drawSide(QPainter &painter, const Pie &pie, const Slice &slice, const QColor &color)
{
    const double from = std::max(slice.from, 0.25);
    const double to = std::min(slice.from + slice.part, 0.75);
    if (from >= to)
        return;
    const QPolygonF above = arc(pie.rim, from, to);
    QPolygonF below = above.translated(0, pie.thickness);
    std::reverse(below.begin(), below.end());
    painter.setPen(Qt::NoPen);
    painter.setBrush(colors::mixed(color, Qt::black, 0.25));
    painter.drawPolygon(above + below);
}

static bool isInside(const QRectF &place, const Pie &pie, const Slice &slice)
{
    for (const QPointF &corner : {place.topLeft(), place.topRight(), place.bottomLeft(), place.bottomRight()}) {
        const QPointF offset = corner - pie.rim.center();
        const double across = offset.x() / pie.rim.width() * 2;
        const double down = offset.y() / pie.rim.height() * 2;
        const double angle = std::atan2(across, -down) / (2 * M_PI);
        const double part = angle < 0 ? angle + 1 : angle;
        const bool isBetween = slice.part > 0.9 || (part >= slice.from && part <= slice.from + slice.part);
        if (std::hypot(across, down) > 0.97 || !isBetween)
            return false;
    }
    return true;
}

// A label stands in its slice if it finds room there, as far out as it can.
static void labelSlice(ChartPens &pens, const Pie &pie, const Slice &slice, const QString &text, const QColor &color)
{
    QRectF place(0, 0, pens.width(text), pens.line() * 0.65);
    for (double distance = 0.75; distance > 0.4; distance -= 0.05) {
        place.moveCenter(rimPoint(pie.rim, slice.from + slice.part / 2, slice.part > 0.9 ? 0 : distance));
        if (!isInside(place, pie, slice))
            continue;
        pens.drawText(text, place, Qt::AlignHCenter, qGray(color.rgb()) < 140 ? QColor(Qt::white) : ChartPens::ink);
        return;
    }
}

static void drawPie(ChartPens &pens, const Pie &pie, const QList<Slice> &slices, const QStringList &labels)
{
    QPainter &painter = pens.painter;
    if (slices.isEmpty()) {
        painter.setPen(QPen(ChartPens::wallEdge, pens.hair()));
        painter.setBrush(ChartPens::wall);
        painter.drawEllipse(pie.rim);
        return;
    }
    const auto color = [&](int slice) { return sliceColor(pie.color, slice, int(slices.size())); };
    for (int i = 0; i < slices.size() && pie.thickness > 0; ++i)
        drawSide(painter, pie, slices[i], color(i));
    for (int i = 0; i < slices.size(); ++i) {
        const Slice &slice = slices[i];
        QPolygonF area = arc(pie.rim, slice.from, slice.from + slice.part);
        if (slices.size() > 1)
            area.append(pie.rim.center());
        painter.setPen(slices.size() > 1 ? QPen(Qt::white, pens.hair(), Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin)
                                         : QPen(Qt::NoPen));
        painter.setBrush(color(i));
        painter.drawPolygon(area);
    }
    for (int i = 0; i < slices.size(); ++i)
        labelSlice(pens, pie, slices[i], labels[slices[i].category], color(i));
}

void drawPies(ChartPens &pens, const QRectF &place, const ChartContent &content, bool solid)
{
    const int count = int(content.series.size());
    const bool hasNames = count > 1;
    const double nameHeight = hasNames ? pens.line() * 1.3 : 0;
    const double flatness = solid ? 0.6 : 1;
    const double thickness = solid ? 0.16 : 0;
    const double width = place.width() / std::max(1, count);
    const double size = std::min(width - pens.line() * 0.6, (place.height() - nameHeight) / (flatness + thickness));
    for (int i = 0; i < count; ++i) {
        const ChartSeries &series = content.series[i];
        const QRectF cell(place.left() + i * width, place.top(), width, place.height());
        const double height = size * (flatness + thickness);
        Pie pie{QRectF(0, 0, size, size * flatness), size * thickness, ChartPens::seriesColor(i)};
        pie.rim.moveTopLeft({cell.center().x() - size / 2, cell.center().y() - (height + nameHeight) / 2});

        const QList<Slice> slices = slicesOf(series);
        QStringList labels = content.categories;
        if (!hasNames) {
            for (const Slice &slice : slices)
                labels[slice.category] = QString::number(slice.part * 100, 'f', 2) + u'%';
        }
        drawPie(pens, pie, slices, labels);
        if (hasNames)
            pens.drawText(series.name, {cell.left(), pie.rim.top() + height, width, nameHeight}, Qt::AlignHCenter);
    }
}
