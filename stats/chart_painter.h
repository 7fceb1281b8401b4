#pragma once

#include "stats/chart_content.h"
#include "stats/chart_pens.h"
#include "stats/chart_style.h"

// Draws a chart on screen or paper and gives the texts in it. A unit is a 96th of an inch in the device's pixels.
QList<DrawnChartText> drawChart(QPainter &painter, const QRectF &place, double unit, const ChartContent &content,
                                const ChartStyle &style);
