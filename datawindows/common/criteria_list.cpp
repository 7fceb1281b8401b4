#include "datawindows/common/criteria_list.h"

#include "base/code_text.h"
#include "records/record_store.h"

RecordLayout criteriaList(const CriteriaList &list)
{
    const QString column = list.column.toLower();
    const QString names = list.nameColumn.isEmpty() ? QString() : ", " + list.nameColumn;
    RecordLayout layout = {
        .name = list.name,
        .style = RecordStyle::Grid,
        .from = QString("%3 where replace(trim(%1), '0', '') <> '' order by %1%2")
                    .arg(list.column, names, list.table),
        .distinct = true,
        .columns = {{.name = column}},
    };
    if (list.nameColumn.isEmpty())
        return layout;
    const QString name = list.nameColumn.toLower();
    layout.columns.append({.name = name});
    layout.computed = {{.name = "compute_" + column,
                        .compute = [column, name, width = list.width](const RecordStore &store, int row) -> Value {
                            return f_fill_space(store.text(row, column), width) + store.text(row, name);
                        }}};
    return layout;
}
