#pragma once

#include <QDate>
#include <QWidget>

#include <functional>

// The days of one month, in weeks from Sunday on, with one day marked.
class MonthGrid : public QWidget {
public:
    explicit MonthGrid(QWidget *parent);

    QDate day() const { return m_day; }
    void setDay(const QDate &day);

    // Whether a day can be marked by mouse and keys.
    void setChoosable(bool choosable);
    std::function<void(const QDate &day)> chosen;
    // A double click or Enter on a day.
    std::function<void()> confirmed;
    // Ctrl with an arrow or page key: 1 for the next month, -1 for the one before.
    std::function<void(int months)> monthStepped;

protected:
    void paintEvent(QPaintEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    QRectF cell(int column, int line) const;
    QRectF cellOf(const QDate &day) const;
    QDate dayAt(const QPointF &position) const;
    void paintDay(QPainter &painter, const QDate &day) const;
    void hover(const QDate &day);

    QDate m_day;
    QDate m_hovered;
    bool m_choosable = false;
};
