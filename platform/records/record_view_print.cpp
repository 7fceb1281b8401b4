#include "records/record_view_private.h"

#include "records/printer.h"
#include "settings/installation.h"

#include <QDir>
#include <QPageSize>
#include <QPainter>
#include <QPdfWriter>
#include <QPrinter>
#include <QRegularExpression>
#include <QSaveFile>

#include <algorithm>

static constexpr double unitsPerInchY = 384;
static constexpr double unitsPerMillimetreX = 96 * 32 / 7.0 / 25.4;
static constexpr double unitsPerMillimetreY = unitsPerInchY / 25.4;
// Every point size is a whole number of dots then.
static constexpr int pdfResolution = 1440;

// The sizes that the codes of printer drivers stand for; an unknown code leaves the printer's own.
static QPageSize paperSize(int code, const QPageSize &otherwise)
{
    const QPageSize::PageSizeId id = code > 0 ? QPageSize::id(code) : QPageSize::Custom;
    return id == QPageSize::Custom ? otherwise : QPageSize(id);
}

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
    if (page == 1) {
        top = unitsTop = 0;
        draw(Band::Foreground, 1, 0);
    }
    painter.restore();
    return texts;
}

// Draws all pages onto a device whose origin is the paper's corner.
template <class Device> static bool printPages(const RecordView &view, const PrintSettings &settings, Device &device)
{
    QPainter painter;
    if (!painter.begin(&device))
        return false;
    for (int page = 1; page <= view.pageCount(); ++page) {
        if (page > 1 && !device.newPage())
            return false;
        painter.save();
        painter.translate(settings.left / 254.0 * device.logicalDpiX(), settings.top / 254.0 * device.logicalDpiY());
        view.drawPage(painter, page);
        painter.restore();
    }
    return painter.end();
}

// A new file for each print, named after the moment and the document.
static QString newFileName(const QString &documentName)
{
    static const QRegularExpression unusable(QStringLiteral("[\\x00-\\x1f/\\\\:*?\"<>|]+"));
    const QString title = QString(documentName).replace(unusable, QStringLiteral("_"));
    const QString name = QDateTime::currentDateTime().toString(QStringLiteral("yyyyMMdd-HHmmss"))
                         + (title.isEmpty() ? QString() : u'-' + title);
    const QDir folder(installation::path(QStringLiteral("print")));
    QString path = folder.filePath(name + QStringLiteral(".pdf"));
    for (int copy = 2; QFile::exists(path); ++copy)
        path = folder.filePath(QStringLiteral("%1-%2.pdf").arg(name).arg(copy));
    return path;
}

// The toolkit's printer reports success even on a full disk; only the saved file tells.
static bool printToFile(const RecordView &view, const PrintSettings &settings)
{
    if (!QDir().mkpath(installation::path(QStringLiteral("print"))))
        return false;
    QSaveFile file(newFileName(settings.documentName));
    if (!file.open(QIODevice::WriteOnly))
        return false;
    {
        QPdfWriter writer(&file);
        writer.setResolution(pdfResolution);
        writer.setTitle(settings.documentName);
        writer.setPageSize(paperSize(settings.paperSize, QPageSize(QPageSize::A4)));
        writer.setPageMargins(QMarginsF());
        if (!printPages(view, settings, writer))
            return false;
    }
    // What is still in the buffer counts too: committing alone overlooks that it can't be written.
    return file.flush() && file.commit();
}

static bool printOnPaper(const RecordView &view, const PrintSettings &settings)
{
    QPrinter printer(QPrinter::HighResolution);
    printer.setPrinterName(printerName());
    if (!printer.isValid())
        return false;
    printer.setDocName(settings.documentName);
    printer.setPageSize(paperSize(settings.paperSize, printer.pageLayout().pageSize()));
    printer.setFullPage(true);
    return printPages(view, settings, printer) && printer.printerState() != QPrinter::Error;
}

bool RecordView::print()
{
    if (printerName().isEmpty() || !acceptText())
        return false;
    return isBuiltInPrinter() ? printToFile(*this, d->printSettings) : printOnPaper(*this, d->printSettings);
}
