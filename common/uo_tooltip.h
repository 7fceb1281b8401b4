#pragma once

#include <QObject>
#include <QPoint>
#include <QPointer>

class QFont;
class QWidget;

// The tips of all windows. One object serves the whole run, so a window needs no code for them: where the pointer
// rests, a control shows its tag, and a record view the tag of the column in the cell there, if it has one.
// Nothing shows unless gs_tooltip is "1".
class uo_tooltip : public QObject {
public:
    explicit uo_tooltip(QObject *parent);

    void of_setfont(const QFont &font);
    // A tracked control shows its tag at once and wherever the pointer is: at the position, in the screen's pixels.
    void of_settrack(QWidget *object, bool status);
    void of_settipposition(int x, int y);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    bool showTip(QWidget *control, const QPoint &position);

    QPointer<QWidget> m_tracked;
    QPoint m_position;
};
