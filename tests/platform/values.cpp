/*
 * Pins down how text is measured and cut in GBK bytes, how decimal amounts are read, calculated
 * and printed, and how null differs from empty and from zero. Each case builds its own values.
 * Order matters only among the conversions of the third case, where one call must not affect the
 * next.
 */
#include "values/decimal.h"
#include "values/gbk.h"
#include "values/value.h"

#include "support/print.h"

TEST(Gbk, CountsAndCutsInBytesWithoutSplittingACharacter)
{
    EXPECT_EQ(gbk::length(u"甲公司A"), 7);
    // Each Chinese character takes two bytes, so a cut after byte 5 would halve 司, and only 4
    // bytes come back.
    EXPECT_EQ(gbk::left("甲公司A", 5), "甲公");
    EXPECT_EQ(gbk::right("A甲公司", 5), "公司");
    // Positions count from 1: bytes 2 to 5 are meant.
    EXPECT_EQ(gbk::mid("A甲公司", 2, 4), "甲公");
    // Byte 3 is the second half of 甲, so only what lies whole inside is taken.
    EXPECT_EQ(gbk::mid("A甲公司", 3, 3), "公");
    EXPECT_EQ(gbk::encode("甲"), QByteArray("\xBC\xD7"));
    EXPECT_EQ(gbk::decode("\xBC\xD7"), "甲");
}

TEST(Gbk, KnowsWhatItLacks)
{
    EXPECT_TRUE(gbk::holds(u"㎡￥—×，。ABC"));
    EXPECT_FALSE(gbk::holds(u"한"));
    EXPECT_FALSE(gbk::holds(u"😀"));
}

TEST(Gbk, ADamagedTextLeavesNothingBehindForTheNext)
{
    // The lone first byte must not wait inside the decoder, or it would pair with the BC of the
    // next call.
    gbk::decode("A\xBC");
    EXPECT_EQ(gbk::decode("\xBC\xD7"), "甲");
    EXPECT_EQ(gbk::encode("한A"), "?A");
    // Half a surrogate pair tests the encoder in the same way.
    gbk::encode(QString("😀").first(1));
    EXPECT_EQ(gbk::encode("甲"), "\xBC\xD7");
}

TEST(Decimal, ParsesAndPrints)
{
    // An empty second column marks text that parses to nothing. Decimal places survive as written,
    // so 12.50 keeps its zero.
    const struct {
        const char *text;
        const char *printed;
    } cases[] = {{"12.50", "12.50"}, {"-0.05", "-0.05"},  {"1,234.5", "1234.5"}, {".5", "0.5"},  {"12.", "12"},
                 {"1.2e3", "1200"},  {"5E-2", "0.05"},    {"", ""},              {"-", ""},      {"1.2.3", ""},
                 {"12a", ""},        {"1e99", ""},        {"99999999999999999999", ""},          {",1", ""}};
    for (const auto &c : cases)
        EXPECT_EQ(Decimal::parse(QString::fromUtf8(c.text)).toString().toStdString(), c.printed) << c.text;
    EXPECT_EQ(Decimal::parse(u"-1234567.891").toGroupedString(2), "-1,234,567.89");
    EXPECT_EQ(Decimal::parse(u"-123.4").toGroupedString(2), "-123.40");
    EXPECT_EQ(Decimal::parse(u"1.0500").toShortString(), "1.05");
}

TEST(Decimal, CalculatesExactly)
{
    // The product is 0.125, a tie, and ties round away from zero on both sides.
    const Decimal product = Decimal::parse(u"0.5") * Decimal::parse(u"0.25") * Decimal(1);
    EXPECT_EQ(product.rounded(2).toString(), "0.13");
    EXPECT_EQ((-product).rounded(2).toString(), "-0.13");
    EXPECT_TRUE(Decimal::parse(u"0.10") + Decimal::parse(u"0.20") == Decimal::parse(u"0.3"));
    // 99999.9999 three times has more digits than 64 bits hold, yet the amount is still right.
    const Decimal large = Decimal::parse(u"99999.9999");
    EXPECT_EQ((large * large * large).rounded(2).toString(), "999999997000000.00");
    EXPECT_EQ(Decimal::fromDouble(0.125, 2).toString(), "0.13");
}

TEST(Decimal, NullSpreadsAndComparesFalse)
{
    const Decimal null;
    EXPECT_TRUE((null + Decimal(1)).isNull());
    EXPECT_TRUE((null * Decimal(0)).isNull());
    EXPECT_FALSE(null == Decimal(0));
    EXPECT_FALSE(null < Decimal(0));
    EXPECT_FALSE(null >= Decimal(0));
    // Not even null equals null, so only isNull() can find it.
    EXPECT_FALSE(null == null);
}

TEST(Value, KeepsNullApartFromEmpty)
{
    EXPECT_TRUE(Value().text().isNull());
    // A null QString still makes a value that is not null, whereas a null Decimal makes a null
    // one.
    EXPECT_FALSE(Value(QString()).isNull());
    EXPECT_FALSE(Value(u"").text().isNull());
    EXPECT_FALSE(Value() == Value(u""));
    EXPECT_TRUE(Value(Decimal()).isNull());
    EXPECT_TRUE(Value(Decimal::parse(u"1.0")) == Value(1));
}
