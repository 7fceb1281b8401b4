#pragma once

#include <QDateTime>

// Where a range of days ends that leaves its end out. Nobody's invoices lie in the year 10000, but as a text it comes
// before all others, and a search up to 9999-12-31 would find nothing.
inline QDateTime dayAfter(const QDate &last)
{
    return last < QDate(9999, 12, 31) ? QDateTime(last.addDays(1), QTime(0, 0)) : QDateTime(last, QTime(23, 59, 59, 999));
}
