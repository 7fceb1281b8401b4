#include "stats/chart.h"

#include "records/layout_units.h"
#include "records/printer.h"
#include "records/record_colors.h"
#include "stats/chart_painter.h"

#include <QMouseEvent>
#include <QPainter>

Chart::Chart(const ChartContent &texts) : m_content(texts), m_style(chartStyle("LineGraph")) {}

void Chart::showSeries(const QStringList &categories, const QList<ChartSeries> &series)
{
    m_content.categories = categories;
    m_content.series = series;
    update();
}

void Chart::setStyle(const QString &name)
{
    if (const ChartStyle *style = chartStyle(name))
        m_style = style;
    update();
}

bool Chart::print() const
{
    return printPages({m_content.title}, 1, [this](QPainter &painter, int) {
        const double inch = painter.device()->logicalDpiX();
        const double unit = inch / 96;
        const QRectF place(0.5 * inch, inch, width() / units::scale() * unit, height() / units::scale() * unit);
        drawChart(painter, place, unit, m_content, *m_style);
    });
}

void Chart::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    drawChart(painter, rect(), units::scale(), m_content, *m_style);
    painter.setPen(colors::frame);
    painter.drawRect(rect().adjusted(0, 0, -1, -1));
}

void Chart::mouseDoubleClickEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton && doubleClicked)
        doubleClicked();
}
