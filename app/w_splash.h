#pragma once

#include "windows/window.h"

// The program's picture, for a start that takes long; a quick one doesn't show it at all.
class w_splash : public Window {
public:
    w_splash();

    void open() override;
};
