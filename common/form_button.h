#pragma once

#include "base/invoice_colors.h"
#include "windows/look.h"

#include <QAbstractButton>

// The recipient buttons lie on the form and look like a part of it.
inline void blendIntoForm(QAbstractButton *button)
{
    look::setTextColor(button, colors::preprinted);
    // A click leaves the caret where the clerk is typing.
    button->setFocusPolicy(Qt::NoFocus);
}
