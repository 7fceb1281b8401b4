/*
 * GoogleTest picks these overloads by argument type when it reports a mismatch; a null text shows
 * as (null), an empty one as "".
 */
#pragma once

#include "values/decimal.h"

#include <gtest/gtest.h>

#include <QString>
#include <QStringList>

// Lets a failed expectation show texts instead of bytes.

inline void PrintTo(const QString &text, std::ostream *stream)
{
    *stream << (text.isNull() ? std::string("(null)") : '"' + text.toStdString() + '"');
}

// Brackets mark where each text ends, even if it contains spaces.
inline void PrintTo(const QStringList &texts, std::ostream *stream)
{
    *stream << '[' << texts.join("] [").toStdString() << ']';
}

inline void PrintTo(const Decimal &number, std::ostream *stream)
{
    *stream << (number.isNull() ? std::string("(null)") : number.toString().toStdString());
}
