#include "common/f_write_log.h"

#include "common/globals.h"
#include "values/gbk.h"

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
    sqlca.execute(QStringLiteral("insert into QTXTRZGL values (?, ?, ?, ?, ?, ?, ?, ?)"),
                  {now, Decimal::fromDouble(gd_jsq, 0), trimmed(as_yh_id), trimmed(as_yh_lx),
                   trimmed(as_cz_lx), trimmed(as_cz_ym), trimmed(as_cz_bm), trimmed(as_cz_jg)});
    sqlca.commit();
}
