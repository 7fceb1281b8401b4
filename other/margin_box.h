#pragma once

#include "windows/selecting_edit.h"

#include <QSpinBox>

// A margin of at most five digits. Typing replaces it, and the last digit leads on to the next control.
class MarginBox : public QSpinBox {
public:
    MarginBox()
    {
        setLineEdit(new SelectingEdit(EntryRule::digits(5)));
        setRange(0, 99999);
        setAlignment(Qt::AlignRight);
        connect(lineEdit(), &QLineEdit::textEdited, this, [this](const QString &text) {
            if (text.size() == 5)
                focusNextPrevChild(true);
        });
    }
};
