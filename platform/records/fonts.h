#pragma once

#include "records/record_layout.h"

#include <QFont>

// The one table that maps the designed font names to installed fonts.
namespace fonts {

enum class Medium { Screen, Paper };

// Pixels are those of the device that is drawn on.
QFont font(const FontLook &look, Medium medium, int pixels);

// 宋体 and 楷体 stand on a grid: a Chinese character is as wide as high, a Latin one half as wide.
bool isOnGrid(const FontLook &look);

}
