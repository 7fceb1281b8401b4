#include "example.h"
#include "office.h"

#include <gtest/gtest.h>

#include <poll.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <functional>

namespace {

const std::string code = "110000610001";
const std::string serial = "661100000001";

class TaxControlTest : public testing::Test {
protected:
    void SetUp() override
    {
        made = taxoffice("new --at '2006-10-20 14:05:09'");
        ASSERT_EQ(ask(OpenDisk, 0), serial);
    }

    static std::string issue(const std::string &text, int kind = 0) { return ask(MakeoutInvo, kind, 0, text.c_str()); }

    static std::string readByNumber(const std::string &number, int count = 1)
    {
        return ask(ReadInvoDetail, 0, (code + number + hex(count, 4)).c_str());
    }

    static std::string readByDate(const std::string &from, const std::string &to)
    {
        return ask(ReadInvoDetail, 1, (from + to).c_str());
    }

    static std::string status(const std::string &number)
    {
        return ask(GetInvoStatus, code.c_str(), number.c_str());
    }

    static std::string voidText(const std::string &number, long long total, const std::string &date = "20061020")
    {
        return date + hex(total, 12) + hex(total, 12) + std::string(60, '0') + invoiceVoid.substr(92, 40) + code
               + number;
    }

    static std::string voidForm(const std::string &text) { return tell(BlankoutInvo, text.c_str()); }

    TemporaryFolder disks{"MOSK_DISKS"};
    std::string made;
};

TEST_F(TaxControlTest, theExampleReadsBackCharacterForCharacter)
{
    EXPECT_EQ(ask(ReadManageData, 0, 1), monitoringBlock);
    EXPECT_EQ(ask(ReadManageData, 0, 2), basicBlock);
    EXPECT_EQ(ask(ReadManageData, 0, 3).size(), 514u);
    EXPECT_EQ(ask(QueryInvoSection), segmentsBefore);

    EXPECT_EQ(issue(exampleText), exampleCode);
    EXPECT_EQ(readByNumber("00001001"), exampleRecord);
    EXPECT_EQ(readByDate("20061020", "20061020"), exampleRecord);
    EXPECT_EQ(ask(QueryLastInvoDetail), exampleRecord);
    EXPECT_EQ(ask(QueryInvoSection), segmentsAfter);

    EXPECT_EQ(issue(exampleText), exampleCode);
    EXPECT_EQ(ask(QueryInvoSection), segmentsAfter);

    taxoffice("clock transfer '2006-10-20 14:35:00' stop");
    taxoffice("clock tax '2006-10-20 14:35:00' stop");
    EXPECT_EQ(voidForm(formVoid), "0");
    EXPECT_EQ(readByNumber("00001002"), voidedForm);
    EXPECT_EQ(readByNumber("00001001", 5), exampleRecord + voidedForm);

    EXPECT_EQ(voidForm(invoiceVoid), "0");
    std::string voided = exampleRecord;
    voided.replace(12, 2, "03").replace(14 + 182, 14, "20061020143500").replace(14 + 196, 40, invoiceVoid, 92, 40);
    EXPECT_EQ(readByNumber("00001001"), voided);
}

TEST_F(TaxControlTest, refusesWhatMustNotBeIssued)
{
    const auto changed = [](size_t position, const std::string &value) {
        std::string text = exampleText;
        return text.replace(position, value.size(), value);
    };
    const struct {
        std::string text;
        int kind;
        std::string answer;
        std::string before; // what the office does first
    } cases[] = {
        {exampleText.substr(0, exampleText.size() - 1), 0, "-3", ""},
        {exampleText, 2, "-3", ""},
        {changed(1264, "0B"), 0, "-3", ""},
        {changed(0, "20061032"), 0, "-3", ""},
        {issuingText("00001002"), 0, "-1 09D108", ""},
        {issuingText("00001001", "20061020", 1000001), 0, "-1 09D101", ""},
        {changed(20, hex(1, 12)), 0, "-1 09D10E", ""},
        {changed(156, "110101000000002"), 0, "-1 09D10A", ""},
        {changed(104, "011101010001"), 0, "-1 09D11A", ""},
        {changed(256, code + "00001005"), 1, "-1 09D112", ""},
        {exampleText, 0, "-1 09D102", "set --positive-limit 534.55"},
        {exampleText, 1, "-1 09D102", "set --negative-limit 534.55"},
        {exampleText, 0, "-1 09D109", "set --deadline 2006-10-20"},
    };
    for (const auto &[text, kind, answer, before] : cases) {
        if (!before.empty())
            taxoffice(before);
        EXPECT_EQ(issue(text, kind), answer) << before;
    }
    EXPECT_EQ(ask(QueryInvoSection), segmentsBefore);
}

TEST_F(TaxControlTest, negativeInvoicesReferToAValidOrigin)
{
    ASSERT_EQ(issue(exampleText), exampleCode);
    std::string text = issuingText("00001002", "20061020", 2000000); // above the limit for one positive invoice
    text.replace(256, 20, code + "00001001");
    EXPECT_EQ(issue(text, 1).size(), 144u);
    EXPECT_EQ(status("00001002"), "01");

    text.replace(248, 8, "00001003").replace(268, 8, "00001002");
    EXPECT_EQ(issue(text, 1), "-1 09D112");
    text.replace(256, 20, "11000061000900000001");
    EXPECT_EQ(issue(text, 1).size(), 144u);

    EXPECT_EQ(voidForm(voidText("00001002", 2000000)), "0");
    EXPECT_EQ(status("00001002"), "04");
    EXPECT_EQ(ask(QueryCurSum), hex(53456, 12) + hex(2000000, 12));
    EXPECT_EQ(ask(QueryInvoUsed, "20061001", "20061031"), "0000000100000001000000000000000000000001");

    taxoffice("forget " + code + " 00001001");
    EXPECT_EQ(status("00001001"), "12");
    EXPECT_EQ(readByNumber("00001001"), "-1 09D105");
    text.replace(248, 8, "00001004").replace(256, 20, code + "00001001");
    EXPECT_EQ(issue(text, 1).size(), 144u);
}

TEST_F(TaxControlTest, aFormIsVoidedOnce)
{
    ASSERT_EQ(issue(exampleText), exampleCode);
    EXPECT_EQ(voidForm(voidText("00001001", 53455)), "-1 09D108");
    EXPECT_EQ(voidForm(invoiceVoid), "0");
    EXPECT_EQ(voidForm(invoiceVoid), "0");
    EXPECT_EQ(voidForm(voidText("00001001", 53456, "20061021")), "-1 09D104");
    EXPECT_EQ(ask(QueryCurSum), std::string(24, '0'));
    EXPECT_EQ(issue(exampleText), "-1 09D108");

    EXPECT_EQ(voidForm(voidText("00001003", 0)), "-1 09D108");
    EXPECT_EQ(voidForm(voidText("00001002", 1)), "-1 09D108");
    EXPECT_EQ(voidForm(formVoid), "0");
    EXPECT_EQ(voidForm(formVoid), "0");
    EXPECT_EQ(status("00001002"), "02");
    EXPECT_EQ(status("00001003"), "10");
    EXPECT_EQ(status("00001101"), "11");
    EXPECT_EQ(ask(QueryInvoSection).substr(12, 16), "0000100300000062");
}

TEST_F(TaxControlTest, usedUpSegmentsLeaveTheListButStayKnown)
{
    taxoffice("plug tax 661100000002 --first 99999999 --count 1");
    ASSERT_EQ(ask(OpenDisk, 0), "661100000002");
    ASSERT_EQ(issue(issuingText("99999999")).size(), 144u);
    EXPECT_EQ(ask(QueryInvoSection), std::string(30, '0'));
    EXPECT_EQ(issue(issuingText("00000000")), "-1 09D103");
    EXPECT_EQ(status("99999999"), "00");
    EXPECT_EQ(status("00001001"), "11");

    taxoffice("sell " + code + " 00000001 2 --direct");
    EXPECT_EQ(ask(QueryInvoSection).substr(0, 30), code + "00000001" + "00000002" + "01");
}

TEST_F(TaxControlTest, recordsOfAPeriodComeDayByDay)
{
    EXPECT_EQ(readByDate("20061001", "20061031"), "");
    EXPECT_EQ(readByNumber("00001001"), "-1 09D105");
    issue(issuingText("00001001", "20061021"));
    issue(issuingText("00001002", "20061020"));
    issue(issuingText("00001003", "20061021"));
    const std::string first = readByDate("20061020", "20061020"), second = readByDate("20061021", "20061021");
    EXPECT_EQ(first.size(), 1646u);
    EXPECT_EQ(second, readByNumber("00001001") + readByNumber("00001003"));
    EXPECT_EQ(readByDate("20061001", "20061031"), first + second);
    EXPECT_EQ(readByDate("20061022", "20061031"), "");
    EXPECT_EQ(readByDate("20061022", "2006103"), "-3");
    EXPECT_EQ(ask(ReadInvoDetail, -1, "2006102020061020"), "-3");
}

TEST_F(TaxControlTest, closedAndUnpluggedDisksAnswerNothing)
{
    EXPECT_EQ(ask(GetRTCTime), "-2");
    EXPECT_EQ(ask(GetCurStatus, 1), "-2");
    EXPECT_EQ(ask(OpenDisk, 1), "661200000001");
    EXPECT_EQ(ask(GetRTCTime), "20061020140509");
    EXPECT_EQ(ask(OpenDisk, 2), "-3");

    taxoffice("unplug tax");
    EXPECT_EQ(ask(GetClock, 0), "-2");
    EXPECT_EQ(ask(OpenDisk, 0), "-2");
    taxoffice("plug tax");
    EXPECT_EQ(issue(exampleText), "-2");
    EXPECT_EQ(ask(OpenDisk, 0), serial);
    EXPECT_EQ(issue(exampleText), exampleCode);

    taxoffice("plug tax 661100000009");
    EXPECT_EQ(ask(GetCurStatus, 0), "-2");
    EXPECT_EQ(ask(OpenDisk, 0), "661100000009");
    EXPECT_EQ(ask(QueryInvoSection), segmentsBefore);
    taxoffice("plug tax " + serial);
    EXPECT_EQ(ask(OpenDisk, 0), serial);
    EXPECT_EQ(ask(QueryInvoSection), segmentsAfter);

    EXPECT_EQ(tell(CloseDisk, 0), "0");
    EXPECT_EQ(tell(CloseDisk, 0), "-2");
    EXPECT_EQ(ask(QueryInvoSection), "-2");

    std::filesystem::remove(disks.path / "disks.db");
    EXPECT_EQ(ask(OpenDisk, 0), "-2");
}

TEST_F(TaxControlTest, plannedFailuresComeBeforeOrAfterTheEffect)
{
    taxoffice("fail MakeoutInvo -2 --skip 1 --times 2");
    EXPECT_EQ(issue(issuingText("00001005")), "-1 09D108");
    EXPECT_EQ(issue(exampleText), "-2");
    EXPECT_EQ(issue(exampleText), "-2");
    EXPECT_EQ(status("00001001"), "10");

    taxoffice("fail MakeoutInvo -2 --after");
    EXPECT_EQ(issue(exampleText), "-2");
    EXPECT_EQ(status("00001001"), "00");
    EXPECT_EQ(issue(exampleText), exampleCode);

    taxoffice("fail GetClock -1 --code 09E103");
    taxoffice("fail GetClock 0 --reply nonsense");
    taxoffice("fail GetClock 0 --reply " + std::string(1025, 'x'));
    EXPECT_EQ(ask(GetClock, 0), "-1 09E103");
    EXPECT_EQ(ask(GetExeResult, 0), "09E103");
    EXPECT_EQ(ask(GetClock, 0), "nonsense");
    EXPECT_EQ(ask(GetClock, 0), "-1 09C002");
    EXPECT_EQ(ask(GetClock, 0), "20061020140509");
}

TEST_F(TaxControlTest, aDeclarationIsAnsweredAndClosesItsPeriod)
{
    ASSERT_EQ(ask(OpenDisk, 1), "661200000001");
    const auto declare = [&](long long number, const std::string &data) {
        return tell(WriteDeclareData, 0, (serial + "02" + hex(number, 8) + data).c_str());
    };
    const auto writeOff = [&] {
        return tell(WriteCheckInvoDetail, (serial + "0200000000" + ask(QueryInvoSection)).c_str());
    };
    issue(issuingText("00001001", "20061018"));
    issue(issuingText("00001002", "20061019"));
    issue(issuingText("00001003", "20061020"));

    const std::string signature = ask(GetSignature, "20061001", "20061019");
    EXPECT_EQ(signature.substr(0, 16), "2006100120061019");
    const std::string head = signature + ask(ReadRTCInvoice, 2, 2);
    ASSERT_EQ(declare(0, head), "0");
    EXPECT_EQ(declare(2, readByDate("20061019", "20061019")), "-1 092400");
    ASSERT_EQ(declare(1, readByDate("20061018", "20061018")), "0");
    EXPECT_EQ(writeOff(), "-1 09D11B"); // a day is missing
    EXPECT_EQ(ask(ReadRTCDeclareData, serial.c_str(), 2), "-1 09D106");
    ASSERT_EQ(declare(2, readByDate("20061019", "20061019")), "0");
    ASSERT_EQ(declare(2, readByDate("20061019", "20061019")), "0");
    ASSERT_EQ(writeOff(), "0");
    ASSERT_EQ(writeOff(), "0");

    const std::string receipt = ask(ReadRTCDeclareData, serial.c_str(), 2);
    const std::string control = ask(ReadCtlData, serial.c_str(), 2);
    EXPECT_EQ(receipt, serial + "022006100120061019");
    EXPECT_EQ(control, std::string(monitoringBlock).replace(52, 16, "2006102020061031"));
    EXPECT_EQ(ask(ReadCtlData, "661100000009", 2), "-1 09D106");

    EXPECT_EQ(ask(ReadLastDeclareDate), "20060930");
    EXPECT_EQ(tell(WriteRTCInvoice, 0, ("661100000009" + receipt.substr(12)).c_str()), "-1 09D106");
    EXPECT_EQ(tell(WriteRTCInvoice, 0, receipt.c_str()), "0");
    EXPECT_EQ(tell(WriteRTCInvoice, 0, receipt.c_str()), "-1 09FFA2");
    EXPECT_EQ(ask(ReadLastDeclareDate), "20061019");

    EXPECT_EQ(ask(QueryCurSum), hex(3 * 53456, 12) + std::string(12, '0'));
    EXPECT_EQ(tell(SendCtlData, 0, control.c_str(), "", ""), "0");
    EXPECT_EQ(ask(ReadManageData, 0, 1), control);
    EXPECT_EQ(ask(QueryCurSum), std::string(24, '0'));
    issue(issuingText("00001004"));
    EXPECT_EQ(tell(SendCtlData, 0, control.c_str(), "", ""), "0");
    EXPECT_EQ(voidForm(voidText("00001003", 53456)), "0"); // counted before the sums were cleared
    EXPECT_EQ(ask(QueryCurSum), hex(53456, 12) + std::string(12, '0'));

    EXPECT_EQ(voidForm(voidText("00001002", 53456)), "-1 09D11C");
    EXPECT_EQ(voidForm(voidText("00001005", 0, "20061019")), "-1 09D11C");
}

TEST_F(TaxControlTest, signedDaysNoLongerChange)
{
    issue(issuingText("00001001", "20061019"));
    issue(issuingText("00001002", "20061020"));
    EXPECT_EQ(issue(issuingText("00001003", "20060930")), "-1 09D107");
    const std::string signature = ask(GetSignature, "20061001", "20061019");

    taxoffice("clock tax '2006-10-19 12:00:00' stop");
    EXPECT_EQ(voidForm(voidText("00001001", 53456)), "-1 09D11C");
    EXPECT_EQ(voidForm(voidText("00001003", 0, "20061019")), "-1 09D11C");
    EXPECT_EQ(issue(issuingText("00001003", "20061019")), "-1 09D107");

    taxoffice("clock tax '2006-10-20 12:00:00' stop");
    EXPECT_EQ(voidForm(voidText("00001002", 53456)), "0");
    EXPECT_EQ(issue(issuingText("00001003", "20061020")).size(), 144u);
    EXPECT_EQ(ask(GetSignature, "20061001", "20061019"), signature);
}

TEST_F(TaxControlTest, disksFromBeforeSignaturesWereKeptGoOnWorking)
{
    TemporaryFolder older{"MOSK_DISKS"};
    taxoffice("new --at '2006-10-20 14:05:09'");
    const std::string file = older.path / "disks.db";
    ASSERT_EQ(std::system(("sqlite3 " + file + " 'ALTER TABLE disk DROP COLUMN signed'").c_str()), 0);
    ASSERT_EQ(ask(OpenDisk, 0), serial);
    EXPECT_EQ(issue(exampleText), exampleCode);
}

TEST_F(TaxControlTest, theNextPeriodFollowsTheDeclaredMonth)
{
    ASSERT_EQ(ask(OpenDisk, 1), "661200000001");
    const std::string head = ask(GetSignature, "20061101", "20061130") + ask(ReadRTCInvoice, 2, 2);
    ASSERT_EQ(tell(WriteDeclareData, 0, (serial + "0200000000" + head).c_str()), "0");
    ASSERT_EQ(tell(WriteCheckInvoDetail, (serial + "020000000000").c_str()), "0");
    const std::string control = ask(ReadCtlData, serial.c_str(), 2);
    EXPECT_EQ(control.substr(52, 16), "2006120120061231");
    EXPECT_EQ(control.substr(6, 8), "20070228");
}

TEST_F(TaxControlTest, purchasedSegmentsTravelOnTheTransferDisk)
{
    ASSERT_EQ(ask(OpenDisk, 1), "661200000001");
    EXPECT_EQ(ask(ReadBuyInvoInfo, serial.c_str(), 2), "-1 09D106");
    taxoffice("sell 110000610001 00002001 10 --purchased 2006-10-19");
    const std::string first = ask(ReadBuyInvoInfo, serial.c_str(), 2);
    EXPECT_EQ(first, "0120061019" + segmentsBefore.substr(38, 40) + code + "00002001000A");
    EXPECT_THROW(taxoffice("sell 110000610001 00002010 1 2>/dev/null"), std::runtime_error);
    EXPECT_THROW(taxoffice("sell 110000610001 00001100 1 --direct 2>/dev/null"), std::runtime_error);

    EXPECT_EQ(tell(RecordInvo, 0, first.c_str()), "0");
    EXPECT_EQ(tell(RecordInvo, 0, first.c_str()), "0");
    EXPECT_EQ(ask(QueryInvoSection).substr(20, 10), "0000006E02");
    taxoffice("sell 110000610001 00003001 10");
    const std::string second = ask(ReadBuyInvoInfo, serial.c_str(), 2);
    EXPECT_EQ(second.substr(0, 2), "01");
    EXPECT_EQ(tell(RecordInvo, 0, second.c_str()), "0");
    EXPECT_EQ(tell(RecordInvo, 0, first.c_str()), "-1 09D119");
    EXPECT_EQ(tell(RecordInvo, 0, std::string(first).replace(62, 8, "00002005").c_str()), "-1 09D108");
    EXPECT_EQ(tell(RecordInvo, 0, first.substr(1).c_str()), "-3");
    EXPECT_EQ(ask(QueryInvoSection).substr(20, 10), "0000007803");
}

TEST_F(TaxControlTest, clockAndRegistrationCanBeWritten)
{
    ASSERT_EQ(ask(OpenDisk, 1), "661200000001");
    taxoffice("clock transfer '2006-10-21 08:00:00' stop");
    EXPECT_EQ(tell(SetRTCTime, ask(GetRTCTime).c_str()), "0");
    EXPECT_EQ(ask(GetClock, 0), "20061021080000");
    EXPECT_EQ(tell(SetRTCTime, "20061021250000"), "-1 09D107");

    const std::string registration = ask(ReadLoginInfo, serial.c_str(), 2);
    taxoffice("set --unit-name 别的公司");
    EXPECT_NE(ask(ReadManageData, 0, 3), registration.substr(52));
    EXPECT_EQ(tell(UpdateLoginInfo, 0, 0, registration.c_str()), "0");
    EXPECT_EQ(ask(ReadManageData, 0, 3), registration.substr(52));
    EXPECT_EQ(tell(UpdateLoginInfo, 1, 0, registration.c_str()), "-1 09D106");
    EXPECT_EQ(ask(ReadManageData, 0, 5), "-1 09D106");

    taxoffice("set --unit-id 91110108ma01abcd5x");
    EXPECT_EQ(issue(std::string(exampleText).replace(156, 18, "91110108MA01ABCD5X")).size(), 144u);
}

TEST_F(TaxControlTest, applicationTypeAndSubUser)
{
    EXPECT_EQ(tell(SelectTaxApp, 0, -1), "-1 09D114");
    EXPECT_EQ(tell(SelectTaxApp, 0, 1), "0");
    EXPECT_EQ(ask(QueryCurTaxApp, 0), "01");
    EXPECT_EQ(tell(SelectInvoType, 3), "-1 09D110");
    EXPECT_EQ(ask(QueryCurInvoType), "02");
    EXPECT_EQ(tell(QuerySubUser, "110101000000011     "), "0");
    EXPECT_EQ(tell(QuerySubUser, "110101000000012     "), "-1 09D113");
}

TEST_F(TaxControlTest, wrongPinsAreCountedAndLockTheDisk)
{
    const std::string pin = made.substr(made.find("PIN ") + 4, 8);
    EXPECT_EQ(tell(CheckPIN, 0, pin.c_str()), "0");
    EXPECT_EQ(tell(CheckPIN, 0, ""), "-3");
    EXPECT_EQ(tell(ModifyPIN, 0, "wrong", "new"), "-1 09D1C4");
    EXPECT_EQ(tell(ModifyPIN, 0, pin.c_str(), "new"), "0");
    for (const std::string left : {"4", "3", "2", "1", "0"})
        EXPECT_EQ(tell(CheckPIN, 0, pin.c_str()), "-1 09D1C" + left);
    EXPECT_EQ(tell(CheckPIN, 0, "new"), "-1 09D10B");
}

TEST_F(TaxControlTest, aFailureThatCouldNeverComeIsRefused)
{
    for (const std::string name : {"MakeOutInvo", "Makeout", "GetLastErr"})
        EXPECT_THROW(taxoffice("fail " + name + " -2 2>/dev/null"), std::runtime_error) << name;
    EXPECT_EQ(taxoffice("status").find("coming"), std::string::npos);
}

TEST_F(TaxControlTest, disksBelongToTheirOwnerAndAreNeverReplaced)
{
    issue(exampleText);
    EXPECT_THROW(taxoffice("new 2>/dev/null"), std::runtime_error);
    EXPECT_EQ(status("00001001"), "00");
    for (const auto &entry : std::filesystem::directory_iterator(disks.path)) {
        struct stat file;
        ASSERT_EQ(stat(entry.path().c_str(), &file), 0);
        EXPECT_EQ(file.st_mode & 0777, 0600u) << entry.path();
    }
}

TEST_F(TaxControlTest, aFullDiskRefusesAndLosesNothing)
{
    ASSERT_EQ(issue(exampleText), exampleCode);
    signal(SIGXFSZ, SIG_IGN);
    rlimit before;
    ASSERT_EQ(getrlimit(RLIMIT_FSIZE, &before), 0);
    const rlimit full{4096, before.rlim_max};
    ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &full), 0);
    const std::string refused = issue(issuingText("00001002"));
    const std::string kept = readByNumber("00001001");
    ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &before), 0);
    EXPECT_EQ(refused, "-1 040000");
    EXPECT_EQ(kept, exampleRecord);
    EXPECT_EQ(ask(QueryInvoSection), segmentsAfter);
    EXPECT_EQ(issue(issuingText("00001002")).size(), 144u);
}

// A process that issues without end, and what it has been told by the disk until it died.
std::vector<std::string> answersUntilDeath(const std::function<void(pid_t, int answers)> &kill)
{
    int ends[2];
    if (pipe(ends) != 0)
        return {};
    const pid_t process = fork();
    if (process == 0) {
        dup2(ends[1], STDOUT_FILENO);
        close(ends[0]);
        execl(ISSUER, ISSUER, nullptr);
        _exit(127);
    }
    close(ends[1]);
    kill(process, ends[0]);
    int status = 0;
    waitpid(process, &status, 0);
    EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL);
    std::vector<std::string> numbers;
    for (char line[9]; read(ends[0], line, sizeof line) == sizeof line;)
        numbers.emplace_back(line, 8);
    close(ends[0]);
    return numbers;
}

TEST_F(TaxControlTest, anIssueSurvivesDeathBetweenEffectAndAnswer)
{
    taxoffice("fail MakeoutInvo kill --after");
    EXPECT_TRUE(answersUntilDeath([](pid_t, int) {}).empty());
    EXPECT_EQ(status("00001001"), "00");
    EXPECT_EQ(issue(issuingText("00001001", "20061020", 1)).size(), 144u);
    EXPECT_EQ(ask(QueryInvoSection).substr(12, 16), "0000100200000063");
}

TEST_F(TaxControlTest, aDiskIsWholeWheneverItsUserIsKilled)
{
    taxoffice("sell 110000610001 00002001 60000 --direct");
    int64_t held = 0;
    for (int round = 0; round < 12; ++round) {
        const auto answered = answersUntilDeath([round](pid_t process, int answers) {
            pollfd first{answers, POLLIN, 0};
            poll(&first, 1, -1);
            usleep(370 * round);
            kill(process, SIGKILL);
        });
        for (const std::string &number : answered)
            ASSERT_EQ(status(number), "00");
        const std::string used = ask(QueryInvoUsed, "20061020", "20061020").substr(0, 8);
        const int64_t now = std::stoll(used, nullptr, 16);
        EXPECT_GE(now, held + int64_t(answered.size()));
        EXPECT_LE(now, held + int64_t(answered.size()) + 1);
        held = now;
        EXPECT_EQ(ask(QueryCurSum).substr(0, 12), hex(held, 12));
        EXPECT_EQ(ask(QueryInvoSection).substr(20, 8), hex(60100 - held, 8));
    }
    EXPECT_GE(held, 12);
}

}
