/*
 * Calculates with decimal numbers kept as 64-bit units and a count of places: 12.50 is 1250 units
 * with 2 places. Sums, products, negation and parsing work in 128 bits and end in narrowed(),
 * which cuts places off until the result fits, or gives null. Addition and comparison first bring
 * both sides to the larger count of places. Rounding is left to rounded(), on which the texts with
 * a given number of places are built.
 */
#include "values/decimal.h"

#include <QLocale>

#include <cmath>
#include <limits>

namespace {

using Wide = __int128;

// With at most 18 places on either side, a 64-bit number is scaled by 10^18 at most and stays
// below 10^37, so neither a sum nor a comparison overflows 128 bits.
constexpr int mostPlaces = 18;

Wide power(int exponent)
{
    Wide result = 1;
    while (exponent-- > 0)
        result *= 10;
    return result;
}

bool fits(Wide units)
{
    return units >= std::numeric_limits<qint64>::min() && units <= std::numeric_limits<qint64>::max();
}

// Integer division cuts towards zero, so half the divisor is first added away from zero: 125 / 10
// becomes 130 / 10 = 13, and -125 gives -13.
Wide divideRounded(Wide units, Wide divisor)
{
    const Wide half = divisor / 2;
    return (units < 0 ? units - half : units + half) / divisor;
}

// Cuts places off until the units fit into 64 bits. Cutting, not rounding, so that rounding later is still right.
Decimal narrowed(Wide units, int places)
{
    while (places > 0 && (!fits(units) || places > mostPlaces)) {
        units /= 10;
        --places;
    }
    return fits(units) ? Decimal::fromUnits(qint64(units), places) : Decimal();
}

QString digits(qint64 units, int places)
{
    // Subtracting from an unsigned 0 also works for the lowest 64-bit number, whose positive
    // counterpart no qint64 holds. The caller adds the sign.
    QString text = QString::number(units < 0 ? 0 - quint64(units) : quint64(units));
    if (places > 0) {
        // Padding leaves a digit before the point: 5 units with 2 places become "005", then
        // "0.05".
        text = text.rightJustified(places + 1, u'0');
        text.insert(text.size() - places, u'.');
    }
    return text;
}

}

Decimal Decimal::fromUnits(qint64 units, int places)
{
    Decimal result(units);
    result.m_places = qint16(places);
    return result;
}

Decimal Decimal::parse(QStringView text)
{
    text = text.trimmed();
    bool negative = false;
    if (!text.isEmpty() && (text.front() == u'-' || text.front() == u'+')) {
        negative = text.front() == u'-';
        text = text.sliced(1);
    }

    int exponent = 0;
    const qsizetype mark = text.indexOf(u'e', 0, Qt::CaseInsensitive);
    if (mark >= 0) {
        bool valid = false;
        exponent = text.sliced(mark + 1).toInt(&valid);
        if (!valid || qAbs(exponent) > 40)
            return {};
        text = text.first(mark);
    }

    Wide units = 0;
    int places = 0;
    int seen = 0;
    bool point = false;
    for (const QChar character : text) {
        if (character == u'.' && !point) {
            point = true;
        } else if (character >= u'0' && character <= u'9') {
            ++seen;
            // Up to 10^36, one more digit still fits into 128 bits; beyond that the text is null
            // instead of overflowing.
            if (units > power(36))
                return {};
            units = units * 10 + (character.unicode() - u'0');
            places += point ? 1 : 0;
        } else if (character != u',' || point || seen == 0) {
            // A second point ends here. Commas are skipped anywhere between the first digit and
            // the point, so "1,23" reads as 123, but ",5" and "1.5,0" are null.
            return {};
        }
    }
    // A sign, a point or an exponent alone is no number, but ".5" and "5." are.
    if (seen == 0)
        return {};

    // "1.2e3" has 12 units and 1 place; 1 - 3 leaves -2 places, so the loop makes it 1200 with
    // none. A negative exponent only adds places.
    places -= exponent;
    while (places < 0) {
        if (units > power(36))
            return {};
        units *= 10;
        ++places;
    }
    return narrowed(negative ? -units : units, places);
}

Decimal Decimal::fromDouble(double number, int places)
{
    if (!std::isfinite(number))
        return {};
    // The shortest text that denotes the number is the one that was meant: 0.125 and not 0.12499999.
    return parse(QString::number(number, 'g', QLocale::FloatingPointShortest)).rounded(places);
}

Decimal Decimal::rounded(int places) const
{
    if (m_null || places == m_places)
        return *this;
    // 12.345 to 2 places is (12345 + 5) / 10 = 1235 units, that is 12.35. More places append
    // zeros, and the result is null if the units then outgrow 64 bits.
    const Wide units = places > m_places ? Wide(m_units) * power(qMin(places - m_places, int(mostPlaces)))
                                         : divideRounded(m_units, power(qMin(m_places - places, 36)));
    return fits(units) ? fromUnits(qint64(units), places) : Decimal();
}

Decimal Decimal::magnitude() const
{
    return isNegative() ? -*this : *this;
}

QString Decimal::toString() const
{
    if (m_null)
        return {};
    const QString text = digits(m_units, m_places);
    // The sign comes from the units, so -0.001 rounded to 2 places has 0 units and reads "0.00",
    // without a minus.
    return m_units < 0 ? u'-' + text : text;
}

QString Decimal::toString(int places) const
{
    return rounded(places).toString();
}

QString Decimal::toShortString() const
{
    QString text = toString();
    // Without a point the zeros at the end count: 100 must not become 1.
    if (!text.contains(u'.'))
        return text;
    while (text.endsWith(u'0'))
        text.chop(1);
    if (text.endsWith(u'.'))
        text.chop(1);
    return text;
}

QString Decimal::toGroupedString(int places) const
{
    QString text = toString(places);
    if (text.isEmpty())
        return text;
    const qsizetype point = text.indexOf(u'.');
    const qsizetype first = text.startsWith(u'-') ? 1 : 0;
    // Goes leftwards, so an inserted comma doesn't shift the places still to come. Stopping at
    // `first` keeps a comma from following the minus: "-123456.00" becomes "-123,456.00".
    for (qsizetype i = (point < 0 ? text.size() : point) - 3; i > first; i -= 3)
        text.insert(i, u',');
    return text;
}

double Decimal::toDouble() const
{
    return m_null ? 0 : double(m_units) / std::pow(10.0, m_places);
}

qint64 Decimal::toInteger() const
{
    return m_null ? 0 : qint64(Wide(m_units) / power(m_places));
}

Decimal Decimal::operator-() const
{
    // Widened first, because the lowest 64-bit number has no positive counterpart in 64 bits.
    return m_null ? *this : narrowed(-Wide(m_units), m_places);
}

Decimal operator+(const Decimal &a, const Decimal &b)
{
    if (a.m_null || b.m_null)
        return {};
    const int places = qMax(a.m_places, b.m_places);
    // 1.5 + 2.25 is 15 * 10 + 225 = 375 units with 2 places.
    return narrowed(Wide(a.m_units) * power(places - a.m_places) + Wide(b.m_units) * power(places - b.m_places),
                    places);
}

Decimal operator-(const Decimal &a, const Decimal &b)
{
    return a + -b;
}

Decimal operator*(const Decimal &a, const Decimal &b)
{
    if (a.m_null || b.m_null)
        return {};
    // Two 64-bit factors can't overflow 128 bits. 1.25 * 0.5 is 625 units with 3 places.
    return narrowed(Wide(a.m_units) * b.m_units, a.m_places + b.m_places);
}

bool operator==(const Decimal &a, const Decimal &b)
{
    // 1.5 equals 1.50. Null is unordered, so it doesn't even equal another null.
    return (a <=> b) == std::partial_ordering::equivalent;
}

std::partial_ordering operator<=>(const Decimal &a, const Decimal &b)
{
    if (a.m_null || b.m_null)
        return std::partial_ordering::unordered;
    const int places = qMax(a.m_places, b.m_places);
    const Wide left = Wide(a.m_units) * power(places - a.m_places);
    const Wide right = Wide(b.m_units) * power(places - b.m_places);
    return left < right   ? std::partial_ordering::less
           : left > right ? std::partial_ordering::greater
                          : std::partial_ordering::equivalent;
}
