#pragma once

#include "taxcontrol.h"
#include "temporary_folder.h"

#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <string>
#include <vector>

/// Runs the office's command and gives back what it printed; a failing command is an exception.
inline std::string taxoffice(const std::string &arguments)
{
    std::FILE *output = popen(("'" TAXOFFICE "' " + arguments).c_str(), "r");
    std::string text;
    for (int character; (character = std::fgetc(output)) != EOF;)
        text += char(character);
    if (pclose(output) != 0)
        throw std::runtime_error("taxoffice " + arguments);
    return text;
}

/// Calls an operation whose last parameter is its reply: the reply, or the status and the disk's error code.
template<class Operation, class... Arguments> std::string ask(Operation operation, Arguments... arguments)
{
    static std::vector<char> buffer(4194305);
    const int status = operation(arguments..., buffer.data());
    if (status == 0)
        return buffer.data();
    std::string error = std::to_string(status);
    if (status == -1) {
        GetLastErr(buffer.data());
        error += std::string(" ") + buffer.data();
    }
    return error;
}

/// The same for an operation without a reply; success is "0".
template<class Operation, class... Arguments> std::string tell(Operation operation, Arguments... arguments)
{
    const std::string result = ask([&](char *reply) {
        *reply = '\0';
        return operation(arguments...);
    });
    return result.empty() ? "0" : result;
}

inline std::string hex(long long number, int width)
{
    char digits[65];
    Int2Hex(std::to_string(number).c_str(), width, digits);
    return digits;
}

/// The example's issuing text with another number, date and total.
std::string issuingText(const std::string &number, const std::string &date = "20061020", long long total = 53456);
