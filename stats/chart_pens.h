#pragma once

#include "records/colors.h"

#include <QFont>
#include <QList>
#include <QRectF>
#include <QString>

#include <array>

class QPainter;

struct DrawnChartText {
    QString text;
    QRectF place;
};

enum class ChartText { Plain, Title, Small };

// What all parts of a chart are drawn with: the quiet colours, and texts whose size follows the chart's.
class ChartPens {
public:
    // The size is the chart's; a unit is a 96th of an inch, both in the device's pixels.
    ChartPens(QPainter &painter, const QSizeF &size, double unit);

    static QColor seriesColor(int series);

    // The height of a line of text, from which all distances are taken.
    double line(ChartText kind = ChartText::Plain) const { return font(kind).pixelSize() * 1.2; }
    // A line as thin as the device shows it crisply.
    double hair() const { return m_hair; }
    double width(const QString &text, ChartText kind = ChartText::Plain) const;
    void drawText(const QString &text, const QRectF &place, Qt::Alignment align, ChartText kind = ChartText::Plain,
                  const QColor &color = ink);
    // Reads upwards in the middle of the place.
    void drawUpright(const QString &text, const QRectF &place);

    QPainter &painter;
    QList<DrawnChartText> drawn;

    static constexpr QColor ink = colors::text;
    static constexpr QColor axis = colors::fieldEdge;
    static constexpr QColor wall = colors::notTyped;
    static constexpr QColor wallEdge = colors::gridLine;

private:
    const QFont &font(ChartText kind) const { return m_fonts[int(kind)]; }

    std::array<QFont, 3> m_fonts;
    double m_hair;
};
