#pragma once

#include <QMarginsF>
#include <QSizeF>
#include <QString>

#include <functional>

class QPainter;
class QRectF;

// In millimetres, for a code of printer drivers: 12 is B4, 9 is A4, 79 and 77 are the same across. Invalid if unknown.
QSizeF paperSize(int code);
// Where neither the settings nor a printer name one.
inline constexpr QSizeF usualPaperSize(210, 297);

struct Pages {
    int count;
    // Pages count from 1; the painter's origin is the paper's corner.
    std::function<void(QPainter &painter, int page)> draw;
};

// Is told of each page before it is drawn; false cancels the whole print.
using PrintProgress = std::function<bool(int page, int count)>;

struct PrintJob {
    QString title;
    QSizeF paper; // invalid: the printer's own
    // For the paper that is really printed on, which is the printer's own if it can't take the one asked for, and
    // for the edges of it that the printer can't reach.
    std::function<Pages(const QSizeF &paper, const QMarginsF &edges)> layOut;
    PrintProgress goesOn = {};
    bool keepsItsSize = false; // so it lies across on the printer's own paper, which may be too narrow upright
};

struct [[nodiscard]] PrintOutcome {
    bool printed = false;
    QString note = {}; // for the user: which file it has become, or why it failed

    explicit operator bool() const { return printed; }
};

// The one road of every page: all are drawn into a PDF document, which is then handed to the printer in force.
// Printed means that the print service has it in that printer's queue, or that the whole file is on the disk.
PrintOutcome printPages(const PrintJob &job);

// Whether the printer in force reaches all of this area of a page that keeps its size; in millimetres from the paper's
// corner. A printer that isn't ready cuts nothing off.
bool printerReaches(const QRectF &area, const QSizeF &paper);
