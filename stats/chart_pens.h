#pragma once

#include "records/colors.h"

#include <QFont>
#include <QList>
#include <QRectF>
#include <QString>

class QPainter;

struct DrawnChartText {
    QString text;
    QRectF place;
};

// What all parts of a chart are drawn with: the quiet colours, and texts in one size that follows the chart's.
class ChartPens {
public:
    // The size is the chart's; a unit is a 96th of an inch, both in the device's pixels.
    ChartPens(QPainter &painter, const QSizeF &size, double unit);

    static QColor seriesColor(int series);

    // The height of a line of text, from which all distances are taken.
    double line() const { return m_line; }
    // A line as thin as the device shows it crisply.
    double hair() const { return m_hair; }
    double width(const QString &text, bool isTitle = false) const;
    void drawText(const QString &text, const QRectF &place, Qt::Alignment align, const QColor &color = ink,
                  bool isTitle = false);
    // Reads upwards in the middle of the place.
    void drawUpright(const QString &text, const QRectF &place);

    QPainter &painter;
    QList<DrawnChartText> drawn;

    static constexpr QColor ink = colors::text;
    static constexpr QColor axis = colors::fieldEdge;
    static constexpr QColor wall = colors::notTyped;
    static constexpr QColor wallEdge = colors::gridLine;

private:
    QFont m_font;
    QFont m_titleFont;
    double m_line;
    double m_hair;
};
