#include "datawindows/other/table_columns.h"

ColumnLayout textColumn(const char *name, int limit, bool key)
{
    return {.name = name, .limit = limit, .key = key};
}

ColumnLayout numberColumn(const char *name, int places)
{
    return {.name = name, .type = ValueType::Number, .places = places};
}

ColumnLayout dateTimeColumn(const char *name)
{
    return {.name = name, .type = ValueType::DateTime};
}

QList<ColumnLayout> invoiceHeaderColumns()
{
    return {textColumn("jddm", 16, true), textColumn("jdhm", 10, true), textColumn("jqbh", 20),
            dateTimeColumn("kprq"), dateTimeColumn("kpsj"), textColumn("skm", 200),
            textColumn("shr", 80), textColumn("shrsbh", 20), textColumn("fhr", 80), textColumn("fhrsbh", 20),
            textColumn("cyr", 80), textColumn("cyrsbh", 20), textColumn("zgswjg_mc", 80), textColumn("zgswjg_dm", 20),
            numberColumn("yfxj", 2), numberColumn("qtfyxj", 2), numberColumn("hj", 2), textColumn("bz", 200),
            textColumn("kpr", 40), textColumn("spf", 1), textColumn("dkbz", 1), textColumn("fpbz", 1),
            dateTimeColumn("zfrq"), dateTimeColumn("zfsj"), textColumn("zfr", 40),
            textColumn("tpdm", 16), textColumn("tphm", 10)};
}

static QString select(const QList<ColumnLayout> &columns, const QString &prefix, const QString &from)
{
    QStringList names;
    for (const ColumnLayout &column : columns)
        names.append(prefix + column.name.toUpper());
    return "select " + names.join(", ") + " from " + from;
}

QString selectOf(const QList<ColumnLayout> &columns, const QString &from)
{
    return select(columns, {}, from);
}

QString selectOfLines(const QList<ColumnLayout> &columns, const QString &table)
{
    return select(columns, "LINE.",
                  "BDQMRLXVDCNZK INVOICE join " + table + " LINE on LINE.JDDM = INVOICE.JDDM"
                  " and LINE.JDHM = INVOICE.JDHM where INVOICE.KPRQ >= ? and INVOICE.KPRQ < ?"
                  " order by INVOICE.KPRQ, INVOICE.JDDM, INVOICE.JDHM, LINE.NO");
}
