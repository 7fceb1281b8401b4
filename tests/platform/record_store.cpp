/*
 * Checks how a RecordStore turns texts into values of its columns, tracks changes, sorts, and
 * writes and reads its own text form. The fixture starts with an empty store of three columns,
 * which add() fills row by row. Rows and columns count from 1.
 */
#include "records/record_store.h"

#include "support/print.h"

namespace {

const RecordLayout items = {
    .name = "items",
    .columns = {{.name = "name", .limit = 5},
                {.name = "price", .type = ValueType::Number, .places = 2},
                {.name = "day", .type = ValueType::DateTime}},
};

class RecordStoreTest : public testing::Test {
protected:
    void add(const QString &name, const char *price)
    {
        const int row = store.insertRow();
        store.setValue(row, u"name", name);
        store.setValue(row, u"price", QString::fromLatin1(price));
    }

    QStringList names() const
    {
        QStringList names;
        for (int row = 1; row <= store.rowCount(); ++row)
            names.append(store.text(row, u"name"));
        return names;
    }

    RecordStore store{items};
};

TEST_F(RecordStoreTest, TakesValuesInTheColumnsFormAndIgnoresWhatIsOutside)
{
    // A Chinese character counts two towards the limit of 5, so the third is dropped whole. The
    // comma goes and the half cent is rounded up: 1,234.565 becomes 1234.57.
    add("甲公司", "1,234.565");
    EXPECT_EQ(store.text(1, u"NAME"), "甲公");
    EXPECT_EQ(store.text(1, u"price"), "1234.57");
    store.setValue(1, u"day", "2026-07-01");
    EXPECT_EQ(store.text(1, u"day"), "2026-07-01 00:00:00");
    store.setValue(1, u"price", "");
    EXPECT_TRUE(store.value(1, u"price").isNull());

    for (const auto &[row, column] : {std::pair{0, 1}, {2, 1}, {1, 0}, {1, 4}, {-1, -1}}) {
        store.setValue(row, column, "x");
        EXPECT_TRUE(store.value(row, column).isNull());
    }
    store.deleteRow(2);
    EXPECT_EQ(store.rowCount(), 1);
}

TEST_F(RecordStoreTest, AnEqualValueChangesNothing)
{
    add("甲", "1");
    store.markSaved();
    int changes = 0;
    QObject::connect(&store, &RecordStore::valueChanged, [&changes] { ++changes; });
    store.setValue(1, u"price", Decimal::parse(u"1.000"));
    EXPECT_EQ(store.status(1), RecordStore::Status::Unchanged);
    EXPECT_EQ(changes, 0);
    // Null and the empty text differ.
    store.setValue(1, u"name", Value());
    store.setValue(1, u"name", "");
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(store.status(1), RecordStore::Status::Modified);
}

TEST_F(RecordStoreTest, SortsByValuesAndKeepsTheOrderOfEqualOnes)
{
    for (const auto &[name, price] : {std::pair{u"丙", "10"}, {u"乙", "9"}, {u"安", "10"}, {u"丁", ""}})
        add(QString::fromUtf16(name), price);
    store.sort("price D");
    // 10 stands before 9, which it wouldn't as text in falling order. 丙 stays before 安 as
    // inserted, and the null price of 丁 counts as the lowest.
    EXPECT_EQ(names(), QStringList({"丙", "安", "乙", "丁"}));
    store.sort("nothing A");
    EXPECT_EQ(names(), QStringList({"丙", "安", "乙", "丁"}));
    store.sort("price A, name A");
    // By code point 丙 would come before 安; the order wanted is that of their pinyin, an before
    // bing.
    EXPECT_EQ(names(), QStringList({"丁", "乙", "安", "丙"}));
}

TEST_F(RecordStoreTest, ExportedTextBringsEveryValueBack)
{
    add("a\tb\\n", "-0.05");
    add("\n\\u\U0001F600", "");
    store.insertRow();
    store.setValue(1, u"day", QDateTime(QDate(2026, 7, 1), QTime(23, 59, 59, 999)));
    store.setValue(3, u"name", "");
    const QString text = store.exportText();
    EXPECT_EQ(text.count("\r\n"), 3);

    RecordStore copy(items);
    ASSERT_EQ(copy.importText(text), 3);
    for (int row = 1; row <= 3; ++row)
        for (int column = 1; column <= 3; ++column)
            EXPECT_EQ(copy.value(row, column), store.value(row, column)) << row << ' ' << column;
    EXPECT_EQ(copy.status(1), RecordStore::Status::NewModified);

    // Three good rows go ahead of a damaged one: a field missing, a price or a date that can't be
    // read, a field too many, a broken escape. The import must then add nothing at all, not just
    // pass over the bad row.
    for (const char *damaged : {"a\t1\n", "a\tone\t\\N\n", "a\t1\t2026-02-30\n", "a\t1\t\\N\tb\n",
                                "\\uZZZZ\t1\t\\N\n"})
        EXPECT_EQ(copy.importText(text + QString::fromLatin1(damaged)), -1) << damaged;
    EXPECT_EQ(copy.rowCount(), 3);
}

}
