/*
 * Builds empty record stores for an invoice's header, its transport items and its other fees, so
 * that tests can fill them without a database or a window. One helper turns lists of column names
 * into a layout, and the struct makes a store from each layout.
 */
#pragma once

#include "records/record_store.h"

// Three stores with the columns of the invoice tables.

inline RecordLayout invoiceLayout(const QStringList &texts, const QStringList &numbers, const QStringList &dates)
{
    // Columns stand in the order texts, numbers, dates, whatever their order in a table.
    RecordLayout layout;
    for (const QString &name : texts)
        layout.columns += ColumnLayout{.name = name};
    for (const QString &name : numbers)
        layout.columns += ColumnLayout{.name = name, .type = ValueType::Number, .places = 4};
    for (const QString &name : dates)
        layout.columns += ColumnLayout{.name = name, .type = ValueType::DateTime};
    return layout;
}

struct InvoiceStores {
    // Members are initialised in the order of their declaration, so the layouts have to stay above
    // the stores made from them.
    const RecordLayout mainLayout = invoiceLayout(
        {"jddm", "jdhm", "jqbh", "cyr", "cyrsbh", "zgswjg_mc", "zgswjg_dm", "kpr", "fpbz", "tpdm", "tphm", "zfr",
         "shr", "shrsbh", "fhr", "fhrsbh", "skm", "bz", "spf", "dkbz"},
        {"yfxj", "qtfyxj", "hj"}, {"kprq", "kpsj", "zfrq", "zfsj"});
    const RecordLayout itemLayout =
        invoiceLayout({"jddm", "jdhm", "hwmc"}, {"sl_zl", "dwyj", "jflc", "je", "no"}, {});
    const RecordLayout feeLayout = invoiceLayout({"jddm", "jdhm", "fymc"}, {"je", "no"}, {});

    RecordStore main{mainLayout};
    RecordStore items{itemLayout};
    RecordStore fees{feeLayout};
};
