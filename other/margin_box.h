#pragma once

#include <QLineEdit>
#include <QSpinBox>
#include <QTimer>

// A margin of at most five digits. Typing replaces it, and the last digit leads on to the next control.
class MarginBox : public QSpinBox {
public:
    MarginBox()
    {
        setRange(0, 99999);
        setAlignment(Qt::AlignRight);
        connect(lineEdit(), &QLineEdit::textEdited, this, [this](const QString &text) {
            if (text.size() == 5)
                focusNextPrevChild(true);
        });
    }

protected:
    void focusInEvent(QFocusEvent *event) override
    {
        QSpinBox::focusInEvent(event);
        // A click still places the caret after this.
        QTimer::singleShot(0, this, &QSpinBox::selectAll);
    }
};
