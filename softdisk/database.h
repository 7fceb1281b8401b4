#pragma once

#include <sqlite3.h>

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>

struct DatabaseError : std::runtime_error {
    DatabaseError(sqlite3 *database, int code) : std::runtime_error(sqlite3_errmsg(database)), code(code) { }
    int code;
};

/// The rows of one select, read one after the other. The texts it hands out live until the next row.
class Rows {
public:
    explicit Rows(sqlite3_stmt *statement) : m_statement(statement) { }
    ~Rows() { sqlite3_reset(m_statement); }
    Rows(const Rows &) = delete;
    Rows &operator=(const Rows &) = delete;

    bool next();
    int64_t number(int column) const { return sqlite3_column_int64(m_statement, column); }
    std::string_view text(int column) const;
    bool isNull(int column) const { return sqlite3_column_type(m_statement, column) == SQLITE_NULL; }

private:
    sqlite3_stmt *m_statement;
};

/// An open database file. Every change is on the disk when its transaction has been committed.
class Database {
public:
    explicit Database(const std::string &path, bool create = false);
    ~Database();
    Database(const Database &) = delete;
    Database &operator=(const Database &) = delete;

    // The statements stay prepared, found again by the address of their text: pass literals only.
    template<class... Values> Rows select(const char *sql, const Values &...values)
    {
        return Rows(prepare(sql, values...));
    }
    template<class... Values> void change(const char *sql, const Values &...values) { select(sql, values...).next(); }
    void runScript(const char *sql);

private:
    template<class... Values> sqlite3_stmt *prepare(const char *sql, const Values &...values)
    {
        sqlite3_stmt *statement = find(sql);
        int position = 0;
        (bind(statement, ++position, values), ...);
        return statement;
    }
    sqlite3_stmt *find(const char *sql);
    void bind(sqlite3_stmt *statement, int position, int64_t value);
    void bind(sqlite3_stmt *statement, int position, std::string_view value);

    sqlite3 *m_database = nullptr;
    std::unordered_map<const char *, sqlite3_stmt *> m_statements;
};

/// Undoes everything since its beginning unless it is committed.
class Transaction {
public:
    Transaction(Database &database, bool changes);
    ~Transaction();
    Transaction(const Transaction &) = delete;
    Transaction &operator=(const Transaction &) = delete;

    void commit();

private:
    Database &m_database;
    bool m_open = true;
};
