#pragma once

#include "values/decimal.h"

// An amount of money in Chinese capitals, as it stands on the invoice beside the figures.
// "Infinity" above 9,999,999,999,999.99; null gives null.
QString f_numtocap(const Decimal &ad_rmb);

// Eight hexadecimal digits in capitals.
QString f_itoz(quint32 n);
