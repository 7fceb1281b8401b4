#pragma once

#include "records/record_layout.h"

// The columns of whole tables, in the tables' order, which is that of backups and exchanged files.

ColumnLayout textColumn(const char *name, int limit, bool key = false);
ColumnLayout numberColumn(const char *name, int places);
ColumnLayout dateTimeColumn(const char *name);

// All 27 of the invoice headers.
QList<ColumnLayout> invoiceHeaderColumns();

// "select A, B from ...", and the same for the lines of the invoices of a period, in the order of the invoices.
QString selectOf(const QList<ColumnLayout> &columns, const QString &from);
QString selectOfLines(const QList<ColumnLayout> &columns, const QString &table);
