#include "app/w_xtgl_rqsj.h"

#include "common/month_grid.h"
#include "windows/window_book.h"

#include <QDateTime>
#include <QTimer>

PROGRAM_WINDOW(w_xtgl_rqsj, WindowKind::Sheet)

w_xtgl_rqsj::w_xtgl_rqsj()
    : Window("日期和时间", uo_calendar::designedWidth, uo_calendar::designedHeight + 240)
{
    uo_1 = add(new uo_calendar, {0, 0, uo_calendar::designedWidth, uo_calendar::designedHeight});
    uo_modification = addLabel("单击选择日期\n双击或按回车键返回", {1290, 140, 900, 800});
    uo_modification->setAlignment(Qt::AlignCenter);
    pb_ddlb = addButton({}, {1520, uo_calendar::designedHeight, 420, 100});
    setTabSequence({uo_1->pb_prev, uo_1->pb_next, uo_1->dw_cal, uo_1->pb_ddlb, pb_ddlb});

    connect(uo_1->pb_ddlb, &QPushButton::clicked, pb_ddlb, &QPushButton::click);
    connect(pb_ddlb, &QPushButton::clicked, this, [this] { showClock(!m_showsClock); });

    auto *timer = new QTimer(this);
    timer->setTimerType(Qt::PreciseTimer);
    connect(timer, &QTimer::timeout, this, [this] { tick(); });
    timer->start(1000);
}

void w_xtgl_rqsj::open()
{
    uo_1->init_time(QTime::currentTime());
    showClock(true);
}

// The clock belongs to today, so nothing leads to another date beside it.
void w_xtgl_rqsj::showClock(bool clock)
{
    m_showsClock = clock;
    m_today = QDate::currentDate();
    uo_1->init_date(m_today);
    uo_1->init_state(true, !clock, clock, clock);
    uo_modification->setVisible(!clock);
    pb_ddlb->setText(clock ? "选择日期" : "显示时间");
    (clock ? static_cast<QWidget *>(pb_ddlb) : uo_1->dw_cal)->setFocus();
}

void w_xtgl_rqsj::tick()
{
    const QDateTime now = QDateTime::currentDateTime();
    uo_1->set_time(now.time());
    if (now.date() == m_today)
        return;
    m_today = now.date();
    uo_1->init_date(m_today);
}

// While a day is being chosen, the arrow keys and Enter are the calendar's.
bool w_xtgl_rqsj::keyDown(int key)
{
    return (m_showsClock || !uo_1->dw_cal->hasFocus()) && Window::keyDown(key);
}
