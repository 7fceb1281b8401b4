#pragma once

#include <QString>
#include <QStringList>

// The printer that record views print on: the chosen one, else the system's default one or, where there is none, a
// built-in one that writes a PDF file for each print into the installation's folder "print".
// MOSK_PRINTER goes before all choices: "pdf" the built-in one, "none" no printer, else a printer of that name.
// Null if there is none.
QString printerName();

inline const QString builtInPrinter = QStringLiteral("PDF");

// The printers that can be chosen, the built-in one last.
QStringList printerNames();

// For the rest of the run. A printer that is gone counts as not chosen.
void choosePrinter(const QString &name);

// Whether the printer in use is the built-in one.
bool isBuiltInPrinter();
