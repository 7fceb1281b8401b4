/*
 * Checks the tables of a fresh database against what the program relies on: real keys, the same
 * columns in the same order, a version number and a log that accepts repeated lines. Statements
 * run through sqlca, where 1 means one row and -1 a refused statement.
 */
#include "datawindows/common/invoice_tables.h"
#include "support/installation.h"
#include "support/print.h"

namespace {

using SchemaTest = InstallationTest;

TEST_F(SchemaTest, KeysAreRealAndNothingElseIsNeeded)
{
    const struct {
        const char16_t *table;
        QStringList keys;
    } tables[] = {
        {u"BDQMRLXVDCNZK", {"JDDM", "JDHM"}},
        {u"BDQMRLXVDCNZKYSXM", {"JDDM", "JDHM", "HWMC"}},
        {u"BDQMRLXVDCNZKQTXM", {"JDDM", "JDHM", "FYMC"}},
        {u"QTYHXX", {"YH_ID"}},
        {u"QTNSRSBH", {"NSRLX", "NSRSBH", "SKPBH"}},
        {u"QTXMLB", {"XMFL", "XMMC", "SKPBH"}},
    };
    for (const auto &[name, keys] : tables) {
        const QString table = QString::fromUtf16(name);
        const QString insert = QString("insert into %1 (%2) values (%3)").arg(
            table, keys.join(u','), QStringList(keys.size(), "?").join(u','));
        // Fills the key columns alone, so any other column that demanded a value would make the
        // first insert fail. The second must fail because the key is taken.
        const Values key(keys.size(), u"a");
        EXPECT_EQ(sqlca.execute(insert, key), 1) << table.toStdString();
        EXPECT_EQ(sqlca.execute(insert, key), -1) << table.toStdString();
        for (int i = 0; i < keys.size(); ++i) {
            Values other = key;
            // A differs from a, so keys are compared with regard to case.
            other[i] = u"A";
            EXPECT_EQ(sqlca.execute(insert, other), 1) << table.toStdString() << ' ' << i;
            // SQLite lets null into the primary key of an ordinary table unless the column forbids
            // it, so each key column is tried.
            other[i] = {};
            EXPECT_EQ(sqlca.execute(insert, other), -1) << table.toStdString() << ' ' << i;
        }
    }
}

// A column that the program doesn't know would be missing from every backup.
TEST_F(SchemaTest, TheProgramKnowsEveryColumnOfAnInvoice)
{
    for (const RecordLayout &table : {invoiceHeaders(), transportItems({}), otherFees({})}) {
        QStringList known, declared;
        for (const ColumnLayout &column : table.columns) {
            // Builds the declaration that a column should have, for example DECIMAL(18,2) for a
            // number with two places.
            const QString type = column.type == ValueType::Text     ? QString("VARCHAR(%1)").arg(column.limit)
                                 : column.type == ValueType::Number ? QString("DECIMAL(18,%1)").arg(column.places)
                                                                    : "TIMESTAMP";
            known.append(databaseName(column) + ' ' + type + (column.key ? " key" : ""));
        }
        // Gives name, type and key mark of each column in table order. The lists are compared as
        // they are, so a column in another place fails too.
        sqlca.select("select name || ' ' || type || iif(pk, ' key', '') from pragma_table_info(?) order by cid",
                     {table.updateTable}, {{}}, [&declared](Values &row) {
            declared.append(row[0].text());
            return true;
        });
        EXPECT_EQ(known, declared);
    }
}

TEST_F(SchemaTest, TellsItsVersion)
{
    Values row;
    ASSERT_EQ(sqlca.selectRow("select user_version from pragma_user_version", {}, {{}}, row), 1);
    EXPECT_EQ(row.at(0).text(), "1");
}

TEST_F(SchemaTest, LogTakesTheSameNumberTwice)
{
    const Values line = {QDateTime::currentDateTime(), 1, u"CLERK", u"2", u"01", u"", u"", u"登陆系统！"};
    // The same line goes in twice, number and time included, so no key may lie on these columns.
    EXPECT_EQ(sqlca.execute("insert into QTXTRZGL values (?,?,?,?,?,?,?,?)", line), 1);
    EXPECT_EQ(sqlca.execute("insert into QTXTRZGL values (?,?,?,?,?,?,?,?)", line), 1);
}

}
