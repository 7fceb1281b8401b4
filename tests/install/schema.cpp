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
        {u"BDQMRLXVDCNZK", {u"JDDM"_qs, u"JDHM"_qs}},
        {u"BDQMRLXVDCNZKYSXM", {u"JDDM"_qs, u"JDHM"_qs, u"HWMC"_qs}},
        {u"BDQMRLXVDCNZKQTXM", {u"JDDM"_qs, u"JDHM"_qs, u"FYMC"_qs}},
        {u"QTYHXX", {u"YH_ID"_qs}},
        {u"QTNSRSBH", {u"NSRLX"_qs, u"NSRSBH"_qs, u"SKPBH"_qs}},
        {u"QTXMLB", {u"XMFL"_qs, u"XMMC"_qs, u"SKPBH"_qs}},
    };
    for (const auto &[name, keys] : tables) {
        const QString table = QString::fromUtf16(name);
        const QString insert = u"insert into %1 (%2) values (%3)"_qs.arg(
            table, keys.join(u','), QStringList(keys.size(), u"?"_qs).join(u','));
        const Values key(keys.size(), u"a");
        EXPECT_EQ(sqlca.execute(insert, key), 1) << table.toStdString();
        EXPECT_EQ(sqlca.execute(insert, key), -1) << table.toStdString();
        for (int i = 0; i < keys.size(); ++i) {
            Values other = key;
            other[i] = u"A";
            EXPECT_EQ(sqlca.execute(insert, other), 1) << table.toStdString() << ' ' << i;
            other[i] = {};
            EXPECT_EQ(sqlca.execute(insert, other), -1) << table.toStdString() << ' ' << i;
        }
    }
}

TEST_F(SchemaTest, LogTakesTheSameNumberTwice)
{
    const Values line = {QDateTime::currentDateTime(), 1, u"CLERK", u"2", u"01", u"", u"", u"登陆系统！"};
    EXPECT_EQ(sqlca.execute(u"insert into QTXTRZGL values (?,?,?,?,?,?,?,?)"_qs, line), 1);
    EXPECT_EQ(sqlca.execute(u"insert into QTXTRZGL values (?,?,?,?,?,?,?,?)"_qs, line), 1);
}

}
