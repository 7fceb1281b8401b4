#pragma once

#include "fpmx/invoice_rows.h"

#include <QString>

#include <functional>

class RecordView;

// Makes the print image (invoiceImageLayout) show this invoice, ready to print. Nothing of the invoice that it showed
// before is left. Amounts keep the signs that they have in the rows.
void fillInvoiceImage(RecordView &image, const InvoiceRows &invoice);

// Empty if the printer in force can print all of the invoice that the image shows, and of the tax-control code that it
// may still lack. Else it says so, and what helps.
QString cutOffWarning(RecordView &image);
// With such a warning: whether the clerk wants the page all the same.
bool askToPrintCutOff(const QString &warning);

// Asks for the form of the invoice that the image shows, prints it and tells how that went. `attempted` runs between
// the print and that box.
void printInvoiceImage(RecordView &image, const std::function<void()> &attempted = [] {});
