/*
 * Turns a record layout into placed parts and draws them band by band, on the screen or on paper.
 * setScreen or setPaper has to come first: it sets the measures and has arrange rebuild the part
 * lists, which are empty until then. For a grid on the screen, joinGridCells then widens the cells
 * until they touch. draw walks through the parts of one band and looks up their contents in layout
 * and store by index, so contents are read afresh at each draw, while places stay as arranged.
 */
#include "records/record_painter.h"

#include "records/layout_units.h"
#include "records/colors.h"
#include "records/marks.h"
#include "records/value_format.h"
#include "settings/installation.h"

#include <QPainter>
#include <QPixmapCache>

#include <algorithm>
#include <cmath>

// 4.571 units are a dot at 96 an inch across, 4 down.
static constexpr double unitsPerInchX = 96 * 32 / 7.0;
static constexpr double unitsPerInchY = 96 * 4;

RecordPainter::RecordPainter(const RecordLayout &look, const RecordStore &store) : m_look(look), m_store(store) {}

void RecordPainter::setScreen()
{
    m_onPaper = false;
    m_dotsPerPoint = units::scale() * 96 / 72;
    m_pen = 1;
    arrange();
}

void RecordPainter::setPaper(double dotsPerInch)
{
    m_onPaper = true;
    // At 600 dots an inch a unit becomes 600 / 438.86 = 1.37 dots across and 600 / 384 = 1.56
    // down; a point is 8.33 dots, so a font of 9 points gets 75 pixels. arrange works with these
    // measures and therefore comes last.
    m_dotsX = dotsPerInch / unitsPerInchX;
    m_dotsY = dotsPerInch / unitsPerInchY;
    m_dotsPerPoint = dotsPerInch / 72;
    m_pen = dotsPerInch / 96;
    arrange();
}

QRectF RecordPainter::toDots(const QRect &place) const
{
    if (!m_onPaper)
        return units::toPixels(place);
    return QRectF(place.x() * m_dotsX, place.y() * m_dotsY, place.width() * m_dotsX, place.height() * m_dotsY);
}

void RecordPainter::setFont(Part &part) const
{
    part.font = fonts::font(part.look, m_onPaper ? fonts::Medium::Paper : fonts::Medium::Screen,
                            qRound(part.look.points * m_dotsPerPoint));
    part.metrics = QFontMetricsF(part.font);
}

void RecordPainter::add(Band band, Part part, bool visible)
{
    // isNull needs width and height to be zero, as for a column without a place. isEmpty would
    // also drop level and upright lines, which have one side of zero.
    if (!visible || part.place.isNull())
        return;
    part.area = part.cell = toDots(part.place);
    // Only the area is centred in the row, the cell stays where the layout puts it: in a band 80
    // dots high an area of 60 starts at 10.
    if (m_onPaper && m_look.style == RecordStyle::Grid && band == Band::Detail && part.kind != Kind::Line)
        part.area.moveTop((height(band) - part.area.height()) / 2);
    // A needle printer would break grey characters up into dots.
    if (!part.look.color.isValid() || (m_onPaper && part.look.color == colors::caption))
        part.look.color = m_onPaper ? QColor(Qt::black) : colors::text;
    setFont(part);
    m_parts[int(band)].append(part);
    m_width = qMax(m_width, part.area.right());
    m_unitsWidth = qMax(m_unitsWidth, double(part.place.x() + part.place.width()));
}

void RecordPainter::arrange()
{
    m_width = m_unitsWidth = 0;
    for (QList<Part> &parts : m_parts)
        parts.clear();
    // The heights have to be known before the first part is added, because add centres cells by
    // them.
    const int heights[] = {m_look.headerHeight, m_look.detailHeight, m_look.summaryHeight};
    for (int band = 0; band < 3; ++band)
        m_heights[band] = toDots(QRect(0, 0, 0, heights[band])).height();

    const QFontMetricsF none{QFont()};
    // Parts are drawn in the order in which they are added, so within a band columns lie over
    // computed cells, then come lines, pictures and, lowest, texts.
    for (int i = 0; i < m_look.texts.size(); ++i) {
        const TextLayout &text = m_look.texts.at(i);
        add(text.band, {Kind::Text, i, text.name, text.place, {}, {}, text.font, {}, none, text.align, text.border},
            text.visible);
    }
    for (int i = 0; i < m_look.pictures.size(); ++i) {
        const PictureLayout &picture = m_look.pictures.at(i);
        add(picture.band, {Kind::Picture, i, picture.name, picture.place, {}, {}, {}, {}, none, {}, Border::None},
            picture.visible);
    }
    for (int i = 0; i < m_look.lines.size(); ++i) {
        const LineLayout &line = m_look.lines.at(i);
        const QRect place(line.from, QSize(line.to.x() - line.from.x(), line.to.y() - line.from.y()));
        add(line.band, {Kind::Line, i, line.name, place, {}, {}, {}, {}, none, {}, Border::None}, line.visible);
    }
    for (int i = 0; i < m_look.computed.size(); ++i) {
        const ComputedLayout &cell = m_look.computed.at(i);
        add(cell.band, {Kind::Computed, i, cell.name, cell.place, {}, {}, cell.font, {}, none, cell.align,
                        cell.border}, cell.visible);
    }
    for (int i = 0; i < m_look.columns.size(); ++i) {
        const ColumnLayout &column = m_look.columns.at(i);
        const bool typed = column.tabOrder > 0;
        const bool lists = typed && (column.edit == EditStyle::List || column.edit == EditStyle::Choice);
        add(column.band, {Kind::Column, i, column.name, column.place, {}, {}, column.font, {}, none, column.align,
                          column.border, false, typed, lists, column.type == ValueType::Text}, column.visible);
    }
    if (m_look.style == RecordStyle::Grid && !m_onPaper)
        joinGridCells();
}

// On the screen the cells of a grid and their headings touch each other, so that there is no gap to click into.
void RecordPainter::joinGridCells()
{
    QList<Part> &detail = m_parts[int(Band::Detail)];
    QList<Part *> cells;
    for (Part &part : detail) {
        if (part.kind == Kind::Column || part.kind == Kind::Computed)
            cells.append(&part);
    }
    std::stable_sort(cells.begin(), cells.end(),
                     [](const Part *a, const Part *b) { return a->area.left() < b->area.left(); });
    // Each cell begins where the one before it ends, the first at 0, and the gap between two is
    // halved. Areas from 2 to 50 and from 54 to 100 give cells from 0 to 52 and from 52 to 101,
    // the last one reaching a dot past its area. Where the next area begins before this one ends,
    // the cell keeps its own end.
    double left = 0;
    for (int i = 0; i < cells.size(); ++i) {
        const double end = cells.at(i)->area.right();
        const double next = i + 1 < cells.size() ? cells.at(i + 1)->area.left() : end + 2;
        const double right = next < end ? end : std::floor((end + next) / 2);
        cells.at(i)->cell = QRectF(left, 0, right - left, height(Band::Detail));
        cells.at(i)->joined = true;
        left = right;
    }
    m_width = qMax(m_width, left);

    // A heading or total belongs to a cell only if left edge and width are equal in layout units;
    // one unit off leaves it unjoined.
    const auto cellOf = [&cells](const Part &part) -> const Part * {
        const auto found = std::ranges::find_if(cells, [&part](const Part *cell) {
            return part.place.x() == cell->place.x() && part.place.width() == cell->place.width();
        });
        return found == cells.end() ? nullptr : *found;
    };
    for (Part &heading : m_parts[int(Band::Header)]) {
        const Part *cell = heading.kind == Kind::Text ? cellOf(heading) : nullptr;
        if (!cell)
            continue;
        // The heading gets as much room above as it has below. In a band 150 high, one from 78 to
        // 142 has 8 below, so its cell runs from 70 to 150 and leaves a heading over it alone.
        const double below = height(Band::Header) - heading.area.bottom();
        const double top = qMax(0.0, heading.area.top() - below);
        heading.cell = QRectF(cell->cell.left(), top, cell->cell.width(), height(Band::Header) - top);
        heading.joined = true;
        // add has already put colors::text in for a missing colour, so headings without a colour
        // of their own turn bold too. The font and its metrics then have to be made again.
        heading.look.bold |= heading.look.color == colors::text;
        setFont(heading);
    }
    // Figures end where those that they add up do.
    for (Part &total : m_parts[int(Band::Summary)]) {
        if (const Part *cell = total.kind == Kind::Computed ? cellOf(total) : nullptr)
            total.cell = QRectF(cell->cell.left(), total.cell.top(), cell->cell.width(), total.cell.height());
    }
}

const RecordPainter::Part *RecordPainter::column(int number) const
{
    // The result points into m_parts and is good only until the next arrange. Columns count from 1
    // here and in the store, but from 0 in Part::index.
    for (const Part &part : parts(Band::Detail)) {
        if (part.kind == Kind::Column && part.index == number - 1)
            return &part;
    }
    return nullptr;
}

void RecordPainter::noteTexts(QList<DrawnText> *texts, const QPointF &origin)
{
    m_texts = texts;
    m_origin = origin;
}

QString RecordPainter::text(const Part &part, int row) const
{
    switch (part.kind) {
    case Kind::Text:
        return m_look.texts.at(part.index).text;
    case Kind::Computed: {
        const ComputedLayout &cell = m_look.computed.at(part.index);
        return formatted(cell.compute ? cell.compute(m_store, row) : Value(), cell.format);
    }
    case Kind::Column:
        return shownText(m_store.value(row, part.index + 1), m_look.columns.at(part.index));
    default:
        return {};
    }
}

void RecordPainter::draw(QPainter &painter, Band band, int row, const QPointF &corner, RowSituation situation) const
{
    situation.row = row;
    // This is asked for every band, headers too, so rowColor has to cope with whatever row the
    // caller passes.
    if (m_look.rowColor)
        situation.color = m_look.rowColor(m_store, row);
    if (m_onPaper)
        drawPaperBand(painter, band, corner, situation.color);
    else if (band == Band::Detail)
        drawRowGround(painter, corner, situation);
    else if (band == Band::Summary)
        drawTotalsGround(painter, corner);
    // Without clipping the rectangle stays null and nothing is skipped. Lines are exempt from the
    // test because a level or upright one has an empty rectangle, which intersects nothing. A text
    // skipped here isn't noted down either.
    const QRectF visible = painter.hasClipping() ? painter.clipBoundingRect() : QRectF();
    for (const Part &part : parts(band)) {
        const QRectF area = part.area.translated(corner);
        const QRectF ground = groundOf(part).translated(corner);
        const bool isLine = part.kind == Kind::Line;
        if (!visible.isNull() && !isLine && !visible.intersects(ground))
            continue;
        if (isLine) {
            const LineLayout &line = m_look.lines.at(part.index);
            painter.setPen(QPen(line.color, qMax(1.0, line.width * m_pen)));
            painter.drawLine(QLineF(area.topLeft(), area.bottomRight()));
            continue;
        }
        if (part.kind == Kind::Picture) {
            drawPicture(painter, m_look.pictures.at(part.index).file, area);
            continue;
        }

        drawGround(painter, part, ground, situation);
        const QString text = this->text(part, row);
        QRectF written;
        if (m_onPaper)
            written = drawPaperText(painter, part, text, area);
        else if (!text.isEmpty() && !(situation.editing && hasCaret(part, situation)))
            drawText(painter, part, text, textArea(part, situation.enabled).translated(corner));
        if (part.lists && situation.enabled && !m_onPaper)
            marks::drawArrow(painter, listButton(part).translated(corner).center(), Qt::DownArrow, colors::caption);
        if (arrowOf(part) != Qt::NoArrow && !m_onPaper)
            drawSortArrow(painter, part, corner);
        // The place comes from the layout, moved by m_origin; what is written comes from the dots
        // used on paper and stays empty on the screen.
        if (m_texts && !text.isEmpty())
            m_texts->append({part.name, text, QRectF(part.place).translated(m_origin), part.look, written});
    }
    if (situation.selected)
        drawSelection(painter, corner, situation);
}

void RecordPainter::drawGround(QPainter &painter, const Part &part, const QRectF &cell,
                               const RowSituation &situation) const
{
    if (m_onPaper) {
        if (part.border == Border::Box) {
            painter.setPen(QPen(part.look.color, m_pen));
            // Without this, a brush left in the painter would fill the box.
            painter.setBrush(Qt::NoBrush);
            painter.drawRect(cell);
        }
        return;
    }
    if (part.kind == Kind::Text && part.joined)
        drawHeading(painter, part, cell);
    else
        drawField(painter, part, cell, situation);
}

void RecordPainter::drawPicture(QPainter &painter, const QString &file, const QRectF &area) const
{
    const QString path = installation::path(file);
    QPixmap picture;
    // The path is the key, so a picture is loaded once and a changed file isn't noticed while the
    // cache holds the old one. It is stretched to the area, whatever its proportions.
    if (!QPixmapCache::find(path, &picture)) {
        picture.load(path);
        QPixmapCache::insert(path, picture);
    }
    painter.save();
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawPixmap(area, picture, picture.rect());
    painter.restore();
}
