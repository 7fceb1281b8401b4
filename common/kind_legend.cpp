/*
 * Paints a label whose entries each stand on a panel in the colour they name. The panels are
 * placed by measuring the label's own text, so the same code serves texts with different entries
 * and spacing.
 */
#include "common/kind_legend.h"

#include "base/invoice_colors.h"
#include "records/layout_units.h"
#include "records/marks.h"

#include <QPainter>

void KindLegend::paintEvent(QPaintEvent *)
{
    static const std::pair<const char16_t *, QColor> grounds[] = {{u"白底", colors::positive.row},
                                                                  {u"粉底", colors::notDeducted},
                                                                  {u"紫底", colors::voided.row},
                                                                  {u"绿底", colors::negative.row}};
    QPainter painter(this);
    const QFontMetrics metrics = fontMetrics();
    const int margin = marks::textInset();
    const int height = units::scaled(19);
    for (const auto &[name, ground] : grounds) {
        // A kind that the text doesn't mention gets no panel.
        const qsizetype start = text().indexOf(QStringView(name));
        if (start < 0)
            continue;
        // An entry runs up to the next blank, so it must not contain one itself.
        const QString entry = text().sliced(start).section(u' ', 0, 0);
        const QRect place(metrics.horizontalAdvance(text().first(start)) - margin, (this->height() - height) / 2,
                          metrics.horizontalAdvance(entry) + 2 * margin, height);
        marks::drawPanel(painter, place, ground, colors::mixed(ground, colors::text, 0.15));
    }
    // The text comes last, over the panels, and in one piece from the left edge, as the measuring
    // assumed.
    painter.setPen(colors::text);
    painter.drawText(rect(), Qt::AlignVCenter, text());
}
