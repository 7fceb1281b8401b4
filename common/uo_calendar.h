#pragma once

#include <QDate>
#include <QWidget>

class ClockFace;
class MonthGrid;
class QLabel;
class QPushButton;
class QTime;

// A month calendar beside a clock, each with its text below. Days can be chosen while the clock is hidden;
// a double click or Enter on a day then clicks pb_ddlb, by which the holding window takes over.
class uo_calendar : public QWidget {
public:
    // Its size in layout units.
    static constexpr int designedWidth = 2240;
    static constexpr int designedHeight = 1300;

    explicit uo_calendar(QWidget *parent = nullptr);

    // Shows the date's month with the day marked. Before the first date the month buttons do nothing.
    void init_date(const QDate &ad_start_date);
    void init_time(const QTime &at_start_time) { set_time(at_start_time); }
    void set_time(const QTime &at_time);
    // Shows another month and keeps the marked day, or takes the month's last if it is shorter.
    void draw_month(int year, int month);
    // Only writes the date below the month.
    void set_date(const QDate &ad_date);
    void init_state(bool grid, bool buttons, bool clock, bool hands);
    // 1 to 12 for "Jan" to "Dec", else 0.
    static int get_month_number(const QString &as_month);

    MonthGrid *dw_cal;
    QPushButton *pb_prev;
    QPushButton *pb_next;
    QPushButton *pb_ddlb;
    QLabel *st_date;
    QLabel *st_time;

    // What the user chose last; never what the window set.
    QDate id_date_selected;
    // The marked day.
    int ii_day = 0;
    int ii_month = 0;
    int ii_year = 0;

private:
    void choose(const QDate &day);
    void stepMonth(int months);

    ClockFace *m_clock;
};
