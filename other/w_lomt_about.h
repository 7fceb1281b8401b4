#pragma once

#include "windows/window.h"

// What the program is called.
class w_lomt_about : public Window {
public:
    w_lomt_about();

    void open() override { cb_ok->setFocus(); }

private:
    QPushButton *cb_ok;
};
