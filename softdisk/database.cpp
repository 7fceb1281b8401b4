#include "database.h"

bool Rows::next()
{
    const int result = sqlite3_step(m_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE)
        throw DatabaseError(sqlite3_db_handle(m_statement), result);
    return result == SQLITE_ROW;
}

std::string_view Rows::text(int column) const
{
    const auto *text = reinterpret_cast<const char *>(sqlite3_column_text(m_statement, column));
    return {text, size_t(sqlite3_column_bytes(m_statement, column))};
}

Database::Database(const std::string &path, bool create)
{
    const int flags = SQLITE_OPEN_READWRITE | (create ? SQLITE_OPEN_CREATE : 0);
    const int result = sqlite3_open_v2(path.c_str(), &m_database, flags, nullptr);
    try {
        if (result != SQLITE_OK)
            throw DatabaseError(m_database, result);
        sqlite3_busy_timeout(m_database, 3000);
        runScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON");
    } catch (...) {
        sqlite3_close(m_database);
        throw;
    }
}

Database::~Database()
{
    for (const auto &[sql, statement] : m_statements)
        sqlite3_finalize(statement);
    sqlite3_close(m_database);
}

void Database::runScript(const char *sql)
{
    const int result = sqlite3_exec(m_database, sql, nullptr, nullptr, nullptr);
    if (result != SQLITE_OK)
        throw DatabaseError(m_database, result);
}

sqlite3_stmt *Database::find(const char *sql)
{
    sqlite3_stmt *&statement = m_statements[sql];
    if (!statement) {
        const int result = sqlite3_prepare_v3(m_database, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr);
        if (result != SQLITE_OK)
            throw DatabaseError(m_database, result);
    }
    return statement;
}

void Database::bind(sqlite3_stmt *statement, int position, int64_t value)
{
    sqlite3_bind_int64(statement, position, value);
}

void Database::bind(sqlite3_stmt *statement, int position, std::string_view value)
{
    sqlite3_bind_text(statement, position, value.data() ? value.data() : "", int(value.size()), SQLITE_TRANSIENT);
}

Transaction::Transaction(Database &database, bool changes) : m_database(database)
{
    m_database.change(changes ? "BEGIN IMMEDIATE" : "BEGIN");
}

Transaction::~Transaction()
{
    if (!m_open)
        return;
    try {
        m_database.change("ROLLBACK");
    } catch (const DatabaseError &) {
        // SQLite has rolled back by itself.
    }
}

void Transaction::commit()
{
    m_database.change("COMMIT");
    m_open = false;
}
