#pragma once

#include <QStringList>

struct ChartSeries {
    QString name;
    QList<double> values; // one for each category
};

struct ChartContent {
    QString title;
    QString categoryAxis;
    QString valueAxis;
    QStringList categories;
    QList<ChartSeries> series;
};
