#pragma once

#include <QColor>

// The program's colours, each with one meaning; base/invoice_colors.h adds those of invoices.
// Texts stand out 4.5:1 from every ground here, the edges of fields 3:1.
namespace colors {

inline constexpr QColor text(0x22, 0x31, 0x3a);       // values; headings too, in bold
inline constexpr QColor caption(0x4a, 0x5a, 0x65);    // what names or explains a value
inline constexpr QColor disabled(0x62, 0x6e, 0x77);
inline constexpr QColor failure(0xb3, 0x26, 0x1e);    // something went wrong, and nothing else
inline constexpr QColor accent(0x2f, 0x6f, 0x8f);     // where one is, and what is chosen

inline constexpr QColor window(0xf1, 0xf4, 0xf6);
inline constexpr QColor field(0xff, 0xff, 0xff);
inline constexpr QColor notTyped(0xf5, 0xf6, 0xf8);
inline constexpr QColor heading(0xea, 0xef, 0xf3);    // behind a list's headings and totals

inline constexpr QColor fieldEdge(0x7c, 0x8a, 0x95);
inline constexpr QColor frame(0xb0, 0xbc, 0xc5);      // around buttons, lists and charts
inline constexpr QColor gridLine(0xd9, 0xdf, 0xe5);

// With a share of 0 the first colour, with 1 the other.
inline QColor mixed(const QColor &color, const QColor &other, double share)
{
    const auto part = [share](int first, int second) { return qRound(first * (1 - share) + second * share); };
    return {part(color.red(), other.red()), part(color.green(), other.green()), part(color.blue(), other.blue())};
}

inline QColor underPointer(const QColor &ground)
{
    return mixed(ground, accent, 0.12);
}

inline QColor pressed(const QColor &ground)
{
    return mixed(ground, accent, 0.24);
}

// So light that a row's own colour stays what it is.
inline QColor selected(const QColor &ground)
{
    return mixed(ground, accent, ground == field ? 0.12 : 0.04);
}

}
