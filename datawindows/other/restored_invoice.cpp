#include "datawindows/other/restored_invoice.h"

#include "datawindows/common/criteria.h"

RecordLayout restoredHeaders(RecordLayout table)
{
    const CriteriaCondition condition =
        criteriaCondition("kprq kpsj jddm jdhm skm jqbh shrsbh fhrsbh cyrsbh zgswjg_dm kpr dkbz fpbz");
    table.from = "BDQMRLXVDCNZK where " + condition.text;
    table.arguments = condition.arguments;
    return table;
}

RecordLayout restoredLines(RecordLayout table)
{
    RecordLayout lines = restoredHeaders(std::move(table));
    lines.from = QString("%1 where exists (select 1 from %2 and JDDM = %1.JDDM and JDHM = %1.JDHM)")
                     .arg(lines.updateTable, lines.from);
    return lines;
}
