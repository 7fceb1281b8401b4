#pragma once

#include <QFont>
#include <QIcon>

// How the whole program looks: its measures, font, colours and the toolkit's own texts.
namespace look {

// Once, after the application object and before the first window.
void set();

// The program's font in another designed size than 9 points.
QFont font(double points, bool bold = false);

// A coloured picture of the icon theme that comes with the installation's packages.
QIcon icon(const QString &name);

}
