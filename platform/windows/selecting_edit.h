#pragma once

#include "records/ruled_edit.h"

// The edit of a window, a drop-down box or a spin box. It selects its whole text when the focus arrives from another
// control, but not when the focus has only been away: in a box, on the title bar, in another window. The first click
// leaves selected what the program has selected, so that typing replaces it; the second sets the caret. In a date each
// does, but for the one that brings the focus.
class SelectingEdit : public RuledEdit<LineControl> {
public:
    explicit SelectingEdit(const EntryRule &rule) { setRule(rule); }

protected:
    void focusInEvent(QFocusEvent *event) override;
    void focusOutEvent(QFocusEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;

private:
    bool isAllSelected() const;

    bool m_isClickedInto = false;
    bool m_isSelectedByUser = false;
    bool m_isInterrupted = false;
    // As the focus left it. Whenever a box closes, the toolkit takes the selection from the windows behind.
    QString m_textLeft;
    int m_leftFrom = 0;
    int m_leftTo = 0;
};
