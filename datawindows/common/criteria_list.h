#pragma once

#include "records/record_layout.h"

// What the field of a criterion offers: the values that a table holds, each once, with the name that belongs to it.
// Zeros stand for no value: a party without a taxpayer id has fifteen of them.
struct CriteriaList {
    QString name;
    QString table;
    QString column;
    QString nameColumn = {};
    int width = 0;           // of the value, so that the names stand below each other
};

RecordLayout criteriaList(const CriteriaList &list);
