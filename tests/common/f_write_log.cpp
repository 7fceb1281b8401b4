#include "common/f_write_log.h"

#include "base/globals.h"

#include "support/installation.h"
#include "support/print.h"

namespace {

class LogTest : public InstallationTest {
protected:
    QList<Values> lines()
    {
        const ResultColumn text;
        QList<Values> found;
        sqlca.select("select RZ_SJ, RZ_JSQ, RZ_YH_ID, RZ_YH_LX, RZ_CZ_LX, RZ_CZ_YM, RZ_CZ_BM, RZ_CZ_JG "
                     "from QTXTRZGL order by RZ_JSQ",
                     {}, {{ValueType::DateTime}, {ValueType::Number}, text, text, text, text, text, text},
                     [&found](Values &row) {
                         found.append(row);
                         return true;
                     });
        return found;
    }
};

}

TEST_F(LogTest, StoresTheTextsWithoutTheBlanksAroundThem)
{
    gd_jsq = 57;
    f_write_log("admin", "1", " 05 ", QString(), "", "  a 'b'\t ");
    const QList<Values> found = lines();
    ASSERT_EQ(found.size(), 1);
    EXPECT_LT(qAbs(found[0][0].dateTime().secsTo(QDateTime::currentDateTime())), 60);
    EXPECT_EQ(found[0][0].dateTime().time().msec(), 0);
    EXPECT_EQ(found[0].sliced(1), Values({58, u"admin", u"1", u"05", {}, u"", u"a 'b'\t"}));
}

TEST_F(LogTest, ALineThatFailsUsesItsNumberUp)
{
    gd_jsq = 57;
    ASSERT_EQ(sqlca.execute("alter table QTXTRZGL rename to AWAY"), 0);
    f_write_log("admin", "1", "01", "", "", "登陆系统！");
    ASSERT_EQ(sqlca.execute("alter table AWAY rename to QTXTRZGL"), 0);
    f_write_log("admin", "1", "01", "", "", "登陆系统！");
    const QList<Values> found = lines();
    ASSERT_EQ(found.size(), 1);
    EXPECT_EQ(found[0][1], Value(59));
    EXPECT_EQ(found[0][7], Value(u"登陆系统！"));
}

TEST_F(LogTest, StaysWhenLaterWorkIsUndone)
{
    sqlca.setAutoCommit(false);
    f_write_log("admin", "1", "09", "", "", "x");
    EXPECT_TRUE(sqlca.rollback());
    sqlca.setAutoCommit(true);
    EXPECT_EQ(lines().size(), 1);
}
