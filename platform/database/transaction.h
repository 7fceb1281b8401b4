#pragma once

#include "values/value.h"

#include <QString>
#include <QStringList>

#include <functional>

enum class ValueType { Text, Number, DateTime };

// How a result's columns are to be read: the driver's own types can't be trusted for computed ones.
struct ResultColumn {
    ValueType type = ValueType::Text;
    int places = 0;
};

// The program's one connection to its database. Values are always bound, never pasted into a statement.
// A connection that was lost is opened again before a statement or a piece of work begins, never within one, and no
// statement is sent twice: one that got no answer may have taken effect.
class Transaction {
public:
    Transaction() = default;
    ~Transaction();
    Transaction(const Transaction &) = delete;
    Transaction &operator=(const Transaction &) = delete;

    // As read from the settings file.
    struct Settings {
        QString dbms, database, logId, logPassword, serverName, userId, databasePassword, lock, dbParm;
    } settings;

    bool connect();
    void disconnect();
    bool isConnected() const;

    // While auto-commit is off, a new piece of work begins by itself after each commit or rollback.
    // Switching it on undoes what hasn't been committed.
    bool autoCommit() const { return m_autoCommit; }
    bool setAutoCommit(bool on);
    bool commit();
    bool rollback();

    // Runs a statement that returns no rows; gives the number of rows it touched, or -1.
    int execute(const QString &sql, const Values &arguments = {});

    // The same for many rows, which takes half the time: the statement runs with each set of values that next() gives,
    // until it returns false. After a failure the rows before it remain to be undone.
    int executeEach(const QString &sql, const std::function<bool(Values &arguments)> &next);

    // Hands over the rows one by one until the receiver returns false; gives their number, or -1.
    int select(const QString &sql, const Values &arguments, const QList<ResultColumn> &columns,
               const std::function<bool(Values &row)> &receive);

    // 1 and the first row; 0 if there is none; -1 on failure.
    int selectRow(const QString &sql, const Values &arguments, const QList<ResultColumn> &columns, Values &row);

    // The database's own words about the last failure; empty after a success. Undoing work leaves them alone,
    // so that they can be shown afterwards.
    QString errorText() const { return m_errorText; }

private:
    QString connectionName() const;
    bool open();
    bool answers();
    bool isReady();
    bool fail(const QString &text);

    bool m_autoCommit = true;
    bool m_isStatementOpen = false;
    QString m_refusal; // why the connection couldn't be opened
    QString m_errorText;
};

extern Transaction sqlca;

// Several changes that are kept together or not at all. Without a successful commit() they are undone,
// and only then is auto-commit what it was before.
class UnitOfWork {
public:
    explicit UnitOfWork(Transaction &transaction);
    ~UnitOfWork();
    UnitOfWork(const UnitOfWork &) = delete;
    UnitOfWork &operator=(const UnitOfWork &) = delete;

    // Ends the work; false means that nothing of it was kept.
    bool commit();
    void rollback();

private:
    Transaction &m_transaction;
    bool m_autoCommitBefore;
    bool m_open = true;
};
