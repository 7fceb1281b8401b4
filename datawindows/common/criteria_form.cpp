#include "datawindows/common/criteria_form.h"

#include "common/code_text.h"
#include "records/record_store.h"

namespace {

Criterion typedCriterion(const QString &label, const QString &column, const QString &tag)
{
    return {label, {.name = column, .border = Border::Lowered, .background = Qt::white, .tag = tag}};
}

}

Criterion dateCriterion(const QString &label, const QString &column, const QString &tag)
{
    Criterion criterion = typedCriterion(label, column, tag);
    criterion.column.type = ValueType::DateTime;
    criterion.column.format = "yyyy-mm-dd";
    criterion.column.edit = EditStyle::Mask;
    criterion.column.mask = "yyyy-mm-dd";
    return criterion;
}

Criterion numberCriterion(const QString &label, const QString &column, const QString &tag)
{
    Criterion criterion = typedCriterion(label, column, tag);
    criterion.column.limit = 8;
    criterion.column.edit = EditStyle::Mask;
    criterion.column.mask = "########";
    return criterion;
}

Criterion listCriterion(const QString &label, const QString &column, int limit, const RecordLayout &list,
                        const QString &key, const QString &tag)
{
    Criterion criterion = typedCriterion(label, column, tag);
    criterion.column.limit = limit;
    criterion.column.edit = EditStyle::List;
    criterion.column.list = &list;
    criterion.column.listStores = key;
    criterion.column.listShows = "compute_" + key;
    return criterion;
}

RecordLayout criteriaForm(const QString &name, const QList<Criterion> &criteria, int leftCount, int top, int pitch)
{
    RecordLayout form = {.name = name, .detailHeight = 572};
    for (int i = 0; i < criteria.size(); ++i) {
        const int x = i < leftCount ? 0 : 1367;
        const int y = top + (i < leftCount ? i : i - leftCount) * pitch - 8;
        const Qt::Alignment middle = Qt::AlignVCenter;
        ColumnLayout column = criteria.at(i).column;
        column.place = {x + 631, y, 699, 72};
        column.align = Qt::AlignLeft | middle;
        column.tabOrder = 10 * (i + 1);
        form.texts.append({.name = column.name + "_t", .text = criteria.at(i).label, .place = {x + 41, y, 560, 72},
                           .align = Qt::AlignRight | middle});
        form.columns.append(column);
    }
    return form;
}

static QString selectOnce(const QString &table, const QString &columns, const QString &key)
{
    return QString("select distinct %1 from %2 where trim(%3) <> '' order by %3").arg(columns, table, key);
}

RecordLayout criterionList(const QString &name, const QString &key)
{
    return {.name = name,
            .style = RecordStyle::Grid,
            .select = selectOnce("BDQMRLXVDCNZK", key.toUpper(), key.toUpper()),
            .columns = {{.name = key}},
            .computed = {{.name = "compute_" + key,
                          .compute = [key](const RecordStore &store, int row) { return store.value(row, key); }}}};
}

RecordLayout criterionList(const QString &name, const QString &table, const QString &key, const QString &title,
                           int keyWidth)
{
    return {.name = name,
            .style = RecordStyle::Grid,
            .select = selectOnce(table, title.toUpper() + ", " + key.toUpper(), key.toUpper()),
            .columns = {{.name = title}, {.name = key}},
            .computed = {{.name = "compute_" + key,
                          .compute = [=](const RecordStore &store, int row) -> Value {
                              return f_fill_space(store.text(row, key), keyWidth) + store.text(row, title);
                          }}}};
}
