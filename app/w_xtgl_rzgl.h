#pragma once

#include "windows/window.h"

class QDateEdit;

// The system log of a range of days.
class w_xtgl_rzgl : public Window {
public:
    w_xtgl_rzgl();

    void open() override;

private:
    void query();

    QDateEdit *em_from;
    QDateEdit *em_to;
    RecordView *dw_show;
};
