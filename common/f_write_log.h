#pragma once

#include <QDateTime>
#include <QString>

// Adds one line to the system log and commits it, together with whatever else is still open on the connection:
// end your own unit of work first. A line that can't be written waits in the installation, with its time and its
// number, and follows the next one that can; only standard error tells of it.
// A null text is stored as null: pass "" for an empty page or table.
void f_write_log(const QString &as_yh_id, const QString &as_yh_lx, const QString &as_cz_lx, const QString &as_cz_ym,
                 const QString &as_cz_bm, const QString &as_cz_jg);

// For a run to go on where the last one stopped.
double lastLogNumber();

// The operations that the log knows, by their codes.
enum class Logged { Login = 1, Exit, Issued, Voided, Changed, Deleted, Imported, Restored, Failed };
QString logCode(Logged operation);

// A line in the name of the user who is logged in.
void writeLog(Logged operation, const QString &page, const QString &table, const QString &result);

bool isLoggedSince(const QDateTime &time, const QString &userId, const QString &result);
