/*
 * Calls the disk functions while taxoffice commands plug, unplug and disturb the disks behind
 * them. A "fail" command plans results for a named operation: how many calls to let pass, how
 * often to fail, and which reply or error code to give. The functions answer with a success flag,
 * fill an output argument and report trouble in message boxes, which the fixture records, so tests
 * compare all three. Open disks and their serials live in globals that carry over from call to
 * call within a test. The conversions and the checksum are tested at the end without the disk
 * fixture.
 */
#include "device/checksum.h"
#include "device/conversions.h"
#include "device/replies.h"
#include "device/tax_control_disk.h"
#include "device/transfer_disk.h"
#include "support/disks.h"

#include <QDir>
#include <QTemporaryFile>

namespace {

using AccessTest = DiskTest;

const QString serial = "661100000001";

// How many planned failures of an operation haven't come yet.
int failuresLeft(const QString &operation)
{
    // The status text has an entry for an operation with failures still planned; its fifth word is
    // the count. No entry means that all have been used up.
    const QString status = taxoffice("status");
    const qsizetype line = status.indexOf("coming: " + operation);
    return line < 0 ? 0 : status.mid(line).section(' ', 4, 4).toInt();
}

TEST_F(AccessTest, openingAtLoginTakesTheDiskIntoUse)
{
    EXPECT_TRUE(gb_skcsp_link);
    EXPECT_EQ(gs_skpbh, serial);
    EXPECT_EQ(gs_dkdw_dm, "110101000000001");
    EXPECT_EQ(gs_dkdw_mc, "示例运输公司");
    EXPECT_EQ(gs_zgswjg_dm, "11101010000");
    EXPECT_EQ(gs_zgswjg_mc, "示例税务局");
    EXPECT_TRUE(f_disk_public_closedisk(0));
    // Closing twice isn't an error worth a box: the second call only returns false.
    EXPECT_FALSE(f_disk_public_closedisk(0));
    EXPECT_EQ(boxes.texts(), QStringList());
}

TEST_F(AccessTest, openingWithoutADiskIsSilent)
{
    taxoffice("unplug tax");
    f_disk_public_opendisk(0, false);
    EXPECT_FALSE(gb_skcsp_link);
    f_disk_public_opendisk(2, true);
    EXPECT_EQ(boxes.texts(), QStringList());
}

TEST_F(AccessTest, aDiskWhoseRegistrationCannotBeReadIsNotUsed)
{
    gs_skpbh.clear();
    gs_dkdw_mc.clear();
    // Registration is read in two blocks, and --skip 1 lets the first through and fails the
    // second. Half a registration must leave the globals untouched; they are cleared above because
    // opening in the fixture has already filled them.
    taxoffice("fail ReadManageData -1 --skip 1");
    f_disk_public_opendisk(0, false);
    EXPECT_FALSE(gb_skcsp_link);
    EXPECT_EQ(gs_skpbh, "");
    EXPECT_EQ(gs_dkdw_mc, "");
}

TEST_F(AccessTest, communicationErrorsAreRetriedWhileTheDiskCanBeReached)
{
    QString sums;
    taxoffice("fail QueryCurSum -2 --times 5");
    EXPECT_FALSE(f_disk_skp_querycursum(true, sums, true));
    // Of 5 planned failures 2 are left, so one call made 3 tries. With gi_connect_number at 0 the
    // next call tries once and leaves 1; back at 3, the last call meets that failure and succeeds
    // on its second try. The user sees one box for a failed call, not one for each try.
    EXPECT_EQ(failuresLeft("QueryCurSum"), 2);
    gi_connect_number = 0;
    EXPECT_FALSE(f_disk_skp_querycursum(true, sums, true));
    gi_connect_number = 3;
    EXPECT_EQ(failuresLeft("QueryCurSum"), 1);
    EXPECT_TRUE(f_disk_skp_querycursum(true, sums, true));
    EXPECT_EQ(sums, QString(24, '0'));
    EXPECT_EQ(boxes.texts(), QStringList(2, "通讯错误！"));

    boxes.shown.clear();
    taxoffice("fail QueryCurSum -2 --times 5");
    // Now the status query and the reopening fail as well. The disk counts as out of reach, so the
    // call gives up after a single try, leaving 4, and the box speaks of the connection instead of
    // the communication.
    taxoffice("fail GetCurStatus -2");
    taxoffice("fail OpenDisk -2");
    EXPECT_FALSE(f_disk_skp_querycursum(true, sums, true));
    EXPECT_EQ(failuresLeft("QueryCurSum"), 4);
    EXPECT_EQ(sums, "");
    EXPECT_EQ(boxes.texts(), QStringList{"无法连接税控盘！"});
}

TEST_F(AccessTest, aSwappedDiskIsRefusedWhetherComparedOrNot)
{
    const QStringList refused = {"税控盘被更换过，请重新启动本程序！"};
    taxoffice("plug tax 661100000002");
    for (const bool check : {true, false}) {
        QString segments;
        boxes.shown.clear();
        EXPECT_FALSE(f_disk_skp_queryinvosection(check, segments, true));
        EXPECT_EQ(boxes.texts(), refused);
    }
    // The refusal doesn't adopt the new serial. That is why plugging the first disk back in is
    // enough for the next call to work again.
    EXPECT_EQ(gs_skpbh, serial);

    boxes.shown.clear();
    taxoffice({"plug", "tax", serial});
    QString segments;
    EXPECT_TRUE(f_disk_skp_queryinvosection(true, segments, true));
    EXPECT_EQ(boxes.texts(), QStringList());
}

TEST_F(AccessTest, theTransferDiskOpensWhenItIsFirstNeeded)
{
    QString time;
    // No call has opened the transfer disk before this; reading its clock opens it and fills
    // gs_cspbh.
    EXPECT_TRUE(f_disk_csp_getrtctime(time, true));
    EXPECT_EQ(time, "20061020140509");
    EXPECT_EQ(gs_cspbh, "661200000001");
}

TEST_F(AccessTest, oneBoxNamesTheDiskThatIsAtFault)
{
    const struct {
        QStringList faults;
        bool check;
        QString shown;
    } cases[] = {
        {{"unplug transfer"}, false, "无法连接传输盘！"},
        {{"unplug tax"}, false, "请先连接税控盘！"},
        {{"unplug tax", "unplug transfer"}, true, "请先连接税控盘！"},
        {{"plug tax 661100000002"}, false, "税控盘被更换过，请重新启动本程序！"},
        {{"plug transfer 661200000002"}, true, "传输盘被更换过，请重新启动本程序！"},
        {{"fail SelectTaxApp -5 --times 2"}, false, "盘时钟芯片掉电！"},
    };
    for (const auto &[faults, check, shown] : cases) {
        SCOPED_TRACE(faults.join(", ").toStdString());
        taxoffice({"plug", "tax", serial});
        taxoffice("plug transfer 661200000001");
        // Each round starts from two good disks: the status call makes sure that both are reached,
        // and closing the transfer disk forces the write to open it again and so run into the
        // fault.
        ASSERT_TRUE(f_disk_public_getcurstatus(1, true, true));
        f_disk_public_closedisk(1);
        for (const QString &fault : faults)
            taxoffice(fault.split(' '));
        boxes.shown.clear();
        // The last argument decides whether the user is told. The silent call must add no box, and
        // the second exactly one, even where both disks are missing. A planned fault needs --times
        // 2 because both calls use one up.
        EXPECT_FALSE(f_disk_csp_writedeclaredata(check, 0, "x", false));
        EXPECT_FALSE(f_disk_csp_writedeclaredata(check, 0, "x", true));
        EXPECT_EQ(boxes.texts(), QStringList{shown});
    }
}

TEST_F(AccessTest, aReplyThatIsEmptyOrCutIsAFailedRead)
{
    QString segments, monitoring, basic, general;
    // The true replies are read first and serve as the whole texts from which the cut ones are
    // made.
    ASSERT_TRUE(f_disk_skp_queryinvosection(true, segments, true));
    ASSERT_TRUE(f_disk_public_readmanagedata(0, true, "01", monitoring, true));
    ASSERT_TRUE(f_disk_public_readmanagedata(0, true, "02", basic, true));
    ASSERT_TRUE(f_disk_public_readmanagedata(0, true, "03", general, true));
    const struct {
        QString fault;
        QString whole;
        bool (*read)();
    } cases[] = {
        {"QueryInvoSection 0", segments, [] { return bool(readSegmentList(true, true)); }},
        {"QueryInvoSection 0", segments, [] { return bool(readSegmentsToDeclare()); }},
        {"ReadManageData 0", monitoring, [] { return bool(readMonitoringData(true, true)); }},
        {"ReadManageData 0", basic, [] { return bool(readRegistration(true, true)); }},
        {"ReadManageData 0 --skip 1", general, [] { return bool(readRegistration(true, true)); }},
        {"GetInvoStatus 0", "10", [] { return bool(readFormStatus(true, "110000610001", "00001001", true)); }},
    };
    for (const auto &[fault, whole, read] : cases) {
        SCOPED_TRACE(fault.toStdString());
        boxes.shown.clear();
        // Three replies are planned in turn: nothing, all but the last character, and everything.
        // Only the last may count as read, so each case ends with two boxes.
        for (const QString &reply : {QString(""), whole.chopped(1), whole}) {
            taxoffice(QStringList{"fail", "--reply", reply} + fault.split(' '));
            EXPECT_EQ(read(), reply == whole) << reply.size();
        }
        EXPECT_EQ(boxes.texts(), QStringList(2, "操作税控盘或传输盘错误：数据未完全读取！"));
    }
}

// The tax-control disk answers again on the way to a transfer disk that doesn't.
TEST_F(AccessTest, aReachedTaxControlDiskIsNoReachedTransferDisk)
{
    taxoffice("unplug transfer");
    // With the tax-control disk closed, the status call has to reopen it first. That success must
    // not be returned as the answer for the transfer disk.
    f_disk_public_closedisk(0);
    EXPECT_FALSE(f_disk_public_getcurstatus(1, false, false));
}

TEST_F(AccessTest, statusesAndCodesAreToldInWords)
{
    const struct {
        int state;
        bool communication;
        QStringList shown;
    } states[] = {
        {-2, false, {}},
        {-2, true, {"通讯错误！"}},
        {-3, false, {"参数错误！"}},
        {-5, false, {"盘时钟芯片掉电！"}},
        {7, false, {"盘操作异常(7)！"}},
    };
    for (const auto &[state, communication, shown] : states) {
        boxes.shown.clear();
        // The pair differs only in the second argument, and just the call with true may show a
        // box. Status -2 is told only when communication is true as well, while the others are
        // told either way.
        f_disk_public_show_error_code(0, true, state, communication);
        f_disk_public_show_error_code(0, false, state, communication);
        EXPECT_EQ(boxes.texts(), shown);
    }

    const struct {
        QString code;
        QString text;
    } codes[] = {
        {"09d101", "操作税控盘或传输盘错误：已超过单张发票开票金额限额！"},
        {"09D1C3", "操作税控盘或传输盘错误：口令输入错误，还有 3 次输入口令机会！"},
        {"09D1Cb", "操作税控盘或传输盘错误：口令输入错误，还有 11 次输入口令机会！"},
        {"09D1C0", "操作税控盘或传输盘错误：口令输入错误，盘已被锁死，不能继续输入口令！"},
        {"09D203", "操作税控盘或传输盘错误：级联操作错误！"},
        {"09FFFF", "盘操作错误！错误代码为：09FFFF ！"},
        {"07abcd", "盘操作错误！错误代码为：07ABCD ！"},
        {"04ABCD", "硬件错误！读写大容量存储介质时发生错误！"},
        {"050000", "非法请求！命令有错或不支持！"},
        {"09D1", "盘操作错误！错误代码为：09D1 ！"},
        {QString(), "返回错误代码为空 ！"},
    };
    // Codes are matched without regard to case. After 09D1C the last hex digit is the number of
    // tries left: 3 gives 3, b gives 11, and 0 means locked. 04 and 05 are recognised by their
    // first two digits; a code without a text of its own, or one that is too short, is shown as it
    // is in capitals.
    for (const auto &[code, text] : codes) {
        boxes.shown.clear();
        EXPECT_FALSE(f_disk_public_getlasterr_code(code));
        EXPECT_EQ(boxes.texts(), QStringList{text});
    }
}

TEST_F(AccessTest, aCardErrorIsToldWithItsResponse)
{
    QString sums;
    taxoffice("fail QueryCurSum -1 --code 09E103 --times 2");
    // For this error the text also carries the card's response, fetched by a second request and
    // written in capitals. If that request fails too, the part after the colon stays empty. Two
    // planned failures serve two calls, so status -1 isn't retried.
    taxoffice("fail GetExeResult 0 --reply 6a82");
    EXPECT_FALSE(f_disk_skp_querycursum(true, sums, true));
    taxoffice("fail GetExeResult -1 --code 09E103");
    EXPECT_FALSE(f_disk_skp_querycursum(true, sums, true));
    EXPECT_EQ(boxes.texts(),
              (QStringList{"盘操作错误！错误代码为：09E103:6A82 ！", "盘操作错误！错误代码为：09E103: ！"}));
}

TEST_F(AccessTest, datesThatAreNoneCountAsFailedReads)
{
    const QStringList badDate = {"操作税控盘或传输盘错误：日期有误！"};
    QString text;
    EXPECT_TRUE(f_disk_public_getclock(0, true, text, true));
    EXPECT_EQ(text, "2006-10-20  14:05:09");
    EXPECT_TRUE(f_disk_skp_readlastdeclaredate(true, text, true));
    // The clock gives 14 digits and the last declaration only 8. Both go through the same layout,
    // so a date without a time keeps the two separating blanks at its end.
    EXPECT_EQ(text, "2006-09-30  ");
    EXPECT_EQ(boxes.texts(), QStringList());

    // Month 13 makes this no date although the length is right. The result is emptied, and only
    // the call with true tells the user.
    taxoffice("fail GetClock 0 --reply 20061320140509 --times 2");
    EXPECT_FALSE(f_disk_public_getclock(0, true, text, false));
    EXPECT_FALSE(f_disk_public_getclock(0, true, text, true));
    EXPECT_EQ(text, "");
    EXPECT_EQ(boxes.texts(), badDate);

    boxes.shown.clear();
    taxoffice("fail ReadLastDeclareDate 0 --reply 00000000");
    EXPECT_FALSE(f_disk_skp_readlastdeclaredate(true, text, true));
    EXPECT_EQ(text, "");
    EXPECT_EQ(boxes.texts(), badDate);
}

TEST_F(AccessTest, blocksOfManagementDataAreChosenByTwoDigits)
{
    QString block;
    EXPECT_TRUE(f_disk_public_readmanagedata(0, false, "01", block, true));
    EXPECT_EQ(block, "000100200612310000000F4240000005F5E100000005F5E1001A2006100120061031020000000000000000005A00");
    for (const char *unknown : {"1", "001", "A1", "10"})
        EXPECT_FALSE(f_disk_public_readmanagedata(0, false, unknown, block, false));
    // A refused block number empties the result, so the content of the earlier read can't be taken
    // for an answer.
    EXPECT_EQ(block, "");
}

TEST_F(AccessTest, smallQuestionsAndSettings)
{
    int number = 7;
    QString text;
    EXPECT_TRUE(f_disk_public_querycurtaxapp(0, true, number, true));
    EXPECT_EQ(number, 2);
    EXPECT_TRUE(f_disk_public_queryspace(0, true, number, true));
    EXPECT_GT(number, 0);
    EXPECT_TRUE(f_disk_skp_querycurinvotype(true, number, true));
    EXPECT_EQ(number, 2);
    EXPECT_TRUE(f_disk_skp_querysubuser(true, "110101000000011", text, true));
    EXPECT_EQ(text, "1");
    EXPECT_TRUE(f_disk_skp_querysubuser(true, "110101000000012", text, true));
    EXPECT_EQ(text, "0");
    EXPECT_EQ(boxes.texts(), QStringList());

    taxoffice("fail QueryCurInvoType -3");
    EXPECT_FALSE(f_disk_skp_querycurinvotype(true, number, false));
    // A failed query sets the number to -1 rather than leaving the 2 from before.
    EXPECT_EQ(number, -1);
    taxoffice("fail SelectInvoType -2");
    EXPECT_FALSE(f_disk_skp_selectinvotype(true, 2, true));
    // These are five characters, so the limit of 8 must be counted in encoded bytes. A wrong
    // length is told even though the last argument is false, and the disk uses up no try: the
    // wrong password below still leaves 4.
    EXPECT_FALSE(f_disk_public_checkpin(0, "九个字节的", false));
    EXPECT_FALSE(f_disk_public_modifypin(0, "12345678", "", false));
    EXPECT_FALSE(f_disk_public_checkpin(0, "x", true));
    EXPECT_EQ(boxes.texts(), (QStringList{"通讯错误！", "口令字符串长度为１－８位字符！",
                                          "口令字符串长度为１－８位字符！",
                                          "操作税控盘或传输盘错误：口令输入错误，还有 4 次输入口令机会！"}));
}

TEST_F(AccessTest, theSegmentListIsRefreshedAndShortSuppliesAreTold)
{
    taxoffice("sell 110000610001 00002001 10 --direct");
    // Both limits are met exactly: 110 forms are left, and from 20 October to 31 December it is 11
    // + 30 + 31 = 72 days. Equality is enough for the message; with 109 and 71 further down there
    // is none.
    gl_fpsyzs = 110;
    gl_kpzzsjts = 72;
    EXPECT_TRUE(f_skp_prompt_message(true, true, true));
    EXPECT_EQ(gl_fpds, 2);
    EXPECT_EQ(gs_fpdm[2] + gs_fphm[2], "11000061000100002001");
    EXPECT_EQ(boxes.texts(), QStringList{"发票剩余张数为110张！现在离开票终止时间2006年12月31日还有72天！"});

    gl_fpsyzs = 109;
    gl_kpzzsjts = 71;
    boxes.shown.clear();
    EXPECT_TRUE(f_skp_prompt_message(false, true, true));
    taxoffice("fail GetClock -3");
    gl_fpsyzs = 110;
    EXPECT_FALSE(f_skp_prompt_message(false, true, true));
    taxoffice("fail QueryInvoSection -3");
    EXPECT_FALSE(f_skp_prompt_message(true, false, false));
    // A list that can't be read counts as empty, so the two segments from before are gone.
    EXPECT_EQ(gl_fpds, 0);
    EXPECT_EQ(boxes.texts(), QStringList());
}

TEST(ConversionTest, textsAndNumbersTravelAsHexDigits)
{
    // Outer blanks are dropped first, then the text is filled up with blanks to the length in
    // digits: "A B" is 41 20 42, and one 20 makes it 8. A text that needs more digits gives an
    // empty result instead of being cut.
    EXPECT_EQ(f_conversion_asc2hex("  A B ", 8), "41204220");
    EXPECT_EQ(f_conversion_asc2hex("甲公司", 10), "");
    EXPECT_EQ(f_conversion_hex2asc(" bcd7b9ABCBBE2020 "), "甲公司");
    const struct {
        const char *number;
        int decimals;
        int length;
        QString hex;
    } cases[] = {{"123.45", 2, 4, "3039"},  {"123.456", 2, 12, "00000000303A"}, {"0.125", 2, 4, "000D"},
                 {"19.99", 2, 4, "07CF"},   {"2.5", 0, 2, "03"},                {"2.4999", 0, 2, "02"},
                 {"256", 0, 2, ""},         {"-1", 0, 4, ""},                   {"12", -1, 2, "0C"},
                 {"999999999.99", 2, 12, "00174876E7FF"}};
    // The number is shifted by its decimals, rounded half up and filled with zeros: 123.45 becomes
    // 12345, which is 3039, and 0.125 becomes 12.5, then 13, which is 000D. Negative numbers and
    // those too long for the digits, such as 256 in two, give an empty text. Negative decimals
    // count as 0.
    for (const auto &[number, decimals, length, hex] : cases)
        EXPECT_EQ(f_conversion_double2hex(Decimal::parse(QString(number)), decimals, length), hex) << number;
    EXPECT_EQ(f_conversion_hex2double("3039", 2), Decimal::parse(u"123.45"));
    EXPECT_EQ(f_conversion_hex2double("0c", 0), 12);
    EXPECT_EQ(f_conversion_hex2double("", 2), 0);
    EXPECT_EQ(f_conversion_hex2double("XY", 2), 0);
}

TEST(ChecksumTest, isThatOfTheFile)
{
    QTemporaryFile file(QDir::tempPath() + "/清单XXXXXX");
    ASSERT_TRUE(file.open());
    EXPECT_EQ(fileChecksum(file.fileName()), 0u);
    file.write("123456789");
    // The checksum reads the file by its name, so the bytes have to leave the buffer first. The
    // expected value is the well-known CRC-32 check value for these nine digits.
    file.flush();
    EXPECT_EQ(fileChecksum(file.fileName()), 0xCBF43926u);
    // A missing file gives no value at all, which keeps it apart from an empty file with checksum
    // 0.
    EXPECT_FALSE(fileChecksum(file.fileName() + "x"));
}

}
