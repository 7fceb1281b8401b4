#pragma once

#include "records/record_layout.h"

// The results of the statistics: a line for each group of invoices, with their number and the sums of their amounts.

struct GroupColumn {
    QString heading;
    int width;
    ColumnLayout column;
};

// The serial number, what the groups are formed by, then number and sums.
RecordLayout statisticsGrid(const QString &name, const QList<GroupColumn> &groups);

// The invoices that meet the criteria (datawindows/common/criteria.h), grouped by a column of their table, with their
// totals at the end.
struct GroupedInvoices {
    QString name;
    GroupColumn group;
    const char *criteria;
};

RecordLayout groupedInvoices(const GroupedInvoices &grid);
// By a column of text, for the criteria of the form d_lomt_tjfptj.
RecordLayout groupedInvoices(const QString &name, const QString &databaseColumn, const QString &heading);

// What the database adds up for a group of invoices: their number, and an amount of theirs, of which a missing one
// counts as 0.
ColumnLayout invoiceCount(const QString &name);
ColumnLayout invoiceSum(const QString &name, const QString &amount);
