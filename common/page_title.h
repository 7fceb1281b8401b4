#pragma once

class Window;

// For a window over the frame that is a page of its own: the status bar shows its title until it closes.
void showAsPage(Window *window);
