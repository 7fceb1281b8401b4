#include "common/number_text.h"

namespace {

void dropLastZeros(QString &text)
{
    while (text.endsWith(u'零'))
        text.chop(1);
}

}

QString f_numtocap(const Decimal &ad_rmb)
{
    static const QString numerals = "零壹贰叁肆伍陆柒捌玖";
    static const QString unitsFromTheRight = "分角元拾佰仟万拾佰仟亿拾佰仟万";

    if (ad_rmb.isNull())
        return {};
    // What rounds to more than 15 digits of fen has no name.
    if (ad_rmb.magnitude() >= Decimal::fromUnits(9'999'999'999'999'995, 3))
        return "Infinity";
    const Decimal amount = ad_rmb.rounded(2);
    if (amount.isZero())
        return "零元整";
    const QString digits = (amount.magnitude() * Decimal(100)).toString(0);

    QString text;
    for (qsizetype i = 0; i < digits.size(); ++i) {
        const QChar unit = unitsFromTheRight[digits.size() - 1 - i];
        if (digits[i] != u'0') {
            text += numerals[digits[i].digitValue()];
            text += unit;
            continue;
        }
        dropLastZeros(text);
        // Within its section a zero is read once; the section's own unit is read without a digit.
        if (unit == u'亿' || unit == u'元' || (unit == u'万' && !text.endsWith(u'亿')))
            text += unit;
        else if (!text.endsWith(u'亿'))
            text += u'零';
    }
    dropLastZeros(text);
    if (text.endsWith(u'元'))
        text += u'整';
    return amount.isNegative() ? "负数：" + text : text;
}

QString f_itoz(quint32 n)
{
    return QString::number(n, 16).toUpper().rightJustified(8, u'0');
}
