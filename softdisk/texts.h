#pragma once

// How the disks write numbers, texts and times. A disk's time is the clock on the wall, kept as if it were UTC.

#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// A place in one of the disks' texts of fixed layout.
struct Field {
    size_t position;
    size_t width;

    std::string_view of(std::string_view text) const { return text.substr(position, width); }
    void put(std::string &text, std::string_view value) const { text.replace(position, width, value); }
};

std::string hexNumber(uint64_t number, size_t width);
/// Nothing if a character is no hex digit or the number needs more than 63 bits.
std::optional<int64_t> readHexNumber(std::string_view digits);

/// Two capital digits for each byte, filled with blanks ("20"); nothing if the text doesn't fit the width.
std::optional<std::string> hexText(std::string_view text, size_t width);
std::optional<std::string> readHexText(std::string_view digits);

bool isDecimal(std::string_view digits);

using Date = std::chrono::sys_days;
using Time = std::chrono::sys_seconds;

std::string dateText(Date date);                   // YYYYMMDD
std::optional<Date> readDate(std::string_view text);
std::string timeText(Time time);                   // YYYYMMDDHHMMSS
std::optional<Time> readTime(std::string_view text);
Date lastDayOfMonth(Date date, int monthsLater);
Time timeOfComputer();
