#pragma once

#include <QPoint>
#include <QRect>

// Windows and data objects are designed in layout units: 439 an inch across, 384 an inch down.
// On the screen they become pixels, times one scale factor for the whole program.
namespace units {

// The 9-point font's height in pixels, divided by 12. Set once, before the first window opens.
double scale();
void setScale(double scale);
// So many pixels at scale 1, in those of the screen.
int scaled(double pixels);

int toPixelsX(double units);
int toPixelsY(double units);
QRect toPixels(const QRect &units);
int fromPixelsX(int pixels);

}
