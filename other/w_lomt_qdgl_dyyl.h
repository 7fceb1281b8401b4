#pragma once

#include "windows/window.h"

// The month's invoice list as it will be printed. It is opened over w_lomt_qdgl, whose invoices it shows, with the
// first and the last day of their period: 2026-07-012026-07-31.
class w_lomt_qdgl_dyyl : public Window {
public:
    w_lomt_qdgl_dyyl();

    void open() override;

private:
    RecordView *dw_show;
    QPushButton *cb_print;
    QPushButton *cb_back;

    void fillHead(const QDate &month);
    void nameRecipients();
    void print();
};
