#pragma once

#include <QObject>
#include <QPointer>
#include <QRect>

#include <vector>

class QWidget;
class RecordView;

// The tips of one window. The window holds one as a member, and that is all it has to do:
//
//     uo_tooltip iuo_tooltip{this};
//
// Each control then shows its tag, and a record view the tag of the column under the pointer.
// The names below are for what differs from that. Tips show while gs_tooltip is "1".
class uo_tooltip : public QObject {
    Q_OBJECT

public:
    explicit uo_tooltip(QWidget *window);

    // Gives a control a tip of its own, over its whole area; returns the tool's number within the window, or -1.
    int of_addtool(QWidget *object, const QString &tiptext);
    void of_settiptext(QWidget *object, int uid, const QString &tiptext);
    // Restricts the tip to a part of the control, in its pixels.
    void of_updatetiprect(QWidget *object, int uid, int left, int top, int right, int bottom);
    // The pointer rests at a position of the control: shows the tip that belongs there.
    void of_relaymsg(QWidget *object, const QPoint &position);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    struct Tool {
        QPointer<QWidget> control;
        QString text;
        QRect area;
    };

    int toolOf(QWidget *control) const;
    Tool *tool(QWidget *control, int uid);
    void followColumn(RecordView *view, int uid, const QPoint &position);

    QWidget *m_window;
    std::vector<Tool> m_tools; // number 1 comes first
};
