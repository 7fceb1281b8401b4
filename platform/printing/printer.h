#pragma once

#include "printing/print_service.h"

#include <QStringList>

// Writes a PDF file for each print into the installation's folder "print".
inline const QString builtInPrinter = "PDF";

struct Printer {
    enum class State { Ready, Missing, Unusable };

    QString name;
    State state = State::Ready;
    QString trouble = {}; // why it isn't ready, and what the user can do
    print_service::Queue queue = {};
};

// The printer that everything is printed on: the chosen one, else the system's default, the one used last, or the only
// one. If it isn't ready, no other stands in for it. The built-in one only where no other was ever used and none is
// there. MOSK_PRINTER goes before all that: "pdf" the built-in one, "none" no printer, else a printer of that name.
Printer printerInForce();

// Whether there is any, the built-in one included. Doesn't wait for the print service.
bool isPrinterInstalled();

struct PrinterChoice {
    QStringList names; // the built-in one last
    QString inForce;
};

PrinterChoice printersToChoose();

// False if the choice couldn't be kept for later runs; it holds for this one all the same.
bool choosePrinter(const QString &name);
