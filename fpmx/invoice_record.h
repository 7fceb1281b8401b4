#pragma once

#include "fpmx/invoice_rows.h"
#include "values/decimal.h"

#include <QDateTime>
#include <QString>

// The text that issues or voids an invoice on the tax-control disk: its fields, each at its fixed width. It carries
// magnitudes; that an invoice is negative is told to the disk apart from it.
struct InvoiceRecord {
    QString text;
    QString jddm; // the invoice's code and number as the record has them
    QString jdhm;
    // The first field, as the clerk knows it, that can't hold its content; empty if the record can be sent.
    QString misfit;
};

InvoiceRecord makeInvoiceRecord(const InvoiceRows &invoice);
// For an issued invoice, or with a total of 0 for the next blank form.
InvoiceRecord makeVoidRecord(const QString &code, const QString &number, const Decimal &total, const QDateTime &date,
                             const QString &voider);

// The invoice code and number in such a text, as one text.
QString formOfInvoiceRecord(const QString &text);
QString formOfVoidRecord(const QString &text);
