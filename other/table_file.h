#pragma once

#include "records/record_layout.h"

#include <optional>

// The main tables as text files, for backups and for other installations: in GBK, one line a row, no headings.
// Entries are those of gs_lomt_tablename_chinese, after which the files are named.

QString tableFile(const QString &folder, int entry);
const RecordLayout &mainTable(int entry);

// The content of a file with all rows of a table, or with those that its own select gives for the arguments.
// Nothing if the database failed; sqlca has its words.
std::optional<QByteArray> wholeTable(const RecordLayout &table);
std::optional<QByteArray> selectedRows(const RecordLayout &table, const Values &arguments);

// What an earlier run of the day left of a table doesn't stay: a table without rows has no file.
bool writeTableFile(const QString &folder, int entry, const QByteArray &rows);

// Adds the rows of these tables' files whose key the table lacks: those of all files, or none at all if a file is damaged
// or the database fails. Then `failure` tells why.
bool addMissingRows(const QString &folder, const QList<int> &entries, QString &failure);

// The same for one file, of which a damaged line doesn't keep the others out. False if anything had to be left out;
// then `failure` tells what.
bool addReadableRows(const QString &folder, int entry, QString &failure);
