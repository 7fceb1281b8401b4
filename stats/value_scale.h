#pragma once

#include <QList>
#include <QString>

// The reach of a value axis, which always includes 0, and the round numbers marked on it.
struct ValueScale {
    double low = 0;
    double high = 1;
    double step = 1;

    // Has room for all values in at most so many steps; they are whole numbers if all values are.
    static ValueScale around(const QList<double> &values, int mostSteps);

    QList<double> marks() const;
    QString text(double mark) const;
};
