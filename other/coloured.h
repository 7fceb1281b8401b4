#pragma once

#include <QWidget>

// Gives a label or a frame the colour of its text.
template <class Control> Control *coloured(const QColor &color, Control *control)
{
    QPalette palette = control->palette();
    palette.setColor(QPalette::WindowText, color);
    control->setPalette(palette);
    return control;
}
