/*
 * Draws one pie for each series, side by side and of one size, with labels in the slices or around
 * them. Layouts are tried with ever smaller demands until one has a place for all labels, and
 * nothing is painted before that. For each try the values are cut into slices and the labels left
 * to placeLabels(). The result is drawn pie by pie in layers of sides, tops and labels, and the
 * names follow below.
 */
#include "stats/chart_pie_labels.h"
#include "stats/chart_plot.h"
#include "values/decimal.h"

#include <QPainter>

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

// "星期一" above "(12)", "星期一" alone, or "一".
enum class Wording { WithFigure, Whole, Short };

// What the pies of a chart give up so that every slice gets a label.
struct Fit {
    double thin; // neighbours that together are less than this part of the whole make one slice, "18–23"
    Wording wording;
    double size; // of the largest pie that has room
};

// Rising from 0, which joins nothing, as fitted() and layOut() go through them from the mildest;
// the last one marks the last resort.
constexpr std::array thinParts = {0.0, 0.03, 0.08, 0.15, 0.3};

struct SlicedPie {
    Pie pie;
    QList<Slice> slices;
};

QPolygonF arc(const Pie &pie, double from, double to)
{
    const int steps = std::max(2, int((to - from) * 180));
    QPolygonF points;
    for (int step = 0; step <= steps; ++step)
        points.append(pie.at(from + (to - from) * step / steps));
    return points;
}

QStringList withoutCommonStart(QStringList texts)
{
    // Stops when a text is down to one character, so equal names don't become empty: "星期一" and
    // "星期二" become "一" and "二".
    const auto isCommon = [&](const QString &text) { return text.size() > 1 && text[0] == texts[0][0]; };
    while (texts.size() > 1 && std::ranges::all_of(texts, isCommon)) {
        for (QString &text : texts)
            text.remove(0, 1);
    }
    return texts;
}

class PiePainter {
public:
    // With several series, the bottom keeps a line for the name and a small one for the sum.
    PiePainter(ChartPens &pens, const QRectF &place, const ChartContent &content, bool solid)
        : pens(pens), painter(pens.painter), content(content), solid(solid), hasNames(content.series.size() > 1),
          room(place.adjusted(0, 0, 0, hasNames ? -pens.line() * 1.2 - pens.line(ChartText::Small) : 0))
    {
        for (const ChartSeries &series : content.series) {
            if (std::ranges::any_of(series.values, [](double value) { return value != std::floor(value); }))
                places = 2;
        }
    }

    void draw()
    {
        const QList<SlicedPie> pies = fitted();
        // Becomes the lowest edge of all pies and labels, so that the names stand on one line.
        double bottom = room.top();
        for (int series = 0; series < pies.size(); ++series) {
            drawPie(pies[series].pie, pies[series].slices, ChartPens::seriesColor(series));
            bottom = std::max(bottom, pies[series].pie.outline().bottom());
            for (const Slice &slice : pies[series].slices)
                bottom = std::max(bottom, slice.place.bottom());
        }
        for (int series = 0; series < pies.size() && hasNames; ++series)
            drawName(series, bottom + pens.line() * 0.2);
    }

private:
    QString figure(double value) const
    {
        return '(' + Decimal::fromDouble(value, places).toGroupedString(places) + ')';
    }

    // With its sum: pies have no axis, and all are of one size.
    void drawName(int series, double top)
    {
        const QList<double> &values = content.series[series].values;
        const QRectF cell = roomOf(series);
        pens.drawText(content.series[series].name, {cell.left(), top, cell.width(), pens.line()}, Qt::AlignHCenter);
        const QString sum = figure(std::accumulate(values.begin(), values.end(), 0.0));
        if (pens.width(sum, ChartText::Small) <= cell.width()) {
            pens.drawText(sum, {cell.left(), top + pens.line(), cell.width(), pens.line(ChartText::Small)},
                          Qt::AlignHCenter, ChartText::Small);
        }
    }

    QRectF roomOf(int series) const
    {
        const double width = room.width() / content.series.size();
        const double gap = pens.line() * 0.2;
        return {room.left() + series * width + gap, room.top(), width - 2 * gap, room.height()};
    }

    // Size is given up first, then words, then the thinnest slices.
    QList<SlicedPie> fitted() const
    {
        // Each try overwrites the pies, so if none succeeds, the last one tried is drawn, with
        // some labels left out.
        QList<SlicedPie> pies;
        for (const double thin : thinParts) {
            for (const Wording wording : {Wording::WithFigure, Wording::Whole, Wording::Short}) {
                for (const double size : {0.92, 0.8, 0.68, 0.56, 0.46, 0.36}) {
                    // Only a large chart, such as a printed one, still has pies to speak of at less than half.
                    const bool isTooSmall = size < 0.5 && size * roomOf(0).width() < pens.line() * 4;
                    if (!isTooSmall && layOut(pies, {thin, wording, size}))
                        return pies;
                }
            }
        }
        return pies;
    }

    bool layOut(QList<SlicedPie> &pies, const Fit &fit) const
    {
        // A solid pie is 0.6 as high as wide, plus 0.12 for its side, so a column of 300 by 180
        // allows min(300, 180 / 0.72) = 250, which makes 230 at a size of 0.92.
        const double flatness = solid ? 0.6 : 1;
        const double thickness = solid ? 0.12 : 0;
        bool haveLabels = true;
        pies.clear();
        // One failure spoils the layout, so the other pies are spared the work, except with the
        // largest part, whose result may have to be drawn and so needs them all.
        for (int series = 0; series < content.series.size() && (haveLabels || fit.thin == thinParts.back()); ++series) {
            const QRectF cell = roomOf(series);
            const double size = std::min(cell.width(), cell.height() / (flatness + thickness)) * fit.size;
            Pie pie{QRectF(0, 0, size, size * flatness), size * thickness};
            pie.rim.moveCenter(cell.center() - QPointF(0, pie.thickness / 2));
            // No pie joins more slices than it has to itself.
            QList<Slice> slices;
            // The search runs even if an earlier pie has failed, as &= doesn't cut it short;
            // otherwise this pie would have no slices in the last resort. If no part works, the
            // slices of the last one tried stay.
            haveLabels &= std::ranges::any_of(thinParts, [&](double thin) {
                if (thin > fit.thin)
                    return false;
                slices = slicesOf(content.series[series].values, thin, fit.wording);
                return placeLabels(slices, pie, cell, pens);
            });
            pies.append({pie, slices});
        }
        return haveLabels;
    }

    QList<Slice> slicesOf(const QList<double> &values, double thin, Wording wording) const
    {
        struct Run {
            int first, last;
            double sum;
        };
        const auto add = [](double sum, double value) { return sum + std::abs(value); };
        const double whole = std::accumulate(values.begin(), values.end(), 0.0, add);
        QList<Run> runs;
        for (int category = 0; category < values.size(); ++category) {
            const double value = values[category];
            // Zeros make no slice and don't part their neighbours either. If all are zero there
            // are no runs, so the division by the whole below isn't reached.
            if (value == 0)
                continue;
            // Neighbours join if they have the same sign and together stay under the limit: with a
            // whole of 100 and a part of 0.08, the values 3, 4 and 2 make runs of 7 and 2.
            if (!runs.isEmpty() && runs.last().sum * value > 0 && std::abs(runs.last().sum + value) < thin * whole)
                runs.last() = {runs.last().first, category, runs.last().sum + value};
            else
                runs.append({category, category, value});
        }

        const QStringList names = wording == Wording::Short ? withoutCommonStart(content.categories)
                                                            : content.categories;
        const bool hasPositive = std::ranges::any_of(values, [](double value) { return value > 0; });
        QList<Slice> slices;
        double from = 0;
        for (const auto &[first, last, sum] : runs) {
            const double part = std::abs(sum) / whole;
            // With a single series the label is replaced by the percentage, 1 of 8 being 12.50%,
            // so the wordings change nothing there.
            QStringList label = {first == last ? names[first] : names[first] + "–" + names[last]};
            if (!hasNames)
                label = {QString::number(part * 100, 'f', 2) + u'%'};
            else if (wording == Wording::WithFigure)
                label.append(figure(sum));
            else if (sum < 0 && hasPositive)
                label[0] += "(-)"; // a slice can't show its sign
            slices.append({from, part, label});
            from += part;
        }
        return slices;
    }

    void drawPie(const Pie &pie, const QList<Slice> &slices, const QColor &color)
    {
        if (slices.isEmpty()) {
            painter.setPen(QPen(ChartPens::wallEdge, pens.hair()));
            painter.setBrush(ChartPens::wall);
            painter.drawEllipse(pie.rim);
            return;
        }
        // From the series' own colour to a light one, around the pie.
        const auto shade = [&](int slice) {
            // The factor goes from 0 to 0.65, so three slices get 0, 0.325 and 0.65; the 1 saves a
            // single slice from a division by zero.
            return colors::mixed(color, Qt::white, 0.65 * slice / std::max<qsizetype>(1, slices.size() - 1));
        };
        // A single slice has nothing to be parted from, so it gets no outline and, below, no
        // corner at the centre.
        painter.setPen(slices.size() > 1 ? QPen(Qt::white, pens.hair(), Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin)
                                         : QPen(Qt::NoPen));
        // All sides come before the tops, and labels last, so that no slice of this pie paints
        // over a leader or a text.
        for (int i = 0; i < slices.size() && solid; ++i)
            drawSide(pie, slices[i], shade(i));
        for (int i = 0; i < slices.size(); ++i) {
            QPolygonF area = arc(pie, slices[i].from, slices[i].from + slices[i].part);
            if (slices.size() > 1)
                area.append(pie.rim.center());
            painter.setBrush(shade(i));
            painter.drawPolygon(area);
        }
        for (int i = 0; i < slices.size(); ++i)
            drawLabel(slices[i], shade(i));
    }

    // The part of the side that can be seen from the front.
    void drawSide(const Pie &pie, const Slice &slice, const QColor &color)
    {
        // The front runs from 0.25 on the right through the bottom to 0.75 on the left: a slice
        // from 0.1 to 0.4 shows 0.25 to 0.4, and one that starts at 0.8 shows nothing.
        const double from = std::max(slice.from, 0.25);
        const double to = std::min(slice.from + slice.part, 0.75);
        if (from >= to)
            return;
        const QPolygonF above = arc(pie, from, to);
        QPolygonF below = above.translated(0, pie.thickness);
        // The outline goes along the rim and back along the lower edge; without the turn it would
        // cross itself.
        std::reverse(below.begin(), below.end());
        painter.setBrush(colors::mixed(color, Qt::black, 0.25));
        painter.drawPolygon(above + below);
    }

    void drawLabel(const Slice &slice, const QColor &ground)
    {
        if (slice.place.isNull())
            return;
        if (slice.leader) {
            painter.setPen(QPen(ChartPens::axis, pens.hair()));
            painter.drawLine(*slice.leader);
        }
        // White on dark slices; a label outside stands on the chart's white ground, so the slice's
        // colour doesn't matter there.
        const QColor color = !slice.leader && qGray(ground.rgb()) < 140 ? QColor(Qt::white) : ChartPens::ink;
        const double line = pens.line(ChartText::Small);
        QRectF place(slice.place.center() - QPointF(0, line * slice.label.size() / 2), QSizeF(0, line));
        for (const QString &text : slice.label) {
            pens.drawText(text, place, Qt::AlignHCenter, ChartText::Small, color);
            place.translate(0, line);
        }
    }

    ChartPens &pens;
    QPainter &painter;
    const ChartContent &content;
    const bool solid;
    const bool hasNames;
    // Initialized with the help of hasNames, so it has to be declared after it.
    const QRectF room;
    int places = 0;
};

}

void drawPies(ChartPens &pens, const QRectF &place, const ChartContent &content, bool solid)
{
    PiePainter(pens, place, content, solid).draw();
}
