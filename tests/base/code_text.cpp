#include "base/code_text.h"

#include "support/print.h"

TEST(CodeText, AcceptsWhatACodeMayConsistOf)
{
    const struct {
        QString text;
        bool number;
        bool taxpayer;
    } cases[] = {
        {QString(), true, true},
        {u""_qs, true, true},
        {u"0123456789"_qs, true, true},
        {u"12 34"_qs, false, false},
        {u"１２"_qs, false, false},
        {u"AbZ09z"_qs, false, true},
        {u"AB-12"_qs, false, false},
        {u"4401甲"_qs, false, false},
    };
    for (const auto &one : cases) {
        EXPECT_EQ(f_isfphm(one.text), one.number) << one.text.toStdString();
        EXPECT_EQ(f_isswjgdm(one.text), one.number) << one.text.toStdString();
        EXPECT_EQ(f_isnsrsbh(one.text), one.taxpayer) << one.text.toStdString();
    }
}

TEST(CodeText, KeepsTheValidBeginningOfWhatWasTyped)
{
    const struct {
        QString typed;
        int length;
        QString number;
        QString taxpayer;
    } cases[] = {
        {u"123"_qs, 11, u"123"_qs, u"123"_qs},
        {u"12a34"_qs, 11, u"12"_qs, u"12a34"_qs},
        {u"x123"_qs, 11, u""_qs, u"x123"_qs},
        {u"AB12-x"_qs, 20, u""_qs, u"AB12"_qs},
        {u"123456789012"_qs, 11, u"12345678901"_qs, u"12345678901"_qs},
        {u"12甲34"_qs, 11, u"12"_qs, u"12"_qs},
        {u"123"_qs, 0, u""_qs, u""_qs},
        {u"123"_qs, -1, u""_qs, u""_qs},
        {QString(), 5, u""_qs, u""_qs},
    };
    for (const auto &one : cases) {
        EXPECT_EQ(f_get_swjgdm(one.typed, one.length), one.number) << one.typed.toStdString();
        EXPECT_EQ(f_get_nsrsbh(one.typed, one.length), one.taxpayer) << one.typed.toStdString();
    }
}

TEST(CodeText, BreaksLinesByBytesWithoutSplittingACharacter)
{
    const struct {
        QString text;
        int width;
        QString lines;
    } cases[] = {
        {u"ABCDEFGHIJ"_qs, 4, u"ABCD\r\nEFGH\r\nIJ"_qs},
        {u"ABCDEFGH"_qs, 4, u"ABCD\r\nEFGH"_qs},
        {u"中文AB"_qs, 3, u"中\r\n文A\r\nB"_qs},
        {u"中文"_qs, 4, u"中文"_qs},
        {u""_qs, 4, u""_qs},
        {QString(), 4, u""_qs},
        {u"中文AB"_qs, 1, u"中文AB"_qs},
        {u"AB"_qs, 0, u"AB"_qs},
    };
    for (const auto &one : cases)
        EXPECT_EQ(f_get_string(one.text, one.width), one.lines) << one.text.toStdString() << one.width;
}

TEST(CodeText, FillsWithBlanksByBytes)
{
    EXPECT_EQ(f_fill_space(u"ABC"_qs, 5), u"ABC   "_qs);
    EXPECT_EQ(f_fill_space(u"甲乙"_qs, 5), u"甲乙  "_qs);
    EXPECT_EQ(f_fill_space(u"ABCDE"_qs, 5), u"ABCDE "_qs);
    EXPECT_EQ(f_fill_space(u"ABCDEF"_qs, 5), u"ABCDEF"_qs);
    EXPECT_TRUE(f_fill_space(QString(), 5).isNull());
}
