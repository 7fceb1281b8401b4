#include "stats/chart_plot.h"

#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <cmath>

QPointF ChartPlot::at(double along, double value) const
{
    const double part = (value - scale.low) / (scale.high - scale.low);
    return lying ? QPointF(front.left() + part * front.width(), front.top() + along)
                 : QPointF(front.left() + along, front.bottom() - part * front.height());
}

// Between the categories lies the room of one more bar. Series behind each other need as much again to show.
static double barShare(const ChartStyle &style, int seriesCount)
{
    return 1.0 / (style.order == ChartOrder::Beside ? seriesCount + 1 : style.order == ChartOrder::Behind ? 3.5 : 2);
}

double depthShare(const ChartStyle &style, int seriesCount)
{
    return style.order == ChartOrder::Behind ? 0.66 : barShare(style, seriesCount) * 0.7;
}

namespace {

// One series of a chart in which the series stand behind each other has a layer of its own.
struct Layer {
    QPointF offset;
    QPointF thickness;
};

class MarkPainter {
public:
    MarkPainter(ChartPens &pens, const ChartPlot &plot, const ChartContent &content, const ChartStyle &style)
        : pens(pens), painter(pens.painter), plot(plot), content(content), style(style)
    {
    }

    void draw()
    {
        switch (style.shape) {
        case ChartShape::Bar:
            return style.order == ChartOrder::Behind ? drawBarsBehind() : drawBars();
        case ChartShape::Area:
            drawAreas();
            [[fallthrough]];
        case ChartShape::Line:
            drawLines();
            return drawPoints();
        default:
            return drawPoints();
        }
    }

private:
    int seriesCount() const { return int(content.series.size()); }

    // What a mark is moved by so that the middle of the depth lies at its category's tick.
    QPointF toTick() const { return (plot.lying ? QPointF(0, plot.depth.y()) : QPointF(plot.depth.x(), 0)) / -2; }

    // The first series, usually the largest by far, stands at the back.
    Layer layer(int series) const
    {
        const QPointF row = plot.depth / seriesCount();
        return {row * (seriesCount() - 1 - series) + toTick(), row * 0.8};
    }

    // What is shorter passes for a part of the axis.
    double leastLength() const { return std::max(2 * pens.hair(), pens.line() * 0.15); }

    // However small a number is, it isn't 0.
    double barLength(int series, int category) const
    {
        const double value = content.series[series].values[category];
        const double least = (plot.scale.high - plot.scale.low) * leastLength()
                             / (plot.lying ? plot.front.width() : plot.front.height());
        return value == 0 ? 0 : std::copysign(std::max(std::abs(value), least), value);
    }

    // Whole pixels, so that all bars are alike.
    double barWidth() const
    {
        const double width = plot.categoryLength() * barShare(style, seriesCount());
        return width < 1 ? width : std::floor(width + 0.25);
    }

    void fill(const QPolygonF &polygon, const QColor &color)
    {
        // The edge closes the hair-thin gaps that smooth neighbours leave.
        painter.setPen(QPen(color, pens.hair() * 0.3));
        painter.setBrush(color);
        painter.drawPolygon(polygon);
    }

    static QColor lighter(const QColor &color) { return colors::mixed(color, Qt::white, 0.35); }
    static QColor darker(const QColor &color) { return colors::mixed(color, Qt::black, 0.22); }

    // From one value to another over a stretch of the category axis.
    void drawBar(double from, double to, double low, double high, const QColor &color, const Layer &layer)
    {
        if (low == high)
            return;
        QRectF bar = QRectF(plot.at(from, low), plot.at(to, high)).normalized().translated(layer.offset);
        bar = QRectF(QPointF(std::round(bar.left()), std::round(bar.top())),
                     QPointF(std::round(bar.right()), std::round(bar.bottom())));
        const QPointF back = layer.thickness;
        if (!back.isNull()) {
            fill({{bar.topLeft(), bar.topRight(), bar.topRight() + back, bar.topLeft() + back}}, lighter(color));
            fill({{bar.topRight(), bar.bottomRight(), bar.bottomRight() + back, bar.topRight() + back}}, darker(color));
        }
        painter.fillRect(bar, color);
    }

    // What stands further to the right and higher up is drawn later, because it lies nearer to the reader.
    QList<int> categoriesInOrder() const
    {
        QList<int> order;
        for (int category = 0; category < plot.categories; ++category)
            order.append(plot.lying ? plot.categories - 1 - category : category);
        return order;
    }

    void drawBars()
    {
        const int beside = style.order == ChartOrder::Stacked ? 1 : seriesCount();
        const double width = barWidth();
        const Layer whole = {toTick(), plot.depth};
        for (const int category : categoriesInOrder()) {
            const double first = std::round(plot.middleOf(category) - beside * width / 2);
            if (style.order == ChartOrder::Stacked) {
                drawStack(category, first, width, whole);
                continue;
            }
            if (width < 2 * pens.hair()) {
                drawCrowded(category, whole);
                continue;
            }
            for (int i = 0; i < beside; ++i) {
                const int series = plot.lying ? beside - 1 - i : i;
                const double from = first + series * width;
                drawBar(from, from + width, 0, barLength(series, category), ChartPens::seriesColor(series), whole);
            }
        }
    }

    // A bar of one pixel has no colour to tell it by, so those that are 0 leave their room to the others.
    void drawCrowded(int category, const Layer &whole)
    {
        QList<int> present;
        for (int series = 0; series < seriesCount(); ++series) {
            if (barLength(series, category) != 0)
                present.append(series);
        }
        const double room = std::max<double>(seriesCount(), std::floor(plot.categoryLength() - 1));
        const double first = std::round(plot.middleOf(category) - room / 2);
        const auto edge = [&](int bar) { return first + std::ceil(room * bar / present.size()); };
        for (int i = 0; i < present.size(); ++i) {
            const int bar = plot.lying ? int(present.size()) - 1 - i : i;
            drawBar(edge(bar), edge(bar + 1), 0, barLength(present[bar], category),
                    ChartPens::seriesColor(present[bar]), whole);
        }
    }

    void drawStack(int category, double from, double width, const Layer &whole)
    {
        struct Piece {
            double low, high;
            int series;
        };
        QList<Piece> pieces;
        double above = 0;
        double below = 0;
        for (int series = 0; series < seriesCount(); ++series) {
            const double value = barLength(series, category);
            double &end = value < 0 ? below : above;
            pieces.append({std::min(end, end + value), std::max(end, end + value), series});
            end += value;
        }
        std::stable_sort(pieces.begin(), pieces.end(), [](const Piece &a, const Piece &b) { return a.low < b.low; });
        for (const Piece &piece : pieces)
            drawBar(from, from + width, piece.low, piece.high, ChartPens::seriesColor(piece.series), whole);
    }

    void drawBarsBehind()
    {
        const double width = std::max(barWidth(), 2 * pens.hair());
        for (int series = 0; series < seriesCount(); ++series) {
            for (const int category : categoriesInOrder()) {
                const double from = plot.middleOf(category) - width / 2;
                drawBar(from, from + width, 0, barLength(series, category), ChartPens::seriesColor(series),
                        layer(series));
            }
        }
    }

    QPolygonF outline(int series, const QPointF &offset = {}) const
    {
        QPolygonF points;
        for (int category = 0; category < plot.categories; ++category)
            points.append(plot.at(plot.middleOf(category), content.series[series].values[category]) + offset);
        return points;
    }

    QPolygonF groundBelow(const QPointF &offset = {}) const
    {
        return {{plot.at(plot.middleOf(plot.categories - 1), 0) + offset, plot.at(plot.middleOf(0), 0) + offset}};
    }

    // Clear, so that a lower one shows through.
    void drawAreas()
    {
        for (int series = 0; series < seriesCount(); ++series) {
            const QPointF offset = layer(series).offset;
            QColor color = ChartPens::seriesColor(series);
            color.setAlphaF(0.3);
            painter.setPen(Qt::NoPen);
            painter.setBrush(color);
            painter.drawPolygon(outline(series, offset) + groundBelow(offset), Qt::WindingFill);
        }
    }

    // A surface along a line, as deep as its layer; the steeper it rises, the darker.
    void drawBand(const QPolygonF &edge, const QPointF &thickness, const QColor &color)
    {
        for (int i = 1; i < edge.size(); ++i) {
            const QPointF along = edge[i] - edge[i - 1];
            const double slope = std::atan2(along.y(), std::abs(along.x()) + 1e-9) / M_PI_2;
            fill({{edge[i - 1], edge[i], edge[i] + thickness, edge[i - 1] + thickness}},
                 slope > 0 ? colors::mixed(lighter(color), darker(color), slope) : lighter(color));
        }
    }

    // How many earlier series a line covers from a category to the next. Nobody misses one that stays at 0.
    int coveredAfter(int category, int series) const
    {
        const auto stretch = [&](int of) {
            return std::pair(content.series[of].values[category], content.series[of].values[category + 1]);
        };
        int covered = 0;
        for (int earlier = 0; earlier < series; ++earlier)
            covered += stretch(earlier) == stretch(series);
        return style.solid || stretch(series) == std::pair(0.0, 0.0) ? 0 : covered;
    }

    // The last series is as thin as can be seen well, each earlier one shows as a rim around it where they are equal.
    double lineWidth(int series) const
    {
        const double rim = std::max(pens.hair(), pens.line() * (style.solid ? 0.04 : 0.075));
        return std::max(pens.hair() * 2, pens.line() * 0.09) + 2 * rim * (seriesCount() - 1 - series);
    }

    // Thin rims blur to grey, so lines that go the same way take turns, each at least once on a stretch.
    QPen linePen(int series, int covered, double stretch) const
    {
        const QColor color = ChartPens::seriesColor(series);
        if (covered == 0)
            return {color, lineWidth(series), Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin};
        QPen pen(color, lineWidth(1), Qt::SolidLine, Qt::FlatCap, Qt::RoundJoin);
        const double turn = std::min(pens.line() * 0.55, stretch / seriesCount()) / pen.widthF();
        pen.setDashPattern({turn, turn * (seriesCount() - 1)});
        pen.setDashOffset(turn * (covered - 1));
        return pen;
    }

    void drawLine(const QPolygonF &points, int series)
    {
        const int last = plot.categories - 1;
        for (int from = 0, to = 0; from < last; from = to) {
            const int covered = coveredAfter(from, series);
            // The turns begin anew at each category, so that those of all series are in step.
            to = from + 1;
            while (covered == 0 && to < last && coveredAfter(to, series) == 0)
                ++to;
            painter.setPen(linePen(series, covered, QLineF(points[from], points[to]).length()));
            painter.drawPolyline(points.mid(from, to - from + 1));
        }
    }

    void drawLines()
    {
        for (int series = 0; series < seriesCount(); ++series) {
            const Layer place = layer(series);
            const QPolygonF edge = outline(series, place.offset);
            if (style.solid)
                drawBand(edge, place.thickness, ChartPens::seriesColor(series));
            drawLine(edge, series);
        }
    }

    // The many zeros of the night mustn't catch the eye. Areas and ribbons have a point only where they would seem to
    // be 0.
    bool hasPoint(double value) const
    {
        if (style.shape == ChartShape::Points)
            return true;
        const bool seemsZero = std::abs(plot.at(0, value).y() - plot.at(0, 0).y()) < leastLength();
        return value != 0 && (seemsZero || (style.shape == ChartShape::Line && !style.solid));
    }

    // Like the lines, from the largest to the smallest.
    void drawPoints()
    {
        const bool isOnLine = style.shape != ChartShape::Points;
        const double largest = std::min(plot.categoryLength() * 0.6, pens.line() * (isOnLine ? 0.4 : 0.46));
        for (int series = 0; series < seriesCount(); ++series) {
            const QPolygonF points = outline(series, layer(series).offset);
            painter.setBrush(ChartPens::seriesColor(series));
            for (int category = 0; category < points.size(); ++category) {
                const double value = content.series[series].values[category];
                const bool isZero = value == 0;
                const double radius = largest * (1 - 0.9 * series / seriesCount()) * (isZero ? 0.28 : 1);
                painter.setPen(isZero ? QPen(Qt::NoPen) : QPen(Qt::white, largest * 0.08));
                if (hasPoint(value))
                    painter.drawEllipse(points[category], radius, radius);
            }
        }
    }

    ChartPens &pens;
    QPainter &painter;
    const ChartPlot &plot;
    const ChartContent &content;
    const ChartStyle &style;
};

}

void drawMarks(ChartPens &pens, const ChartPlot &plot, const ChartContent &content, const ChartStyle &style)
{
    MarkPainter(pens, plot, content, style).draw();
}
