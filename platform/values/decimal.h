#pragma once

#include <QString>

#include <compare>

// An exact decimal number: 64-bit units and their places. Money and quantities are never binary fractions.
// A default one is null: null spreads through every calculation, and a comparison with it is false.
// A result that 64 bits can't hold is null too.
class Decimal {
public:
    constexpr Decimal() = default;
    Decimal(int whole) : m_units(whole), m_null(false) {}
    Decimal(qint64 whole) : m_units(whole), m_null(false) {}

    static Decimal fromUnits(qint64 units, int places);
    // Reads "-12.5", "1,234.50" and "1.2e3"; anything else, the empty text included, is null.
    static Decimal parse(QStringView text);
    static Decimal fromDouble(double number, int places);

    bool isNull() const { return m_null; }
    // False for null.
    bool isZero() const { return !m_null && m_units == 0; }
    bool isNegative() const { return !m_null && m_units < 0; }

    qint64 units() const { return m_units; }
    int places() const { return m_places; }

    // Halves go away from zero.
    Decimal rounded(int places) const;
    Decimal magnitude() const;
    // Null counts as the number given.
    Decimal or_(const Decimal &other) const { return m_null ? other : *this; }

    // All places, no grouping; null gives the null text.
    QString toString() const;
    QString toString(int places) const;
    // Without needless zeros behind the point.
    QString toShortString() const;
    // "1,234.50"
    QString toGroupedString(int places) const;
    double toDouble() const;
    // Cut towards zero; 0 for null.
    qint64 toInteger() const;

    Decimal operator-() const;
    friend Decimal operator+(const Decimal &a, const Decimal &b);
    friend Decimal operator-(const Decimal &a, const Decimal &b);
    // Exact as long as it fits: the places add up.
    friend Decimal operator*(const Decimal &a, const Decimal &b);
    Decimal &operator+=(const Decimal &other) { return *this = *this + other; }

    friend bool operator==(const Decimal &a, const Decimal &b);
    friend std::partial_ordering operator<=>(const Decimal &a, const Decimal &b);

private:
    qint64 m_units = 0;
    qint16 m_places = 0;
    bool m_null = true;
};
