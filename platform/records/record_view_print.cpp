/*
 * Lays the rows of the view's store out on sheets, draws them, and checks whether the result lies
 * within the printer's reach. RecordPages does the work: its constructor settles the scale first
 * and then the first row of each page, and draw() relies on both. pageCount() and drawPage() build
 * one anew with the margins as set, while print() builds one for the paper and edges that
 * printPages() passes in. Lengths come in three measures: margins in tenths of a millimetre, paper
 * in millimetres, and bands in layout units.
 */
#include "records/record_view_private.h"

#include <QPainter>
#include <QtMath>

#include <algorithm>

// About 17.28 units to a millimetre across but 15.12 down, so the two directions can't share a
// factor.
static constexpr double unitsPerMillimetreX = 96 * 32 / 7.0 / 25.4;
static constexpr double unitsPerMillimetreY = 384 / 25.4;

namespace {

// Such a layout may be scaled down and have its margins widened. The others keep their size and
// their margins as set.
bool shrinks(const RecordLayout &look)
{
    return look.style == RecordStyle::Grid || look.onBlankPaper;
}

// Edges are in millimetres, margins in tenths. An edge of 4.23 gives 42.3, rounded up to 43: a
// margin of 30 becomes 43, one of 50 stays.
PrintSettings keptOff(const QMarginsF &edges, PrintSettings margins)
{
    margins.top = qMax(margins.top, qCeil(edges.top() * 10));
    margins.bottom = qMax(margins.bottom, qCeil(edges.bottom() * 10));
    margins.left = qMax(margins.left, qCeil(edges.left() * 10));
    margins.right = qMax(margins.right, qCeil(edges.right() * 10));
    return margins;
}

// The rows of a store, laid out on sheets of one size.
class RecordPages {
public:
    RecordPages(const RecordLayout &look, const RecordStore &store, const PrintSettings &margins, const QSizeF &paper);

    int count() const { return int(m_firstRows.size()); }
    // The painter's origin is the corner inside the margins. Notes the texts down if there is a list for them.
    void draw(QPainter &painter, int page, QList<DrawnText> *texts) const;

private:
    void shrinkInto(const QSizeF &room);
    void breakPages(double height);

    // References: the layout and the store must outlive the pages and their copies.
    const RecordLayout &m_look;
    const RecordStore &m_store;
    double m_scale = 1;
    // By page, counted from 0. An empty store still has the entry 1, and so one page with header
    // and summary.
    QList<int> m_firstRows;
};

RecordPages::RecordPages(const RecordLayout &look, const RecordStore &store, const PrintSettings &margins,
                         const QSizeF &paper)
    : m_look(look), m_store(store)
{
    const QSizeF room((paper.width() - (margins.left + margins.right) / 10.0) * unitsPerMillimetreX,
                      (paper.height() - (margins.top + margins.bottom) / 10.0) * unitsPerMillimetreY);
    if (shrinks(look))
        shrinkInto(room);
    // Margins that leave no room make the scale 0 or less; then there are no pages, and draw()
    // does nothing. Dividing by the scale gives the height before shrinking: at 0.5 twice as much
    // fits.
    if (m_scale > 0)
        breakPages(room.height() / m_scale - look.headerHeight);
}

void RecordPages::shrinkInto(const QSizeF &room)
{
    RecordPainter measured(m_look, m_store);
    measured.setPaper(72);
    // Only the header, one row and the summary have to fit in height; further rows go to further
    // pages.
    const double leastHeight = m_look.headerHeight + m_look.detailHeight + m_look.summaryHeight;
    // Never enlarges. A width of 1500 units in a room of 1200 gives 0.8. The lower bounds of 1
    // keep the divisions from zero.
    m_scale = std::min({1.0, room.width() / qMax(1.0, measured.unitsWidth()), room.height() / qMax(1.0, leastHeight)});
}

// As many rows as fit, at least one. The summary never stands alone: the last row goes with it to a new page.
void RecordPages::breakPages(double height)
{
    const int rows = m_store.rowCount();
    // Rows without height all go on one page. The outer bound also keeps the loop's step above 0.
    const int fitting = qMax(1, m_look.detailHeight > 0 ? int(height / m_look.detailHeight) : rows);
    for (int first = 1; first <= qMax(1, rows); first += fitting)
        m_firstRows.append(first);
    const int onLastPage = rows - m_firstRows.last() + 1;
    // With a height of 100, rows of 10, a summary of 15 and 20 rows, pages begin at 1 and 11. The
    // last would need 115, so row 20 begins a third page. A row already alone is not moved, as its
    // page would be left empty.
    if (onLastPage > 1 && onLastPage * m_look.detailHeight + m_look.summaryHeight > height)
        m_firstRows.append(rows);
}

void RecordPages::draw(QPainter &painter, int page, QList<DrawnText> *texts) const
{
    if (page < 1 || page > count())
        return;
    RecordPainter paper(m_look, m_store);
    paper.setPaper(painter.device()->logicalDpiX());
    painter.save();
    painter.scale(m_scale, m_scale);

    // Two tops run side by side: one in the painter's measure at this device's resolution, one in
    // layout units for the noted texts.
    double top = 0;
    double unitsTop = 0;
    const auto draw = [&](Band band, int row, int height) {
        paper.noteTexts(texts, QPointF(0, unitsTop));
        paper.draw(painter, band, row, QPointF(0, top));
        top += paper.height(band);
        unitsTop += height;
    };
    const int first = m_firstRows.at(page - 1);
    draw(Band::Header, first, m_look.headerHeight);
    // The list counts from 0, so the index page is already the next page's first row. Behind the
    // last page the fallback is one past the last row.
    for (int row = first; row < m_firstRows.value(page, m_store.rowCount() + 1); ++row)
        draw(Band::Detail, row, m_look.detailHeight);
    if (page == count())
        draw(Band::Summary, m_store.rowCount(), m_look.summaryHeight);
    painter.restore();
}

// Only for counting and drawing pages; fitsPrinter() and print() pass on the size as the settings
// give it.
QSizeF paperOf(const PrintSettings &settings)
{
    const QSizeF size = paperSize(settings.paperSize);
    return size.isValid() ? size : usualPaperSize;
}

}

PrintSettings &RecordView::printSettings()
{
    return d->printSettings;
}

// Knows nothing of the printer's edges, so print() may come to another number where margins are
// widened.
int RecordView::pageCount() const
{
    return RecordPages(d->look, *d->store, d->printSettings, paperOf(d->printSettings)).count();
}

QList<DrawnText> RecordView::drawPage(QPainter &painter, int page) const
{
    QList<DrawnText> texts;
    RecordPages(d->look, *d->store, d->printSettings, paperOf(d->printSettings)).draw(painter, page, &texts);
    return texts;
}

bool RecordView::fitsPrinter() const
{
    // At 720 dots an inch, where no font's size is rounded.
    QImage nowhere(1, 1, QImage::Format_RGB32);
    nowhere.setDotsPerMeterX(qRound(720 / 0.0254));
    QPainter painter(&nowhere);
    QRectF written;
    for (const DrawnText &text : drawPage(painter))
        written |= text.written;
    const PrintSettings &settings = d->printSettings;
    // The scaling applies first, then the shift: 1000 units across with a left margin of 100 lie
    // at 57.9 + 10 = 67.9 millimetres.
    const QTransform onPaper = QTransform::fromTranslate(settings.left / 10.0, settings.top / 10.0)
                                   .scale(1 / unitsPerMillimetreX, 1 / unitsPerMillimetreY);
    return printerReaches(onPaper.mapRect(written), paperSize(settings.paperSize));
}

PrintOutcome RecordView::print(const PrintProgress &goesOn)
{
    // A text that isn't accepted stops the printing, since the pages are drawn from the store.
    if (!acceptText())
        return {};
    const PrintSettings &settings = d->printSettings;
    const auto layOut = [&](const QSizeF &paper, const QMarginsF &edges) -> Pages {
        const PrintSettings margins = shrinks(d->look) ? keptOff(edges, settings) : settings;
        const RecordPages pages(d->look, *d->store, margins, paper);
        // Margins and pages are captured by value because the function outlives this call of
        // layOut.
        return {pages.count(), [margins, pages](QPainter &painter, int page) {
                    // An inch has 254 tenths of a millimetre, so a margin of 254 at 600 dots an
                    // inch shifts by 600. It comes before draw() scales, so the margins don't
                    // shrink.
                    painter.translate(QPointF(margins.left, margins.top) / 254 * painter.device()->logicalDpiX());
                    pages.draw(painter, page, nullptr);
                }};
    };
    return printPages({settings.documentName, paperSize(settings.paperSize), layOut, goesOn, !shrinks(d->look)});
}
