#pragma once

#include "values/decimal.h"

#include <QDateTime>
#include <QList>
#include <QString>

#include <variant>

// What a cell, an argument or a column of a result holds: a text, a number, a date-time or nothing (null).
// Null is not the empty text.
class Value {
public:
    Value() = default;
    Value(const QString &text) : m_content(text) {}
    Value(const char *text) : m_content(QString::fromUtf8(text)) {}
    Value(const char16_t *text) : m_content(QString::fromUtf16(text)) {}
    Value(const Decimal &number);
    Value(int number) : m_content(Decimal(number)) {}
    Value(const QDateTime &dateTime);
    Value(const QDate &date) : Value(QDateTime(date, QTime(0, 0))) {}

    bool isNull() const { return std::holds_alternative<std::monostate>(m_content); }
    bool isText() const { return std::holds_alternative<QString>(m_content); }
    bool isNumber() const { return std::holds_alternative<Decimal>(m_content); }
    bool isDateTime() const { return std::holds_alternative<QDateTime>(m_content); }

    // Null gives the null text (isNull()); numbers come plain, date-times as "yyyy-MM-dd HH:mm:ss".
    QString text() const;
    // A text is parsed; what is no number is null.
    Decimal number() const;
    QDateTime dateTime() const;

    // Two nulls are the same here, because this is used to see whether something changed.
    friend bool operator==(const Value &a, const Value &b);

private:
    std::variant<std::monostate, QString, Decimal, QDateTime> m_content;
};

using Values = QList<Value>;
