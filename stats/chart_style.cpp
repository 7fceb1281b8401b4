/*
 * Holds the table of chart styles and finds one by its name. Callers get a pointer into this
 * table, so it stays valid as long as the program runs and is not theirs to delete. The order of
 * the rows is also the order in which the list of display styles offers them.
 */
#include "stats/chart_style.h"

#include <algorithm>

// Members left out of a row keep their defaults: values side by side, flat, categories running to
// the right. The size stands in the header too, and with fewer rows than that the last ones would
// have a null name.
const std::array<ChartStyle, 17> chartStyles = {{
    {"Area3D!", ChartShape::Area, ChartOrder::Behind, true},
    {"AreaGraph!", ChartShape::Area},
    {"Bar3DGraph!", ChartShape::Bar, ChartOrder::Behind, true, true},
    {"Bar3DObjGraph!", ChartShape::Bar, ChartOrder::Beside, true, true},
    {"BarGraph!", ChartShape::Bar, ChartOrder::Beside, false, true},
    {"BarStack3dObjGraph!", ChartShape::Bar, ChartOrder::Stacked, true, true},
    {"BarStackGraph!", ChartShape::Bar, ChartOrder::Stacked, false, true},
    {"ColGraph!", ChartShape::Bar},
    {"Col3dGraph!", ChartShape::Bar, ChartOrder::Behind, true},
    {"Col3dObjGraph!", ChartShape::Bar, ChartOrder::Beside, true},
    {"ColStack3dObjGraph!", ChartShape::Bar, ChartOrder::Stacked, true},
    {"ColStackGraph!", ChartShape::Bar, ChartOrder::Stacked},
    {"Line3D!", ChartShape::Line, ChartOrder::Behind, true},
    {"LineGraph!", ChartShape::Line},
    {"Pie3D!", ChartShape::Pie, ChartOrder::Beside, true},
    {"PieGraph!", ChartShape::Pie},
    {"ScatterGraph!", ChartShape::Points},
}};

const ChartStyle *chartStyle(const QString &name)
{
    // The whole name must match, with its case and its exclamation mark.
    const auto *found = std::find_if(chartStyles.begin(), chartStyles.end(),
                                     [&](const ChartStyle &style) { return name == QLatin1String(style.name); });
    return found == chartStyles.end() ? nullptr : found;
}
