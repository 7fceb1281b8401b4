#include "datawindows/other/restored_invoice.h"

QString meantByRestore()
{
    QString condition = "KPRQ >= ? and KPRQ < ? and JDDM like ? escape '!' and JDHM >= ? and JDHM <= ?";
    // A pattern for all must find an invoice without a value, too.
    for (const QString column : {"JQBH", "SHRSBH", "FHRSBH", "CYRSBH", "ZGSWJG_DM", "KPR"})
        condition += " and coalesce(" + column + ", '') like ? escape '!'";
    return condition + " and (DKBZ = ? or ? = '9') and (FPBZ = ? or ? = '9')";
}

RecordLayout restoredLines(RecordLayout table)
{
    table.from = QString("%1 where exists (select 1 from BDQMRLXVDCNZK as HEADER where HEADER.JDDM = %1.JDDM"
                         " and HEADER.JDHM = %1.JDHM and %2)").arg(table.updateTable, meantByRestore());
    return table;
}
