/*
 * Writes lines to the system log and keeps those that the database refuses as notes. f_write_log()
 * numbers a line and tries to insert it; a failure leaves a note, and a success is the occasion to
 * deliver the notes still waiting. gd_jsq supplies the numbers, and lastLogNumber() finds the
 * highest one used in the table or the notes.
 */
#include "common/f_write_log.h"

#include "base/globals.h"
#include "settings/note.h"
#include "values/gbk.h"

#include <QJsonArray>

#include <cstdio>

namespace {

const char waitingLines[] = "pending/log";

// Keeps null apart from empty on the way through JSON, so that columnsOf() can restore it as a
// null value.
QJsonValue trimmed(const QString &text)
{
    return text.isNull() ? QJsonValue() : QJsonValue(trimBlanks(text));
}

// Whole seconds, else the last line of a day lies behind that day's end.
Values columnsOf(const QJsonObject &line)
{
    // Time, number and user id come first: writeWaitingLines() takes these three to recognise a
    // line.
    Values columns = {QDateTime::fromSecsSinceEpoch(line["time"].toInteger()),
                      Decimal::fromDouble(line["number"].toDouble(), 0)};
    for (const QJsonValue &text : line["texts"].toArray())
        columns.append(text.isString() ? Value(text.toString()) : Value());
    return columns;
}

bool insert(const Values &columns)
{
    const bool inserted = sqlca.execute("insert into QTXTRZGL values (?, ?, ?, ?, ?, ?, ?, ?)", columns) >= 0;
    if (!inserted)
        std::fprintf(stderr, "system log: %s\n", qPrintable(sqlca.errorText()));
    // The commit comes first in the condition, so it also runs after a failed insert.
    return sqlca.commit() && inserted;
}

void writeWaitingLines()
{
    for (Note note : Note::allIn(waitingLines)) {
        if (!note.hold())
            continue;
        // A run may have ended between writing the line and removing its note.
        const Values columns = columnsOf(note.content());
        Values row;
        const int found = sqlca.selectRow("select 1 from QTXTRZGL where RZ_SJ = ? and RZ_JSQ = ? and RZ_YH_ID = ?",
                                          columns.mid(0, 3), {{}}, row);
        // A line already in the table only loses its note. If the look itself failed, found is
        // negative and the note stays for another try.
        if (found > 0 || (found == 0 && insert(columns)))
            note.remove();
    }
}

}

void f_write_log(const QString &as_yh_id, const QString &as_yh_lx, const QString &as_cz_lx, const QString &as_cz_ym,
                 const QString &as_cz_bm, const QString &as_cz_jg)
{
    // The number is used up even if the insert fails, as the note carries it.
    gd_jsq += 1;
    const QJsonObject line = {{"time", QDateTime::currentSecsSinceEpoch()},
                              {"number", gd_jsq},
                              {"texts", QJsonArray{trimmed(as_yh_id), trimmed(as_yh_lx), trimmed(as_cz_lx),
                                                   trimmed(as_cz_ym), trimmed(as_cz_bm), trimmed(as_cz_jg)}}};
    if (insert(columnsOf(line)))
        writeWaitingLines();
    else
        Note::write(waitingLines, line);
}

// Notes count too: with 41 in the table and 42 waiting, the result is 42. An empty table gives 0.
double lastLogNumber()
{
    Values row;
    const int found = sqlca.selectRow("select max(RZ_JSQ) from QTXTRZGL", {}, {{ValueType::Number}}, row);
    double last = found > 0 ? std::max(0.0, row[0].number().or_(0).toDouble()) : 0;
    for (const Note &note : Note::allIn(waitingLines))
        last = std::max(last, note.content()["number"].toDouble());
    return last;
}

QString logCode(Logged operation)
{
    return QString::asprintf("%02d", int(operation));
}

void writeLog(Logged operation, const QString &page, const QString &table, const QString &result)
{
    f_write_log(gs_yh_id, gs_yh_lx, logCode(operation), page, table, result);
}

// Log times are whole seconds, so a start of 10:00:00.500 misses a line of 10:00:00. A failed
// select counts as not logged.
bool isLoggedSince(const QDateTime &time, const QString &userId, const QString &result)
{
    Values row;
    return sqlca.selectRow("select 1 from QTXTRZGL where RZ_SJ >= ? and RZ_YH_ID = ? and RZ_CZ_JG = ?",
                           {time, userId, result}, {{}}, row) > 0;
}
