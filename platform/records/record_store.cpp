/*
 * Keeps rows in memory and turns what has changed into SQL. Each row holds its current values and,
 * once it is in the database, the stored ones; setValue() moves the status on, and update() picks
 * insert, update or delete from the status and from the difference between the two. Deleted rows
 * wait in m_deleted until they are written. update() leaves all this as it is, so that a failed
 * save can be repeated; markSaved() makes the two sides equal after the commit. Signals go out
 * after the rows have changed, so receivers can read the new state at once.
 */
#include "records/record_store.h"

#include "records/row_text.h"
#include "values/gbk.h"

#include <algorithm>
#include <numeric>

namespace {

Value converted(const Value &value, ValueType type)
{
    switch (type) {
    case ValueType::Number:
        return value.number();
    case ValueType::DateTime:
        return value.dateTime();
    case ValueType::Text:
        break;
    }
    // Null stays null instead of becoming a text.
    return value.isNull() ? value : Value(value.text());
}

Value converted(const Value &value, const ColumnLayout &column)
{
    const Value result = converted(value, column.type);
    if (result.isNumber())
        return result.number().rounded(column.places);
    // The limit is measured by gbk::length(), not by the number of QChars. A limit of 0 means
    // none.
    if (result.isText() && column.limit > 0 && gbk::length(result.text()) > column.limit)
        return gbk::left(result.text(), column.limit);
    return result;
}

}

// The layout is held by reference and has to outlive the store.
RecordStore::RecordStore(const RecordLayout &layout, QObject *parent) : QObject(parent), m_layout(layout)
{
    // The number comes from the size of the hash so far, so names must differ by more than their
    // case.
    for (const ColumnLayout &column : layout.columns)
        m_columnNumbers.insert(column.name.toLower(), int(m_columnNumbers.size()) + 1);
}

int RecordStore::column(QStringView name) const
{
    // An unknown name gives 0, which hasColumn() refuses: reading by that name gives null and
    // setting does nothing.
    return m_columnNumbers.value(name.toString().toLower());
}

int RecordStore::retrieve(const Values &arguments)
{
    Values converted = arguments;
    // Arguments beyond those that the layout declares are passed on as they came.
    for (qsizetype i = 0; i < qMin(arguments.size(), m_layout.arguments.size()); ++i)
        converted[i] = ::converted(arguments.at(i), m_layout.arguments.at(i).type);
    QList<ResultColumn> columns;
    for (const ColumnLayout &column : m_layout.columns)
        columns.append({column.type, column.places});

    m_rows.clear();
    m_deleted.clear();
    const int count = sqlca.select(m_layout.select(), converted, columns, [this](Values &values) {
        // The same values go in twice, as current and as stored, so that later changes can be told
        // from what the database holds.
        m_rows.push_back({values, values, Status::Unchanged});
        return true;
    });
    // Taken before the signals, because a receiver may run statements of its own on sqlca.
    m_errorText = sqlca.errorText();
    // Rows read before the failure are dropped, so a failed retrieve leaves none behind.
    if (count < 0)
        m_rows.clear();
    // Receivers see the rows in the order of the select first, then rowsSorted() if the layout has
    // an order.
    emit rowsReset();
    if (!m_layout.sort.isEmpty())
        sort(m_layout.sort);
    return count;
}

void RecordStore::reset()
{
    m_rows.clear();
    m_deleted.clear();
    emit rowsReset();
}

int RecordStore::insertRow(int before)
{
    // With 3 rows, 2 puts the new row in second place, while 0 or 9 makes it row 4.
    const int row = before >= 1 && before <= rowCount() ? before : rowCount() + 1;
    // The status New keeps an untouched row out of isModified() and update() until a cell is set.
    m_rows.insert(m_rows.begin() + row - 1, Row{Values(columnCount()), {}, Status::New});
    emit rowInserted(row);
    return row;
}

void RecordStore::deleteRow(int row)
{
    if (!hasRow(row))
        return;
    const auto place = m_rows.begin() + row - 1;
    // Only a row that the database knows has to be deleted there; a new one just disappears.
    if (!isNew(place->status))
        m_deleted.push_back(std::move(*place));
    m_rows.erase(place);
    emit rowDeleted(row);
}

void RecordStore::addRowsOf(const RecordStore &other)
{
    // Looked up once for all rows. A column that the other store lacks has number 0, for which
    // value() gives null.
    QList<int> sources;
    for (const ColumnLayout &column : m_layout.columns)
        sources.append(other.column(column.name));
    for (int row = 1; row <= other.rowCount(); ++row) {
        Values values(columnCount());
        for (int i = 0; i < columnCount(); ++i)
            values[i] = converted(other.value(row, sources.at(i)), m_layout.columns.at(i));
        // NewModified makes update() insert these rows although nobody has typed in them.
        m_rows.push_back({std::move(values), {}, Status::NewModified});
    }
    emit rowsReset();
}

Value RecordStore::value(int row, int column) const
{
    return hasRow(row) && hasColumn(column) ? m_rows[row - 1].values.at(column - 1) : Value();
}

void RecordStore::setValue(int row, int column, const Value &value)
{
    if (!hasRow(row) || !hasColumn(column))
        return;
    // Converted before it is compared: in a column of 2 places that holds 1.00, setting 1.001
    // counts as no change.
    const Value stored = converted(value, m_layout.columns.at(column - 1));
    Row &changed = m_rows[row - 1];
    if (changed.values.at(column - 1) == stored) {
        emit valueKept(row, column);
        return;
    }
    changed.values[column - 1] = stored;
    // Setting the old value back leaves the row Modified; change() then finds no difference and
    // sends nothing.
    if (changed.status == Status::New)
        changed.status = Status::NewModified;
    else if (changed.status == Status::Unchanged)
        changed.status = Status::Modified;
    emit valueChanged(row, column);
}

Decimal RecordStore::sum(QStringView name) const
{
    const int number = column(name);
    Decimal sum(0);
    for (int row = 1; row <= rowCount(); ++row)
        sum += value(row, number).number();
    return sum;
}

int RecordStore::find(QStringView name, const Value &value, int from) const
{
    const int number = column(name);
    if (number == 0)
        return 0;
    // Only the type is adapted, so a text "5" finds the number 5. Nothing is rounded or cut as in
    // setValue(), so a text longer than the limit finds no row.
    const Value wanted = converted(value, m_layout.columns.at(number - 1).type);
    for (int row = qMax(from, 1); row <= rowCount(); ++row)
        if (m_rows[row - 1].values.at(number - 1) == wanted)
            return row;
    return 0;
}

void RecordStore::sort(const QString &order)
{
    struct Key {
        int index;
        bool descending;
    };
    QList<Key> keys;
    for (const QString &part : order.split(u',', Qt::SkipEmptyParts)) {
        const QStringList words = part.simplified().split(u' ');
        const int number = column(words.first());
        // Nothing has moved yet, so the order stays as it was and no signal goes out.
        if (number == 0)
            return;
        // Any second word but D, or none at all, means ascending.
        keys.append({number - 1, words.size() > 1 && words.at(1).compare(u"D", Qt::CaseInsensitive) == 0});
    }

    // What is compared is worked out once for each row, and only row numbers move while the order is found.
    struct Comparable {
        bool isNull;
        qint64 number;
        QByteArray text;
    };
    std::vector<std::vector<Comparable>> cells(keys.size());
    for (qsizetype i = 0; i < keys.size(); ++i) {
        cells[i].reserve(m_rows.size());
        for (const Row &row : m_rows) {
            const Value &value = row.values.at(keys.at(i).index);
            // Dates and numbers both become integers. Rounding makes figures equal that differ
            // only beyond the column's places. Texts are compared as GBK bytes, which puts the
            // common Chinese characters in the order of their pinyin.
            const qint64 number = value.isDateTime() ? value.dateTime().toMSecsSinceEpoch()
                                  : value.isNumber()
                                      ? value.number().rounded(m_layout.columns.at(keys.at(i).index).places).units()
                                      : 0;
            cells[i].push_back({value.isNull(), number, value.isText() ? gbk::encode(value.text()) : QByteArray()});
        }
    }
    const auto compare = [&cells](int a, int b, qsizetype i) -> int {
        const Comparable &first = cells[i][a];
        const Comparable &second = cells[i][b];
        // Null comes before any value: if just the first is null, this gives 0 - 1 = -1.
        // Descending order puts nulls last.
        if (first.isNull || second.isNull)
            return int(second.isNull) - int(first.isNull);
        if (first.number != second.number)
            return first.number < second.number ? -1 : 1;
        return first.text.compare(second.text);
    };
    std::vector<int> places(m_rows.size());
    std::iota(places.begin(), places.end(), 0);
    // The first key with a difference decides. Equal rows must give false in both directions, as
    // std::stable_sort demands.
    std::stable_sort(places.begin(), places.end(), [&](int a, int b) {
        for (qsizetype i = 0; i < keys.size(); ++i)
            if (const int difference = compare(a, b, i))
                return keys.at(i).descending ? difference > 0 : difference < 0;
        return false;
    });

    // places holds old positions in their new order: {2, 0, 1} puts the third row first. Each
    // position occurs once, so no row is moved twice.
    std::vector<Row> sorted;
    sorted.reserve(m_rows.size());
    for (const int place : places)
        sorted.push_back(std::move(m_rows[place]));
    m_rows = std::move(sorted);
    emit rowsSorted();
}

RecordStore::Status RecordStore::status(int row) const
{
    return hasRow(row) ? m_rows[row - 1].status : Status::New;
}

bool RecordStore::isModified() const
{
    return !m_deleted.empty() || std::any_of(m_rows.begin(), m_rows.end(), [](const Row &row) {
        return row.status == Status::NewModified || row.status == Status::Modified;
    });
}

bool RecordStore::update()
{
    // Deletions go first, so that their keys are free for the rows written below. Touching no row
    // is accepted here, unlike in the next loop.
    for (const Row &row : m_deleted)
        if (erase(row) < 0)
            return false;
    // Another row may take over the old key of one, whichever comes first.
    for (const Row &row : m_rows)
        if (hasNewKey(row) && erase(row) < 1)
            return false;
    // If two rows swap keys 1 and 2, both are gone by now and both are inserted again; updating
    // them one after the other would collide. Rows that kept their key are updated in place.
    for (int number = 1; number <= rowCount(); ++number) {
        const Row &row = m_rows[number - 1];
        if ((row.status == Status::NewModified || hasNewKey(row))
            && write(m_layout.insert(), insertedValues(number)) < 1)
            return false;
        if (row.status == Status::Modified && !hasNewKey(row) && !change(row))
            return false;
    }
    // write() has left its text behind if a deleted row was already gone, which is no failure.
    m_errorText.clear();
    return true;
}

bool RecordStore::hasNewKey(const Row &row) const
{
    // This test has to come first: a new row has no stored values, and stored.at() would be out of
    // range.
    if (row.status != Status::Modified)
        return false;
    for (int i = 0; i < columnCount(); ++i)
        if (m_layout.columns.at(i).key && row.stored.at(i) != row.values.at(i))
            return true;
    return false;
}

int RecordStore::write(const QString &sql, const Values &arguments)
{
    const int touched = sqlca.execute(sql, arguments);
    // Touching no row is no error to the database, so its own text would say nothing about it.
    m_errorText = touched == 0 ? "没有更新任何记录！" : sqlca.errorText();
    return touched;
}

Values RecordStore::insertedValues(int row) const
{
    Values values;
    // Values go in column order without those that aren't updatable; the placeholders of the
    // layout's insert have to agree with that.
    for (int column = 1; column <= columnCount(); ++column) {
        if (m_layout.columns.at(column - 1).updatable)
            values.append(value(row, column));
    }
    return values;
}

bool RecordStore::change(const Row &row)
{
    QStringList changes;
    Values values;
    for (int i = 0; i < columnCount(); ++i) {
        if (!m_layout.columns.at(i).updatable || row.stored.at(i) == row.values.at(i))
            continue;
        changes.append(databaseName(m_layout.columns.at(i)) + "=?");
        values.append(row.values.at(i));
    }
    // Happens when a value was set back or only columns that aren't updatable differ. An update
    // with nothing to set would be no valid SQL.
    if (changes.isEmpty())
        return true;
    // This appends the key to values, so it has to follow the loop: in "set a=?,b=? where id=?"
    // the arguments are a, b, id.
    const QString condition = keyCondition(row, values);
    return write(QString("update %1 set %2 where %3").arg(m_layout.updateTable, changes.join(u','), condition),
                 values) > 0;
}

int RecordStore::erase(const Row &row)
{
    Values values;
    const QString condition = keyCondition(row, values);
    return write(QString("delete from %1 where %2").arg(m_layout.updateTable, condition), values);
}

QString RecordStore::keyCondition(const Row &row, Values &values) const
{
    QStringList conditions;
    for (int i = 0; i < columnCount(); ++i) {
        if (!m_layout.columns.at(i).key)
            continue;
        conditions.append(databaseName(m_layout.columns.at(i)) + "=?");
        // The stored key finds the row in the table even if another has been typed since.
        values.append(row.stored.at(i));
    }
    // Without a key every row of the table would be meant.
    return conditions.isEmpty() ? "1=0" : conditions.join(" and ");
}

void RecordStore::markSaved()
{
    m_deleted.clear();
    for (Row &row : m_rows) {
        // An untouched row was not written, so it stays New and is inserted once somebody fills
        // it.
        if (row.status == Status::New)
            continue;
        row.status = Status::Unchanged;
        row.stored = row.values;
    }
}

QString RecordStore::exportText() const
{
    QString lines;
    for (const Row &row : m_rows)
        lines += rowText(row.values) + "\r\n";
    return lines;
}

int RecordStore::importText(const QString &lines)
{
    // Rows are gathered apart, so that one bad line leaves the store as it was.
    std::vector<Row> rows;
    for (QStringView line : QStringView(lines).split(u'\n')) {
        // Lines may end with "\r\n", as exportText() writes them, or with "\n" alone.
        if (line.endsWith(u'\r'))
            line.chop(1);
        if (line.isEmpty())
            continue;
        std::optional<Values> values = rowFromText(line, m_layout.columns);
        if (!values)
            return -1;
        rows.push_back({std::move(*values), {}, Status::NewModified});
    }
    // The rows are moved out one by one, but the vector keeps its size, which is the number given
    // back.
    std::move(rows.begin(), rows.end(), std::back_inserter(m_rows));
    emit rowsReset();
    return int(rows.size());
}

QString saveTogether(const QList<RecordStore *> &stores, const std::function<bool()> &further)
{
    UnitOfWork work(sqlca);
    // A return from here leaves before commit(), and no store has been marked: all keep their
    // changes for another try.
    for (RecordStore *store : stores) {
        if (!store->update())
            return store->layout().updateTable;
    }
    // The list must hold at least one store, whose table is named if further() or the commit
    // fails.
    if ((further && !further()) || !work.commit())
        return stores.first()->layout().updateTable;
    // Marked only after the commit; done sooner, a failed commit would leave rows that count as
    // saved but aren't.
    for (RecordStore *store : stores)
        store->markSaved();
    return {};
}
