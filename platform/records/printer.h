#pragma once

#include <QPageSize>
#include <QString>
#include <QStringList>

#include <functional>

class QPainter;

// The printer that everything is printed on: the chosen one, else the system's default one or, where there is none, a
// built-in one that writes a PDF file for each print into the installation's folder "print".
// MOSK_PRINTER goes before all choices: "pdf" the built-in one, "none" no printer, else a printer of that name.
// Null if there is none.
QString printerName();

inline const QString builtInPrinter = "PDF";

// The printers that can be chosen, the built-in one last.
QStringList printerNames();

// For the rest of the run. A printer that is gone counts as not chosen.
void choosePrinter(const QString &name);

// The sizes that the codes of printer drivers stand for; an unknown code leaves the printer's own.
QPageSize paperSize(int code, const QPageSize &otherwise);

struct PrintJob {
    QString documentName;
    int paperSize = 0;
};

// Pages count from 1; the painter's origin is the paper's corner. True only if all of it has been handed over.
bool printPages(const PrintJob &job, int pages, const std::function<void(QPainter &painter, int page)> &drawPage);
