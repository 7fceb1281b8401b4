/*
 * Describes the invoice tables as layouts, with names, types, limits and keys but no places. The
 * code and number that identify an invoice are the first two columns of each, which is what lets
 * one query pattern, built from updateTable, fetch from all three.
 */
#include "datawindows/common/invoice_tables.h"

#include "base/codes.h"
#include "datawindows/common/table_columns.h"

RecordLayout invoiceHeaders(const QString &name)
{
    // Built apart from the list below because it needs codes, which textColumn doesn't set.
    ColumnLayout recipient = textColumn("spf", 1);
    recipient.edit = EditStyle::Choice;
    recipient.codes = {{party::consignee, "收货人"}, {party::consignor, "发货人"}};
    return {.name = name,
            .updateTable = "BDQMRLXVDCNZK",
            .columns = {textColumn("jddm", 16, true), textColumn("jdhm", 10, true), textColumn("jqbh", 20),
                        dateTimeColumn("kprq"), dateTimeColumn("kpsj"), textColumn("skm", 200),
                        textColumn("shr", 80), textColumn("shrsbh", 20),
                        textColumn("fhr", 80), textColumn("fhrsbh", 20),
                        textColumn("cyr", 80), textColumn("cyrsbh", 20),
                        textColumn("zgswjg_mc", 80), textColumn("zgswjg_dm", 20),
                        numberColumn("yfxj", 2), numberColumn("qtfyxj", 2), numberColumn("hj", 2),
                        textColumn("bz", 200), textColumn("kpr", 40),
                        recipient, textColumn("dkbz", 1), textColumn("fpbz", 1),
                        dateTimeColumn("zfrq"), dateTimeColumn("zfsj"), textColumn("zfr", 40),
                        textColumn("tpdm", 16), textColumn("tphm", 10)}};
}

// The goods name is part of the key and the line number isn't, so by its key an invoice can hold a
// name once. The number gives the order in which the grid reads the lines.
RecordLayout transportItems(const QString &name)
{
    return {.name = name,
            .updateTable = "BDQMRLXVDCNZKYSXM",
            .columns = {textColumn("jddm", 16, true), textColumn("jdhm", 10, true), textColumn("hwmc", 40, true),
                        numberColumn("sl_zl", 4), numberColumn("dwyj", 4), numberColumn("jflc", 4),
                        numberColumn("je", 2), numberColumn("no", 0)}};
}

// Keyed like the transport items, with the fee's name in place of the goods'.
RecordLayout otherFees(const QString &name)
{
    return {.name = name,
            .updateTable = "BDQMRLXVDCNZKQTXM",
            .columns = {textColumn("jddm", 16, true), textColumn("jdhm", 10, true), textColumn("fymc", 40, true),
                        numberColumn("je", 2), numberColumn("no", 0)}};
}
