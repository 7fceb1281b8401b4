#pragma once

#include "stats/chart_pens.h"

#include <QLineF>
#include <QStringList>

#include <optional>

// Places on the rim are parts of the whole, clockwise from the top.
struct Pie {
    QRectF rim;
    double thickness = 0;

    QPointF at(double part, double distance = 1) const;
    QRectF outline() const { return rim.adjusted(0, 0, 0, thickness); }
};

struct Slice {
    double from;
    double part;
    QStringList label = {};            // its lines
    QRectF place = {};                 // of the label; null as long as it has found none
    std::optional<QLineF> leader = {}; // from the rim to a label outside
};

// Puts each label into its slice, or else outside within the room, where neither it nor its leader meets another.
// False if one of them found no place.
bool placeLabels(QList<Slice> &slices, const Pie &pie, const QRectF &room, const ChartPens &pens);
