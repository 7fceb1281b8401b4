#pragma once

#include "records/record_layout.h"

// The three tables of invoices. Each is a layout with every column of its table, in the table's order, none of them
// placed, and saves there. Forms, lists, the restore and the exchanged files begin with one of them.

RecordLayout invoiceHeaders(const QString &name = {});
RecordLayout transportItems(const QString &name);
RecordLayout otherFees(const QString &name);
