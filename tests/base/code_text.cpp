/*
 * Checks the text functions for codes against tables of inputs and results, covering validity,
 * cutting, line breaks and padding. Line widths and padding count a Chinese character as two
 * bytes.
 */
#include "base/code_text.h"

#include "support/print.h"

TEST(CodeText, AcceptsWhatACodeMayConsistOf)
{
    const struct {
        QString text;
        // ASCII digits only: full-width digits are refused, while null and empty texts pass.
        bool number;
        bool taxpayer;
    } cases[] = {
        {QString(), true, true},
        {"", true, true},
        {"0123456789", true, true},
        {"12 34", false, false},
        {"１２", false, false},
        {"AbZ09z", false, true},
        {"AB-12", false, false},
        {"4401甲", false, false},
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
        // Counts characters. The result ends at this limit or at the first invalid character,
        // whichever comes first; zero and negative limits give an empty text.
        int length;
        QString number;
        QString taxpayer;
    } cases[] = {
        {"123", 11, "123", "123"},
        {"12a34", 11, "12", "12a34"},
        {"x123", 11, "", "x123"},
        {"AB12-x", 20, "", "AB12"},
        {"123456789012", 11, "12345678901", "12345678901"},
        {"12甲34", 11, "12", "12"},
        {"123", 0, "", ""},
        {"123", -1, "", ""},
        {QString(), 5, "", ""},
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
        // At width 3 the first Chinese character takes 2 bytes and the second would make 4, so it
        // starts the next line, where A fills the third byte. A width too small for a character
        // leaves the whole text unbroken.
        int width;
        QString lines;
    } cases[] = {
        {"ABCDEFGHIJ", 4, "ABCD\r\nEFGH\r\nIJ"},
        {"ABCDEFGH", 4, "ABCD\r\nEFGH"},
        {"中文AB", 3, "中\r\n文A\r\nB"},
        {"中文", 4, "中文"},
        {"", 4, ""},
        {QString(), 4, ""},
        {"中文AB", 1, "中文AB"},
        {"AB", 0, "AB"},
    };
    for (const auto &one : cases)
        EXPECT_EQ(f_get_string(one.text, one.width), one.lines) << one.text.toStdString() << one.width;
}

TEST(CodeText, FillsWithBlanksByBytes)
{
    // Shorter texts end up one byte past the given width: 3 bytes get 3 blanks, and 5 still get
    // one. Longer texts stay as they are.
    EXPECT_EQ(f_fill_space("ABC", 5), "ABC   ");
    EXPECT_EQ(f_fill_space("甲乙", 5), "甲乙  ");
    EXPECT_EQ(f_fill_space("ABCDE", 5), "ABCDE ");
    EXPECT_EQ(f_fill_space("ABCDEF", 5), "ABCDEF");
    EXPECT_TRUE(f_fill_space(QString(), 5).isNull());
}
