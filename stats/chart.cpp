#include "stats/chart.h"

#include "records/colors.h"
#include "records/layout_units.h"
#include "stats/chart_painter.h"

#include <QMouseEvent>
#include <QPainter>

Chart::Chart(const ChartContent &texts) : m_content(texts), m_style(chartStyle("LineGraph!")) {}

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

// As large as on the screen, if the paper has room for that. If not, the plot shrinks, not the texts with it.
PrintOutcome Chart::print() const
{
    const auto layOut = [this](const QSizeF &paper, const QMarginsF &edges) -> Pages {
        const QSizeF inches = QSizeF(size()) / units::scale() / 96;
        const QMarginsF margins = QMarginsF(0.5, 1, 0.5, 0.5) | edges / 25.4;
        const QSizeF room = (paper / 25.4).shrunkBy(margins);
        return {1, [=, this](QPainter &painter, int) {
                    const double inch = painter.device()->logicalDpiX();
                    const QRectF place(QPointF(margins.left(), margins.top()) * inch, inches.boundedTo(room) * inch);
                    drawChart(painter, place, inch / 96, m_content, *m_style);
                }};
    };
    return printPages({m_content.title, {}, layOut});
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
