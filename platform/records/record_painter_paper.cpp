#include "records/record_painter.h"

#include "values/gbk.h"

#include <QPainter>

#include <cmath>

namespace {

// A line of text as it is set on paper. 宋体 stands on a grid of half its size a GBK byte.
class PaperLine {
public:
    PaperLine(const RecordPainter::Part &part, const QString &text) : m_part(part), m_text(text) {}

    double width() const
    {
        return fonts::isOnGrid(m_part.look) ? cells(m_text) : m_part.metrics.horizontalAdvance(m_text);
    }

    void draw(QPainter &painter, const QPointF &start, double narrowing) const
    {
        if (narrowing == 1) {
            draw(painter, start);
            return;
        }
        painter.save();
        painter.translate(start);
        painter.scale(narrowing, 1);
        draw(painter, QPointF());
        painter.restore();
    }

private:
    double cells(QStringView text) const { return gbk::length(text) * m_part.font.pixelSize() / 2.0; }

    // The font has some signs of two bytes, as × and °, in half the width: such a one is set apart, amid its cell.
    void draw(QPainter &painter, QPointF start) const
    {
        qsizetype drawn = 0;
        for (qsizetype i = 0; i < m_text.size() && fonts::isOnGrid(m_part.look); ++i) {
            const QChar character = m_text.at(i);
            const double cell = cells({&character, 1});
            const double spare = cell - m_part.metrics.horizontalAdvance(character);
            if (std::abs(spare) < cell / 100 || character.isSurrogate())
                continue;
            const QString before = m_text.sliced(drawn, i - drawn);
            painter.drawText(start, before);
            start.rx() += cells(before);
            painter.drawText(start + QPointF(spare / 2, 0), character);
            start.rx() += cell;
            drawn = i + 1;
        }
        painter.drawText(start, m_text.sliced(drawn));
    }

    const RecordPainter::Part &m_part;
    const QString &m_text;
};

constexpr QColor rowRule(0xc8, 0xc8, 0xc8);
constexpr QColor headingRule(0x50, 0x50, 0x50);

}

// The rows of a list lie between light lines, below a darker one.
void RecordPainter::drawPaperBand(QPainter &painter, Band band, const QPointF &corner, const QColor &rowColor) const
{
    if (m_look.style != RecordStyle::Grid || height(band) == 0 || (band != Band::Header && band != Band::Detail))
        return;
    const QRectF whole(corner, QSizeF(m_width, height(band)));
    if (band == Band::Detail && rowColor.isValid() && rowColor != Qt::white)
        painter.fillRect(whole, rowColor);
    const double thickness = band == Band::Header ? m_pen * 0.75 : m_pen / 2;
    painter.fillRect(QRectF(whole.left(), whole.bottom() - thickness, whole.width(), thickness),
                     band == Band::Header ? headingRule : rowRule);
}

// The pre-printed form leaves no room for rounding: texts begin at their field's corner, and a line whose middle lies
// in the field is printed whole. A list's cells have neighbours instead, from which they keep away; what is too long is
// set narrower, because paper has no other way to show the rest.
QRectF RecordPainter::drawPaperText(QPainter &painter, const Part &part, const QString &text, QRectF area) const
{
    const bool onGrid = fonts::isOnGrid(part.look);
    const bool inList = m_look.style == RecordStyle::Grid;
    const double size = part.font.pixelSize();
    const double pitch = onGrid ? size : part.metrics.height();
    // 宋体 fills its square from 0.14 of the size below the baseline on.
    const double ascent = onGrid ? size * 0.86 : part.metrics.ascent();
    const bool narrows = inList && part.kind != Kind::Text;
    if (inList)
        area.adjust(size / 4, 0, part.align & Qt::AlignRight ? -size : -size / 4, 0);

    const QStringList lines = linesOf(text);
    painter.setFont(part.font);
    painter.setPen(part.look.color);
    double top = area.top() + (inList ? qMax(0.0, (area.height() - pitch * double(lines.size())) / 2) : 0);
    QRectF written;
    for (const QString &characters : lines) {
        const PaperLine line(part, characters);
        const double whole = line.width();
        const double width = narrows ? qMin(whole, area.width()) : whole;
        double left = area.left();
        if (part.align & Qt::AlignRight)
            left = area.right() - width;
        else if (part.align & Qt::AlignHCenter)
            left = area.left() + (area.width() - width) / 2;
        line.draw(painter, QPointF(left, top + ascent), width < whole ? width / whole : 1);
        written |= QRectF(left / m_dotsX, top / m_dotsY, width / m_dotsX, pitch / m_dotsY);
        top += pitch;
        if (top + pitch / 2 > area.bottom())
            break;
    }
    return written;
}
