#pragma once

#include "windows/look.h"

#include <QWidget>

// Gives a label or a frame the colour of its text.
template <class Control> Control *coloured(const QColor &color, Control *control)
{
    look::setTextColor(control, color);
    return control;
}
