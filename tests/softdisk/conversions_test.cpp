#include "crc.h"
#include "office.h"

#include <gtest/gtest.h>

#include <cerrno>
#include <fstream>

namespace {

template<class Conversion, class... Arguments> std::string converted(Conversion conversion, Arguments... arguments)
{
    char buffer[256] = "untouched";
    conversion(arguments..., buffer);
    return buffer;
}

TEST(ConversionsTest, textsAndNumbersBecomeHexDigitsAndComeBack)
{
    EXPECT_EQ(converted(Asc2Hex, "AB", 4), "4142");
    EXPECT_EQ(converted(Asc2Hex, "A \xBC\xD7", 12), "4120BCD72020");
    EXPECT_EQ(converted(Asc2Hex, "ABC", 4), "");
    EXPECT_EQ(converted(Asc2Hex, "", 4), "2020");
    EXPECT_EQ(converted(Hex2Asc, "4142bcD7"), "AB\xBC\xD7");
    EXPECT_EQ(converted(Hex2Asc, "414"), "");
    EXPECT_EQ(converted(Hex2Asc, "4G"), "");

    EXPECT_EQ(converted(Int2Hex, "12345", 4), "3039");
    EXPECT_EQ(converted(Int2Hex, "12345", 12), "000000003039");
    EXPECT_EQ(converted(Int2Hex, "0", 2), "00");
    EXPECT_EQ(converted(Int2Hex, "00255", 2), "FF");
    EXPECT_EQ(converted(Int2Hex, "256", 2), "");
    EXPECT_EQ(converted(Int2Hex, "-1", 12), "");
    EXPECT_EQ(converted(Int2Hex, "", 4), "");
    EXPECT_EQ(converted(Int2Hex, "1.5", 4), "");
    EXPECT_EQ(converted(Int2Hex, "18446744073709551616", 17), "10000000000000000");

    EXPECT_EQ(converted(Hex2Int, "3039"), "12345");
    EXPECT_EQ(converted(Hex2Int, "0c"), "12");
    EXPECT_EQ(converted(Hex2Int, "FFFFFFFFFFFFFFFFF"), "295147905179352825855");
    EXPECT_EQ(converted(Hex2Int, "0000"), "0");
    EXPECT_EQ(converted(Hex2Int, ""), "0");
    EXPECT_EQ(converted(Hex2Int, "12 4"), "0");
}

TEST(ChecksumTest, isTheOrdinaryOne)
{
    const TemporaryFolder folder("MOSK_DISKS");
    std::string name = folder.path / "清单.txt";
    EXPECT_EQ(crccheck(name.data()), 0u);
    EXPECT_EQ(errno, ENOENT);
    std::ofstream(name) << "123456789";
    EXPECT_EQ(crccheck(name.data()), 0xCBF43926u);
    EXPECT_EQ(errno, 0);
}

}
