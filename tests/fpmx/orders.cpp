/*
 * Issues, looks up and voids invoices on a test disk and compares each outcome with what the disk
 * then tells about the form. taxoffice() plants faults for the next calls: without --after the
 * form stays as it was, with --after the disk has done the work and just the answer is lost. Done,
 * Failed and Unknown therefore have to agree with the status that is read back. The message boxes
 * are collected in boxes, so a test also checks whether the user was told.
 */
#include "device/tax_control_disk.h"
#include "fpmx/orders.h"
#include "support/disks.h"
#include "support/example_invoice.h"

namespace {

const QString code = "110000610001";

class IssuingTest : public DiskTest {
protected:
    DeviceOutcome issue(const QString &text = exampleText) { return f_disk_skp_makeoutinvo(0, "0", text, skm, true); }

    // The tests expect "10" for a form not yet issued, "00" for an issued one, "03" for a voided
    // invoice and "02" for a voided blank form.
    static QString status(const QString &number)
    {
        QString status;
        f_disk_skp_getinvostatus(true, code, number, status, true);
        return status;
    }

    static QString formsLeft()
    {
        QString segments;
        f_disk_skp_queryinvosection(true, segments, true);
        return segments.mid(20, 8);
    }

    // Filled by issue(): 144 characters after Done, empty after Failed or Unknown.
    QString skm;
};

TEST_F(IssuingTest, anInvoiceIsIssuedOnceAndReadBack)
{
    EXPECT_EQ(status("00001001"), "10");
    EXPECT_EQ(issue(), DeviceOutcome::Done);
    EXPECT_EQ(skm, exampleCode);
    EXPECT_EQ(formsLeft(), "00000063");

    // The same text sent again must bring the same code and use up no second form, so the count
    // stays at 63.
    EXPECT_EQ(issue(), DeviceOutcome::Done);
    EXPECT_EQ(skm, exampleCode);
    EXPECT_EQ(formsLeft(), "00000063");

    const QDate today = QDate::currentDate();
    QString record;
    // Reads by number: the days given are today's, though the invoice is dated 20 October 2006,
    // and it is found all the same. The call with 1 further down reads by day and leaves code and
    // numbers empty.
    EXPECT_TRUE(f_disk_skp_readinvodetail(false, 0, today, today, code, "00001001", "00001001", record, true));
    EXPECT_EQ(record, exampleRecord);
    const QDate day(2006, 10, 20);
    EXPECT_TRUE(f_disk_skp_readinvodetail(false, 1, day, day, "", "", "", record, true));
    EXPECT_EQ(record, exampleRecord);
    // A range that runs backwards, from 1002 to 1001, is refused and leaves the record of the call
    // before in place.
    EXPECT_FALSE(f_disk_skp_readinvodetail(false, 0, today, today, code, "00001002", "00001001", record, true));
    EXPECT_EQ(record, exampleRecord);

    EXPECT_EQ(findIssued(exampleText, skm), DeviceOutcome::Done);
    // The first eight characters are the date. One day's difference makes it another invoice,
    // although the form number is the same.
    EXPECT_EQ(findIssued(QString(exampleText).replace(0, 8, "20061021"), skm), DeviceOutcome::Failed);
    EXPECT_EQ(boxes.texts(), QStringList());
}

TEST_F(IssuingTest, refusalsAreToldAndLeaveNoCode)
{
    skm = "old";
    // This disk has a single form: 00001001 is issued, and the request for 00001002 then finds
    // none left.
    taxoffice("plug tax 661100000002 --count 1");
    gs_skpbh.clear();
    f_disk_public_opendisk(0, false);
    EXPECT_EQ(issue(), DeviceOutcome::Done);
    EXPECT_EQ(issue(QString(exampleText).replace(248, 8, "00001002")), DeviceOutcome::Failed);
    // The first issue had filled skm, so the empty string shows that a refusal clears it.
    EXPECT_EQ(skm, "");
    EXPECT_EQ(boxes.texts(), QStringList{"操作税控盘或传输盘错误：发票已用完！"});
}

// What the disk did may differ from what it could still tell.
TEST_F(IssuingTest, aLostAnswerIsLookedUpOnTheDisk)
{
    // In these cases Failed goes with an unused form and a message, while Unknown goes with a used
    // form and no message.
    const struct {
        QStringList faults;
        DeviceOutcome outcome;
        QString status;
        QStringList shown;
    } cases[] = {
        {{"fail MakeoutInvo -2 --after"}, DeviceOutcome::Done, "00", {}},
        {{"fail MakeoutInvo -2 --after --times 3"}, DeviceOutcome::Done, "00", {}},
        {{"fail MakeoutInvo -2 --after", "fail MakeoutInvo -1 --code 09D108"}, DeviceOutcome::Done, "00", {}},
        {{"fail MakeoutInvo -2 --after --times 3", "fail ReadInvoDetail 0 --reply small"}, DeviceOutcome::Done, "00", {}},
        {{"fail MakeoutInvo -2 --times 3"}, DeviceOutcome::Failed, "10", {"通讯错误！"}},
        {{"fail MakeoutInvo -2", "fail MakeoutInvo -1 --code 09D101"},
         DeviceOutcome::Failed,
         "10",
         {"操作税控盘或传输盘错误：已超过单张发票开票金额限额！"}},
        {{"fail MakeoutInvo -2 --after --times 3", "fail ReadInvoDetail -2"}, DeviceOutcome::Unknown, "00", {}},
        {{"fail MakeoutInvo -2 --after", "fail GetCurStatus -2", "fail OpenDisk -2 --times 2"},
         DeviceOutcome::Unknown,
         "00",
         {}},
        {{"fail MakeoutInvo -2 --after --times 3", "fail ReadInvoDetail 0 --reply 00000001033000"},
         DeviceOutcome::Unknown,
         "00",
         {}},
    };
    int number = 1001;
    for (const auto &[faults, outcome, expectedStatus, shown] : cases) {
        SCOPED_TRACE(faults.join(", ").toStdString());
        const QString form = QString::number(number).rightJustified(8, '0');
        // Some disks write their hex digits so.
        const QString small = QString(exampleRecord).replace(14 + 248, 8, form).toLower();
        for (const QString &fault : faults)
            taxoffice(fault.split(' ').replaceInStrings("small", small));
        boxes.shown.clear();
        EXPECT_EQ(issue(QString(exampleText).replace(248, 8, form)), outcome);
        EXPECT_EQ(skm.size(), outcome == DeviceOutcome::Done ? 144 : 0);
        EXPECT_EQ(boxes.texts(), shown);
        EXPECT_EQ(status(form), expectedStatus);
        // Moves on only if the form was used up. The fifth and sixth case leave 00001005 unissued,
        // so the seventh still asks for 00001005 and the eighth for 00001006.
        number += expectedStatus == "00";
    }
}

// What the disk tells then may be much more than the one record.
TEST_F(IssuingTest, aLongReplyToTheLookUpHasRoom)
{
    taxoffice("fail MakeoutInvo -2 --after --times 3");
    taxoffice({"fail", "ReadInvoDetail", "0", "--reply", QString(120000, '7')});
    // Failed or Unknown would both do; what counts is that no code is taken out of the sevens.
    EXPECT_NE(issue(), DeviceOutcome::Done);
    EXPECT_EQ(skm, "");
}

TEST_F(IssuingTest, aLostVoidIsLookedUpOnTheDisk)
{
    ASSERT_EQ(issue(), DeviceOutcome::Done);
    // invoiceVoid voids the form issued above, formVoid the blank form 00001002. The first fault
    // comes before the disk acts, so nothing is void yet. From the second on the form is void, and
    // the outcome depends on what the look-up can still find out.
    for (const QString &text : {invoiceVoid, formVoid}) {
        taxoffice("fail BlankoutInvo -2 --times 3");
        EXPECT_EQ(f_disk_skp_blankoutinvo(text, true), DeviceOutcome::Failed);
        taxoffice("fail BlankoutInvo -2 --times 3 --after");
        taxoffice("fail GetInvoStatus -2 --times 3");
        EXPECT_EQ(f_disk_skp_blankoutinvo(text, true), DeviceOutcome::Unknown);
        // It is void, whatever the disk leaves out about it.
        for (const QStringList &reply : QList<QStringList>{{"-2"}, {"0", "--reply", ""}, {"-1", "--code", "09D105"}}) {
            taxoffice("fail BlankoutInvo -2 --times 3 --after");
            taxoffice(QStringList{"fail", "ReadInvoDetail"} + reply);
            EXPECT_EQ(f_disk_skp_blankoutinvo(text, true), DeviceOutcome::Unknown) << reply.first().toStdString();
        }
        taxoffice("fail BlankoutInvo -2 --times 3 --after");
        EXPECT_EQ(f_disk_skp_blankoutinvo(text, true), DeviceOutcome::Done);

        // Somebody else's void of the same form isn't this one.
        taxoffice("fail BlankoutInvo -2 --times 3 --after");
        // The void on the disk is compared with the text that was sent: with other characters at
        // 92 and 93 it doesn't count as this one.
        EXPECT_EQ(f_disk_skp_blankoutinvo(QString(text).replace(92, 2, "C1"), true), DeviceOutcome::Failed);
    }
    EXPECT_EQ(status("00001001"), "03");
    EXPECT_EQ(status("00001002"), "02");
    // Two Failed outcomes for each of the two texts make four messages; Unknown and Done add none.
    EXPECT_EQ(boxes.texts(), QStringList(4, "通讯错误！"));
}

}
