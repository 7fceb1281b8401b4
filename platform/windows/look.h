#pragma once

#include <QColor>
#include <QFont>
#include <QIcon>

class QWidget;

// How the whole program looks: its measures, font, colours and the toolkit's own texts.
namespace look {

// Once, after the application object and before the first window.
void set();

// The program's font in another designed size than 9 points.
QFont font(double points, bool bold = false);
// The usual font, narrowed as far as these texts need to be read whole in an edit of so many pixels; to half at most.
QFont fontToFit(const QStringList &texts, int width);

// Of a label or a button; records/colors.h has the colours.
void setTextColor(QWidget *control, const QColor &color);

// One of the installation's pictures for menu items, buttons and pages; null if it lacks.
QIcon icon(const QString &name);

}
