/*
 * Lays out a chart from the outside in: title, legend and axis titles are cut as strips off the
 * room that is left, and the marks get the rest. The pens come first, since the distances follow
 * from their line height, and they also gather the texts that are given back. With axes, the
 * scale, the labels and the depth take room from one another, so they are settled before the plot
 * is painted from back to front. Pies skip that and get the remaining room.
 */
#include "stats/chart_painter.h"

#include "stats/chart_plot.h"

#include <QPainter>

#include <algorithm>
#include <cmath>

namespace {

// Title, legend, axes and their labels around the marks.
class ChartPainter {
public:
    ChartPainter(ChartPens &pens, const ChartContent &content, const ChartStyle &style)
        : pens(pens), painter(pens.painter), content(content), style(style)
    {
    }

    // The room comes by value, as the cuts below shrink it step by step; whatever is cut first
    // lies outermost.
    void draw(QRectF room)
    {
        const double line = pens.line();
        room.adjust(line * 0.5, line * 0.4, -line * 0.5, -line * 0.3);
        pens.drawText(content.title, cutTop(room, line * 1.3), Qt::AlignHCenter, ChartText::Title);
        drawLegend(cutBottom(room, line * 1.3));
        if (style.shape != ChartShape::Pie)
            return drawAxes(room);
        pens.drawText(content.categoryAxis, cutBottom(room, line), Qt::AlignHCenter);
        drawPies(pens, room.adjusted(0, line * 0.1, 0, 0), content, style.solid);
    }

private:
    static QRectF cutTop(QRectF &room, double height)
    {
        const QRectF cut(room.left(), room.top(), room.width(), height);
        room.setTop(cut.bottom());
        return cut;
    }

    static QRectF cutBottom(QRectF &room, double height)
    {
        const QRectF cut(room.left(), room.bottom() - height, room.width(), height);
        room.setBottom(cut.top());
        return cut;
    }

    static QRectF cutLeft(QRectF &room, double width)
    {
        const QRectF cut(room.left(), room.top(), width, room.height());
        room.setLeft(cut.right());
        return cut;
    }

    double widest(const QStringList &texts) const
    {
        double width = 0;
        for (const QString &text : texts)
            width = std::max(width, pens.width(text));
        return width;
    }

    QStringList seriesNames() const
    {
        QStringList names;
        for (const ChartSeries &series : content.series)
            names.append(series.name);
        return names;
    }

    // Adds up the width first to centre the row: with a line of 20, a mark is 11 and a gap 6, so
    // two names of 40 and 60 make 2 * 17 + 18 + 100 = 152. The steps in the loop have to add up to
    // the same.
    void drawLegend(const QRectF &place)
    {
        const double mark = std::round(pens.line() * 0.55);
        const double gap = pens.line() * 0.3;
        const QStringList names = seriesNames();
        double width = names.size() * (mark + gap) + (names.size() - 1) * 3 * gap;
        for (const QString &name : names)
            width += pens.width(name);
        double left = place.center().x() - width / 2;
        for (int i = 0; i < names.size(); ++i) {
            // On whole pixels, or antialiasing would blur the edges.
            painter.fillRect(QRectF(std::round(left), std::round(place.center().y() - mark / 2), mark, mark),
                             ChartPens::seriesColor(i));
            left += mark + gap;
            pens.drawText(names[i], {left, place.top(), pens.width(names[i]), place.height()}, Qt::AlignLeft);
            left += pens.width(names[i]) + 3 * gap;
        }
    }

    // All that the value axis has to reach.
    QList<double> reachedValues() const
    {
        QList<double> values;
        // Each series needs a value for each category, as they are looked up by its index.
        for (int category = 0; category < content.categories.size(); ++category) {
            double above = 0;
            double below = 0;
            for (const ChartSeries &series : content.series) {
                const double value = series.values[category];
                (value < 0 ? below : above) += value;
                values.append(value);
            }
            // Rises and falls are summed apart, so that the scale covers both ends of a stack: 3,
            // -2 and 5 reach 8 and -2, not 6.
            if (style.order == ChartOrder::Stacked)
                values << above << below;
        }
        return values;
    }

    QStringList valueLabels(const ValueScale &scale) const
    {
        QStringList labels;
        for (const double mark : scale.marks())
            labels.append(scale.text(mark));
        return labels;
    }

    // So shallow that a mark stays at its own category and value, and covers none of its neighbours.
    QPointF depthFor(const QSizeF &room) const
    {
        if (!style.solid)
            return {};
        const double most = pens.line() * (style.order == ChartOrder::Behind ? 1.5 : 0.6);
        const QSizeF size = style.lying ? room.transposed() : room;
        // Reckoned as if the greatest depth were already taken, because the true one is still
        // unknown here; the real share of a category can't come out smaller. Without categories
        // the 1 avoids a division by zero.
        const double category = (size.width() - most) / std::max<qsizetype>(1, content.categories.size());
        const double along = std::min(most, category * depthShare(style, int(content.series.size())));
        const double across = std::min(along, size.height() * 0.035);
        // The back lies to the right and up, hence the minus, as y grows downwards.
        return style.lying ? QPointF(across, -along) : QPointF(along, -across);
    }

    // The marks on the value axis depend on the room, the width of their labels on those marks,
    // and the room on that width, so the steps up to the front plane can't be swapped freely.
    // After that, whatever is painted later covers what came before.
    void drawAxes(QRectF room)
    {
        const double line = pens.line();
        const double tick = line * 0.3;
        const bool isEmpty = content.categories.isEmpty();
        QRectF titleBeside = cutLeft(room, line);
        room.setLeft(room.left() + line * 0.2);
        QRectF titleBelow = cutBottom(room, line);

        ChartPlot plot;
        plot.lying = style.lying;
        plot.categories = int(content.categories.size());
        room.adjust(tick, line * 0.5, 0, -line - tick);

        int labelRows = 1;
        if (!isEmpty && style.lying) {
            room.setLeft(room.left() + widest(content.categories) + tick * 0.5);
            plot.scale = scaleAcross(room.width());
            // The label of the highest value is centred at the end of the axis, so half of it
            // sticks out on the right.
            room.setRight(room.right() - pens.width(plot.scale.text(plot.scale.high)) / 2);
        } else if (!isEmpty) {
            plot.scale = scaleUpwards(room.height());
            const double left = widest(valueLabels(plot.scale)) + tick * 0.5;
            labelRows = rowsOfLabels((room.width() - left - depthFor(room.size()).x()) / plot.categories);
            if (labelRows > 1) {
                // The second row takes height, which may mean fewer marks, so the scale is made
                // again and the label width below is measured from the new one.
                room.setBottom(room.bottom() - line);
                plot.scale = scaleUpwards(room.height());
            }
            room.setLeft(room.left() + widest(valueLabels(plot.scale)) + tick * 0.5);
        }
        plot.depth = depthFor(room.size());
        // The depth's y is zero or less, so both sides move inwards: with a depth of (12, -8) the
        // front loses 8 at the top and 12 on the right, just what the back plane needs.
        room.adjust(0, -plot.depth.y(), -plot.depth.x(), 0);
        plot.front = QRectF(QPointF(std::round(room.left()), std::round(room.top())),
                            QPointF(std::round(room.right()), std::round(room.bottom())));

        if (style.solid)
            drawWalls(plot);
        // If the scale starts at zero, the axis line itself stands for it.
        if (plot.scale.low < 0)
            drawZeroLine(plot);
        drawAxisLines(plot);
        if (!isEmpty) {
            drawValueLabels(plot, tick);
            drawCategoryLabels(plot, tick, labelRows);
            drawMarks(pens, plot, content, style);
        }

        // The final edges are known by now, so the titles are trimmed to be centred along the
        // plot, without the strips of labels.
        titleBeside.setBottom(room.bottom());
        titleBelow.setLeft(room.left());
        pens.drawUpright(style.lying ? content.categoryAxis : content.valueAxis, titleBeside);
        pens.drawText(style.lying ? content.valueAxis : content.categoryAxis, titleBelow, Qt::AlignHCenter);
    }

    // Reckons one and a half lines of height for a mark, within 2 to 8: with a line of 20, a
    // height of 100 asks for 3 and one of 300 for 8.
    ValueScale scaleUpwards(double height) const
    {
        return ValueScale::around(reachedValues(), std::clamp(int(height / pens.line() / 1.5), 2, 8));
    }

    // How many marks fit depends on the width of their labels, which depends on the marks, so a
    // coarse scale gives the label width first. With labels of 50, a width of 450 asks for 6.
    ValueScale scaleAcross(double width) const
    {
        const double label = widest(valueLabels(ValueScale::around(reachedValues(), 2)));
        return ValueScale::around(reachedValues(), std::clamp(int(width / label / 1.4), 2, 8));
    }

    double labelLength() const { return widest(content.categories) + pens.line() * 0.25; }

    // A few labels that don't fit beside each other, such as the days of a week, stand in two rows.
    int rowsOfLabels(double room) const
    {
        // Two rows give a label twice the room, as neighbours alternate: a label of 50 fits into
        // 30 that way, but not into 20. There one row stays and drawCategoryLabels leaves labels
        // out.
        return labelLength() > room && labelLength() <= 2 * room && content.categories.size() <= 7 ? 2 : 1;
    }

    void drawWalls(const ChartPlot &plot)
    {
        const QRectF &front = plot.front;
        const QRectF back = front.translated(plot.depth);
        painter.setPen(QPen(ChartPens::wallEdge, pens.hair()));
        painter.setBrush(ChartPens::wall);
        const QPolygonF side = {{front.topLeft(), back.topLeft(), back.bottomLeft(), front.bottomLeft()}};
        const QPolygonF floor = {{front.bottomLeft(), back.bottomLeft(), back.bottomRight(), front.bottomRight()}};
        painter.drawPolygon(side);
        painter.drawPolygon(floor);
        painter.setBrush(Qt::white);
        painter.drawRect(back);
    }

    void drawAxisLines(const ChartPlot &plot)
    {
        const QRectF &front = plot.front;
        const double hair = pens.hair();
        // Just outside the front plane, which stays free for the marks; both lines take in the
        // corner, so it has no gap.
        painter.fillRect(QRectF(front.left() - hair, front.top(), hair, front.height() + hair), ChartPens::axis);
        painter.fillRect(QRectF(front.left() - hair, front.bottom(), front.width() + hair, hair), ChartPens::axis);
    }

    void drawZeroLine(const ChartPlot &plot)
    {
        const QPointF zero = plot.at(0, 0);
        if (style.solid) {
            const QPointF end = plot.at(plot.categories * plot.categoryLength(), 0);
            painter.setPen(QPen(ChartPens::wallEdge, pens.hair()));
            painter.setBrush(ChartPens::wall);
            painter.drawPolygon(QPolygonF({zero, end, end + plot.depth, zero + plot.depth}));
        }
        painter.fillRect(style.lying ? QRectF(std::round(zero.x()), plot.front.top(), pens.hair(), plot.front.height())
                                     : QRectF(plot.front.left(), std::round(zero.y()), plot.front.width(), pens.hair()),
                         ChartPens::axis);
    }

    // Labels stand outside the front plane, each at a tick.
    void drawLabelBelow(const ChartPlot &plot, double x, double tick, const QString &text, int row = 0)
    {
        const double line = pens.line();
        const double bottom = plot.front.bottom();
        painter.fillRect(QRectF(std::round(x), bottom, pens.hair(), tick), ChartPens::axis);
        // The place has no width, so the text is centred on x however long it is.
        pens.drawText(text, {x, bottom + tick + row * line, 0, line}, Qt::AlignHCenter);
    }

    void drawLabelBeside(const ChartPlot &plot, double y, double tick, const QString &text)
    {
        const double left = plot.front.left();
        painter.fillRect(QRectF(left - tick, std::round(y), tick, pens.hair()), ChartPens::axis);
        // Ends one and a half ticks left of the plane; drawAxes has reserved just this much beside
        // the widest label.
        pens.drawText(text, {left - tick * 1.5, y - pens.line() / 2, 0, pens.line()}, Qt::AlignRight);
    }

    void drawValueLabels(const ChartPlot &plot, double tick)
    {
        for (const double mark : plot.scale.marks()) {
            const QPointF place = plot.at(0, mark);
            if (style.lying)
                drawLabelBelow(plot, place.x(), tick, plot.scale.text(mark));
            else
                drawLabelBeside(plot, place.y(), tick, plot.scale.text(mark));
        }
    }

    void drawCategoryLabels(const ChartPlot &plot, double tick, int rows)
    {
        const double needed = style.lying ? pens.line() * 0.85 : labelLength() / rows;
        int step = 1;
        // The step has to divide the number of categories, so that the labelled ones are spread
        // evenly: 24 categories of 20 pixels with labels of 90 pass over 5 and take 6. With a
        // prime number such as 31, either all get labels or just the first.
        while (step < plot.categories && (step * plot.categoryLength() < needed || plot.categories % step != 0))
            ++step;
        for (int category = 0; category < plot.categories; ++category) {
            const QPointF place = plot.at(plot.middleOf(category), plot.scale.low);
            // One that has no room for its label keeps a short tick, to be counted by.
            const QString label = category % step == 0 ? content.categories[category] : QString();
            const double length = label.isEmpty() ? tick * 0.6 : tick;
            if (style.lying)
                drawLabelBeside(plot, place.y(), length, label);
            else
                drawLabelBelow(plot, place.x(), length, label, category % rows);
        }
    }

    ChartPens &pens;
    QPainter &painter;
    const ChartContent &content;
    const ChartStyle &style;
};

}

QList<DrawnChartText> drawChart(QPainter &painter, const QRectF &place, double unit, const ChartContent &content,
                                const ChartStyle &style)
{
    // Hint, font, pen and brush are put back at the end, so the caller can go on with its own
    // settings.
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillRect(place, Qt::white);
    ChartPens pens(painter, place.size(), unit);
    ChartPainter(pens, content, style).draw(place);
    painter.restore();
    return pens.drawn;
}
