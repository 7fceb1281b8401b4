#pragma once

#include "printing/print_job.h"
#include "stats/chart_content.h"
#include "stats/chart_style.h"

#include <QWidget>

#include <functional>

// Shows series of values by category. It takes no focus.
class Chart : public QWidget {
public:
    // The texts around the chart; categories and series come later, with showSeries().
    explicit Chart(const ChartContent &texts);

    void showSeries(const QStringList &categories, const QList<ChartSeries> &series);
    const ChartContent &content() const { return m_content; }
    // Nothing happens if there is no style of that name.
    void setStyle(const QString &name);
    // On a page of its own.
    PrintOutcome print() const;

    std::function<void()> doubleClicked;

protected:
    void paintEvent(QPaintEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;

private:
    ChartContent m_content;
    const ChartStyle *m_style;
};
