#pragma once

#include "common/uo_calendar.h"
#include "windows/window.h"

#include <QDate>

// Date and time: a calendar beside the running clock. While a day is being chosen, a word on how to do that
// takes the clock's place.
class w_xtgl_rqsj : public Window {
public:
    w_xtgl_rqsj();
    void open() override;
    bool keyDown(int key) override;

private:
    void showClock(bool clock);
    void tick();

    uo_calendar *uo_1;
    QLabel *uo_modification;
    QPushButton *pb_ddlb;
    QDate m_today;
    bool m_showsClock = true;
};
