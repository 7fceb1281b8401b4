#pragma once

#include <QObject>

class QPoint;
class QWidget;

// The tips of all windows. One object serves the whole run, so a window needs no code for them: where the pointer
// rests, a control shows its tag, and a record view the tag of the column in the cell there, if it has one.
// Nothing shows unless gs_tooltip is "1".
class uo_tooltip : public QObject {
public:
    explicit uo_tooltip(QObject *parent);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    bool showTip(QWidget *control, const QPoint &position);
};
