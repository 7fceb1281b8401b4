/*
 * Asks for a period and a kind of invoice itself, without the criteria form of the other
 * statistics windows.
 */
#pragma once

#include "common/sorted_list.h"
#include "windows/window.h"

// The invoices of each day, added up.
class w_lomt_tjfpkjrq : public Window {
public:
    w_lomt_tjfpkjrq();

    void open() override;

private:
    void runStatistics();
    QString chosenKind() const;

    QLineEdit *em_qsrq;
    QLineEdit *em_zzrq;
    QRadioButton *rb_fpbz1;
    QRadioButton *rb_fpbz2;
    QRadioButton *rb_fpbz3;
    SortedList *dw_show;
    QPushButton *cb_print;
};
