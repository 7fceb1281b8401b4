/*
 * Holds a text, a number, a date-time or nothing, and converts on request. The constructors turn a
 * null number and an invalid date-time into nothing, so that isNull() is true for them as well.
 */
#include "values/value.h"

Value::Value(const Decimal &number)
{
    if (!number.isNull())
        m_content = number;
}

Value::Value(const QDateTime &dateTime)
{
    if (dateTime.isValid())
        m_content = dateTime;
}

QString Value::text() const
{
    // A text made from a null string is still a text, so it must not come back as the null text.
    if (const QString *text = std::get_if<QString>(&m_content))
        return text->isNull() ? "" : *text;
    if (const Decimal *number = std::get_if<Decimal>(&m_content))
        return number->toString();
    if (const QDateTime *dateTime = std::get_if<QDateTime>(&m_content))
        return dateTime->toString("yyyy-MM-dd HH:mm:ss");
    return {};
}

Decimal Value::number() const
{
    if (const Decimal *number = std::get_if<Decimal>(&m_content))
        return *number;
    if (const QString *text = std::get_if<QString>(&m_content))
        return Decimal::parse(*text);
    return {};
}

QDateTime Value::dateTime() const
{
    if (const QDateTime *dateTime = std::get_if<QDateTime>(&m_content))
        return *dateTime;
    if (const QString *text = std::get_if<QString>(&m_content))
        return QDateTime::fromString(*text, Qt::ISODateWithMs);
    return {};
}

bool operator==(const Value &a, const Value &b)
{
    // Different kinds are never equal: the text "5" isn't the number 5. Numbers compare by amount,
    // so 1.5 equals 1.50.
    return a.m_content == b.m_content || (a.isNumber() && b.isNumber() && a.number() == b.number());
}
