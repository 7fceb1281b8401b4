/*
 * Runs SQL through the shared connection sqlca, and edits through RecordStore on top of it,
 * against a real SQLite file. Before each test SetUp empties that file, prepares the data source,
 * connects and creates PAYMENT, so rows of one test never reach the next; TearDown disconnects.
 * Statements answer with a number of rows, or with -1 and a reason in errorText(), and the tests
 * insist on that difference. UnitOfWork binds statements together and undoes them if it is left
 * without a commit. Tests about locks open a second Transaction beside sqlca.
 */
#include "database/data_source.h"
#include "records/record_store.h"
#include "settings/ini_file.h"
#include "settings/installation.h"

#include "support/print.h"

#include <QDir>
#include <QFile>

namespace {

// Column names here are what the store's methods are called with. The key column decides which
// database row an update or delete hits, and the two places of amount make 0.125 come back as
// 0.13.
const RecordLayout payments = {
    .name = "payments",
    .from = "PAYMENT order by ID",
    .updateTable = "PAYMENT",
    .columns = {{.name = "id", .limit = 8, .key = true},
                {.name = "name", .limit = 10},
                {.name = "amount", .type = ValueType::Number, .places = 2},
                {.name = "paid", .type = ValueType::DateTime}},
};

const QList<ResultColumn> oneText = {{ValueType::Text}};
// With two places a sum of 100 reads as "100.00", whatever number of digits the database hands
// over.
const QList<ResultColumn> oneAmount = {{ValueType::Number, 2}};

// The text must have exactly this form: Qt answers anything else with an invalid QDateTime, not
// with an error.
QDateTime moment(const char *text)
{
    return QDateTime::fromString(QString::fromLatin1(text), "yyyy-MM-dd HH:mm:ss");
}

class DatabaseTest : public testing::Test {
protected:
    void SetUp() override
    {
        // The folder comes first, because opening a file doesn't create the folders above it.
        ASSERT_TRUE(QDir().mkpath(installation::path("ini")));
        QFile database(installation::path("mosk.db"));
        // An empty file is a valid SQLite database without tables. Truncating drops what the
        // previous test left, its damage included.
        ASSERT_TRUE(database.open(QIODevice::WriteOnly | QIODevice::Truncate));
        database.close();
        ASSERT_TRUE(data_source::prepare());
        // What meets a lock waits for long; here it needn't.
        IniFile file(installation::path("ini/odbc.ini"));
        ASSERT_TRUE(file.write(data_source::defaultName, "Timeout", "20"));
        ASSERT_TRUE(sqlca.connect()) << sqlca.errorText().toStdString();
        // The primary key is what makes a second row with the same ID fail, which the tests of
        // undone work rely on. Creating a table touches no rows, hence 0.
        ASSERT_EQ(sqlca.execute("create table PAYMENT (ID varchar(8) not null, NAME varchar(10), "
                                "AMOUNT decimal(18,2), PAID timestamp, primary key (ID))"), 0);
    }

    void TearDown() override { sqlca.disconnect(); }

    // Takes the connection as a parameter so that a test can write from either side of a lock. The
    // result is 1 for an inserted row and -1 for a failure, such as an ID that exists already.
    int add(Transaction &transaction, const QString &id, const char *amount = "1", const QDateTime &paid = {})
    {
        return transaction.execute("insert into PAYMENT values (?, ?, ?, ?)",
                                   {id, u"甲公司", Decimal::parse(QString::fromLatin1(amount)), paid});
    }

    int count()
    {
        Values row;
        // Counts through sqlca, so rows of its own unfinished work would be included. EXPECT is
        // used since ASSERT can't return from a function that has a result.
        EXPECT_EQ(sqlca.selectRow("select count(*) from PAYMENT", {}, oneAmount, row), 1);
        return int(row.value(0).number().toInteger());
    }
};

TEST_F(DatabaseTest, KeepsValuesAsTheyAre)
{
    // The quote would end the literal if values were pasted into the statement; the tab, the line
    // break and the last blank are lost wherever text is trimmed.
    const QString odd = "'; drop table PAYMENT; --\t\n ";
    // The IDs ascend, because the rows are compared in the order of the select. Row 2 has an empty
    // text where row 3 has none. Row 4 is far longer than varchar(10), a limit that SQLite doesn't
    // enforce.
    const Values stored[] = {{u"1", odd, Decimal::parse(u"12.67"), moment("2026-07-01 23:59:59")},
                             {u"2", u"", Decimal::parse(u"-99999999999.99"), moment("2026-07-01 00:00:00")},
                             {u"3", {}, {}, {}},
                             {u"4", QString(3000, u'运'), Decimal(100), {}}};
    for (const Values &row : stored)
        ASSERT_EQ(sqlca.execute("insert into PAYMENT values (?,?,?,?)", row), 1);

    int next = 0;
    const QList<ResultColumn> columns = {{}, {}, {ValueType::Number, 2}, {ValueType::DateTime}};
    // The 4 proves that each stored row was handed over; the comparisons inside couldn't notice a
    // missing last row.
    EXPECT_EQ(sqlca.select("select * from PAYMENT order by ID", {}, columns, [&](Values &row) {
        EXPECT_EQ(row, stored[next++]) << next;
        return true;
    }), 4);
}

TEST_F(DatabaseTest, ReadsSumsWithTheirPlacesAndComparesAmountsWithThem)
{
    // Group a gives 99.99 + 0.01 = 100.00 and group b gives 12.60 + 0.07 = 12.67. Binary fractions
    // don't hold such amounts exactly, so the statements round the sum before it is read or
    // compared.
    for (const auto &[id, amount] : {std::pair{u"a1", "99.99"}, {u"a2", "0.01"}, {u"b1", "12.60"}, {u"b2", "0.07"}})
        ASSERT_EQ(add(sqlca, QString::fromUtf16(id), amount), 1);
    QStringList sums;
    sqlca.select("select round(sum(AMOUNT), 2) from PAYMENT group by substr(ID, 1, 1) order by 1 desc", {},
                 oneAmount, [&sums](Values &row) {
                     sums.append(row.at(0).text());
                     return true;
                 });
    EXPECT_EQ(sums, QStringList({"100.00", "12.67"}));

    Values row;
    // The amount has to arrive as a number. SQLite holds a text to be unequal to any number, and a
    // computed sum has no column type that would convert it.
    EXPECT_EQ(sqlca.selectRow("select substr(ID, 1, 1) from PAYMENT group by 1 having round(sum(AMOUNT), 2) = ?",
                              {Decimal::parse(u"12.67")}, oneText, row), 1);
    EXPECT_EQ(row.value(0).text(), "b");
}

TEST_F(DatabaseTest, FindsWholeDaysFromTheFirstMidnightToTheLastSecond)
{
    for (const char *time :
         {"2026-06-30 23:59:59", "2026-07-01 00:00:00", "2026-07-02 23:59:59", "2026-07-03 00:00:00"})
        ASSERT_EQ(add(sqlca, QString::fromLatin1(time).mid(8, 5), "1", moment(time)), 1);
    // Both ends belong to the range. The 999 milliseconds keep the whole last second of 2 July
    // inside, while midnight of 3 July stays out.
    const Values days = {QDateTime(QDate(2026, 7, 1), QTime(0, 0)),
                         QDateTime(QDate(2026, 7, 2), QTime(23, 59, 59, 999))};
    QStringList found;
    sqlca.select("select ID from PAYMENT where PAID between ? and ? order by ID", days, oneText,
                 [&found](Values &row) {
                     found.append(row.at(0).text());
                     return true;
                 });
    EXPECT_EQ(found, QStringList({"01 00", "02 23"}));
}

TEST_F(DatabaseTest, TellsLatinLettersApart)
{
    ASSERT_EQ(add(sqlca, "abc"), 1);
    ASSERT_EQ(add(sqlca, "ABC"), 1);
    Values row;
    // By default SQLite's like ignores the case of Latin letters and would match both rows; here
    // just ABC may be found.
    EXPECT_EQ(sqlca.selectRow("select ID from PAYMENT where ID like ?", {u"%B%"}, oneText, row), 1);
    EXPECT_EQ(row.value(0).text(), "ABC");
}

TEST_F(DatabaseTest, FailureIsNotMistakenForNothingFound)
{
    Values row;
    // No row is an answer, 0 with an empty errorText(); a missing table is a failure, -1 with a
    // reason.
    EXPECT_EQ(sqlca.selectRow("select ID from PAYMENT", {}, oneText, row), 0);
    EXPECT_EQ(sqlca.errorText(), "");
    EXPECT_EQ(sqlca.selectRow("select ID from NOWHERE", {}, oneText, row), -1);
    EXPECT_NE(sqlca.errorText(), "");

    // The file is damaged behind the connection's back: the error shows only when rows are fetched.
    {
        // 500 rows make the table outgrow the start of the file, so that there is something behind
        // it to damage.
        UnitOfWork work(sqlca);
        for (int i = 0; i < 500; ++i)
            ASSERT_EQ(add(sqlca, QString::number(i)), 1);
        ASSERT_TRUE(work.commit());
    }
    // Pages that the open connection has cached would hide the damage, so it is closed before and
    // opened again after.
    sqlca.disconnect();
    QFile file(installation::path("mosk.db"));
    ASSERT_TRUE(file.open(QIODevice::ReadWrite));
    // The first 4096 bytes stay whole: they hold the file's header and the table's definition,
    // without which the select would fail before any fetch. The length stays the same too.
    file.seek(4096);
    file.write(QByteArray(file.size() - 4096, '\x5a'));
    file.close();
    ASSERT_TRUE(sqlca.connect());
    EXPECT_EQ(sqlca.select("select ID from PAYMENT", {}, oneText, [](Values &) { return true; }), -1);
    EXPECT_NE(sqlca.errorText(), "");
}

TEST_F(DatabaseTest, MissingFileRefusesToConnect)
{
    sqlca.disconnect();
    QFile::remove(installation::path("mosk.db"));
    Values row;
    // The failure may come from connecting or from the first select, whichever notices the missing
    // file. Both leave a reason.
    EXPECT_FALSE(sqlca.connect() && sqlca.selectRow("select ID from PAYMENT", {}, oneText, row) >= 0);
    EXPECT_NE(sqlca.errorText(), "");
    // A file created on the way would look like a database that has lost its tables.
    EXPECT_FALSE(QFile::exists(installation::path("mosk.db")));
}

TEST_F(DatabaseTest, WorkIsKeptWholeOrNotAtAll)
{
    {
        UnitOfWork work(sqlca);
        ASSERT_EQ(add(sqlca, "1"), 1);
        ASSERT_EQ(add(sqlca, "2"), 1);
        EXPECT_TRUE(work.commit());
    }
    EXPECT_TRUE(sqlca.autoCommit());
    EXPECT_EQ(count(), 2);
    {
        UnitOfWork work(sqlca);
        ASSERT_EQ(add(sqlca, "3"), 1);
        ASSERT_EQ(add(sqlca, "1"), -1);
        // The reason for the failed insert must survive the rollback, so that it can still be
        // shown. A commit after it has nothing left to keep and says false.
        work.rollback();
        EXPECT_NE(sqlca.errorText(), "");
        EXPECT_FALSE(work.commit());
    }
    {
        // Left without a commit, so the destructor undoes row 4.
        UnitOfWork work(sqlca);
        ASSERT_EQ(add(sqlca, "4"), 1);
    }
    EXPECT_EQ(count(), 2);

    // A new piece of work begins by itself after each commit and each rollback.
    ASSERT_TRUE(sqlca.setAutoCommit(false));
    ASSERT_EQ(add(sqlca, "5"), 1);
    ASSERT_TRUE(sqlca.commit());
    ASSERT_EQ(add(sqlca, "6"), 1);
    ASSERT_TRUE(sqlca.rollback());
    ASSERT_EQ(add(sqlca, "7"), 1);
    ASSERT_TRUE(sqlca.rollback());
    // Turning autocommit on undoes what is pending: row 8 goes, and 1, 2 and 5 remain, which makes
    // 3.
    ASSERT_EQ(add(sqlca, "8"), 1);
    ASSERT_TRUE(sqlca.setAutoCommit(true));
    EXPECT_EQ(count(), 3);
    ASSERT_EQ(add(sqlca, "9"), 1);
    // Connecting again while connected must not lose row 9, which was kept at once: 3 + 1 = 4.
    ASSERT_TRUE(sqlca.connect());
    EXPECT_EQ(count(), 4);
}

TEST_F(DatabaseTest, FailedCommitKeepsNothingAndSaysSo)
{
    ASSERT_EQ(add(sqlca, "1"), 1);
    Transaction reader;
    ASSERT_TRUE(reader.connect());
    Values row;
    {
        UnitOfWork work(sqlca);
        ASSERT_EQ(add(sqlca, "2"), 1);
        // Whoever still reads keeps the commit from writing.
        bool committed = true;
        // The commit is tried inside the callback, while the reader's select is still open and
        // holds its lock. Returning false ends that select. As committed starts as true, a
        // callback that is never called fails the test as well.
        reader.select("select ID from PAYMENT", {}, oneText, [&](Values &) {
            committed = work.commit();
            return false;
        });
        EXPECT_FALSE(committed);
        EXPECT_NE(sqlca.errorText(), "");
    }
    // The failed commit must leave nothing half open: autocommit is back, row 2 is gone, and the
    // next insert succeeds and is seen by the other connection.
    EXPECT_TRUE(sqlca.autoCommit());
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(add(sqlca, "3"), 1);
    EXPECT_EQ(reader.selectRow("select ID from PAYMENT where ID = '3'", {}, oneText, row), 1);
}

TEST_F(DatabaseTest, LockedOrFullDatabaseIsAFailureThatPasses)
{
    Transaction other;
    ASSERT_TRUE(other.connect());
    {
        UnitOfWork work(other);
        // This uncommitted row holds the write lock until the block ends, which undoes it and lets
        // sqlca write.
        ASSERT_EQ(add(other, "1"), 1);
        EXPECT_EQ(add(sqlca, "2"), -1);
        EXPECT_NE(sqlca.errorText(), "");
    }
    EXPECT_EQ(add(sqlca, "2"), 1);
    other.disconnect();

    // A full disk makes the database undo the work by itself; undoing it once more must not fail.
    Values row;
    ASSERT_EQ(sqlca.selectRow("pragma max_page_count = 4", {}, oneText, row), 1);
    {
        UnitOfWork work(sqlca);
        int result = 1;
        // Stops at the first insert that fails; the upper bound merely ends the loop if none does.
        for (int i = 10; i < 2000 && result == 1; ++i)
            result = add(sqlca, QString::number(i));
        EXPECT_EQ(result, -1);
        EXPECT_FALSE(work.commit());
    }
    // What remains is row 2 from before the work.
    EXPECT_EQ(count(), 1);
    EXPECT_TRUE(sqlca.autoCommit());
}

TEST_F(DatabaseTest, LeavingInTheMiddleOfWorkUnlocksAndUndoesIt)
{
    Transaction other;
    ASSERT_TRUE(other.connect());
    ASSERT_TRUE(other.setAutoCommit(false));
    // With autocommit off this insert opens a transaction and takes the lock. Disconnecting must
    // give back both, so the one row counted below is sqlca's.
    ASSERT_EQ(add(other, "1"), 1);
    other.disconnect();
    EXPECT_EQ(add(sqlca, "2"), 1);
    EXPECT_EQ(count(), 1);
}

TEST_F(DatabaseTest, StoreWritesBackWhatChanged)
{
    for (const auto &id : {"1", "2", "3"})
        ASSERT_EQ(add(sqlca, id, "5"), 1);
    RecordStore store(payments);
    ASSERT_EQ(store.retrieve(), 3);
    // 5.00 equals the 5 that was read, so nothing counts as changed.
    store.setValue(1, u"amount", Decimal::parse(u"5.00"));
    EXPECT_FALSE(store.isModified());
    // The key itself changes, so the row must be looked up by the ID it was read with, "1", not by
    // "1b".
    store.setValue(1, u"id", "1b");
    store.setValue(1, u"amount", Decimal::parse(u"0.125"));
    store.deleteRow(2);
    const int row = store.insertRow();
    store.setValue(row, u"id", "4");
    // A new row in which nothing was entered isn't written: "1b", "3" and "4" make the 3 rows read
    // back.
    store.insertRow();
    ASSERT_TRUE(store.update()) << store.errorText().toStdString();
    store.markSaved();
    EXPECT_FALSE(store.isModified());
    ASSERT_EQ(store.retrieve(), 3);
    EXPECT_EQ(store.text(1, u"id"), "1b");
    EXPECT_EQ(store.text(1, u"amount"), "0.13");
    EXPECT_EQ(store.text(2, u"id"), "3");
    EXPECT_TRUE(store.value(3, u"amount").isNull());
}

TEST_F(DatabaseTest, StoreLetsRowsTakeOverEachOthersKeys)
{
    // Each amount equals its ID, so that it shows later which row took which key.
    for (const QString id : {"1", "2"})
        ASSERT_EQ(add(sqlca, id, id.toLatin1()), 1);
    RecordStore store(payments);
    ASSERT_EQ(store.retrieve(), 2);
    // Written one after the other, the first change would meet the primary key of the row that
    // still holds "2". Afterwards key 2 must carry amount 1.00.
    store.setValue(1, u"id", "2");
    store.setValue(2, u"id", "1");
    ASSERT_TRUE(store.update()) << store.errorText().toStdString();
    ASSERT_EQ(store.retrieve(), 2);
    EXPECT_EQ(store.text(store.find(u"id", "2"), u"amount"), "1.00");
    EXPECT_EQ(store.text(store.find(u"id", "1"), u"amount"), "2.00");
}

TEST_F(DatabaseTest, ARowThatIsGoneCanBeDeletedButNotChanged)
{
    ASSERT_EQ(add(sqlca, "1"), 1);
    RecordStore store(payments);
    ASSERT_EQ(store.retrieve(), 1);
    // Removes the row behind the store's back.
    ASSERT_EQ(sqlca.execute("delete from PAYMENT"), 1);
    store.setValue(1, u"name", "乙");
    // A change that meets no row would be lost silently, so it is a failure and stays pending.
    EXPECT_FALSE(store.update());
    EXPECT_NE(store.errorText(), "");
    EXPECT_TRUE(store.isModified());
    // A deletion that meets no row has what it wanted, so it succeeds and clears the earlier
    // reason.
    store.deleteRow(1);
    EXPECT_TRUE(store.update());
    EXPECT_EQ(store.errorText(), "");

    ASSERT_EQ(sqlca.execute("drop table PAYMENT"), 0);
    // The deletion is still pending, as markSaved() wasn't called, so there is a statement that
    // can fail. A failed retrieve then leaves no rows behind.
    EXPECT_FALSE(store.update());
    EXPECT_EQ(store.retrieve(), -1);
    EXPECT_EQ(store.rowCount(), 0);
    EXPECT_NE(store.errorText(), "");
}

}
