#include "records/record_painter.h"

#include "records/layout_units.h"
#include "records/marks.h"

#include <QPainter>

#include <algorithm>
#include <cmath>

QStringList RecordPainter::linesOf(const QString &text)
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

struct FittedLine {
    QString text;
    double width;
    double narrowing = 1;
};

static FittedLine fitted(const RecordPainter::Part &part, const QString &line, double room)
{
    const double width = part.metrics.horizontalAdvance(line);
    if (width <= room || part.kind == RecordPainter::Kind::Text)
        return {line, width};
    if (!part.isText)
        return {line, room, room / width};
    const double narrowing = qMax(narrowest, room / width);
    const QString shortened = part.metrics.elidedText(line, Qt::ElideRight, std::ceil(room / narrowing));
    return {shortened, part.metrics.horizontalAdvance(shortened) * narrowing, narrowing};
}

// A text that just doesn't fit may use the room at the cell's edge.
static QRectF roomFor(const RecordPainter::Part &part, const QString &line, const QRectF &area)
{
    const double edge = part.lists || part.kind == RecordPainter::Kind::Text ? 0 : marks::textInset() / 2;
    return part.metrics.horizontalAdvance(line) > area.width() ? area.adjusted(-edge, 0, edge, 0) : area;
}

// Set close, they still stay inside their field. The program's own texts have the room that they need.
static qsizetype mostLines(const RecordPainter::Part &part, const QRectF &area)
{
    return part.kind == RecordPainter::Kind::Text ? INT_MAX : qMax(1, int(area.height()) / part.font.pixelSize());
}

static void drawLine(QPainter &painter, const FittedLine &line, const QPointF &start)
{
    if (line.narrowing == 1) {
        painter.drawText(start, line.text);
        return;
    }
    painter.save();
    painter.translate(start);
    painter.scale(line.narrowing, 1);
    painter.drawText(QPointF(), line.text);
    painter.restore();
}

bool RecordPainter::isTypedInLines(const Part &part) const
{
    return part.kind == Kind::Column && m_look.columns.at(part.index).edit == EditStyle::Lines;
}

// A row of a grid has one line, however its height is rounded.
QStringList RecordPainter::shownLines(const Part &part, const QString &text, const QRectF &area) const
{
    const bool wraps = part.kind == Kind::Text || (part.kind == Kind::Column && part.isText && !part.joined);
    if (isTypedInLines(part) || (wraps && area.height() >= 2 * part.font.pixelSize()))
        return wrapped(linesOf(text), part.metrics, area.width());
    return linesOf(text);
}

bool RecordPainter::isCut(const Part &part, int row, bool enabled) const
{
    const QRectF area = textArea(part, enabled);
    const QStringList lines = shownLines(part, text(part, row), area);
    return lines.size() > mostLines(part, area) || std::ranges::any_of(lines, [&](const QString &line) {
               return fitted(part, line, roomFor(part, line, area).width()).text != line;
           });
}

void RecordPainter::drawText(QPainter &painter, const Part &part, const QString &text, const QRectF &area) const
{
    const QFontMetricsF &metrics = part.metrics;
    QStringList lines = shownLines(part, text, area);
    if (lines.size() > mostLines(part, area)) {
        lines.resize(mostLines(part, area));
        lines.last() += u'…';
    }

    // Rounded as the toolkit's line edit does it, so that a text doesn't move when its cell is opened.
    const int fullPitch = qRound(metrics.height());
    const int height = int(area.height());
    int pitch = fullPitch;
    double top = area.top() + 2 + (height - 4 - pitch + 1) / 2;
    if (isTypedInLines(part) && lines.size() * fullPitch <= height) {
        top = area.top() + std::round(2 * units::scale());
    } else if (lines.size() > 1) {
        pitch = qBound(part.font.pixelSize(), height / int(lines.size()), fullPitch);
        top = area.top() + std::floor((height - pitch * double(lines.size())) / 2);
    }
    const double baseline = qRound(metrics.ascent()) - (fullPitch - pitch) / 2;

    painter.setFont(part.font);
    painter.setPen(part.look.color);
    for (const QString &whole : std::as_const(lines)) {
        const QRectF room = roomFor(part, whole, area);
        const FittedLine line = fitted(part, whole, room.width());
        double left = room.left();
        if (part.align & Qt::AlignRight)
            left = qMax(room.left(), room.right() - std::round(line.width) - 2);
        else if (part.align & Qt::AlignHCenter)
            left = std::floor(room.left() + (room.width() - line.width) / 2);
        drawLine(painter, line, QPointF(left, top + baseline));
        top += pitch;
    }
}
