#include "records/record_painter.h"

#include "windows/layout_units.h"

#include <QPainter>

#include <cmath>

static QStringList linesOf(const QString &text)
{
    return QString(text).remove(u'\r').split(u'\n');
}

// As the open editor of several lines does it: after any character.
static QStringList wrapped(const QStringList &lines, const QFontMetricsF &metrics, double width)
{
    QStringList result;
    for (const QString &line : lines) {
        qsizetype start = 0;
        double used = 0;
        for (qsizetype i = 0; i < line.size(); ++i) {
            const double advance = metrics.horizontalAdvance(line.at(i));
            if (i > start && used + advance > width + 0.5) {
                result.append(line.sliced(start, i - start));
                start = i;
                used = 0;
            }
            used += advance;
        }
        result.append(line.sliced(start));
    }
    return result;
}

// What is a little too long for its field is drawn narrower, because a shortened name misleads. Half a number would be
// another number: it is never cut.
static constexpr double narrowest = 0.7;

void RecordPainter::drawText(QPainter &painter, const Part &part, const QString &text, const QRectF &area) const
{
    const QFontMetricsF &metrics = part.metrics;
    const bool typedInLines = part.kind == Kind::Column && m_look.columns.at(part.index).edit == EditStyle::Lines;
    const bool wraps = part.kind == Kind::Text || (part.kind == Kind::Column && part.isText);
    QStringList lines = linesOf(text);
    if (typedInLines || (wraps && area.height() >= 2 * part.font.pixelSize()))
        lines = wrapped(lines, metrics, area.width());

    // Rounded as the toolkit's line edit does it, so that a text doesn't move when its cell is opened.
    const int fullPitch = qRound(metrics.height());
    const int height = int(area.height());
    int pitch = fullPitch;
    double top = area.top() + 2 + (height - 4 - pitch + 1) / 2;
    if (typedInLines) {
        top = area.top() + std::round(2 * units::scale());
    } else if (lines.size() > 1) {
        pitch = qBound(part.font.pixelSize(), height / int(lines.size()), fullPitch);
        top = area.top() + std::floor((height - pitch * double(lines.size())) / 2);
    }
    const double baseline = qRound(metrics.ascent()) - (fullPitch - pitch) / 2;

    painter.setFont(part.font);
    painter.setPen(part.look.color);
    for (QString line : std::as_const(lines)) {
        double width = metrics.horizontalAdvance(line);
        // A text that just doesn't fit may use the room at the cell's edge.
        const double edge = part.lists || part.kind == Kind::Text ? 0 : std::round(3 * units::scale()) - 1;
        const QRectF room = width > area.width() ? area.adjusted(-edge, 0, edge, 0) : area;
        double narrowing = 1;
        if (width > room.width() && part.kind != Kind::Text) {
            narrowing = part.isText ? qMax(narrowest, room.width() / width) : room.width() / width;
            line = part.isText ? metrics.elidedText(line, Qt::ElideRight, std::ceil(room.width() / narrowing)) : line;
            width = metrics.horizontalAdvance(line) * narrowing;
        }
        double left = room.left();
        if (part.align & Qt::AlignRight)
            left = qMax(room.left(), room.right() - std::round(width) - 2);
        else if (part.align & Qt::AlignHCenter)
            left = std::floor(room.left() + (room.width() - width) / 2);
        if (narrowing < 1) {
            painter.save();
            painter.translate(left, top + baseline);
            painter.scale(narrowing, 1);
            painter.drawText(QPointF(), line);
            painter.restore();
        } else {
            painter.drawText(QPointF(left, top + baseline), line);
        }
        top += pitch;
    }
}

// The pre-printed form leaves no room for rounding: characters stand on their grid, and a line whose middle lies
// in the field is printed whole.
void RecordPainter::drawPaperText(QPainter &painter, const Part &part, const QString &text, const QRectF &area) const
{
    const bool onGrid = fonts::isOnGrid(part.look);
    const double size = part.font.pixelSize();
    const double pitch = onGrid ? size : part.metrics.height();
    // 宋体 fills its square from 0.14 of the size below the baseline on.
    const double ascent = onGrid ? size * 0.86 : part.metrics.ascent();

    painter.setFont(part.font);
    painter.setPen(part.look.color);
    double top = area.top();
    for (const QString &line : linesOf(text)) {
        if (top > area.top() && top + pitch / 2 > area.bottom())
            return;
        const double width = part.metrics.horizontalAdvance(line);
        double left = area.left();
        if (part.align & Qt::AlignRight)
            left = area.right() - width;
        else if (part.align & Qt::AlignHCenter)
            left = area.left() + (area.width() - width) / 2;
        painter.drawText(QPointF(left, top + ascent), line);
        top += pitch;
    }
}
