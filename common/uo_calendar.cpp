/*
 * Keeps a month grid, a clock and their texts in step. A date set by the window enters through
 * init_date(), which draws the month and writes the text. A day picked in the grid or reached by
 * the month buttons goes through choose(), which records it as the user's choice and then takes
 * the same path. Confirming a day in the grid clicks pb_ddlb, whose effect is left to the holder
 * of the calendar.
 */
#include "common/uo_calendar.h"

#include "common/clock_face.h"
#include "common/month_grid.h"
#include "records/layout_units.h"

#include <QLabel>
#include <QPushButton>

namespace {

// Returns the part itself, so that it can be created and placed within the constructor's
// initializer list.
template <class Part> Part *placed(Part *part, const QRect &place)
{
    part->setGeometry(units::toPixels(place));
    return part;
}

QPushButton *arrowButton(const QString &arrow, const QRect &place, uo_calendar *calendar)
{
    auto *button = placed(new QPushButton(calendar), place);
    button->setText(arrow);
    QFont font = button->font();
    // Two thirds of the button's height in pixels, so the button must already have its place.
    font.setPixelSize(button->height() * 2 / 3);
    button->setFont(font);
    button->setFlat(true);
    return button;
}

QLabel *textField(const QRect &place, uo_calendar *calendar)
{
    auto *label = placed(new QLabel(calendar), place);
    label->setAlignment(Qt::AlignCenter);
    QFont font = label->font();
    font.setBold(true);
    label->setFont(font);
    return label;
}

}

uo_calendar::uo_calendar(QWidget *parent)
    : QWidget(parent), dw_cal(placed(new MonthGrid(this), {40, 40, 1180, 1090})),
      pb_prev(arrowButton("‹", {60, 50, 150, 116}, this)),
      pb_next(arrowButton("›", {1050, 50, 150, 116}, this)),
      pb_ddlb(arrowButton("▾", {980, 1160, 130, 100}, this)),
      st_date(textField({260, 1160, 700, 100}, this)), st_time(textField({1520, 1160, 420, 100}, this)),
      m_clock(placed(new ClockFace(this), {1290, 140, 900, 800}))
{
    setFocusProxy(dw_cal);
    connect(pb_prev, &QPushButton::clicked, this, [this] { stepMonth(-1); });
    connect(pb_next, &QPushButton::clicked, this, [this] { stepMonth(1); });
    dw_cal->monthStepped = [this](int months) { stepMonth(months); };
    dw_cal->chosen = [this](const QDate &day) { choose(day); };
    dw_cal->confirmed = [this] { pb_ddlb->click(); };
}

void uo_calendar::init_date(const QDate &ad_start_date)
{
    // Set before draw_month(), which fits ii_day into the month and marks it.
    ii_day = ad_start_date.day();
    draw_month(ad_start_date.year(), ad_start_date.month());
    set_date(ad_start_date);
}

void uo_calendar::draw_month(int year, int month)
{
    ii_year = year;
    ii_month = month;
    // 31 becomes 30 in April. The shorter day is kept, so a later move to May marks the 30th.
    ii_day = qMin(ii_day, QDate(year, month, 1).daysInMonth());
    dw_cal->setDay(QDate(ii_year, ii_month, ii_day));
}

void uo_calendar::set_date(const QDate &ad_date)
{
    // An invalid date leaves the former text standing.
    if (ad_date.isValid())
        st_date->setText(ad_date.toString("yyyy年MM月dd日"));
}

void uo_calendar::set_time(const QTime &at_time)
{
    st_time->setText(at_time.toString("HH:mm:ss"));
    m_clock->setTime(at_time);
}

void uo_calendar::init_state(bool grid, bool buttons, bool clock, bool hands)
{
    dw_cal->setVisible(grid);
    for (QPushButton *button : {pb_ddlb, pb_prev, pb_next})
        button->setVisible(buttons);
    st_time->setVisible(clock);
    m_clock->setParts(clock, hands);
    // Grid and clock may both be visible, but while the clock is, days can't be chosen.
    dw_cal->setChoosable(!clock);
}

int uo_calendar::get_month_number(const QString &as_month)
{
    static const QStringList months = QString("Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec").split(u' ');
    // indexOf() gives -1 for an unknown text, which becomes 0; the comparison is case-sensitive.
    return int(months.indexOf(as_month)) + 1;
}

void uo_calendar::choose(const QDate &day)
{
    // Recorded here alone, so dates that the window sets through init_date() leave it untouched.
    id_date_selected = day;
    init_date(day);
}

// A day that the other month lacks becomes its first.
void uo_calendar::stepMonth(int months)
{
    // No date has been shown yet, and month 0 would make an invalid date.
    if (ii_month == 0)
        return;
    // Counting from the first is valid in every month and crosses years: December 2023 plus 1
    // gives January 2024.
    const QDate first = QDate(ii_year, ii_month, 1).addMonths(months);
    // From 31 January one month on, 31 February is invalid, so 1 February is chosen; draw_month()
    // would take the last day instead.
    const QDate same(first.year(), first.month(), ii_day);
    choose(same.isValid() ? same : first);
}
