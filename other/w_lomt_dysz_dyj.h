#pragma once

#include "windows/window.h"

class QComboBox;

// Chooses the printer for all that is printed.
class w_lomt_dysz_dyj : public Window {
public:
    w_lomt_dysz_dyj();

    void open() override;

private:
    void take();

    QComboBox *ddlb_printer;
};
