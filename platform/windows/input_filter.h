#pragma once

#include <QObject>

// The one input filter of the application. It hands the keys of a window's controls to the window's own rule,
// keeps the wheel from changing drop-down boxes and a double click on an entry of a list or menu from what lies
// beneath, and swallows what arrives while the program is busy.
class InputFilter : public QObject {
public:
    // Made on first use; it lives as long as the application.
    static InputFilter *instance();

    // Handles everything that has arrived by now, and drops the user's clicks and keys among it.
    void dropWaitingInput();

    // Record views handle their keys themselves and pass on what they don't use.
    static bool isInRecordView(const QObject *object);

protected:
    bool eventFilter(QObject *receiver, QEvent *event) override;

private:
    using QObject::QObject;
    bool handleKey(QWidget *control, int key, Qt::KeyboardModifiers modifiers, bool isRepeated);
    bool isMeantForClosedPopup(const QObject *receiver, const QEvent *event);

    bool m_dropsInput = false;
    bool m_pressedInPopup = false;
};
