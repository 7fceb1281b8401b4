#include "datawindows/other/exchanged_invoices.h"

static RecordLayout ofPeriod(RecordLayout table, const QString &from)
{
    table.from = from + " where KPRQ >= ? and KPRQ < ? order by KPRQ, JDDM, JDHM";
    table.arguments = {{"adt_kprq_qs", ValueType::DateTime}, {"adt_kprq_zz", ValueType::DateTime}};
    return table;
}

RecordLayout exchangedHeaders(const RecordLayout &table)
{
    return ofPeriod(table, table.updateTable);
}

RecordLayout exchangedLines(const RecordLayout &table)
{
    RecordLayout lines = ofPeriod(table, "BDQMRLXVDCNZK join " + table.updateTable + " using (JDDM, JDHM)");
    lines.from += ", NO";
    return lines;
}
