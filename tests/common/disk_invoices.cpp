/*
 * Fetches invoices from a disk into the database with fetchDiskInvoice and compares the stored
 * rows after each call. The first test stores an invoice, repeats the fetch and then voids it. The
 * second meets several kinds of refusal and demands that the rows stay as they were. Disk,
 * database and recorded message boxes are shared state within a test, so the order of its steps
 * matters.
 */
#include "common/disk_invoices.h"

#include "support/restoring.h"

namespace {

using FetchTest = LostInvoicesTest;

TEST_F(FetchTest, theDatabaseGetsThatInvoiceOnceAndLaterItsVoid)
{
    // The second fetch reports Stored again but may not double a row.
    for (int time = 1; time <= 2; ++time) {
        EXPECT_EQ(fetchDiskInvoice(code, "00001002"), FetchedInvoice::Stored);
        EXPECT_EQ(headers(), QStringList{"00001002 甲公司 0"});
        EXPECT_EQ(items(), QStringList{"00001002 钢材"});
        EXPECT_EQ(fees(), QStringList{"00001002 装卸费"});
    }
    voidOnDisk("00001002");
    voidOnDisk("00001004", formVoid);
    // 00001004 is already void at its first fetch, so it must be stored without an earlier row,
    // and its second fetch must add none.
    for (const QString number : {"00001002", "00001004", "00001004"})
        EXPECT_EQ(fetchDiskInvoice(code, number), FetchedInvoice::Stored);
    EXPECT_EQ(rows("select JDHM, FPBZ, ZFR from BDQMRLXVDCNZK order by 1", 3),
              (QStringList{"00001002 1 开票员甲", "00001004 1 开票员甲"}));
    EXPECT_EQ(items(), QStringList{"00001002 钢材"});
}

TEST_F(FetchTest, whatCannotBeStoredChangesNothingAndShowsNothing)
{
    issueWithNameTwice("00001004");
    voidOnDisk("00001005", formVoid);
    // The planted name and goods differ from those on the disk, so any overwriting shows.
    for (const QString number : {"00001001", "00001002", "00001004", "00001005", "00001006"})
        addInvoice(number, "旧公司", "煤炭");
    changeHeader("00001001", "SKM = 'ANOTHER'");
    changeHeader("00001005", "SKM = 'ANOTHER'");
    // The trigger aborts inserts into this one table; what the fetch has changed in others by then
    // must be undone.
    ASSERT_GE(sqlca.execute("create trigger refusal before insert on BDQMRLXVDCNZKQTXM"
                            " begin select raise(abort, 'no room'); end"), 0);
    const QStringList before = headers() + items();

    const std::pair<QString, FetchedInvoice> cases[] = {{"00001001", FetchedInvoice::Foreign},
                                                        {"00001005", FetchedInvoice::Foreign},
                                                        {"00001004", FetchedInvoice::Unfit},
                                                        {"00001006", FetchedInvoice::Unread},
                                                        {"00001002", FetchedInvoice::DatabaseFailed}};
    for (const auto &[number, outcome] : cases) {
        SCOPED_TRACE(number.toStdString());
        EXPECT_EQ(fetchDiskInvoice(code, number), outcome);
        EXPECT_EQ(sqlca.errorText().contains("no room"), outcome == FetchedInvoice::DatabaseFailed);
        EXPECT_EQ(headers() + items(), before);
    }
    taxoffice("unplug tax");
    EXPECT_EQ(fetchDiskInvoice(code, "00001003"), FetchedInvoice::Unread);
    EXPECT_EQ(boxes.texts(), QStringList());
}

}
