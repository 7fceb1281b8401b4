#pragma once

#include "records/record_layout.h"

#include <optional>

// What may be typed into a column's cells, and which value a typed text denotes.
class EntryRule {
public:
    EntryRule() = default;
    explicit EntryRule(const ColumnLayout &column);
    // For a code or a number of at most so many digits.
    static EntryRule digits(int count);

    bool isNumber() const { return m_type == ValueType::Number; }
    bool isSecret() const { return m_secret; }
    bool takesInputMethod() const { return m_inputMethod && cuts(); }
    // For the toolkit's line edit; empty unless a date is typed.
    QString inputMask() const { return m_inputMask; }

    // What of a typed or pasted piece may stand between two texts. A text that doesn't fit is cut, and it ends before
    // a character that can't be there; a number or a date that doesn't fit is left out as a whole.
    QString fitting(const QString &before, const QString &piece, const QString &after) const;
    bool cuts() const { return m_type == ValueType::Text && !m_onlyDigits; }
    // A copied piece without the blanks and line ends that came along; only between words a blank stays.
    QString trimmed(const QString &before, QString copied, const QString &after) const;
    // An id has 15 to 20 characters; every other code fills its field.
    bool isId() const { return isCode() && m_limit > shortestId; }
    bool isPartOfId(const QString &typed) const { return isId() && !typed.isEmpty() && typed.size() < shortestId; }
    // Neither has blanks, and each has a digit.
    bool isWholeCode(const QString &typed) const;
    bool isFullCode(const QString &typed) const { return typed.size() == m_limit && isWholeCode(typed); }
    // Whether a number that is typed on without this refused key would be another one than was meant.
    bool isMissed(const QString &refused, const QString &number) const;
    // The same, with its limit raised to a longer text that the cell holds.
    EntryRule withRoomFor(const QString &text) const;

    // Nothing if the text can't become a value. An emptied number is null, "-" or "." alone is 0.
    std::optional<Value> value(const QString &text) const;
    // The text with which a value is edited, in its shortest form.
    QString text(const Value &value) const;
    bool denotes(const QString &text, const Value &value) const;

private:
    static constexpr int shortestId = 15;

    bool isCode() const { return m_type == ValueType::Text && !m_secret && !takesInputMethod(); }
    QString fittingNumber(const QString &before, QString number, const QString &after) const;
    QString fittingDigits(const QString &before, const QString &digits, const QString &after) const;
    QString fittingDate(const QString &date) const;
    bool acceptsNumber(QStringView text) const;

    ValueType m_type = ValueType::Text;
    QString m_format;
    QString m_inputMask;
    bool m_onlyDigits = false;
    bool m_inputMethod = true;
    bool m_secret = false;
    int m_limit = 0;
    int m_cellLimit = 0;
    int m_digits = 0;
    int m_places = 0;
};
