#include "records/entry_rule.h"

#include "records/value_format.h"
#include "values/gbk.h"

#include <algorithm>

static constexpr int mostDigits = 18;

static bool isDigit(QChar character)
{
    return character >= u'0' && character <= u'9';
}

EntryRule::EntryRule(const ColumnLayout &column)
    : m_type(column.type), m_upperCase(column.upperCase), m_limit(column.limit), m_places(column.places)
{
    const bool masked = column.edit == EditStyle::Mask;
    if (m_type == ValueType::DateTime) {
        m_format = dateTimeFormat(masked ? column.mask : QStringLiteral("yyyy-mm-dd"));
        m_inputMask = m_format;
        for (QChar &character : m_inputMask)
            character = character.isLetter() ? u'9' : character;
        m_inputMask += QStringLiteral(";_");
        return;
    }
    m_digits = mostDigits - m_places;
    if (!masked)
        return;
    const NumberMask mask = numberMask(column.mask);
    m_digits = mask.digits;
    m_places = mask.places;
    m_onlyDigits = m_type == ValueType::Text;
    if (m_onlyDigits)
        m_limit = m_limit > 0 ? qMin(m_limit, m_digits) : m_digits;
}

bool EntryRule::acceptsNumber(QStringView text) const
{
    if (text.startsWith(u'-'))
        text = text.sliced(1);
    const qsizetype point = text.indexOf(u'.');
    const QStringView whole = point < 0 ? text : text.first(point);
    const QStringView fraction = point < 0 ? QStringView() : text.sliced(point + 1);
    return whole.size() <= m_digits && fraction.size() <= m_places && (point < 0 || m_places > 0)
           && std::all_of(whole.begin(), whole.end(), isDigit)
           && std::all_of(fraction.begin(), fraction.end(), isDigit);
}

QString EntryRule::fitting(const QString &before, const QString &piece, const QString &after) const
{
    QString result = piece;
    if (isNumber() || m_onlyDigits)
        result = result.normalized(QString::NormalizationForm_KC).remove(u',').simplified();

    if (isNumber()) {
        result.truncate(2 * mostDigits);
        while (!result.isEmpty() && !acceptsNumber(QString(before + result + after)))
            result.chop(1);
        return result;
    }

    // Copied cells and lines end with what separated them.
    while (result.endsWith(u'\n') || result.endsWith(u'\r') || result.endsWith(u'\t'))
        result.chop(1);
    result.replace(QStringLiteral("\r\n"), QStringLiteral(" "));
    const auto refused = std::find_if(result.begin(), result.end(), [this](QChar &character) {
        if (character == u'\n' || character == u'\r' || character == u'\t')
            character = u' ';
        return character < u' ' || !gbk::holds(QStringView(&character, 1)) || (m_onlyDigits && !isDigit(character));
    });
    result.truncate(refused - result.begin());
    if (m_upperCase)
        result = result.toUpper();
    return m_limit > 0 ? gbk::left(result, qMax(0, m_limit - gbk::length(before) - gbk::length(after))) : result;
}

std::optional<Value> EntryRule::value(const QString &text) const
{
    switch (m_type) {
    case ValueType::Text:
        return Value(text.isNull() ? QStringLiteral("") : text);
    case ValueType::Number: {
        if (text.isEmpty())
            return Value();
        if (!std::any_of(text.begin(), text.end(), isDigit))
            return Value(0);
        const Decimal number = Decimal::parse(text).rounded(m_places);
        return number.isNull() ? std::nullopt : std::optional<Value>(number);
    }
    case ValueType::DateTime:
        break;
    }

    if (!std::any_of(text.begin(), text.end(), isDigit))
        return Value();
    // "2026-2-3" is left when the second digits were never typed.
    QStringList parts = text.split(u'-');
    for (QString &part : parts)
        part = part.size() == 1 ? u'0' + part : part;
    const QDateTime dateTime = QDateTime::fromString(parts.join(u'-'), m_format);
    return dateTime.isValid() && dateTime.date().year() > 0 ? std::optional<Value>(dateTime) : std::nullopt;
}

QString EntryRule::text(const Value &value) const
{
    if (value.isNumber())
        return value.number().toShortString();
    if (value.isDateTime())
        return value.dateTime().toString(m_format);
    return value.text();
}

bool EntryRule::denotes(const QString &text, const Value &value) const
{
    if (m_type == ValueType::Text)
        return text == value.text();
    const std::optional<Value> typed = this->value(text);
    if (!typed)
        return false;
    // A date that is typed over a date-time leaves its time alone as long as the date is the same.
    return value.isDateTime() && typed->isDateTime() ? text == this->text(value) : *typed == value;
}
