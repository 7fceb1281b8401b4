/*
 * Declares a clock widget that shows the time it was last given and doesn't run by itself.
 */
#pragma once

#include <QTime>
#include <QWidget>

// A clock with three hands.
class ClockFace : public QWidget {
public:
    using QWidget::QWidget;

    void setTime(const QTime &time);
    void setParts(bool face, bool hands);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    void paintFace(QPainter &painter) const;
    void paintHands(QPainter &painter) const;

    // Shown until setTime() is called.
    QTime m_time{5, 45};
    bool m_showsFace = true;
    bool m_showsHands = true;
};
