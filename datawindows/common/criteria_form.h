#pragma once

#include "records/record_layout.h"

// The forms in which a clerk says which invoices are meant: one row that is never stored. Its columns are named like
// those of the invoice table, and each holds what that column is searched for.

struct Criterion {
    QString label;
    ColumnLayout column;
};

Criterion dateCriterion(const QString &label, const QString &column, const QString &tag);
// An invoice number of eight digits.
Criterion numberCriterion(const QString &label, const QString &column, const QString &tag);
// The list shows its computed cell "compute_" and the key, if it has one; the key is taken over.
Criterion listCriterion(const QString &label, const QString &column, int limit, const RecordLayout &list,
                        const QString &key, const QString &tag);

// Two columns of criteria; the first `leftCount` stand on the left.
RecordLayout criteriaForm(const QString &name, const QList<Criterion> &criteria, int leftCount, int top, int pitch);

// What the invoices hold of one criterion, each once: a code, or an id with the name behind it.
RecordLayout criterionList(const QString &name, const QString &key);
RecordLayout criterionList(const QString &name, const QString &table, const QString &key, const QString &title,
                           int keyWidth);
