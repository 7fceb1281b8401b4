/*
 * Boils a column's layout down to a few limits and applies them both to typing and to reading
 * values. fitting() judges a piece together with the text on either side of it: numbers, digit
 * codes and dates that can't be accepted come back as an empty string, while free text may be cut.
 * value() and text() lead from the edited text to the stored value and back, and fittingDate()
 * runs through both to bring a date into its standard form. The constructor sets all limits; only
 * withRoomFor() alters one, in a copy.
 */
#include "records/entry_rule.h"

#include "records/value_format.h"
#include "values/gbk.h"

#include <QRegularExpression>

#include <algorithm>

// Digits on both sides of the point together, for a number without a mask: with 2 places, 16
// remain before the point.
static constexpr int mostDigits = 18;

static bool isDigit(QChar character)
{
    // QChar::isDigit() would also accept the digits of other scripts.
    return character >= u'0' && character <= u'9';
}

// "￥12,500.00" and "12 500.00元" as they stand in other programs' tables.
static QString withoutGroups(const QString &piece)
{
    // The caller normalizes first, so the full-width ￥ has already become the ¥ of this pattern.
    static const QRegularExpression currency("^[¥$]\\s*|\\s*元$");
    // A comma or blank goes only between a digit and exactly three more: "12,500" becomes "12500",
    // but "1,50" keeps its comma and is refused later.
    static const QRegularExpression separator("(?<=[0-9])[ ,](?=[0-9]{3}(?![0-9]))");
    return piece.normalized(QString::NormalizationForm_KC).trimmed().remove(currency).remove(separator);
}

EntryRule::EntryRule(const ColumnLayout &column)
    : m_type(column.type), m_inputMethod(column.inputMethod), m_secret(column.secret),
      m_limit(column.typedLimit > 0 ? column.typedLimit : column.limit), m_cellLimit(column.limit),
      m_places(column.places)
{
    const bool masked = column.edit == EditStyle::Mask;
    if (m_type == ValueType::DateTime) {
        m_format = dateTimeFormat(masked ? column.mask : "yyyy-mm-dd");
        m_inputMask = m_format;
        // Each letter becomes a required digit, so yyyy-MM-dd turns into 9999-99-99; the ending
        // makes the line edit show "_" in unfilled places.
        for (QChar &character : m_inputMask)
            character = character.isLetter() ? u'9' : character;
        m_inputMask += ";_";
        return;
    }
    m_digits = mostDigits - m_places;
    if (!masked)
        return;
    const NumberMask mask = numberMask(column.mask);
    m_digits = mask.digits;
    m_places = mask.places;
    m_onlyDigits = m_type == ValueType::Text;
    // The stricter limit wins, 6 for a field of 6 under a mask of 8 digits. A field limit of 0
    // sets none, so the mask decides alone.
    if (m_onlyDigits)
        m_limit = m_limit > 0 ? qMin(m_limit, m_digits) : m_digits;
}

EntryRule EntryRule::digits(int count)
{
    return EntryRule({.name = {}, .edit = EditStyle::Mask, .mask = QString(count, u'#')});
}

// Unfinished numbers such as "-", "." and "5." must pass, or nobody could type on to the finished
// one. With 3 digits and 2 places "-123.45" passes, "1234" and "1.234" don't; a second point fails
// as a non-digit in the fraction.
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

// Half a number is another number, so only zeros that end a copied fraction are cut off.
QString EntryRule::fittingNumber(const QString &before, QString number, const QString &after) const
{
    // With 2 places "12.5000" shrinks to "12.50", and with none "12.00" shrinks to "12". Each
    // round shortens the number, and once its point is gone the next failure ends the loop.
    while (!acceptsNumber(QString(before + number + after))) {
        const bool endsInNothing = number.contains(u'.') && (number.endsWith(u'0') || number.endsWith(u'.'));
        if (!endsInNothing || !after.isEmpty())
            return {};
        number.chop(1);
    }
    return number;
}

// "2026-07-01", "2026/7/1" or "20260701".
QString EntryRule::fittingDate(const QString &date) const
{
    const QDateTime unparted = QDateTime::fromString(date, QString(m_format).remove(u'-'));
    if (unparted.isValid() && date.size() == m_format.size() - m_format.count(u'-'))
        return text(unparted);
    // value() pads single digits, so "2026/7/1" comes back as "2026-07-01".
    return text(value(QString(date).replace(u'/', u'-')).value_or(Value()));
}

QString EntryRule::fittingDigits(const QString &before, const QString &digits, const QString &after) const
{
    const bool fits = before.size() + digits.size() + after.size() <= m_limit;
    return fits && std::all_of(digits.begin(), digits.end(), isDigit) ? digits : QString();
}

QString EntryRule::fitting(const QString &before, const QString &piece, const QString &after) const
{
    if (isNumber())
        return fittingNumber(before, withoutGroups(piece), after);
    if (m_onlyDigits)
        return fittingDigits(before, piece.normalized(QString::NormalizationForm_KC).trimmed().remove(u' '), after);
    if (m_type == ValueType::DateTime)
        return fittingDate(piece);

    // A Windows line end has to become one character first, or it would leave two blanks.
    QString whole = QString(piece).replace("\r\n", "\n");
    // The search also rewrites what it passes: line ends and tabs turn into blanks before the
    // control character test could stop at them.
    const auto refused = std::find_if(whole.begin(), whole.end(), [](QChar &character) {
        if (character.isSpace() && character != u'\u3000') // the wide blank of Chinese texts
            character = u' ';
        return character < u' ' || !gbk::holds(QStringView(&character, 1));
    });
    QString cut = whole.first(refused - whole.begin());
    // With a limit of 10 and neighbours of 4 and 3, 3 are left. Neighbours that already exceed the
    // limit leave 0, not a negative length.
    if (m_limit > 0)
        cut = gbk::left(cut, qMax(0, m_limit - gbk::length(before) - gbk::length(after)));
    // Part of a code or an id is another one.
    return cut == whole || m_inputMethod || m_secret ? cut : QString();
}

QString EntryRule::trimmed(const QString &before, QString copied, const QString &after) const
{
    // With this option \s also matches the wide Chinese blank and the no-break space.
    static const QRegularExpression leading("^\\s+", QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression trailing("\\s+$", QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression cellEnd("[\r\n\t]+$");
    // Web pages and chats put characters without width into long words.
    copied.removeIf([](QChar character) { return character.category() == QChar::Other_Format; });
    if (before.isEmpty() || !takesInputMethod())
        copied.remove(leading);
    // Before further text only line ends and tabs go, so "word \r\n" keeps the blank that parts it
    // from the next word.
    return copied.remove(after.isEmpty() || !takesInputMethod() ? trailing : cellEnd);
}

bool EntryRule::isWholeCode(const QString &typed) const
{
    // The lower bound is tested here, the upper one by fitting(), which returns a code that is too
    // long as empty. A limit of 8 takes exactly 8 characters, a limit of 18 takes 15 to 18.
    return isCode() && typed.size() >= (isId() ? shortestId : m_limit) && !typed.contains(u' ')
           && std::any_of(typed.begin(), typed.end(), isDigit) && fitting({}, typed, {}) == typed;
}

bool EntryRule::isMissed(const QString &refused, const QString &number) const
{
    // Chinese input methods give "。" for the point key. A second point is no loss, as the number
    // has one already. The refused text must not be empty for a number, since its first character
    // is read.
    const bool isPoint = refused == u"." || refused == u"。";
    return isNumber() && (refused.at(0).isDigit() || (isPoint && !number.contains(u'.')));
}

EntryRule EntryRule::withRoomFor(const QString &text) const
{
    EntryRule roomy = *this;
    // Limits only grow: "-12345.6" asks for 5 digits before the point, and the places stay as they
    // are. A text counts up to the cell's own limit at most.
    if (isNumber())
        roomy.m_digits = qMax(m_digits, int(text.section(u'.', 0, 0).remove(u'-').size()));
    else if (m_limit > 0)
        roomy.m_limit = qMax(m_limit, gbk::length(m_cellLimit > 0 ? gbk::left(text, m_cellLimit) : text));
    return roomy;
}

std::optional<Value> EntryRule::value(const QString &text) const
{
    switch (m_type) {
    case ValueType::Text:
        return Value(text.isNull() ? "" : text);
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

    // An untouched date mask reads as "--", which means no date rather than a wrong one.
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

// A stored 2026-07-01 08:30 is edited as "2026-07-01" where the format has no time. Comparing
// texts finds that unchanged, while comparing values would see midnight and lose the 08:30.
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
