/*
 * Follows one click on print through its steps: the question, the issue on the disk, the save into
 * three tables with a log line, the prompt for paper and the printed page. The tests disturb one
 * step or another and then compare the disk's status, the row counts, the log and the number of
 * pages. The issue on the disk divides the cases: before it a failure leaves the form editable,
 * after it the form is locked and the page is printed even if the save fails. When the disk's
 * answer is lost for good, the form stays locked and further clicks on print try to settle that
 * invoice.
 */
#include "device/tax_control_disk.h"
#include "settings/installation.h"
#include "support/issuing.h"

#include <QDir>

// From the print button to the printed page, on real software disks and a real database.

namespace {

const QString code = "211000610001";
const QString question = "是否打印发票？";
// Holds the fixture's first number, so it fits the first invoice of a test and no later one.
const QString prompt = "准备打印发票，请把发票代码为：" + code + " 和发票号码为：00000101 的发票放入打印机中！";
const QString printed = "发票打印成功！";
const QString notSaved = "数据保存到数据库过程中失败！";
const QString unknown = "税控盘没有应答，不能确定此张发票是否已经开具！请检查税控盘，然后再次打印！";

class IssuingTransaction : public IssuingTest {
protected:
    void SetUp() override
    {
        // Passes over the set-up of IssuingTest, so the printer and the disk are prepared here.
        // The window comes last because it takes its invoice number from the disk.
        InstallationTest::SetUp();
        qputenv("MOSK_PRINTER", "pdf");
        beginWork({"--at", "2006-10-20 14:05:09", "--serial", "661000000001", "--code", code, "--first", "00000101",
                   "--count", "3", "--deadline", "2006-12-31", "--single-limit", "1000000.00", "--unit-id",
                   "110000000000001", "--unit-name", "测试运输公司", "--office-code", "110105000", "--office-name",
                   "测试税务局"});
        gl_fpsyzs = 0;
        form = IssuingControls("w_lomt_fpkj");
    }

    // Writes straight into the stores, without keys, so the amount has to be given too: 10 x 12.5
    // x 100 is 12500, and with the fee of 350.50 the invoice comes to 12850.50.
    void fillIn(const QString &consignee = "甲公司")
    {
        const std::initializer_list<std::pair<const char *, QString>> parties = {
            {"shr", consignee}, {"shrsbh", "110101000000002"}, {"fhr", "乙公司"}, {"fhrsbh", "110101000000003"}};
        for (const auto &[column, value] : parties)
            form.main->store().setValue(1, QString(column), value);
        RecordStore &transport = form.transport->store();
        transport.setValue(1, u"hwmc", u"煤炭");
        transport.setValue(1, u"sl_zl", 10);
        transport.setValue(1, u"dwyj", Decimal::parse(u"12.5"));
        transport.setValue(1, u"jflc", 100);
        transport.setValue(1, u"je", 12500);
        form.fees->store().setValue(1, u"fymc", u"装卸费");
        form.fees->store().setValue(1, u"je", Decimal::parse(u"350.50"));
    }

    // A click, and the boxes that it shows.
    QStringList answered(QPushButton *button, bool answer = true)
    {
        // Earlier boxes are dropped, so the list returned belongs to this click alone.
        boxes.shown.clear();
        boxes.answers = {answer};
        click(button);
        return boxes.texts();
    }

    // "10" stands for a form that is still blank and "00" for an issued invoice.
    static QString onDisk(const QString &number = "00000101")
    {
        QString status;
        EXPECT_TRUE(f_disk_skp_getinvostatus(true, code, number, status, false));
        return status;
    }

    static int count(const QString &table)
    {
        Values row;
        EXPECT_EQ(sqlca.selectRow("select count(*) from " + table, {}, {{ValueType::Number}}, row), 1);
        return int(row.value(0).number().toInteger());
    }

    // Rows of the three invoice tables.
    static QList<int> saved()
    {
        return {count("BDQMRLXVDCNZK"), count("BDQMRLXVDCNZKYSXM"), count("BDQMRLXVDCNZKQTXM")};
    }

    // Each line gives the kind, the table and the result. Success is logged as 03 with the main
    // table, a failed save as 09 with the table where it failed.
    static QStringList log()
    {
        QStringList lines;
        sqlca.select("select RZ_CZ_LX, RZ_CZ_BM, RZ_CZ_JG from QTXTRZGL", {}, {{}, {}, {}}, [&](Values &row) {
            lines << row[0].text() + ' ' + row[1].text() + ' ' + row[2].text();
            return true;
        });
        return lines;
    }

    static int pages() { return int(QDir(installation::path("print")).entryList({"*.pdf"}).size()); }

    // The state after an issue, whether or not the save or the print went well: fields and print
    // are locked and the focus is on next.
    void expectIssued() const
    {
        EXPECT_FALSE(form.main->isEnabled());
        EXPECT_FALSE(form.fees->isEnabled());
        EXPECT_FALSE(form.consigneeReceives->isEnabled());
        EXPECT_FALSE(form.print->isEnabled());
        EXPECT_TRUE(form.next->hasFocus());
    }

    const QStringList success = {"03 BDQMRLXVDCNZK Varnel统一发票开具成功！"};
    IssuingControls form;
};

TEST_F(IssuingTransaction, APrinterThatCannotBeReachedLeavesTheDiskAlone)
{
    fillIn();
    const QString unused = onDisk();
    qputenv("MOSK_PRINTER", "forms");
    // The printer is tested after the question but before the disk is asked, since a number once
    // used on the disk could not be taken back by a missing printer.
    EXPECT_EQ(answered(form.print), (QStringList{"是否打印发票？", "打印机现在不能使用！"}));
    EXPECT_EQ(onDisk(), unused);
    EXPECT_EQ(pages(), 0);

    qputenv("MOSK_PRINTER", "pdf");
    EXPECT_EQ(answered(form.print).last(), "发票打印成功！");
    EXPECT_NE(onDisk(), unused);
}

TEST_F(IssuingTransaction, IssuesSavesLogsAndPrints)
{
    fillIn();
    EXPECT_EQ(answered(form.print, false), QStringList{question});
    // Declining must leave the header as it was. The field spf is filled in after the clerk has
    // agreed.
    EXPECT_TRUE(form.main->store().value(1, u"spf").isNull());
    EXPECT_EQ(onDisk(), "10");

    EXPECT_EQ(answered(form.print), QStringList({question, prompt, printed}));
    EXPECT_EQ(onDisk(), "00");
    EXPECT_EQ(saved(), QList<int>({1, 1, 1}));
    EXPECT_EQ(log(), success);
    EXPECT_EQ(pages(), 1);
    expectIssued();

    Values row;
    sqlca.selectRow("select SKM, HJ, SPF, DKBZ, FPBZ, KPSJ, ZFRQ from BDQMRLXVDCNZK where JDDM = ? and JDHM = ?",
                    {code, u"00000101"},
                    {{}, {ValueType::Number, 2}, {}, {}, {}, {ValueType::DateTime}, {ValueType::DateTime}}, row);
    ASSERT_EQ(row.size(), 7);
    EXPECT_EQ(row[0].text().size(), 144);
    EXPECT_EQ(row[1].number().toString(), "12850.50");
    // One digit each for SPF, DKBZ and FPBZ.
    EXPECT_EQ(row[2].text() + row[3].text() + row[4].text(), "110");
    // The time is the moment set on the disk's clock in the fixture, down to the second.
    EXPECT_EQ(row[5].dateTime(), QDateTime(QDate(2006, 10, 20), QTime(14, 5, 9)));
    EXPECT_TRUE(row[6].isNull());
    // The fourth line on the form shows the last 36 of the 144 characters.
    EXPECT_EQ(form.image->textOf("t_skm_4"), row[0].text().right(36));

    // The next invoice, without a fee, leaves this one as it is.
    answered(form.next);
    fillIn("丙公司");
    form.fees->store().setValue(1, u"fymc", u"");
    form.fees->store().setValue(1, u"je", 0);
    EXPECT_EQ(answered(form.print).last(), printed);
    // Without a fee no row is added to the third table, so it stays at 1 while the other two grow.
    EXPECT_EQ(saved(), QList<int>({2, 2, 1}));
}

TEST_F(IssuingTransaction, AnInvoiceMayComeToExactlyTheSingleLimit)
{
    fillIn();
    // One cent below the total is refused, and a limit equal to the total is enough.
    taxoffice("set --single-limit 12850.49");
    EXPECT_EQ(answered(form.print).last(), "当前开具的发票金额 12,850.50 大于单张发票开票金额限额 12,850.49 ！");
    taxoffice("set --single-limit 12850.50");
    EXPECT_EQ(answered(form.print), (QStringList{question, prompt, printed}));
}

TEST_F(IssuingTransaction, AFailedSaveLeavesNothingBehindAndThePageIsPrintedAllTheSame)
{
    fillIn();
    // A row under the same number makes the insert of the fee fail.
    ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZKQTXM (JDDM, JDHM, FYMC) values (?, '00000101', '装卸费')",
                            {code}), 1);
    EXPECT_EQ(answered(form.print), QStringList({question, notSaved, prompt, printed}));
    // The rows for the header and the freight are rolled back with the failed fee. The 1 is the
    // row planted above.
    EXPECT_EQ(saved(), QList<int>({0, 0, 1}));
    EXPECT_EQ(log(), QStringList{"09 BDQMRLXVDCNZKQTXM Varnel统一发票开具失败！"});
    EXPECT_EQ(onDisk(), "00");
    EXPECT_EQ(pages(), 1);
    // The save switches automatic commits off for its transaction, and they must be on again after
    // a failure, or later statements would stay uncommitted.
    EXPECT_TRUE(sqlca.autoCommit());
    expectIssued();
}

TEST_F(IssuingTransaction, AFailedCommitIsAFailedSave)
{
    // A reference that the database checks only when the work is committed.
    for (const char *statement :
         {"pragma foreign_keys = on", "create table PARENT (NUMBER primary key)",
          "create table CHILD (NUMBER references PARENT deferrable initially deferred)",
          "create trigger ORPHAN after insert on BDQMRLXVDCNZK begin insert into CHILD values (1); end"})
        ASSERT_GE(sqlca.execute(statement), 0) << sqlca.errorText().toStdString();
    // The trigger leaves a CHILD row without its PARENT. As the check is deferred, the inserts
    // themselves go through and the commit is what fails.
    fillIn();
    EXPECT_EQ(answered(form.print), QStringList({question, notSaved, prompt, printed}));
    EXPECT_EQ(saved(), QList<int>({0, 0, 0}));
    EXPECT_EQ(log(), QStringList{"09 BDQMRLXVDCNZK Varnel统一发票开具失败！"});
    EXPECT_TRUE(sqlca.autoCommit());
}

TEST_F(IssuingTransaction, ALostAnswerStillMeansOneInvoice)
{
    int invoices = 0;
    // With one lost answer a repeated call gets through. With three the program has to find out
    // from the disk that the invoice exists. Neither way may issue a second one or save it twice.
    for (const char *times : {"1", "3"}) {
        SCOPED_TRACE(times);
        fillIn();
        taxoffice({"fail", "MakeoutInvo", "-2", "--after", "--times", times});
        EXPECT_EQ(answered(form.print).last(), printed);
        ++invoices;
        EXPECT_EQ(saved(), QList<int>({invoices, invoices, invoices}));
        EXPECT_EQ(pages(), invoices);
        answered(form.next);
    }
    EXPECT_EQ(onDisk("00000102"), "00");
    // Two rounds have used two numbers, so the third form is still blank.
    EXPECT_EQ(onDisk("00000103"), "10");
}

TEST_F(IssuingTransaction, AnUnknownOutcomeIsSettledBeforeAnythingElseIsIssued)
{
    fillIn();
    taxoffice("fail MakeoutInvo -2 --after --times 3");
    // The invoice is on the disk, but the read that would prove it fails as well, so nothing can
    // be said about the outcome.
    taxoffice("fail ReadInvoDetail -2");
    EXPECT_EQ(answered(form.print), QStringList({question, unknown}));
    EXPECT_FALSE(form.main->isEnabled());
    // Both editing and the next form are barred, and print is the way to look again.
    EXPECT_FALSE(form.next->isEnabled());
    EXPECT_TRUE(form.print->hasFocus());
    EXPECT_EQ(saved(), QList<int>({0, 0, 0}));

    taxoffice("unplug tax");
    // There is no question this time: the click looks at the pending invoice and does not start a
    // new one. With the disk unplugged it learns nothing.
    EXPECT_EQ(answered(form.print), QStringList{unknown});
    taxoffice("plug tax");
    // The disk now confirms the invoice, and the remaining steps are made up for: save, log,
    // prompt and page.
    EXPECT_EQ(answered(form.print), QStringList({prompt, printed}));
    EXPECT_EQ(saved(), QList<int>({1, 1, 1}));
    EXPECT_EQ(log(), success);
    EXPECT_EQ(onDisk("00000102"), "10");
    expectIssued();
}

// Whatever else the disk says of a used number, the shipment may lie under it.
TEST_F(IssuingTransaction, AnAnswerWithoutSenseLeavesTheOutcomeUnknown)
{
    // A reply that arrives without an error code but does not describe the invoice. It must count
    // as no answer, not as proof that nothing was issued.
    const QStringList garbled = {"fail", "ReadInvoDetail", "0", "--reply", "00000001033000"};
    fillIn();
    taxoffice("fail MakeoutInvo -2 --after --times 3");
    taxoffice(garbled);
    EXPECT_EQ(answered(form.print), QStringList({question, unknown}));
    taxoffice(garbled);
    EXPECT_EQ(answered(form.print), QStringList{unknown});
    // Now the status makes no sense either.
    taxoffice({"fail", "GetInvoStatus", "0", "--reply", "??"});
    taxoffice(garbled);
    EXPECT_EQ(answered(form.print), QStringList{unknown});
    // Even a disk that no longer knows the number does not release the form, for it had reported
    // that number as used before.
    taxoffice({"forget", code, "00000101"});
    EXPECT_EQ(answered(form.print), QStringList{unknown});

    EXPECT_FALSE(form.main->isEnabled());
    EXPECT_EQ(onDisk("00000102"), "10");
    EXPECT_EQ(saved(), QList<int>({0, 0, 0}));
}

TEST_F(IssuingTransaction, AnInvoiceThatWasNotIssuedAfterAllCanBeIssuedAgain)
{
    fillIn();
    taxoffice("fail MakeoutInvo -2 --times 3");
    // The first status read is let through and the next three fail, so after the lost issue the
    // program cannot tell whether the form is still blank.
    taxoffice("fail GetInvoStatus -2 --skip 1 --times 3");
    EXPECT_EQ(answered(form.print), QStringList({question, unknown}));
    // The status can be read again and shows a blank form. The click therefore starts from the
    // beginning with the question, and declining it gives the fields back.
    EXPECT_EQ(answered(form.print, false), QStringList{question});
    EXPECT_TRUE(form.main->isEnabled());
    EXPECT_EQ(answered(form.print), QStringList({question, prompt, printed}));
    EXPECT_EQ(onDisk(), "00");
}

TEST_F(IssuingTransaction, WhatCannotBeIssuedIsExplainedAndStaysEditable)
{
    fillIn();
    gs_zgswjg_dm = "1";
    EXPECT_EQ(answered(form.print),
              QStringList({question, "主管税务机关代码 的内容不符合税控盘的要求，不能开具此张发票！"}));
    // The office code is a global that the next attempt uses, so it is put right before the disk
    // failure is tried.
    gs_zgswjg_dm = "110105000";
    // Nothing was issued and the status says so, so this is a plain failure that leaves the form
    // editable, with nothing to log.
    taxoffice("fail MakeoutInvo -2 --times 3");
    EXPECT_EQ(answered(form.print), QStringList({question, "通讯错误！"}));
    EXPECT_TRUE(form.main->isEnabled());
    EXPECT_TRUE(form.print->isEnabled());
    EXPECT_EQ(onDisk(), "10");
    EXPECT_EQ(log(), QStringList());
}

TEST_F(IssuingTransaction, ADifferentRecordOnTheDiskOnlyWarns)
{
    fillIn();
    // The issue itself has been answered here, so the invoice is known to exist. A record that
    // reads back differently gives a warning, and the save and the page follow all the same.
    taxoffice("fail ReadInvoDetail 0 --reply 00000001033000");
    EXPECT_EQ(answered(form.print),
              QStringList({question, "税控盘内部数据异常，请迅速与厂商联系！", prompt, printed}));
    EXPECT_EQ(saved(), QList<int>({1, 1, 1}));
}

TEST_F(IssuingTransaction, ARecordInSmallHexDigitsIsNoOther)
{
    fillIn();
    ASSERT_EQ(answered(form.print).last(), printed);
    const QDate unused = QDate::currentDate();
    QString record;
    ASSERT_TRUE(f_disk_skp_readinvodetail(false, 0, unused, unused, code, "00000101", "00000101", record, false));
    answered(form.next);
    fillIn();
    // The second issue gets a prepared answer, the last 144 characters of the first record. The
    // record read back is that same one under the new number and in small letters. A comparison
    // that minded the case would add a warning between the question and the prompt.
    taxoffice({"fail", "MakeoutInvo", "0", "--reply", record.right(144)});
    taxoffice({"fail", "ReadInvoDetail", "0", "--reply", record.replace("00000101", "00000102").toLower()});
    // Skips the question and the prompt, which names 00000102 here.
    EXPECT_EQ(answered(form.print).mid(2), QStringList{printed}) << boxes.texts().join('\n').toStdString();
}

TEST_F(IssuingTransaction, AFailedPrintIsToldAndNotRepeated)
{
    fillIn();
    // A plain file takes the place of the print directory, so no page can be written into it.
    QFile::rename(installation::path("print"), installation::path("elsewhere"));
    QFile obstacle(installation::path("print"));
    ASSERT_TRUE(obstacle.open(QIODevice::WriteOnly));
    EXPECT_EQ(answered(form.print), QStringList({question, prompt, "发票打印失败！"}));
    EXPECT_EQ(saved(), QList<int>({1, 1, 1}));
    // A failed print does not undo the issue: the invoice is saved and the form is locked as after
    // a good one.
    expectIssued();
}

TEST_F(IssuingTransaction, AfterTheLastFormOnlyExitIsLeft)
{
    QStringList afterNext;
    // Uses up the three forms that the fixture put on the disk.
    for (int invoice = 0; invoice < 3; ++invoice) {
        fillIn();
        ASSERT_EQ(answered(form.print).last(), printed);
        afterNext = answered(form.next);
    }
    // The last click on next finds no blank form left. The first of its boxes is left out of the
    // comparison.
    EXPECT_EQ(afterNext.mid(1), QStringList({"发票剩余张数为0张！", "没有可开具的发票，请购买新的发票！"}));
    EXPECT_FALSE(form.next->isEnabled());
    EXPECT_FALSE(form.main->isEnabled());
    EXPECT_TRUE(form.exit->hasFocus());
    EXPECT_EQ(form.transport->store().rowCount() + form.fees->store().rowCount(), 0);
}

}
