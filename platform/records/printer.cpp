/*
 * Finds the printer to use and has a callback draw the pages on it, one by one. printPages() looks
 * the name up anew for each job, then prints either into a PDF file or through QPrinter; both ways
 * share drawPages(). A failure at any step comes back as false.
 */
#include "records/printer.h"

#include "settings/installation.h"

#include <QDateTime>
#include <QDir>
#include <QPainter>
#include <QPdfWriter>
#include <QPrinter>
#include <QPrinterInfo>
#include <QRegularExpression>
#include <QSaveFile>

// Every point size is a whole number of dots then.
static constexpr int pdfResolution = 1440;

// Lasts as long as the program runs, and counts only while MOSK_PRINTER is unset or empty.
static QString s_chosen;

QString printerName()
{
    const QString named = qEnvironmentVariable("MOSK_PRINTER");
    if (named == "none")
        return {};
    if (named.compare(builtInPrinter, Qt::CaseInsensitive) == 0)
        return builtInPrinter;
    if (!named.isEmpty()) {
        const QPrinterInfo printer = QPrinterInfo::printerInfo(named);
        // A printer named in the environment but not found gives no name, so the job fails instead
        // of coming out on another printer.
        return printer.isNull() ? QString() : printer.printerName();
    }
    // A chosen printer that has disappeared is passed over but not forgotten; it counts again once
    // it is back.
    if (s_chosen == builtInPrinter || (!s_chosen.isEmpty() && !QPrinterInfo::printerInfo(s_chosen).isNull()))
        return s_chosen;
    const QPrinterInfo usual = QPrinterInfo::defaultPrinter();
    return usual.isNull() ? builtInPrinter : usual.printerName();
}

QStringList printerNames()
{
    return QPrinterInfo::availablePrinterNames() + QStringList{builtInPrinter};
}

void choosePrinter(const QString &name)
{
    s_chosen = name;
}

QPageSize paperSize(int code, const QPageSize &otherwise)
{
    // The code is a Windows paper number, such as 9 for A4. Zero, negative and unknown codes lead
    // to the other size.
    const QPageSize::PageSizeId id = code > 0 ? QPageSize::id(code) : QPageSize::Custom;
    return id == QPageSize::Custom ? otherwise : QPageSize(id);
}

using DrawPage = std::function<void(QPainter &painter, int page)>;

template <class Device> static bool drawPages(Device &device, int pages, const DrawPage &drawPage)
{
    QPainter painter;
    if (!painter.begin(&device))
        return false;
    for (int page = 1; page <= pages; ++page) {
        // The first page is there as soon as painting begins, so only later ones are asked for.
        if (page > 1 && !device.newPage())
            return false;
        // What a page changes in the painter must not carry over to the next.
        painter.save();
        drawPage(painter, page);
        painter.restore();
    }
    return painter.end();
}

// A new file for each print, named after the moment and the document.
static QString newFileName(const QString &documentName)
{
    static const QRegularExpression unusable("[\\x00-\\x1f/\\\\:*?\"<>|]+");
    const QString title = QString(documentName).replace(unusable, "_");
    const QString name = QDateTime::currentDateTime().toString("yyyyMMdd-HHmmss")
                         + (title.isEmpty() ? QString() : u'-' + title);
    const QDir folder(installation::path("print"));
    QString path = folder.filePath(name + ".pdf");
    // Two prints of "Bill" within one second become 20260701-093000-Bill.pdf and
    // 20260701-093000-Bill-2.pdf.
    for (int copy = 2; QFile::exists(path); ++copy)
        path = folder.filePath(QString("%1-%2.pdf").arg(name).arg(copy));
    return path;
}

// The toolkit's printer reports success even on a full disk; only the saved file tells.
static bool printToFile(const PrintJob &job, int pages, const DrawPage &drawPage)
{
    if (!QDir().mkpath(installation::path("print")))
        return false;
    // The file appears under its name only with commit(), so a print that breaks off leaves no
    // half PDF.
    QSaveFile file(newFileName(job.documentName));
    if (!file.open(QIODevice::WriteOnly))
        return false;
    {
        // The writer lives in a block of its own and is gone before the file is committed.
        QPdfWriter writer(&file);
        writer.setResolution(pdfResolution);
        writer.setTitle(job.documentName);
        writer.setPageSize(paperSize(job.paperSize, QPageSize(QPageSize::A4)));
        // Without margins the origin is the paper's corner, as setFullPage() makes it on a real
        // printer.
        writer.setPageMargins(QMarginsF());
        if (!drawPages(writer, pages, drawPage))
            return false;
    }
    // What is still in the buffer counts too: committing alone overlooks that it can't be written.
    return file.flush() && file.commit();
}

static bool printOnPaper(const QString &name, const PrintJob &job, int pages, const DrawPage &drawPage)
{
    QPrinter printer(QPrinter::HighResolution);
    printer.setPrinterName(name);
    if (!printer.isValid())
        return false;
    printer.setDocName(job.documentName);
    // Without a usable code the printer keeps its own paper, where the PDF falls back to A4.
    printer.setPageSize(paperSize(job.paperSize, printer.pageLayout().pageSize()));
    printer.setFullPage(true);
    return drawPages(printer, pages, drawPage) && printer.printerState() != QPrinter::Error;
}

bool printPages(const PrintJob &job, int pages, const DrawPage &drawPage)
{
    const QString name = printerName();
    if (name.isEmpty())
        return false;
    return name == builtInPrinter ? printToFile(job, pages, drawPage) : printOnPaper(name, job, pages, drawPage);
}
