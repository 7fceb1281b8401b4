#include "common/f_write_log.h"

#include "base/globals.h"
#include "values/gbk.h"

#include <cstdio>

namespace {

Value trimmed(const QString &text)
{
    return text.isNull() ? Value() : Value(trimBlanks(text));
}

}

void f_write_log(const QString &as_yh_id, const QString &as_yh_lx, const QString &as_cz_lx, const QString &as_cz_ym,
                 const QString &as_cz_bm, const QString &as_cz_jg)
{
    gd_jsq += 1;
    // Whole seconds, else the last line of a day lies behind that day's end.
    const QDateTime now = QDateTime::fromSecsSinceEpoch(QDateTime::currentSecsSinceEpoch());
    const Values line = {now, Decimal::fromDouble(gd_jsq, 0), trimmed(as_yh_id), trimmed(as_yh_lx),
                         trimmed(as_cz_lx), trimmed(as_cz_ym), trimmed(as_cz_bm), trimmed(as_cz_jg)};
    // The user's work goes on without the line, so only the terminal learns of it.
    if (sqlca.execute("insert into QTXTRZGL values (?, ?, ?, ?, ?, ?, ?, ?)", line) < 0)
        std::fprintf(stderr, "system log: %s\n", qPrintable(sqlca.errorText()));
    sqlca.commit();
}

void writeLog(Logged operation, const QString &page, const QString &table, const QString &result)
{
    f_write_log(gs_yh_id, gs_yh_lx, QString::asprintf("%02d", int(operation)), page, table, result);
}
