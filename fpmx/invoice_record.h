#pragma once

#include "fpmx/invoice_rows.h"

#include <QString>

// The text that issues an invoice on the tax-control disk: all its fields, each at its fixed width. It carries
// magnitudes; that an invoice is negative is told to the disk apart from it.
struct InvoiceRecord {
    QString text;
    QString jddm; // the invoice's code and number as the record has them
    QString jdhm;
    // The first field, as the clerk knows it, that can't hold its content; empty if the record can be issued.
    QString misfit;
};

InvoiceRecord makeInvoiceRecord(const InvoiceRows &invoice);
