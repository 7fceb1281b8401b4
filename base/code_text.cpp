#include "base/code_text.h"

#include "values/gbk.h"

#include <algorithm>

namespace {

bool isDigit(QChar character)
{
    return character >= u'0' && character <= u'9';
}

bool isDigitOrLetter(QChar character)
{
    return isDigit(character) || (character >= u'A' && character <= u'Z') || (character >= u'a' && character <= u'z');
}

QString validBeginning(const QString &text, int length, bool (*isValid)(QChar))
{
    const auto end = text.begin() + std::clamp<qsizetype>(length, 0, text.size());
    return text.first(std::find_if_not(text.begin(), end, isValid) - text.begin());
}

}

bool f_isfphm(const QString &as_fphm)
{
    return std::all_of(as_fphm.begin(), as_fphm.end(), isDigit);
}

bool isDigits(const QString &text, int length)
{
    return text.size() == length && f_isfphm(text);
}

bool f_isswjgdm(const QString &as_swjgdm)
{
    return f_isfphm(as_swjgdm);
}

bool f_isnsrsbh(const QString &as_nsrsbh)
{
    return std::all_of(as_nsrsbh.begin(), as_nsrsbh.end(), isDigitOrLetter);
}

QString f_get_swjgdm(const QString &as_swjgdm, int al_len)
{
    return validBeginning(as_swjgdm, al_len, isDigit);
}

QString f_get_nsrsbh(const QString &as_nsrsbh, int al_len)
{
    return validBeginning(as_nsrsbh, al_len, isDigitOrLetter);
}

QString f_get_string(const QString &as_str, int al_len)
{
    if (al_len < 2)
        return as_str;
    QString lines;
    QString rest = as_str;
    while (gbk::length(rest) > al_len) {
        const QString line = gbk::left(rest, al_len);
        lines += line + "\r\n";
        rest.remove(0, line.size());
    }
    return lines + rest;
}

QString f_fill_space(const QString &as_str, int al_len)
{
    if (as_str.isNull())
        return {};
    return as_str + QString(qMax(0, al_len + 1 - gbk::length(as_str)), u' ');
}
