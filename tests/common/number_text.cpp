/*
 * Compares f_numtocap, which writes amounts in Chinese capital numerals, and f_itoz, which writes
 * 32 bits as hexadecimal digits, with expected texts.
 */
#include "common/number_text.h"

#include "support/print.h"

TEST(NumberText, WritesAmountsInCapitals)
{
    // Amounts are rounded to two decimals first: 0.005 becomes 壹分, while -0.004 becomes zero and
    // loses its sign. 9999999999999.995 would round up to 10000000000000, which is out of range,
    // so both give Infinity. An empty amount gives an empty text.
    const struct {
        const char *amount;
        QString text;
    } cases[] = {
        {"0", "零元整"},
        {"0.004", "零元整"},
        {"-0.004", "零元整"},
        {"0.005", "壹分"},
        {"0.05", "伍分"},
        {"0.5", "伍角"},
        {"0.55", "伍角伍分"},
        {"1", "壹元整"},
        {"1.005", "壹元零壹分"},
        {"1.0000", "壹元整"},
        {"10", "壹拾元整"},
        {"101", "壹佰零壹元整"},
        {"110", "壹佰壹拾元整"},
        {"1005.5", "壹仟零伍元伍角"},
        {"1020.3", "壹仟零贰拾元叁角"},
        {"1234.56", "壹仟贰佰叁拾肆元伍角陆分"},
        {"3000.07", "叁仟元零柒分"},
        {"10500", "壹万零伍佰元整"},
        {"50000.5", "伍万元伍角"},
        {"100500", "壹拾万零伍佰元整"},
        {"100000005", "壹亿伍元整"},
        {"100010000", "壹亿壹万元整"},
        {"120000000", "壹亿贰仟万元整"},
        {"200000000.01", "贰亿元零壹分"},
        {"1000000000000", "壹万亿元整"},
        {"9999999999999.99", "玖万玖仟玖佰玖拾玖亿玖仟玖佰玖拾玖万玖仟玖佰玖拾玖元玖角玖分"},
        {"9999999999999.995", "Infinity"},
        {"10000000000000", "Infinity"},
        {"-9000000000000000000", "Infinity"},
        {"-12.5", "负数：壹拾贰元伍角"},
        {"-1000", "负数：壹仟元整"},
        {"", QString()},
    };
    for (const auto &one : cases)
        EXPECT_EQ(f_numtocap(Decimal::parse(QString::fromLatin1(one.amount))), one.text) << one.amount;
}

TEST(NumberText, WritesCheckValuesInEightDigits)
{
    EXPECT_EQ(f_itoz(0), "00000000");
    EXPECT_EQ(f_itoz(255), "000000FF");
    // -1 wraps round to 4294967295, the largest value, which fills all eight digits without
    // padding.
    EXPECT_EQ(f_itoz(quint32(-1)), "FFFFFFFF");
}
