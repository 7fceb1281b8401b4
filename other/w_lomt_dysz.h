#pragma once

#include "windows/window.h"

struct str_print;
class QSpinBox;

// The margins of every print, and the printer. A test page shows how an invoice will lie on its form.
class w_lomt_dysz : public Window {
public:
    w_lomt_dysz();

    void open() override;
    bool keyDown(int key) override;

private:
    QSpinBox *addMargin(const QString &caption, const QPoint &corner, const QString &tag);
    void showMargins();
    void apply();
    void applyDefaults();
    void printTest();
    void wf_lomtfpmx_write_data();

    QSpinBox *em_top, *em_bottom, *em_left, *em_right;
    QPushButton *cb_print;
    RecordView *dw_print;
};
