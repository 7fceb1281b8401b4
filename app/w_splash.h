#pragma once

#include "windows/window.h"

// The program's picture, from before the database is connected until the login is there.
class w_splash : public Window {
public:
    w_splash();
};
