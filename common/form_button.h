#pragma once

#include <QAbstractButton>

// The recipient buttons lie on the form and look like a part of it.
inline void drawOnForm(QAbstractButton *button)
{
    QPalette palette = button->palette();
    palette.setColor(QPalette::WindowText, QColor(0, 128, 0));
    button->setPalette(palette);
    // A click leaves the caret where the clerk is typing.
    button->setFocusPolicy(Qt::NoFocus);
}
