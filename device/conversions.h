#pragma once

#include "values/decimal.h"

#include <QString>

// The hex forms in which the device takes and gives texts and numbers. Lengths are hex characters: two for each
// GBK byte. What doesn't fit, and a negative number, gives the empty text instead of a cut one.

QString f_conversion_asc2hex(const QString &as_asc, int al_len);
QString f_conversion_hex2asc(const QString &as_hex);
// 123.45 with 2 decimals is written as 12345; halves go away from zero.
QString f_conversion_double2hex(const Decimal &ad_number, int ai_decimal, int al_len);
// Never null: what is no hex number is 0.
Decimal f_conversion_hex2double(const QString &as_hex, int ai_decimal);

// A tax office's code, which stands right-aligned behind a digit and as many filling characters as that digit says.
QString taxOfficeCode(const QString &field);
