#pragma once

#include <QFocusEvent>
#include <QLineEdit>

// Selects its whole text when the focus arrives, by key, by click and after a message box,
// but not when the user comes back from another program.
class SelectingEdit : public QLineEdit {
protected:
    void focusInEvent(QFocusEvent *event) override
    {
        QLineEdit::focusInEvent(event);
        m_isClickedInto = event->reason() == Qt::MouseFocusReason;
        if (!m_isInterrupted)
            selectAll();
        m_isInterrupted = false;
    }
    void focusOutEvent(QFocusEvent *event) override
    {
        m_isInterrupted = event->reason() == Qt::ActiveWindowFocusReason || event->reason() == Qt::PopupFocusReason;
        QLineEdit::focusOutEvent(event);
    }
    void mouseReleaseEvent(QMouseEvent *event) override
    {
        QLineEdit::mouseReleaseEvent(event);
        if (m_isClickedInto && !hasSelectedText())
            selectAll();
        m_isClickedInto = false;
    }

private:
    bool m_isClickedInto = false;
    bool m_isInterrupted = false;
};
