#pragma once

#include "records/colors.h"

namespace colors {

// What stands on the invoice form before anything is printed on it, and nothing else.
inline constexpr QColor preprinted(0x00, 0x78, 0x1e);
inline constexpr QColor formPaper(0xf9, 0xfc, 0xf7);

// A kind of invoice has one hue: light behind its rows in lists, strong for stamps and the marks of charts.
// The marks differ in lightness too, which is all that a black-and-white printer keeps of them.
struct Kind {
    QColor row;
    QColor mark;
};

inline constexpr Kind positive = {field, {0x0c, 0x3a, 0x66}};
inline constexpr Kind voided = {{0xe8, 0xcd, 0xf4}, {0x9a, 0x3f, 0xb8}};
inline constexpr Kind negative = {{0xd4, 0xf5, 0xd0}, {0x6a, 0xbe, 0x50}};
// Lists set the positive invoices apart that nobody deducts.
inline constexpr QColor notDeducted(0xff, 0xe0, 0xe2);

}
