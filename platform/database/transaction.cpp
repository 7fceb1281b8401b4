/*
 * Keeps a connection through Qt's ODBC driver, runs statements with bound values on it and fetches
 * result rows by direct ODBC calls. The connection lives in Qt's list under a name made from the
 * object's address, and each method looks it up there. Statements pass through isReady(), which
 * may open a lost connection again, but only outside a transaction and outside a running
 * statement. Failures go through fail() into m_errorText. UnitOfWork builds on this by switching
 * auto-commit off and, when the work ends, back to what it was.
 */
#include "database/transaction.h"

#include "database/data_source.h"
#include "values/gbk.h"

#include <QCoreApplication>
#include <QScopedValueRollback>
#include <QSqlDatabase>
#include <QSqlDriver>
#include <QSqlError>
#include <QSqlQuery>
#include <QSqlResult>

#include <sql.h>
#include <sqlext.h>

#include <array>
#include <clocale>
#include <cmath>
#include <vector>

// As a global it is destroyed after main() has ended, when the application object may be gone; the
// destructor tests for that.
Transaction sqlca;

namespace {

// Numbers are bound as numbers, else a comparison with a computed amount finds nothing.
QVariant bound(const Value &value)
{
    if (value.isDateTime())
        return value.dateTime();
    if (value.isText())
        return value.text();
    // A null still carries a type, that of a text.
    if (!value.isNumber())
        return QVariant(QMetaType::fromType<QString>());
    // Without decimal places the units are the number itself, so 42 is bound as an integer;
    // 3115.26 is bound as a double.
    const Decimal number = value.number();
    return number.places() == 0 ? QVariant(number.units()) : QVariant(number.toDouble());
}

bool run(QSqlQuery &query, const QString &sql, const Values &arguments)
{
    // Has to be set before the statement runs. The rows are then fetched once, from first to last,
    // which is all RowReader does.
    query.setForwardOnly(true);
    if (!query.prepare(sql))
        return false;
    for (const Value &argument : arguments)
        query.addBindValue(bound(argument));
    return query.exec();
}

// Reads the rows on the query's own handle: reading them through QSqlQuery takes twice as long.
class RowReader {
public:
    // The query must have been run already, and both it and the list of columns must outlive the
    // reader, which keeps only the handle and a reference.
    RowReader(const QSqlQuery &query, const QList<ResultColumn> &columns)
        : m_statement(query.result()->handle().value<void *>()), m_columns(columns), m_known(columns.size())
    {
    }

    // 1 and the row, 0 behind the last one, -1 on failure.
    int next(Values &row)
    {
        const SQLRETURN result = SQLFetch(m_statement);
        if (result == SQL_NO_DATA)
            return 0;
        if (!SQL_SUCCEEDED(result))
            return -1;
        row.clear();
        row.reserve(m_columns.size());
        // ODBC counts columns from 1, the list from 0. They are read from left to right, because
        // many drivers allow SQLGetData no other order. Each successful read appends exactly one
        // value, so the row matches the columns.
        for (m_number = 1; m_number <= m_columns.size(); ++m_number) {
            const ResultColumn &column = m_columns.at(m_number - 1);
            const bool read = column.type == ValueType::Text     ? readText(row)
                              : column.type == ValueType::Number ? readNumber(row, column.places)
                                                                 : readDateTime(row);
            if (!read)
                return -1;
        }
        return 1;
    }

    QString errorText() const
    {
        // Zeroed, so that the result is an empty text if there is no diagnostic record.
        std::array<SQLWCHAR, 1024> text{};
        SQLSMALLINT length = 0;
        SQLINTEGER code = 0;
        std::array<SQLWCHAR, 6> state{};
        SQLGetDiagRecW(SQL_HANDLE_STMT, m_statement, 1, state.data(), &code, text.data(), text.size(), &length);
        return QString::fromUtf16(reinterpret_cast<const char16_t *>(text.data()));
    }

private:
    // Most columns repeat a few texts. Kept once each, they take half the memory of a long list, and its time.
    const Value &shared(const QStringView text)
    {
        // The last character picks the slot: "1" has code 49 and goes to slot 1, and so does "A"
        // with 65. Such texts merely displace each other, as the whole text is compared before a
        // slot is used.
        Value &known = m_known[m_number - 1][text.isEmpty() ? 0 : text.back().unicode() % knownTexts];
        if (!known.isText() || known.text() != text)
            known = Value(text.toString());
        return known;
    }

    // The toolkit may take 0.1 ms to find a day's midnight, and no time to count on from it.
    QDateTime localTime(const QDate &date, const QTime &time)
    {
        // Sixteen days in a row fall into sixteen different slots, so neighbouring dates don't
        // displace each other.
        QDateTime &midnight = m_midnights[size_t(date.toJulianDay()) % knownDays];
        if (midnight.date() != date)
            midnight = QDateTime(date, QTime(0, 0));
        // If the clocks went forward an hour in the night, ten hours after midnight is 11:00 and
        // not 10:00; the comparison below notices it.
        const QDateTime counted = midnight.addMSecs(time.msecsSinceStartOfDay());
        // Not where the clocks changed on that day.
        return counted.date() == date && counted.time() == time ? counted : QDateTime(date, time);
    }

    bool readText(Values &row)
    {
        QString text;
        while (true) {
            // ODBC gives the length that was left before this call, and ends each piece with a
            // null character. Of 600 characters the first call reports 1200 bytes and delivers 511
            // characters, the second reports 178 bytes and delivers the other 89.
            SQLLEN bytes = 0;
            const SQLRETURN result = SQLGetData(m_statement, SQLUSMALLINT(m_number), SQL_C_WCHAR, m_text.data(),
                                                SQLLEN(sizeof m_text), &bytes);
            if (result == SQL_NO_DATA)
                break;
            if (!SQL_SUCCEEDED(result))
                return false;
            // Has to come before the length is used: the mark for null is negative and would pass
            // for a short text.
            if (bytes == SQL_NULL_DATA) {
                row.append(Value());
                return true;
            }
            // SQL_NO_TOTAL is negative too, and would otherwise count as a length that fits.
            const bool whole = bytes != SQL_NO_TOTAL && bytes < SQLLEN(sizeof m_text);
            if (whole && text.isEmpty()) {
                row.append(shared(QStringView(m_text.data(), bytes / 2)));
                return true;
            }
            text.append(m_text.data(), whole ? bytes / 2 : qsizetype(m_text.size()) - 1);
            if (whole)
                break;
        }
        row.append(Value(text));
        return true;
    }

    bool readNumber(Values &row, int places)
    {
        // Read as characters, so that Decimal gets the digits themselves and no binary fraction.
        // This relies on the decimal point that open() sets by the locale.
        std::array<char, 64> text;
        SQLLEN bytes = 0;
        if (!SQL_SUCCEEDED(SQLGetData(m_statement, SQLUSMALLINT(m_number), SQL_C_CHAR, text.data(), text.size(),
                                      &bytes)))
            return false;
        if (bytes == SQL_NULL_DATA)
            row.append(Value());
        else
            row.append(Value(Decimal::parse(QString::fromLatin1(text.data())).rounded(places)));
        return true;
    }

    bool readDateTime(Values &row)
    {
        SQL_TIMESTAMP_STRUCT time{};
        SQLLEN bytes = 0;
        if (!SQL_SUCCEEDED(SQLGetData(m_statement, SQLUSMALLINT(m_number), SQL_C_TYPE_TIMESTAMP, &time, sizeof time,
                                      &bytes)))
            return false;
        // ODBC gives the fraction in billionths of a second: 250000000 becomes 250 ms.
        if (bytes == SQL_NULL_DATA)
            row.append(Value());
        else
            row.append(Value(localTime(QDate(time.year, time.month, time.day),
                                       QTime(time.hour, time.minute, time.second, int(time.fraction / 1000000)))));
        return true;
    }

    SQLHANDLE m_statement;
    const QList<ResultColumn> &m_columns;
    // Room for 511 characters and the closing null.
    std::array<QChar, 512> m_text;
    static constexpr int knownTexts = 16;
    std::vector<std::array<Value, knownTexts>> m_known;
    static constexpr int knownDays = 16;
    std::array<QDateTime, knownDays> m_midnights;
    // The column being read, counted from 1; shared() finds the column's slots by it.
    int m_number = 0;
};

}

Transaction::~Transaction()
{
    // The toolkit has closed all connections with the application.
    if (QCoreApplication::instance())
        disconnect();
}

QString Transaction::connectionName() const
{
    return QString("transaction %1").arg(quintptr(this));
}

// Returns false so that callers can write "succeeded || fail(text)".
bool Transaction::fail(const QString &text)
{
    m_errorText = text;
    return false;
}

bool Transaction::connect()
{
    // Also undoes work that was left open. The error is cleared afterwards, so a connection that
    // isReady() opens again leaves no trace of the loss.
    disconnect();
    m_errorText.clear();
    return open();
}

bool Transaction::open()
{
    // PostgreSQL's driver writes numbers as the locale does, and 3115,26 would be read as 311526.
    std::setlocale(LC_NUMERIC, "C");
    QSqlDatabase database = QSqlDatabase::addDatabase("QODBC", connectionName());
    // A missing key arrives as one blank; trimmed, it leads to the default data source.
    const QString source = trimBlanks(settings.database);
    database.setDatabaseName(source.isEmpty() ? data_source::defaultName : source);
    database.setUserName(trimBlanks(settings.logId));
    database.setPassword(trimBlanks(settings.logPassword));
    if (!database.open()) {
        // Kept apart from m_errorText, which later calls clear, so that statements without a
        // connection can still give the reason.
        m_refusal = database.lastError().databaseText();
        return fail(m_refusal);
    }

    // Other databases have no such switch and need none.
    QSqlQuery(database).exec("pragma case_sensitive_like = 1");
    return m_autoCommit || database.transaction() || fail(database.lastError().databaseText());
}

// The driver learns that its server is gone only by a statement, so this is a harmless one.
bool Transaction::answers()
{
    if (!isConnected())
        return fail(m_refusal);
    // The false keeps Qt from opening a closed connection by itself.
    QSqlQuery query(QSqlDatabase::database(connectionName(), false));
    return query.exec("select 1") || fail(query.lastError().databaseText());
}

bool Transaction::isReady()
{
    m_errorText.clear();
    // Within a transaction a new connection would lose the earlier changes and keep the later
    // ones; within a running statement it would take away the query being read. After disconnect()
    // nothing is reopened, but a failed open() stays in Qt's list and is tried again.
    if (!m_autoCommit || m_isStatementOpen || !QSqlDatabase::contains(connectionName()))
        return isConnected() || fail(m_refusal);
    return answers() || connect();
}

void Transaction::disconnect()
{
    if (!QSqlDatabase::contains(connectionName()))
        return;
    // With work left open the driver refuses to let go, and the database stays locked.
    if (!m_autoCommit)
        QSqlDatabase::database(connectionName(), false).rollback();
    // Qt wants no copy of the connection in use at this point, which is why it is never kept in a
    // member.
    QSqlDatabase::removeDatabase(connectionName());
}

bool Transaction::isConnected() const
{
    return QSqlDatabase::database(connectionName(), false).isOpen();
}

bool Transaction::setAutoCommit(bool on)
{
    if (on == m_autoCommit)
        return true;
    // Asked while auto-commit is still on, since only then may a lost connection be replaced.
    if (!on)
        isReady();
    m_autoCommit = on;
    // Without a connection the switch is merely remembered; open() begins the transaction later.
    if (!isConnected())
        return true;
    QSqlDatabase database = QSqlDatabase::database(connectionName(), false);
    // m_autoCommit is already on here, so rollback() begins no new transaction.
    if (on)
        return rollback();
    return database.transaction() || fail(database.lastError().databaseText());
}

bool Transaction::commit()
{
    m_errorText.clear();
    QSqlDatabase database = QSqlDatabase::database(connectionName(), false);
    if (m_autoCommit)
        return database.isOpen();
    // Once PostgreSQL's driver has noticed that the connection is lost, it commits nothing and reports success.
    if (!answers())
        return false;
    if (!database.commit())
        return fail(database.lastError().databaseText());
    // Whether new work can begin shows with its first statement; what was committed is kept all the same.
    database.transaction();
    return true;
}

bool Transaction::rollback()
{
    QSqlDatabase database = QSqlDatabase::database(connectionName(), false);
    if (!database.isOpen())
        return false;
    bool undone = database.rollback();
    if (!undone) {
        // With a full disk SQLite has undone the work by itself, and its driver fails for want of anything to undo.
        QSqlQuery(database).exec("begin");
        undone = database.rollback();
    }
    return undone && (m_autoCommit || database.transaction());
}

int Transaction::execute(const QString &sql, const Values &arguments)
{
    if (!isReady())
        return -1;
    QSqlQuery query(QSqlDatabase::database(connectionName(), false));
    // A driver that doesn't know the number gives -1, which callers would take for a failure.
    if (run(query, sql, arguments))
        return qMax(0, query.numRowsAffected());
    fail(query.lastError().databaseText());
    return -1;
}

int Transaction::executeEach(const QString &sql, const std::function<bool(Values &arguments)> &next)
{
    if (!isReady())
        return -1;
    // While next() runs, it may use this connection for other statements, and none of them may
    // replace it. The former value returns on every way out.
    const QScopedValueRollback isOpen(m_isStatementOpen, true);
    QSqlQuery query(QSqlDatabase::database(connectionName(), false));
    query.setForwardOnly(true);
    bool isDone = query.prepare(sql);
    int touched = 0;
    // Shared by all rows: next() finds the previous row's values in it.
    Values arguments;
    while (isDone && next(arguments)) {
        for (qsizetype i = 0; i < arguments.size(); ++i)
            query.bindValue(int(i), bound(arguments.at(i)));
        isDone = query.exec();
        touched += qMax(0, query.numRowsAffected());
    }
    if (isDone)
        return touched;
    fail(query.lastError().databaseText());
    return -1;
}

int Transaction::select(const QString &sql, const Values &arguments, const QList<ResultColumn> &columns,
                        const std::function<bool(Values &row)> &receive)
{
    if (!isReady())
        return -1;
    const QScopedValueRollback isOpen(m_isStatementOpen, true);
    QSqlQuery query(QSqlDatabase::database(connectionName(), false));
    if (!run(query, sql, arguments)) {
        fail(query.lastError().databaseText());
        return -1;
    }
    RowReader reader(query, columns);
    int count = 0;
    while (true) {
        Values row;
        const int result = reader.next(row);
        if (result < 0) {
            // Some drivers find out only now that the statement can't be run.
            fail(reader.errorText());
            return -1;
        }
        if (result == 0)
            return count;
        ++count;
        // The row at which the receiver stops is counted: stopping at the third gives 3.
        if (!receive(row))
            return count;
    }
}

int Transaction::selectRow(const QString &sql, const Values &arguments, const QList<ResultColumn> &columns,
                           Values &row)
{
    // Stopping at the first row makes the count 0 or 1. Without a row the caller's one stays
    // untouched.
    return select(sql, arguments, columns, [&row](Values &found) {
        row = std::move(found);
        return false;
    });
}

UnitOfWork::UnitOfWork(Transaction &transaction)
    : m_transaction(transaction), m_autoCommitBefore(transaction.autoCommit())
{
    // If auto-commit was off already, this changes nothing, and the end of this unit also decides
    // about the changes made before it.
    m_transaction.setAutoCommit(false);
}

UnitOfWork::~UnitOfWork()
{
    rollback();
}

bool UnitOfWork::commit()
{
    if (!m_open || !m_transaction.commit()) {
        rollback();
        return false;
    }
    m_open = false;
    // commit() has begun a new transaction; switching auto-commit on again ends that empty one.
    m_transaction.setAutoCommit(m_autoCommitBefore);
    return true;
}

void UnitOfWork::rollback()
{
    if (!m_open)
        return;
    m_open = false;
    // Needed besides the next line, which does nothing if auto-commit was off before.
    m_transaction.rollback();
    m_transaction.setAutoCommit(m_autoCommitBefore);
}
