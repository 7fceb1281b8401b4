#pragma once

#include "records/record_layout.h"

// A list of issued invoices with all columns of their headers, in the order of the table. The columns that aren't
// placed stay out of sight.
struct PlacedColumn {
    QString name;
    QString heading;
    int x = 0;
    int width = 0;
    Qt::Alignment align = Qt::AlignLeft;
};

// The headings stand at the bottom of the header. A first column numbers the rows.
RecordLayout issuedList(const QString &name, int headerHeight, const QList<PlacedColumn> &columns);

// The sum of a column, below it.
ComputedLayout columnSum(const QString &column, const QRect &place);
