#pragma once

#include "common/sorted_list.h"
#include "windows/window.h"

// The system log of a range of days.
class w_xtgl_rzgl : public Window {
public:
    w_xtgl_rzgl();

    void open() override;

private:
    void query();
    void refuse(QLineEdit *date, const QString &text);

    QLineEdit *em_from;
    QLineEdit *em_to;
    SortedList *dw_show;
};
