#pragma once

#include "records/record_layout.h"

#include <QFile>
#include <QMap>

#include <optional>

// The main tables as text files, for backups and for other installations: in GBK, one line a row, no headings.
// Entries are those of gs_lomt_tablename_chinese, after which the files are named.

inline constexpr int headerTable = 1;
inline constexpr int userTable = 4;
// Headers, transport items and other fees.
inline const QList<int> invoiceTables = {headerTable, 2, 3};

QString tableFile(const QString &folder, int entry);
const RecordLayout &mainTable(int entry);

struct WrittenTables {
    QMap<int, int> rows; // how many each entry has; one without any touches no file
    QString failedFile;  // if one can't be written, none is
};

// Writes whole tables, or what their own selects give for the arguments, as one set of files. Nothing if the database
// failed; sqlca has its words.
std::optional<WrittenTables> writeTableFiles(const QString &folder, const QList<int> &entries,
                                             const Values &arguments = {});

// The readable rows of a table's file, one after the other.
class TableReader {
public:
    TableReader(const QString &folder, int entry);

    bool next(Values &row);
    // What is wrong with the file, as far as it has been read; empty if nothing is.
    QString failure() const;
    bool hasReadableRows() const { return m_line > m_damaged.size(); }

private:
    std::optional<Values> nextLine();

    QFile m_file;
    const RecordLayout &m_table;
    QByteArray m_content;
    qsizetype m_position = 0;
    int m_line = 0;
    QStringList m_damaged;
    QString m_failure;
};
