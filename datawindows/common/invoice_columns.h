#pragma once

#include "records/record_layout.h"

// A list of invoices from the database, made of the columns that such lists have in common.
struct InvoiceColumns {
    QString name;
    const char *columns;                   // of the table of invoice headers, as "kprq jddm jdhm"
    QString where;
    QList<ArgumentLayout> arguments;
    QString order;
    bool coloured = true;                  // not where all rows are of one kind
};

RecordLayout invoiceColumns(const InvoiceColumns &list);
