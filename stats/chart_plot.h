#pragma once

#include "stats/chart_content.h"
#include "stats/chart_pens.h"
#include "stats/chart_style.h"
#include "stats/value_scale.h"

// The room between a chart's axes, in the device's pixels.
struct ChartPlot {
    QRectF front;       // the plane nearest to the reader
    QPointF depth = {}; // from there to the back wall
    ValueScale scale;
    int categories = 0;
    bool lying = false;

    double categoryLength() const { return (lying ? front.height() : front.width()) / categories; }
    double middleOf(int category) const { return (category + 0.5) * categoryLength(); }
    // A place along the category axis, counted from its first end, and a value.
    QPointF at(double along, double value) const;
};

// How much of a category's length the depth of a solid style may take.
double depthShare(const ChartStyle &style, int seriesCount);

// The columns, lines, areas or points of all series.
void drawMarks(ChartPens &pens, const ChartPlot &plot, const ChartContent &content, const ChartStyle &style);

// A pie for each series, its slices being the categories.
void drawPies(ChartPens &pens, const QRectF &place, const ChartContent &content, bool solid);
