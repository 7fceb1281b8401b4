#pragma once

#include <QColor>

// The quiet colours around the contents of a record view. What marks the caret and selected rows is the palette's
// highlight.
namespace colors {

inline constexpr QColor frame(0xb4, 0xbe, 0xca);
inline constexpr QColor fieldEdge(0x9c, 0xa9, 0xb8);
inline constexpr QColor listButton(0x6b, 0x78, 0x88);
inline constexpr QColor gridLine(0xdd, 0xe2, 0xe8);
inline constexpr QColor heading(0xf0, 0xf3, 0xf7);
inline constexpr QColor pressedHeading(0xd3, 0xdc, 0xe7);
inline constexpr QColor notTyped(0xf5, 0xf6, 0xf8);

}
