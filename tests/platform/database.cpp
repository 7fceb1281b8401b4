#include "database/data_source.h"
#include "records/record_store.h"
#include "settings/ini_file.h"
#include "settings/installation.h"

#include "support/print.h"

#include <QDir>
#include <QFile>

namespace {

const RecordLayout payments = {
    .name = u"payments"_qs,
    .select = u"select ID, NAME, AMOUNT, PAID from PAYMENT order by ID"_qs,
    .updateTable = u"PAYMENT"_qs,
    .columns = {{.name = u"id"_qs, .limit = 8, .key = true},
                {.name = u"name"_qs, .limit = 10},
                {.name = u"amount"_qs, .type = ValueType::Number, .places = 2},
                {.name = u"paid"_qs, .type = ValueType::DateTime}},
};

const QList<ResultColumn> oneText = {{ValueType::Text}};
const QList<ResultColumn> oneAmount = {{ValueType::Number, 2}};

QDateTime moment(const char *text)
{
    return QDateTime::fromString(QString::fromLatin1(text), u"yyyy-MM-dd HH:mm:ss"_qs);
}

class DatabaseTest : public testing::Test {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(QDir().mkpath(installation::path(u"ini"_qs)));
        QFile database(installation::path(u"mosk.db"_qs));
        ASSERT_TRUE(database.open(QIODevice::WriteOnly | QIODevice::Truncate));
        database.close();
        ASSERT_TRUE(data_source::prepare());
        // What meets a lock waits for long; here it needn't.
        IniFile file(installation::path(u"ini/odbc.ini"_qs));
        ASSERT_TRUE(file.write(data_source::defaultName, u"Timeout"_qs, u"20"_qs));
        ASSERT_TRUE(sqlca.connect()) << sqlca.errorText().toStdString();
        ASSERT_EQ(sqlca.execute(u"create table PAYMENT (ID varchar(8) not null, NAME varchar(10), "
                                "AMOUNT decimal(18,2), PAID timestamp, primary key (ID))"_qs), 0);
    }

    void TearDown() override { sqlca.disconnect(); }

    int add(Transaction &transaction, const QString &id, const char *amount = "1", const QDateTime &paid = {})
    {
        return transaction.execute(u"insert into PAYMENT values (?, ?, ?, ?)"_qs,
                                   {id, u"甲公司", Decimal::parse(QString::fromLatin1(amount)), paid});
    }

    int count()
    {
        Values row;
        EXPECT_EQ(sqlca.selectRow(u"select count(*) from PAYMENT"_qs, {}, oneAmount, row), 1);
        return int(row.value(0).number().toInteger());
    }
};

TEST_F(DatabaseTest, KeepsValuesAsTheyAre)
{
    const QString odd = u"'; drop table PAYMENT; --\t\n "_qs;
    const Values stored[] = {{u"1", odd, Decimal::parse(u"12.67"), moment("2026-07-01 23:59:59")},
                             {u"2", u"", Decimal::parse(u"-99999999999.99"), moment("2026-07-01 00:00:00")},
                             {u"3", {}, {}, {}},
                             {u"4", QString(3000, u'运'), Decimal(100), {}}};
    for (const Values &row : stored)
        ASSERT_EQ(sqlca.execute(u"insert into PAYMENT values (?,?,?,?)"_qs, row), 1);

    int next = 0;
    const QList<ResultColumn> columns = {{}, {}, {ValueType::Number, 2}, {ValueType::DateTime}};
    EXPECT_EQ(sqlca.select(u"select * from PAYMENT order by ID"_qs, {}, columns, [&](Values &row) {
        EXPECT_EQ(row, stored[next++]) << next;
        return true;
    }), 4);
}

TEST_F(DatabaseTest, ReadsSumsWithTheirPlacesAndComparesAmountsWithThem)
{
    for (const auto &[id, amount] : {std::pair{u"a1", "99.99"}, {u"a2", "0.01"}, {u"b1", "12.60"}, {u"b2", "0.07"}})
        ASSERT_EQ(add(sqlca, QString::fromUtf16(id), amount), 1);
    QStringList sums;
    sqlca.select(u"select round(sum(AMOUNT), 2) from PAYMENT group by substr(ID, 1, 1) order by 1 desc"_qs, {},
                 oneAmount, [&sums](Values &row) {
                     sums.append(row.at(0).text());
                     return true;
                 });
    EXPECT_EQ(sums, QStringList({u"100.00"_qs, u"12.67"_qs}));

    Values row;
    EXPECT_EQ(sqlca.selectRow(u"select substr(ID, 1, 1) from PAYMENT group by 1 having round(sum(AMOUNT), 2) = ?"_qs,
                              {Decimal::parse(u"12.67")}, oneText, row), 1);
    EXPECT_EQ(row.value(0).text(), u"b"_qs);
}

TEST_F(DatabaseTest, FindsWholeDaysFromTheFirstMidnightToTheLastSecond)
{
    for (const char *time :
         {"2026-06-30 23:59:59", "2026-07-01 00:00:00", "2026-07-02 23:59:59", "2026-07-03 00:00:00"})
        ASSERT_EQ(add(sqlca, QString::fromLatin1(time).mid(8, 5), "1", moment(time)), 1);
    const Values days = {QDateTime(QDate(2026, 7, 1), QTime(0, 0)),
                         QDateTime(QDate(2026, 7, 2), QTime(23, 59, 59, 999))};
    QStringList found;
    sqlca.select(u"select ID from PAYMENT where PAID between ? and ? order by ID"_qs, days, oneText,
                 [&found](Values &row) {
                     found.append(row.at(0).text());
                     return true;
                 });
    EXPECT_EQ(found, QStringList({u"01 00"_qs, u"02 23"_qs}));
}

TEST_F(DatabaseTest, TellsLatinLettersApart)
{
    ASSERT_EQ(add(sqlca, u"abc"_qs), 1);
    ASSERT_EQ(add(sqlca, u"ABC"_qs), 1);
    Values row;
    EXPECT_EQ(sqlca.selectRow(u"select ID from PAYMENT where ID like ?"_qs, {u"%B%"}, oneText, row), 1);
    EXPECT_EQ(row.value(0).text(), u"ABC"_qs);
}

TEST_F(DatabaseTest, FailureIsNotMistakenForNothingFound)
{
    Values row;
    EXPECT_EQ(sqlca.selectRow(u"select ID from PAYMENT"_qs, {}, oneText, row), 0);
    EXPECT_EQ(sqlca.errorText(), u""_qs);
    EXPECT_EQ(sqlca.selectRow(u"select ID from NOWHERE"_qs, {}, oneText, row), -1);
    EXPECT_NE(sqlca.errorText(), u""_qs);

    // The file is damaged behind the connection's back: the error shows only when rows are fetched.
    {
        UnitOfWork work(sqlca);
        for (int i = 0; i < 500; ++i)
            ASSERT_EQ(add(sqlca, QString::number(i)), 1);
        ASSERT_TRUE(work.commit());
    }
    sqlca.disconnect();
    QFile file(installation::path(u"mosk.db"_qs));
    ASSERT_TRUE(file.open(QIODevice::ReadWrite));
    file.seek(4096);
    file.write(QByteArray(file.size() - 4096, '\x5a'));
    file.close();
    ASSERT_TRUE(sqlca.connect());
    EXPECT_EQ(sqlca.select(u"select ID from PAYMENT"_qs, {}, oneText, [](Values &) { return true; }), -1);
    EXPECT_NE(sqlca.errorText(), u""_qs);
}

TEST_F(DatabaseTest, MissingFileRefusesToConnect)
{
    sqlca.disconnect();
    QFile::remove(installation::path(u"mosk.db"_qs));
    Values row;
    EXPECT_FALSE(sqlca.connect() && sqlca.selectRow(u"select ID from PAYMENT"_qs, {}, oneText, row) >= 0);
    EXPECT_NE(sqlca.errorText(), u""_qs);
    EXPECT_FALSE(QFile::exists(installation::path(u"mosk.db"_qs)));
}

TEST_F(DatabaseTest, WorkIsKeptWholeOrNotAtAll)
{
    {
        UnitOfWork work(sqlca);
        ASSERT_EQ(add(sqlca, u"1"_qs), 1);
        ASSERT_EQ(add(sqlca, u"2"_qs), 1);
        EXPECT_TRUE(work.commit());
    }
    EXPECT_TRUE(sqlca.autoCommit());
    EXPECT_EQ(count(), 2);
    {
        UnitOfWork work(sqlca);
        ASSERT_EQ(add(sqlca, u"3"_qs), 1);
        ASSERT_EQ(add(sqlca, u"1"_qs), -1);
        work.rollback();
        EXPECT_NE(sqlca.errorText(), u""_qs);
        EXPECT_FALSE(work.commit());
    }
    {
        UnitOfWork work(sqlca);
        ASSERT_EQ(add(sqlca, u"4"_qs), 1);
    }
    EXPECT_EQ(count(), 2);

    // A new piece of work begins by itself after each commit and each rollback.
    ASSERT_TRUE(sqlca.setAutoCommit(false));
    ASSERT_EQ(add(sqlca, u"5"_qs), 1);
    ASSERT_TRUE(sqlca.commit());
    ASSERT_EQ(add(sqlca, u"6"_qs), 1);
    ASSERT_TRUE(sqlca.rollback());
    ASSERT_EQ(add(sqlca, u"7"_qs), 1);
    ASSERT_TRUE(sqlca.rollback());
    ASSERT_EQ(add(sqlca, u"8"_qs), 1);
    ASSERT_TRUE(sqlca.setAutoCommit(true));
    EXPECT_EQ(count(), 3);
    ASSERT_EQ(add(sqlca, u"9"_qs), 1);
    ASSERT_TRUE(sqlca.connect());
    EXPECT_EQ(count(), 4);
}

TEST_F(DatabaseTest, FailedCommitKeepsNothingAndSaysSo)
{
    ASSERT_EQ(add(sqlca, u"1"_qs), 1);
    Transaction reader;
    ASSERT_TRUE(reader.connect());
    Values row;
    {
        UnitOfWork work(sqlca);
        ASSERT_EQ(add(sqlca, u"2"_qs), 1);
        // Whoever still reads keeps the commit from writing.
        bool committed = true;
        reader.select(u"select ID from PAYMENT"_qs, {}, oneText, [&](Values &) {
            committed = work.commit();
            return false;
        });
        EXPECT_FALSE(committed);
        EXPECT_NE(sqlca.errorText(), u""_qs);
    }
    EXPECT_TRUE(sqlca.autoCommit());
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(add(sqlca, u"3"_qs), 1);
    EXPECT_EQ(reader.selectRow(u"select ID from PAYMENT where ID = '3'"_qs, {}, oneText, row), 1);
}

TEST_F(DatabaseTest, LockedOrFullDatabaseIsAFailureThatPasses)
{
    Transaction other;
    ASSERT_TRUE(other.connect());
    {
        UnitOfWork work(other);
        ASSERT_EQ(add(other, u"1"_qs), 1);
        EXPECT_EQ(add(sqlca, u"2"_qs), -1);
        EXPECT_NE(sqlca.errorText(), u""_qs);
    }
    EXPECT_EQ(add(sqlca, u"2"_qs), 1);
    other.disconnect();

    // A full disk makes the database undo the work by itself; undoing it once more must not fail.
    Values row;
    ASSERT_EQ(sqlca.selectRow(u"pragma max_page_count = 4"_qs, {}, oneText, row), 1);
    {
        UnitOfWork work(sqlca);
        int result = 1;
        for (int i = 10; i < 2000 && result == 1; ++i)
            result = add(sqlca, QString::number(i));
        EXPECT_EQ(result, -1);
        EXPECT_FALSE(work.commit());
    }
    EXPECT_EQ(count(), 1);
    EXPECT_TRUE(sqlca.autoCommit());
}

TEST_F(DatabaseTest, LeavingInTheMiddleOfWorkUnlocksAndUndoesIt)
{
    Transaction other;
    ASSERT_TRUE(other.connect());
    ASSERT_TRUE(other.setAutoCommit(false));
    ASSERT_EQ(add(other, u"1"_qs), 1);
    other.disconnect();
    EXPECT_EQ(add(sqlca, u"2"_qs), 1);
    EXPECT_EQ(count(), 1);
}

TEST_F(DatabaseTest, StoreWritesBackWhatChanged)
{
    for (const auto &id : {u"1"_qs, u"2"_qs, u"3"_qs})
        ASSERT_EQ(add(sqlca, id, "5"), 1);
    RecordStore store(payments);
    ASSERT_EQ(store.retrieve(), 3);
    store.setValue(1, u"amount", Decimal::parse(u"5.00"));
    EXPECT_FALSE(store.isModified());
    store.setValue(1, u"id", u"1b"_qs);
    store.setValue(1, u"amount", Decimal::parse(u"0.125"));
    store.deleteRow(2);
    const int row = store.insertRow();
    store.setValue(row, u"id", u"4"_qs);
    store.insertRow();
    ASSERT_TRUE(store.update()) << store.errorText().toStdString();
    store.markSaved();
    EXPECT_FALSE(store.isModified());
    ASSERT_EQ(store.retrieve(), 3);
    EXPECT_EQ(store.text(1, u"id"), u"1b"_qs);
    EXPECT_EQ(store.text(1, u"amount"), u"0.13"_qs);
    EXPECT_EQ(store.text(2, u"id"), u"3"_qs);
    EXPECT_TRUE(store.value(3, u"amount").isNull());
}

TEST_F(DatabaseTest, StoreLetsRowsTakeOverEachOthersKeys)
{
    for (const auto &id : {u"1"_qs, u"2"_qs})
        ASSERT_EQ(add(sqlca, id, id.toLatin1()), 1);
    RecordStore store(payments);
    ASSERT_EQ(store.retrieve(), 2);
    store.setValue(1, u"id", u"2"_qs);
    store.setValue(2, u"id", u"1"_qs);
    ASSERT_TRUE(store.update()) << store.errorText().toStdString();
    ASSERT_EQ(store.retrieve(), 2);
    EXPECT_EQ(store.text(store.find(u"id", u"2"_qs), u"amount"), u"1.00"_qs);
    EXPECT_EQ(store.text(store.find(u"id", u"1"_qs), u"amount"), u"2.00"_qs);
}

TEST_F(DatabaseTest, StoreFailsWhenItsRowIsGone)
{
    ASSERT_EQ(add(sqlca, u"1"_qs), 1);
    RecordStore store(payments);
    ASSERT_EQ(store.retrieve(), 1);
    ASSERT_EQ(sqlca.execute(u"delete from PAYMENT"_qs), 1);
    store.setValue(1, u"name", u"乙"_qs);
    EXPECT_FALSE(store.update());
    EXPECT_NE(store.errorText(), u""_qs);
    EXPECT_TRUE(store.isModified());
    store.deleteRow(1);
    EXPECT_FALSE(store.update());

    ASSERT_EQ(sqlca.execute(u"drop table PAYMENT"_qs), 0);
    EXPECT_EQ(store.retrieve(), -1);
    EXPECT_EQ(store.rowCount(), 0);
    EXPECT_NE(store.errorText(), u""_qs);
}

}
