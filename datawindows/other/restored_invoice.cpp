#include "datawindows/other/restored_invoice.h"

QString meantByRestore()
{
    QString condition = "KPRQ >= ? and KPRQ < ? and JDDM like ? escape '!' and JDHM >= ? and JDHM <= ?";
    // A pattern for all must find an invoice without a value, too.
    for (const QString column : {"JQBH", "SHRSBH", "FHRSBH", "CYRSBH", "ZGSWJG_DM", "KPR"})
        condition += " and coalesce(" + column + ", '') like ? escape '!'";
    return condition + " and (DKBZ = ? or ? = '9') and (FPBZ = ? or ? = '9')";
}

QString selectRestoredLines(const QString &columns, const QString &table)
{
    return QString("select %1 from %2 where exists (select 1 from BDQMRLXVDCNZK as HEADER where HEADER.JDDM = %2.JDDM"
                   " and HEADER.JDHM = %2.JDHM and ").arg(columns, table) + meantByRestore() + ")";
}
