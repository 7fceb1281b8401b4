#include "common/number_text.h"

#include "support/print.h"

TEST(NumberText, WritesAmountsInCapitals)
{
    const struct {
        const char *amount;
        QString text;
    } cases[] = {
        {"0", u"零元整"_qs},
        {"0.004", u"零元整"_qs},
        {"-0.004", u"零元整"_qs},
        {"0.005", u"壹分"_qs},
        {"0.05", u"伍分"_qs},
        {"0.5", u"伍角"_qs},
        {"0.55", u"伍角伍分"_qs},
        {"1", u"壹元整"_qs},
        {"1.005", u"壹元零壹分"_qs},
        {"1.0000", u"壹元整"_qs},
        {"10", u"壹拾元整"_qs},
        {"101", u"壹佰零壹元整"_qs},
        {"110", u"壹佰壹拾元整"_qs},
        {"1005.5", u"壹仟零伍元伍角"_qs},
        {"1020.3", u"壹仟零贰拾元叁角"_qs},
        {"1234.56", u"壹仟贰佰叁拾肆元伍角陆分"_qs},
        {"3000.07", u"叁仟元零柒分"_qs},
        {"10500", u"壹万零伍佰元整"_qs},
        {"50000.5", u"伍万元伍角"_qs},
        {"100500", u"壹拾万零伍佰元整"_qs},
        {"100000005", u"壹亿伍元整"_qs},
        {"100010000", u"壹亿壹万元整"_qs},
        {"120000000", u"壹亿贰仟万元整"_qs},
        {"200000000.01", u"贰亿元零壹分"_qs},
        {"1000000000000", u"壹万亿元整"_qs},
        {"9999999999999.99", u"玖万玖仟玖佰玖拾玖亿玖仟玖佰玖拾玖万玖仟玖佰玖拾玖元玖角玖分"_qs},
        {"9999999999999.995", u"Infinity"_qs},
        {"10000000000000", u"Infinity"_qs},
        {"-9000000000000000000", u"Infinity"_qs},
        {"-12.5", u"负数：壹拾贰元伍角"_qs},
        {"-1000", u"负数：壹仟元整"_qs},
        {"", QString()},
    };
    for (const auto &one : cases)
        EXPECT_EQ(f_numtocap(Decimal::parse(QString::fromLatin1(one.amount))), one.text) << one.amount;
}

TEST(NumberText, WritesCheckValuesInEightDigits)
{
    EXPECT_EQ(f_itoz(0), u"00000000"_qs);
    EXPECT_EQ(f_itoz(255), u"000000FF"_qs);
    EXPECT_EQ(f_itoz(quint32(-1)), u"FFFFFFFF"_qs);
}
