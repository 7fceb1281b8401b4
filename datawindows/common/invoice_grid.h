#pragma once

#include "records/record_layout.h"

// Lists of invoices: the row's number, then columns side by side, each below its heading.

struct GridColumn {
    QString heading;
    int width;
    ColumnLayout column;
};

// Shows a column of the invoice headers.
GridColumn listed(const QString &heading, int width, const QString &column, const QString &format = {});

RecordLayout invoiceGrid(const QString &name, int serialWidth, const QList<GridColumn> &columns);

// Tells kinds of invoices apart: negative ones green, voided ones purple, those that nobody deducts pink.
QColor invoiceColor(const RecordStore &store, int row);
