/*
 * Shows a window's title through two globals while it is open, and resets both when the window
 * signals gone.
 */
#include "common/page_title.h"

#include "base/globals.h"
#include "windows/window.h"

void showAsPage(Window *window)
{
    gb_response = true;
    gs_windowname = window->windowTitle();
    QObject::connect(window, &Window::gone, [] {
        gb_response = false;
        gs_windowname.clear();
    });
}
