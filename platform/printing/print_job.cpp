/*
 * Turns a job into a PDF in memory and either saves it in the print folder or hands it to the
 * print service. printPages() leads: the paper is settled first, because the layout depends on its
 * size and edges, and the check for blank pages and the document then use the same size. Each way
 * out gives a PrintOutcome with the words to show.
 */
#include "printing/print_job.h"

#include "printing/printer.h"
#include "settings/installation.h"
#include "settings/whole_file.h"

#include <QBuffer>
#include <QDateTime>
#include <QDir>
#include <QPainter>
#include <QPdfWriter>
#include <QRegularExpression>

// Every point size is a whole number of dots then.
static constexpr int dotsPerInch = 1440;

QSizeF paperSize(int code)
{
    const QPageSize::PageSizeId id = code > 0 ? QPageSize::id(code) : QPageSize::Custom;
    // An invalid size, which makes paperOn() fall back on the printer's usual paper.
    if (id == QPageSize::Custom)
        return {};
    // The toolkit takes the codes of rotated papers for those of the upright ones.
    const QSizeF size = QPageSize::size(id, QPageSize::Millimeter);
    const bool rotated = code >= 75 && code <= 80;
    // A paper of 210 by 297 mm comes back as 297 by 210.
    return rotated ? size.transposed() : size;
}

// Looks at a coarse picture of the first page; the others lie where that one does.
static bool isBlank(const Pages &pages, const QSizeF &paper)
{
    constexpr double dotsPerMillimetre = 2;
    QImage picture((paper * dotsPerMillimetre).toSize(), QImage::Format_RGB32);
    // The picture claims the document's resolution, so that fonts get the same size in dots; the
    // painter's scale then shrinks everything. Paper 210 mm wide has about 11906 dots, which
    // become 420.
    picture.setDotsPerMeterX(qRound(dotsPerInch / 0.0254));
    picture.setDotsPerMeterY(picture.dotsPerMeterX());
    picture.fill(Qt::white);
    const QImage blank = picture.copy();

    QPainter painter(&picture);
    const double scale = dotsPerMillimetre * 25.4 / dotsPerInch;
    painter.scale(scale, scale);
    pages.draw(painter, 1);
    painter.end();
    return picture == blank;
}

// Empty if it has been cancelled. It is made in memory, because the toolkit's writer overlooks a full disk.
static QByteArray document(const PrintJob &job, const Pages &pages, const QSizeF &paper)
{
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    writer.setResolution(dotsPerInch);
    writer.setTitle(job.title);
    writer.setPageSize(QPageSize(paper, QPageSize::Millimeter, {}, QPageSize::ExactMatch));
    writer.setPageMargins(QMarginsF());

    QPainter painter(&writer);
    painter.setRenderHint(QPainter::LosslessImageRendering);
    for (int page = 1; page <= pages.count; ++page) {
        // The writer starts with its first page, so a new one is asked for only from the second
        // on. goesOn may be unset; otherwise it can cancel before each page.
        if ((job.goesOn && !job.goesOn(page, pages.count)) || (page > 1 && !writer.newPage()))
            return {};
        // Keeps one page's pen, font or scale from reaching the next.
        painter.save();
        pages.draw(painter, page);
        painter.restore();
    }
    // The PDF is complete only after the painter has ended, so the data is taken then.
    return painter.end() ? buffer.data() : QByteArray();
}

// A new file for each print, named after the moment and the title.
static QString newFileName(const QDir &folder, QString title)
{
    static const QRegularExpression unusable("[\\x00-\\x1f/\\\\:*?\"<>|]+");
    const QString name = QDateTime::currentDateTime().toString("yyyyMMdd-HHmmss-") + title.replace(unusable, "_");
    QString path = folder.filePath(name + ".pdf");
    // A second print with the same title in the same second gets "-2", the next "-3".
    for (int copy = 2; QFile::exists(path); ++copy)
        path = folder.filePath(QString("%1-%2.pdf").arg(name).arg(copy));
    return path;
}

static PrintOutcome saveAsFile(const QString &title, const QByteArray &document)
{
    const QDir folder(installation::path("print"));
    const QString path = newFileName(folder, title);
    if (!folder.mkpath(".") || !writeWholeFile(path, document, Readers::Everybody))
        return {false, "不能写入文件：\n" + path};
    return {true, "已保存为文件：\n" + path};
}

static PrintOutcome outcomeOf(const print_service::Receipt &receipt, const print_service::Queue &queue)
{
    const QString printer = "打印机“" + queue.name + "”";
    // The job may have arrived all the same, so the user is sent to the queue before printing
    // again.
    if (receipt.outcome == receipt.Unanswered)
        return {false, "打印服务没有应答。再次打印前，请先查看" + printer + "的打印队列。"};
    if (receipt.outcome == receipt.Refused)
        return {false, printer + "没有接收打印任务：\n" + receipt.reason};
    return {true, queue.isPaused ? printer + "已暂停，恢复后才会打印。" : QString()};
}

static print_service::Paper paperOn(const print_service::Queue &queue, const QSizeF &asked, bool keepsItsSize)
{
    // The order is the size asked for, the queue's usual paper, then the general default;
    // paperFor() has the last word.
    const QSizeF wanted = asked.isValid() ? asked : queue.usualPaper.size;
    return queue.paperFor(wanted.isValid() ? wanted : usualPaperSize, keepsItsSize);
}

bool printerReaches(const QRectF &area, const QSizeF &paper)
{
    const Printer printer = printerInForce();
    const print_service::Paper taken = paperOn(printer.queue, paper, true);
    // A printer that isn't ready raises no objection here; printPages() reports its trouble.
    return printer.state != Printer::State::Ready || (QRectF({}, taken.size) - taken.edges).contains(area);
}

PrintOutcome printPages(const PrintJob &job)
{
    const Printer printer = printerInForce();
    if (printer.state != Printer::State::Ready)
        return {false, printer.trouble};

    const print_service::Paper paper = paperOn(printer.queue, job.paper, job.keepsItsSize);
    const Pages pages = job.layOut(paper.size, paper.edges);
    if (isBlank(pages, paper.size))
        return {false, "纸上没有任何内容，请检查“打印设置”中的边界。"};

    const QByteArray pdf = document(job, pages, paper.size);
    if (pdf.isEmpty())
        return {false, "打印已取消。"};
    if (printer.name == builtInPrinter)
        return saveAsFile(job.title, pdf);
    return outcomeOf(print_service::submit(printer.name, job.title, paper, pdf), printer.queue);
}
