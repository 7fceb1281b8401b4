#include "texts.h"

#include <algorithm>
#include <charconv>
#include <ctime>

namespace {

int hexDigit(char character)
{
    if (character >= '0' && character <= '9')
        return character - '0';
    if (character >= 'A' && character <= 'F')
        return character - 'A' + 10;
    if (character >= 'a' && character <= 'f')
        return character - 'a' + 10;
    return -1;
}

constexpr char hexDigits[] = "0123456789ABCDEF";

int readDecimal(std::string_view digits)
{
    int number = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return number;
}

std::string decimal(int number, size_t width)
{
    std::string digits = std::to_string(number);
    return std::string(width - std::min(width, digits.size()), '0') + digits;
}

}

std::string hexNumber(uint64_t number, size_t width)
{
    std::string digits(width, '0');
    for (auto digit = digits.rbegin(); digit != digits.rend(); ++digit, number >>= 4)
        *digit = hexDigits[number & 15];
    return digits;
}

std::optional<int64_t> readHexNumber(std::string_view digits)
{
    int64_t number = 0;
    for (const char character : digits) {
        const int digit = hexDigit(character);
        if (digit < 0 || number >> 59)
            return {};
        number = number << 4 | digit;
    }
    return number;
}

std::optional<std::string> hexText(std::string_view text, size_t width)
{
    if (width % 2 || text.size() > width / 2)
        return {};
    std::string digits;
    digits.reserve(width);
    for (const unsigned char byte : text) {
        digits += hexDigits[byte >> 4];
        digits += hexDigits[byte & 15];
    }
    while (digits.size() < width)
        digits += "20";
    return digits;
}

std::optional<std::string> readHexText(std::string_view digits)
{
    if (digits.size() % 2)
        return {};
    std::string text;
    text.reserve(digits.size() / 2);
    for (size_t index = 0; index < digits.size(); index += 2) {
        const int high = hexDigit(digits[index]);
        const int low = hexDigit(digits[index + 1]);
        if (high < 0 || low < 0)
            return {};
        text += char(high << 4 | low);
    }
    return text;
}

bool isDecimal(std::string_view digits)
{
    return !digits.empty() && digits.find_first_not_of("0123456789") == std::string_view::npos;
}

std::string dateText(Date date)
{
    const std::chrono::year_month_day day(date);
    return decimal(int(day.year()), 4) + decimal(int(unsigned(day.month())), 2) + decimal(int(unsigned(day.day())), 2);
}

std::optional<Date> readDate(std::string_view text)
{
    if (text.size() != 8 || !isDecimal(text))
        return {};
    const std::chrono::year_month_day day(std::chrono::year(readDecimal(text.substr(0, 4))),
                                          std::chrono::month(unsigned(readDecimal(text.substr(4, 2)))),
                                          std::chrono::day(unsigned(readDecimal(text.substr(6, 2)))));
    if (!day.ok() || int(day.year()) == 0)
        return {};
    return Date(day);
}

std::string timeText(Time time)
{
    const Date date = std::chrono::floor<std::chrono::days>(time);
    const std::chrono::hh_mm_ss clock(time - date);
    return dateText(date) + decimal(int(clock.hours().count()), 2) + decimal(int(clock.minutes().count()), 2)
           + decimal(int(clock.seconds().count()), 2);
}

std::optional<Time> readTime(std::string_view text)
{
    if (text.size() != 14 || !isDecimal(text))
        return {};
    const auto date = readDate(text.substr(0, 8));
    const int hour = readDecimal(text.substr(8, 2));
    const int minute = readDecimal(text.substr(10, 2));
    const int second = readDecimal(text.substr(12, 2));
    if (!date || hour > 23 || minute > 59 || second > 59)
        return {};
    return *date + std::chrono::hours(hour) + std::chrono::minutes(minute) + std::chrono::seconds(second);
}

Date lastDayOfMonth(Date date, int monthsLater)
{
    const std::chrono::year_month_day day(date);
    return Date(day.year() / day.month() / std::chrono::last + std::chrono::months(monthsLater));
}

Time timeOfComputer()
{
    const std::time_t now = std::time(nullptr);
    std::tm local;
    localtime_r(&now, &local);
    return Time(std::chrono::seconds(timegm(&local)));
}
