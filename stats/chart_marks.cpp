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
            return drawAreas();
        case ChartShape::Line:
            return style.solid ? drawRibbons() : drawLines();
        default:
            return drawPoints();
        }
    }

private:
    int seriesCount() const { return int(content.series.size()); }

    // The first series, usually the largest by far, stands at the back, where it hides none.
    Layer layer(int series) const
    {
        const int row = seriesCount() - 1 - series;
        return {plot.depth * ((row + 0.15) / seriesCount()), plot.depth * (0.7 / seriesCount())};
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
        // However small a number is, it isn't 0.
        if (bar.height() < 1)
            bar.adjust(0, -pens.hair(), 0, 0);
        if (bar.width() < 1)
            bar.adjust(0, 0, pens.hair(), 0);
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
        // Between the categories lies the room of one more bar.
        double width = plot.categoryLength() / (beside + 1);
        if (width >= 2)
            width = std::floor(width);
        const Layer whole = {{}, plot.depth};
        for (const int category : categoriesInOrder()) {
            const double first = std::round(plot.middleOf(category) - beside * width / 2);
            if (style.order == ChartOrder::Stacked) {
                drawStack(category, first, width, whole);
                continue;
            }
            for (int i = 0; i < beside; ++i) {
                const int series = plot.lying ? beside - 1 - i : i;
                const double from = first + series * width;
                drawBar(from, from + width, 0, content.series[series].values[category], ChartPens::seriesColor(series),
                        whole);
            }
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
            const double value = content.series[series].values[category];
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
        const double width = plot.categoryLength() / 2;
        for (int series = 0; series < seriesCount(); ++series) {
            for (const int category : categoriesInOrder()) {
                const double from = plot.middleOf(category) - width / 2;
                drawBar(from, from + width, 0, content.series[series].values[category], ChartPens::seriesColor(series),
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

    void drawAreas()
    {
        for (int series = 0; series < seriesCount(); ++series) {
            const QColor color = ChartPens::seriesColor(series);
            if (!style.solid) {
                QColor clear = color;
                clear.setAlphaF(0.3);
                painter.setPen(Qt::NoPen);
                painter.setBrush(clear);
                painter.drawPolygon(outline(series) + groundBelow(), Qt::WindingFill);
                drawLine(outline(series), color);
                continue;
            }
            const Layer place = layer(series);
            const QPolygonF ground = groundBelow(place.offset);
            const QPolygonF edge = outline(series, place.offset);
            if (*std::min_element(content.series[series].values.begin(), content.series[series].values.end()) < 0)
                drawBand({{ground.last(), ground.first()}}, place.thickness, color);
            drawBand(edge, place.thickness, color);
            fill({{edge.last(), ground.first(), ground.first() + place.thickness, edge.last() + place.thickness}},
                 darker(color));
            painter.setPen(Qt::NoPen);
            painter.setBrush(color);
            painter.drawPolygon(edge + ground, Qt::WindingFill);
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

    void drawRibbons()
    {
        for (int series = 0; series < seriesCount(); ++series) {
            const Layer place = layer(series);
            const QPolygonF edge = outline(series, place.offset);
            drawBand(edge, place.thickness, ChartPens::seriesColor(series));
            drawLine(edge, ChartPens::seriesColor(series));
        }
    }

    void drawLine(const QPolygonF &points, const QColor &color)
    {
        painter.setPen(QPen(color, pens.line() * 0.14, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        painter.setBrush(Qt::NoBrush);
        painter.drawPolyline(points);
    }

    void drawLines()
    {
        for (int series = 0; series < seriesCount(); ++series)
            drawLine(outline(series), ChartPens::seriesColor(series));
        drawPoints();
    }

    void drawPoints()
    {
        const double size = style.shape == ChartShape::Line ? 0.2 : 0.28;
        const double radius = std::min(plot.categoryLength() * 0.28, pens.line() * size);
        for (int series = 0; series < seriesCount(); ++series) {
            painter.setPen(QPen(Qt::white, pens.hair() * 0.8));
            painter.setBrush(ChartPens::seriesColor(series));
            for (const QPointF &point : outline(series))
                painter.drawEllipse(point, radius, radius);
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
