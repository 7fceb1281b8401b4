/*
 * Draws a text as a column of single characters in the middle of the widget, with one count of
 * lines behind both its least size and its painting.
 */
#include "windows/upright_label.h"

#include <QPainter>

#include "records/colors.h"

static double linesOf(QChar character)
{
    return character == u' ' ? 0.5 : 1;
}

double UprightLabel::lines() const
{
    double lines = 0;
    for (const QChar character : m_text)
        lines += linesOf(character);
    return lines;
}

QSize UprightLabel::minimumSizeHint() const
{
    return {fontInfo().pixelSize(), int(lines() * fontInfo().pixelSize())};
}

void UprightLabel::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setPen(colors::caption);
    // Lines stand 1.25 font sizes apart, or closer where height is short: at 16 pixels that is 20,
    // but 4 lines in 60 pixels get 15.
    const double pitch = qMin(painter.fontInfo().pixelSize() * 1.25, height() / lines());
    double y = (height() - lines() * pitch) / 2;
    for (const QChar character : m_text) {
        const double line = linesOf(character) * pitch;
        painter.drawText(QRectF(0, y, width(), line), Qt::AlignCenter | Qt::TextDontClip, character);
        y += line;
    }
}
