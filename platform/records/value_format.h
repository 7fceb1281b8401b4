#pragma once

#include "records/record_layout.h"

// What a number mask such as "###,##0.00" says: digits before the point, places behind it, grouping.
// Places written as "#" show only as far as they aren't 0.
struct NumberMask {
    int digits = 0;
    int leastDigits = 1;
    int places = 0;
    int leastPlaces = 0;
    bool grouped = false;
};

NumberMask numberMask(const QString &mask);

// "yyyy-mm-dd" as Qt writes it: after an hour, "mm" are minutes.
QString dateTimeFormat(const QString &format);

// A value as a display format shows it. Null is the empty text; an empty format or "[general]" leaves it as it is.
QString formatted(const Value &value, const QString &format);

// The text of a cell that isn't being edited: its format, its mask or the text of its code.
QString shownText(const Value &value, const ColumnLayout &column);
