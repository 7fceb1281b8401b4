/*
 * Writes a row of values as one line of text and reads it back. rowText() joins the cells with
 * tabs and has appendText() put a backslash form in place of what would break the line or get
 * lost. rowFromText() splits at the tabs, and valueIn() undoes this and converts each text to its
 * column's type. The two directions must change together: a new escape needs its counterpart in
 * plainText(), which refuses marks it doesn't know.
 */
#include "records/row_text.h"

#include "values/gbk.h"

namespace {

// Can't be mistaken for a text: a real backslash is doubled, so the text \N is written as \\N.
const QString null = "\\N";

void appendText(QString &line, const QString &text)
{
    for (const QChar character : text) {
        switch (character.unicode()) {
        case '\\':
            line += "\\\\";
            break;
        case '\t':
            line += "\\t";
            break;
        case '\r':
            line += "\\r";
            break;
        case '\n':
            line += "\\n";
            break;
        default:
            if (character.unicode() < 128 || gbk::holds({&character, 1}))
                line += character;
            else
                line += QString("\\u%1").arg(character.unicode(), 4, 16, QChar(u'0'));
        }
    }
}

std::optional<QString> plainText(QStringView cell)
{
    if (!cell.contains(u'\\'))
        return cell.toString();
    QString text;
    for (qsizetype i = 0; i < cell.size(); ++i) {
        if (cell.at(i) != u'\\') {
            text += cell.at(i);
            continue;
        }
        // Steps on to the character behind the backslash. A backslash at the very end gives 0,
        // which no branch takes, so the text counts as damaged.
        const char16_t mark = ++i < cell.size() ? cell.at(i).unicode() : 0;
        if (mark == u'\\') {
            text += u'\\';
        } else if (mark == u't') {
            text += u'\t';
        } else if (mark == u'r') {
            text += u'\r';
        } else if (mark == u'n') {
            // Below, i stands on the "u", so more than 4 must be left, itself included, for four
            // digits to follow.
            text += u'\n';
        } else if (mark == u'u' && cell.size() - i > 4) {
            bool isCode = false;
            text += QChar(cell.sliced(i + 1, 4).toUShort(&isCode, 16));
            if (!isCode)
                return {};
            i += 4;
        } else {
            return {};
        }
    }
    return text;
}

std::optional<Value> valueIn(QStringView cell, const ColumnLayout &column)
{
    // Compared before the escapes are undone, because plainText() would refuse this mark.
    if (cell == null)
        return Value();
    const std::optional<QString> text = plainText(cell);
    if (!text)
        return {};
    // Limits are for typing: a longer text came from elsewhere, and was exported as it is.
    if (column.type == ValueType::Text)
        return Value(*text);
    if (column.type == ValueType::DateTime) {
        const QDateTime dateTime = Value(*text).dateTime();
        return dateTime.isValid() ? std::optional(Value(dateTime)) : std::nullopt;
    }
    // With 2 places 12.5 passes, but 12.505 differs from its rounded value and gives nothing.
    const Decimal number = Decimal::parse(*text);
    // Rounding would change an amount without a word.
    return number == number.rounded(column.places) ? std::optional(Value(number.rounded(column.places)))
                                                   : std::nullopt;
}

}

QString rowText(const Values &row)
{
    QString line;
    for (qsizetype i = 0; i < row.size(); ++i) {
        const Value &value = row.at(i);
        if (i > 0)
            line += u'\t';
        if (value.isNull())
            line += null;
        else if (value.isDateTime())
            line += value.dateTime().toString("yyyy-MM-dd HH:mm:ss.zzz");
        else
            appendText(line, value.text());
    }
    return line;
}

std::optional<Values> rowFromText(QStringView line, const QList<ColumnLayout> &columns)
{
    // Each tab is a border between cells, since one within a text was written as \t.
    const QList<QStringView> cells = line.split(u'\t');
    if (cells.size() != columns.size())
        return {};
    Values row;
    row.reserve(cells.size());
    for (qsizetype i = 0; i < cells.size(); ++i) {
        const std::optional<Value> value = valueIn(cells.at(i), columns.at(i));
        // A single unreadable cell rejects the whole row, so no half-read row gets out.
        if (!value)
            return {};
        row.append(*value);
    }
    return row;
}
