/*
 * Turns values into the text that cells show. shownText tries a code's text first, then the stars
 * of a secret, and else picks the format or mask that formatted applies. There the kind of value
 * decides: numbers go through numberMask, dates through dateTimeFormat. Nothing is kept between
 * calls.
 */
#include "records/value_format.h"

static bool isGeneral(const QString &format)
{
    return format.isEmpty() || format.compare(u"[general]", Qt::CaseInsensitive) == 0;
}

NumberMask numberMask(const QString &mask)
{
    // Of "###,##0.00" this makes 6 digits, at least 1 of them shown, and 2 places, both shown even
    // if they are 0.
    const qsizetype point = mask.indexOf(u'.');
    const QString whole = point < 0 ? mask : mask.first(point);
    NumberMask result;
    result.digits = int(whole.count(u'#') + whole.count(u'0'));
    result.leastDigits = qMax(1, int(whole.count(u'0')));
    result.places = point < 0 ? 0 : int(mask.size() - point - 1);
    result.leastPlaces = point < 0 ? 0 : int(mask.sliced(point).count(u'0'));
    result.grouped = whole.contains(u',');
    return result;
}

QString dateTimeFormat(const QString &format)
{
    QString result = format.toLower();
    // Minutes hide as "n" while the other "m" become months: "yyyy-mm-dd hh:mm" goes by way of
    // "yyyy-MM-dd hh:nn" to "yyyy-MM-dd HH:mm".
    result.replace("hh:mm", "hh:nn");
    result.replace(u'm', u'M');
    result.replace(u'n', u'm');
    return result.replace("hh", "HH");
}

static QString formattedNumber(const Decimal &number, const QString &format)
{
    const NumberMask mask = numberMask(format);
    QString text = mask.grouped ? number.toGroupedString(mask.places) : number.toString(mask.places);
    // Under "0.##" a text of "3.00" shrinks to "3.", and the bare point goes next; under "0.0#" it
    // stops at "3.0".
    for (int places = mask.places; places > mask.leastPlaces && text.endsWith(u'0'); --places)
        text.chop(1);
    if (text.endsWith(u'.'))
        text.chop(1);
    const qsizetype first = text.startsWith(u'-') ? 1 : 0;
    const qsizetype point = text.indexOf(u'.');
    // Under "000" the text "-7" has 1 of 3 digits, so two zeros go in behind the sign: "-007".
    const qsizetype missing = mask.leastDigits - ((point < 0 ? text.size() : point) - first);
    if (!mask.grouped && missing > 0)
        text.insert(first, QString(missing, u'0'));
    return text;
}

QString formatted(const Value &value, const QString &format)
{
    // Hides whatever the cell holds, even that it holds nothing.
    if (!format.isEmpty() && format.count(u'*') == format.size())
        return format;
    if (value.isNull())
        return {};
    if (value.isNumber())
        return isGeneral(format) ? value.text() : formattedNumber(value.number(), format);
    if (!value.isDateTime())
        return value.text();

    const QDateTime dateTime = value.dateTime();
    if (!isGeneral(format))
        return dateTime.toString(dateTimeFormat(format));
    // A date without a time is stored as its midnight.
    return dateTime.toString(dateTime.time() == QTime(0, 0) ? "yyyy-MM-dd"
                                                            : "yyyy-MM-dd HH:mm:ss");
}

QString shownText(const Value &value, const ColumnLayout &column)
{
    for (const CodeText &code : column.codes) {
        if (code.code == value.text())
            return code.text;
    }
    // The mask stands in only where the format says nothing, and not for text.
    const bool useMask = column.edit == EditStyle::Mask && column.type != ValueType::Text && isGeneral(column.format);
    if (column.secret && column.format.isEmpty())
        return QString(value.text().size(), u'*');
    return formatted(value, useMask ? column.mask : column.format);
}
