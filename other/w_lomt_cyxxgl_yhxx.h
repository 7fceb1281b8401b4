#pragma once

#include "windows/window.h"

// Asks for the password with which it was opened; answers "1" if the user knows it, else "0".
class w_lomt_cyxxgl_yhxx : public Window {
public:
    w_lomt_cyxxgl_yhxx();

    void open() override;

private:
    void affirm();

    QLabel *st_hide;
    QLineEdit *sle_password;
    int ii_count = 0; // wrong entries
};
