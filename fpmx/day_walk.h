#pragma once

#include <QDate>
#include <QString>

#include <functional>

// Reads the records of a period from the tax-control disk, one day after another, and hands over each day that has
// any. Ends with false if the receiver does, or if a day can't be read, which it tells the user.
bool readDays(bool ab_check, QDate adate_qs, QDate adate_zz,
              const std::function<bool(QDate day, const QString &records)> &receive);

void tellUnreadableDay(QDate day, const QString &reason);
