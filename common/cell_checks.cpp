#include "common/cell_checks.h"

#include "base/code_text.h"
#include "records/record_store.h"
#include "values/gbk.h"

bool trimCell(RecordStore &store, int row, QStringView column)
{
    const QString typed = store.text(row, column);
    const QString text = trimBlanks(typed);
    if (text.isEmpty())
        return false;
    // Setting a stored text that is longer than what can be typed would cut it.
    if (text != typed)
        store.setValue(row, column, text);
    return true;
}

bool checkTaxpayerId(RecordStore &store, int row, QStringView column)
{
    const QString id = store.text(row, column);
    if (!f_isnsrsbh(id) || id.size() < 15 || id.size() > 20)
        return false;
    store.setValue(row, column, id.toUpper());
    return true;
}
