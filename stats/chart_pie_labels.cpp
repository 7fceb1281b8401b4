/*
 * Finds places for the labels of a pie's slices: placeLabels goes from the largest slice down and
 * tries each label inside its slice, then outside with a leader. Labels already outside block the
 * later ones, so the order matters, and it is changed and all begun again when one gets stuck.
 * Tests against the rim are done on a unit circle, which serves round and flattened pies alike.
 */
#include "stats/chart_pie_labels.h"

#include <algorithm>
#include <cmath>

// The rim's width is a diameter, hence the half: on a rim of 200 by 120, a part of 0.25 lies 100
// right of the centre, and 0.5 at a distance of 0.6 lies 36 below it.
QPointF Pie::at(double part, double distance) const
{
    const double angle = part * 2 * M_PI;
    return rim.center() + QPointF(std::sin(angle) * rim.width(), -std::cos(angle) * rim.height()) * distance / 2;
}

static QList<QPointF> corners(const QRectF &place)
{
    return {place.topLeft(), place.topRight(), place.bottomRight(), place.bottomLeft()};
}

static QPointF nearestIn(const QRectF &place, const QPointF &point)
{
    return {std::clamp(point.x(), place.left(), place.right()), std::clamp(point.y(), place.top(), place.bottom())};
}

// As if the rim were a circle of radius 1 around the origin.
static QPointF onUnitCircle(const Pie &pie, const QPointF &point)
{
    const QPointF offset = point - pie.rim.center();
    return {offset.x() / pie.rim.width() * 2, offset.y() / pie.rim.height() * 2};
}

static bool isInSlice(const QRectF &place, const Pie &pie, const Slice &slice)
{
    return std::ranges::all_of(corners(place), [&](const QPointF &corner) {
        const QPointF point = onUnitCircle(pie, corner);
        // Zero at the top and growing clockwise; the left half comes out negative, so -0.25
        // becomes 0.75.
        const double angle = std::atan2(point.x(), -point.y()) / (2 * M_PI);
        const double part = angle < 0 ? angle + 1 : angle;
        return std::hypot(point.x(), point.y()) < 0.97 && part >= slice.from && part <= slice.from + slice.part;
    });
}

static bool placeInside(Slice &slice, QRectF place, const Pie &pie)
{
    // Starts a little outside the middle of the radius and moves ever further out and in; the
    // first distance that fits is kept. A slice that is the whole pie has its label at the centre.
    for (const double distance : {0.6, 0.65, 0.55, 0.7, 0.5, 0.75, 0.45, 0.8, 0.85}) {
        place.moveCenter(pie.at(slice.from + slice.part / 2, slice.part == 1 ? 0 : distance));
        if (isInSlice(place, pie, slice)) {
            slice.place = place;
            return true;
        }
    }
    return false;
}

static bool touches(const QRectF &place, const Pie &pie)
{
    // Stretching the label up by the thickness is the same as stretching the pie down by it, so
    // the side counts too.
    const QPointF point = onUnitCircle(pie, nearestIn(place.adjusted(0, -pie.thickness, 0, 0), pie.rim.center()));
    return std::hypot(point.x(), point.y()) < 1;
}

static bool crosses(const QLineF &line, const QLineF &other)
{
    return line.intersects(other) == QLineF::BoundedIntersection;
}

static bool crosses(const QLineF &line, const QRectF &place)
{
    return crosses(line, QLineF(place.topLeft(), place.bottomRight()))
           || crosses(line, QLineF(place.topRight(), place.bottomLeft()));
}

// Ways to step aside, in lines of text, the shortest first.
static const QList<QPointF> &stepsAside()
{
    static const QList<QPointF> steps = [] {
        // Steps grow with the distance: 1 is 0.3 lines, 10 is 7.5, and the sign stays. The 441
        // combinations, sorted once, begin with no step at all.
        const auto length = [](int step) { return step * (0.25 + 0.05 * std::abs(step)); };
        QList<QPointF> steps;
        for (int across = -10; across <= 10; ++across) {
            for (int down = -10; down <= 10; ++down)
                steps.append({length(across), length(down)});
        }
        std::ranges::stable_sort(steps, {}, [](const QPointF &step) { return QPointF::dotProduct(step, step); });
        return steps;
    }();
    return steps;
}

static bool placeOutside(Slice &slice, QRectF place, const QList<Slice> &others, const Pie &pie,
                         const QRectF &room, double line)
{
    // A larger label would turn around the bounds in nearestIn() below, which std::clamp doesn't
    // allow.
    if (place.width() > room.width() || place.height() > room.height())
        return false;
    const double middle = slice.from + slice.part / 2;
    const QPointF round = onUnitCircle(pie, pie.at(middle));
    // Square to the flattened rim, not simply away from the centre: the ellipse's normal needs
    // width and height swapped.
    const QPointF outwards = QLineF({}, {round.x() * pie.rim.height(), round.y() * pie.rim.width()}).unitVector().p2();
    const QPointF start = pie.at(middle) + QPointF(0, round.y() > 0 ? pie.thickness : 0);
    const QPointF half(place.width() / 2, place.height() / 2);
    // Always to one side, so that the slices left and right of the top leave each other room.
    const QPointF best = start + outwards * line * 0.6
                         + QPointF(std::copysign(half.x() + line * 0.2, outwards.x()), outwards.y() * half.y());
    const QRectF centres(room.topLeft() + half, room.bottomRight() - half);
    const QMarginsF apart = QMarginsF(0.3, 0.1, 0.3, 0.1) * line;
    const QMarginsF offRim = QMarginsF(0.3, 0.3, 0.3, 0.3) * line;

    for (const QPointF &step : stepsAside()) {
        place.moveCenter(nearestIn(centres, best + step * line));
        const QLineF leader(start, nearestIn(place, start));
        // Slices with labels inside and those not placed yet have no leader, and are passed over;
        // the rim itself is tested by touches().
        const auto isInTheWay = [&](const Slice &other) {
            return other.leader
                   && (other.place.intersects(place + apart) || crosses(leader, other.place + apart / 2)
                       || crosses(*other.leader, place + apart / 2) || crosses(leader, *other.leader));
        };
        // One that only grazes the rim could belong to a neighbour as well.
        const bool leadsAway = QPointF::dotProduct(leader.p2() - start, outwards) > leader.length() * 0.15;
        if (!leadsAway || touches(place + offRim, pie) || std::ranges::any_of(others, isInTheWay))
            continue;
        slice.place = place;
        slice.leader = leader;
        return true;
    }
    return false;
}

bool placeLabels(QList<Slice> &slices, const Pie &pie, const QRectF &room, const ChartPens &pens)
{
    const double line = pens.line(ChartText::Small);
    const auto findsPlace = [&](Slice *slice) {
        QRectF place(0, 0, 0, line * (slice->label.size() - 0.15));
        for (const QString &text : slice->label)
            place.setWidth(std::max(place.width(), pens.width(text, ChartText::Small) + line * 0.25));
        return placeInside(*slice, place, pie) || placeOutside(*slice, place, slices, pie, room, line);
    };
    QList<Slice *> order;
    for (Slice &slice : slices)
        order.append(&slice);
    std::ranges::stable_sort(order, std::greater(), &Slice::part);
    // The one that was left without a place chooses first the next time.
    for (int attempt = 0; attempt < 5; ++attempt) {
        for (Slice &slice : slices)
            slice = {slice.from, slice.part, slice.label};
        // Places labels as it searches and stops at the first failure. If that is the first in the
        // order, moving it forward can't help; if it is C of A, B, C, D, the next order is C, A,
        // B, D. On false, the slices from the failed one on stay without a place.
        const auto left = std::ranges::find_if_not(order, findsPlace);
        if (left == order.end() || left == order.begin())
            return left == order.end();
        std::rotate(order.begin(), left, left + 1);
    }
    return false;
}
