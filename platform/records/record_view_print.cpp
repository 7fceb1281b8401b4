#include "records/record_view_private.h"

#include "records/printer.h"

#include <QPainter>

#include <algorithm>

static constexpr double unitsPerInchY = 384;
static constexpr double unitsPerMillimetreX = 96 * 32 / 7.0 / 25.4;
static constexpr double unitsPerMillimetreY = unitsPerInchY / 25.4;

namespace {

struct PageRows {
    int first;
    int last;
    bool summary;
};

}

// Rows of a page, in layout units: as many as fit between header and footer, at least one. The summary follows the
// last row, on a page of its own if there is no room.
static QList<PageRows> pagesOf(const RecordLayout &look, int rows, const PrintSettings &settings)
{
    const QSizeF paper = paperSize(settings.paperSize, QPageSize(QPageSize::A4)).size(QPageSize::Millimeter);
    const double height = (paper.height() - (settings.top + settings.bottom) / 10.0) * unitsPerMillimetreY
                          - look.headerHeight - look.footerHeight;
    const int fitting = look.detailHeight > 0 ? qMax(1, int(height / look.detailHeight)) : qMax(1, rows);
    QList<PageRows> pages;
    for (int first = 1; first <= rows; first += fitting)
        pages.append({first, qMin(rows, first + fitting - 1), false});
    if (pages.isEmpty())
        pages.append({1, 0, false});
    const double used = double(pages.last().last - pages.last().first + 1) * look.detailHeight;
    if (look.summaryHeight > 0 && pages.last().last >= pages.last().first && used + look.summaryHeight > height)
        pages.append({rows + 1, rows, false});
    pages.last().summary = true;
    return pages;
}

PrintSettings &RecordView::printSettings()
{
    return d->printSettings;
}

int RecordView::pageCount() const
{
    return int(pagesOf(d->look, d->store->rowCount(), d->printSettings).size());
}

QList<DrawnText> RecordView::drawPage(QPainter &painter, int page) const
{
    const QList<PageRows> pages = pagesOf(d->look, d->store->rowCount(), d->printSettings);
    QList<DrawnText> texts;
    if (page < 1 || page > pages.size())
        return texts;
    const PageRows rows = pages.at(page - 1);
    RecordPainter paper(d->look, *d->store);
    paper.setPaper(painter.device()->logicalDpiX());

    painter.save();
    const PrintSettings &settings = d->printSettings;
    const QSizeF size = paperSize(settings.paperSize, QPageSize(QPageSize::A4)).size(QPageSize::Millimeter);
    const double room = (size.width() - (settings.left + settings.right) / 10.0) * unitsPerMillimetreX;
    // A form stands where it was designed; a list that is wider than its paper shrinks.
    if (d->look.style == RecordStyle::Grid && paper.unitsWidth() > room && room > 0)
        painter.scale(room / paper.unitsWidth(), room / paper.unitsWidth());

    double top = 0;
    double unitsTop = 0;
    const auto draw = [&](Band band, int row, int height) {
        paper.noteTexts(&texts, QPointF(0, unitsTop));
        paper.draw(painter, band, row, QPointF(0, top));
        top += paper.height(band);
        unitsTop += height;
    };
    draw(Band::Header, qMax(1, rows.first), d->look.headerHeight);
    for (int row = rows.first; row <= rows.last; ++row)
        draw(Band::Detail, row, d->look.detailHeight);
    if (rows.summary)
        draw(Band::Summary, d->store->rowCount(), d->look.summaryHeight);
    draw(Band::Footer, d->store->rowCount(), d->look.footerHeight);
    painter.restore();
    return texts;
}

bool RecordView::print()
{
    if (!acceptText())
        return false;
    const PrintSettings &settings = d->printSettings;
    return printPages({settings.documentName, settings.paperSize}, pageCount(), [&](QPainter &painter, int page) {
        painter.translate(settings.left / 254.0 * painter.device()->logicalDpiX(),
                          settings.top / 254.0 * painter.device()->logicalDpiY());
        drawPage(painter, page);
    });
}
