#pragma once

#include <QString>

// The printer that record views print on: the system's default one or, where there is none, a built-in one that
// writes a PDF file for each print into the installation's folder "print".
// MOSK_PRINTER chooses another: "pdf" the built-in one, "none" no printer, else a printer of that name.
// Null if there is none.
QString printerName();

// Whether that printer is the built-in one.
bool isBuiltInPrinter();
