#pragma once

#include "records/record_layout.h"

#include <QHash>
#include <QObject>

#include <vector>

// The rows of a data object: retrieved, changed and written back, without any widget.
// Rows and columns count from 1. Reading or writing outside of them gives null and does nothing.
class RecordStore : public QObject {
    Q_OBJECT

public:
    enum class Status { New, NewModified, Unchanged, Modified };

    explicit RecordStore(const RecordLayout &layout, QObject *parent = nullptr);

    const RecordLayout &layout() const { return m_layout; }

    // Replaces all rows by those of the layout's select; gives their number, or -1 and then no row.
    int retrieve(const Values &arguments = {});
    // Forgets everything, deletions too.
    void reset();

    int rowCount() const { return int(m_rows.size()); }
    int columnCount() const { return int(m_layout.columns.size()); }
    // 0 if there is none of that name; either case.
    int column(QStringView name) const;

    // Puts an empty row before the given one, or at the end for 0; gives its number.
    int insertRow(int before = 0);
    void deleteRow(int row);
    // Adds all rows of another store as new ones, cell by cell where the columns have the same name.
    void addRowsOf(const RecordStore &other);

    Value value(int row, int column) const;
    Value value(int row, QStringView name) const { return value(row, column(name)); }
    QString text(int row, QStringView name) const { return value(row, column(name)).text(); }
    Decimal number(int row, QStringView name) const { return value(row, column(name)).number(); }
    QDateTime dateTime(int row, QStringView name) const { return value(row, column(name)).dateTime(); }

    // Converts to the column's type and places; a text longer than the column's limit is cut to it.
    // Setting an equal value changes no status.
    void setValue(int row, int column, const Value &value);
    void setValue(int row, QStringView name, const Value &value) { setValue(row, column(name), value); }

    Decimal sum(QStringView name) const;
    // The first row from the given one on that holds the value; 0 if none.
    int find(QStringView name, const Value &value, int from = 1) const;

    // "kprq D, hj A"; a name that is no column changes nothing. Rows that are equal keep their order.
    void sort(const QString &order);

    Status status(int row) const;
    bool isModified() const;

    // Writes deletions, then changes and new rows; false on the first failure, or if a changed row is no longer
    // in the table. A deleted one that is gone already is no failure.
    // A row with another key than before is deleted and inserted, so its layout has to hold the table's every column.
    // It neither commits nor changes a status: call markSaved() once the commit has succeeded.
    bool update();
    void markSaved();
    // The arguments of the layout's insert, for those who write many rows themselves.
    Values insertedValues(int row) const;
    // The database's own text about the last failed retrieve or update.
    QString errorText() const { return m_errorText; }

    // One line a row, cells separated by tabs. Import adds to the rows and gives their number, or -1 and adds none.
    QString exportText() const;
    int importText(const QString &lines);

signals:
    void rowsReset();
    void rowsSorted();
    void rowInserted(int row);
    void rowDeleted(int row);
    void valueChanged(int row, int column);
    // It was set to what it was; an open editor may show something else.
    void valueKept(int row, int column);

private:
    struct Row {
        Values values;
        Values stored; // as in the database; empty for a new row
        Status status = Status::New;
    };

    bool hasRow(int row) const { return row >= 1 && row <= rowCount(); }
    bool hasColumn(int column) const { return column >= 1 && column <= columnCount(); }
    static bool isNew(Status status) { return status == Status::New || status == Status::NewModified; }

    bool hasNewKey(const Row &row) const;
    bool change(const Row &row);
    // The number of rows touched, or -1.
    int erase(const Row &row);
    int write(const QString &sql, const Values &arguments);
    QString keyCondition(const Row &row, Values &values) const;

    const RecordLayout &m_layout;
    QHash<QString, int> m_columnNumbers;
    std::vector<Row> m_rows;
    std::vector<Row> m_deleted;
    QString m_errorText;
};

// Saves all of the stores or none, in one unit of work, and then counts their rows as saved. Further statements that
// belong to it come last. Gives the table that failed, the first one if no single one is to blame; empty after success.
[[nodiscard]] QString saveTogether(const QList<RecordStore *> &stores, const std::function<bool()> &further = {});
