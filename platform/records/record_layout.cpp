/*
 * Turns a layout's column list into its select and insert statements, both in list order and both
 * naming the columns through databaseName, so that results and bound values can be matched to
 * columns by position.
 */
#include "records/record_layout.h"

#include <algorithm>

QString RecordLayout::select() const
{
    return selectOf(columns, from, distinct);
}

QString RecordLayout::insert() const
{
    QStringList names;
    for (const ColumnLayout &column : columns) {
        if (column.updatable)
            names.append(databaseName(column));
    }
    // One mark for each name gathered above: three updatable columns give "?,?,?". Values have to
    // be bound in that order, leaving out the other columns.
    const QString marks = QStringList(names.size(), "?").join(u',');
    return QString("insert into %1 (%2) values (%3)").arg(updateTable, names.join(u','), marks);
}

ColumnLayout &RecordLayout::column(QStringView name)
{
    const auto found = std::ranges::find(columns, name, &ColumnLayout::name);
    if (found == columns.end())
        qFatal("%s has no column %s", qPrintable(this->name), qPrintable(name.toString()));
    return *found;
}

QString databaseName(const ColumnLayout &column)
{
    return column.databaseName.isEmpty() ? column.name.toUpper() : column.databaseName;
}

QString selectOf(const QList<ColumnLayout> &columns, const QString &from, bool distinct)
{
    QStringList names;
    for (const ColumnLayout &column : columns)
        names.append(databaseName(column));
    return (distinct ? "select distinct " : "select ") + names.join(", ") + " from " + from;
}
