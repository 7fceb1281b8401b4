#include "taxcontrol.h"
#include "texts.h"

#include <algorithm>
#include <cstring>

namespace {

/// Writes a whole number of any length anew in another base; nothing if a digit doesn't belong to its base.
std::optional<std::string> changeBase(std::string_view digits, int from, int to)
{
    std::string values(1, 0); // lowest digit first
    for (const char character : digits) {
        const auto digit = readHexNumber({&character, 1});
        if (!digit || *digit >= from)
            return {};
        int carry = int(*digit);
        for (char &value : values) {
            carry += value * from;
            value = char(carry % to);
            carry /= to;
        }
        for (; carry; carry /= to)
            values += char(carry % to);
    }
    std::string result;
    for (auto value = values.rbegin(); value != values.rend(); ++value)
        result += "0123456789ABCDEF"[int(*value)];
    return result;
}

void answer(char *buffer, std::string_view text)
{
    std::memcpy(buffer, text.data(), text.size());
    buffer[text.size()] = '\0';
}

}

void Asc2Hex(const char *ascii, int32_t len, char *hex)
{
    answer(hex, hexText(ascii, size_t(std::max(len, 0))).value_or(""));
}

void Hex2Asc(const char *hex, char *ascii)
{
    answer(ascii, readHexText(hex).value_or(""));
}

void Int2Hex(const char *deci, int32_t len, char *hex)
{
    const auto digits = *deci ? changeBase(deci, 10, 16) : std::nullopt;
    const size_t width = size_t(std::max(len, 0));
    answer(hex, digits && digits->size() <= width ? std::string(width - digits->size(), '0') + *digits : "");
}

void Hex2Int(const char *hex, char *deci)
{
    answer(deci, changeBase(hex, 16, 10).value_or("0"));
}
