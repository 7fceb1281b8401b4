#pragma once

#include <QString>

#include <array>

enum class ChartShape { Bar, Area, Line, Points, Pie };

// How the values of several series stand at one category.
enum class ChartOrder { Beside, Stacked, Behind };

struct ChartStyle {
    const char *name;
    ChartShape shape;
    ChartOrder order = ChartOrder::Beside;
    bool solid = false; // seen from above and from the right
    bool lying = false; // categories run down, values to the right
};

extern const std::array<ChartStyle, 17> chartStyles;

// Null if there is no style of that name.
const ChartStyle *chartStyle(const QString &name);
