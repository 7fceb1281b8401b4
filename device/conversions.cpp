#include "device/conversions.h"

#include "device/outside_functions.h"
#include "device/reply_buffer.h"

QString f_conversion_asc2hex(const QString &as_asc, int al_len)
{
    ReplyBuffer hex(al_len);
    outside::asc2hex(gbk::encode(trimBlanks(as_asc)), al_len, hex.bytes());
    return hex.text();
}

QString f_conversion_hex2asc(const QString &as_hex)
{
    const QByteArray hex = gbk::encode(trimBlanks(as_hex));
    ReplyBuffer text(int(hex.size()) * 2);
    outside::hex2asc(hex, text.bytes());
    return trimBlanks(text.text());
}

QString f_conversion_double2hex(const Decimal &ad_number, int ai_decimal, int al_len)
{
    const Decimal scaled = ad_number.rounded(qMax(ai_decimal, 0));
    if (scaled.isNull())
        return "";
    ReplyBuffer hex(al_len);
    outside::int2hex(QByteArray::number(scaled.units()), al_len, hex.bytes());
    return hex.text();
}

Decimal f_conversion_hex2double(const QString &as_hex, int ai_decimal)
{
    const QByteArray hex = gbk::encode(trimBlanks(as_hex));
    ReplyBuffer digits(int(hex.size()) * 2 + 1);
    outside::hex2int(hex, digits.bytes());
    return Decimal::fromUnits(digits.text().toLongLong(), qMax(ai_decimal, 0));
}

QString taxOfficeCode(const QString &field)
{
    const int filled = field.isEmpty() ? 0 : qMax(field.front().digitValue(), 0);
    return field.right(11 - filled);
}
