#include "office.h"

#include "example.h"

std::string issuingText(const std::string &number, const std::string &date, long long total)
{
    std::string text = exampleText;
    text.replace(0, 8, date);
    text.replace(8, 12, hex(total, 12));
    text.replace(20, 12, hex(total, 12));
    return text.replace(248, 8, number);
}
