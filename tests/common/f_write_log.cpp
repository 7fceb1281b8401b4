/*
 * Writes log lines with f_write_log and reads them back from QTXTRZGL through lines(). Each test
 * that checks numbers first sets the counter gd_jsq, and the next line takes the number after it.
 * A line that can't be inserted waits in a pending note and gets into the table once that is there
 * again.
 */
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
    // 57 in the counter gives 58. Only blanks are trimmed: the one behind the tab goes, the tab
    // stays. A null text and an empty one remain distinct.
    EXPECT_EQ(found[0].sliced(1), Values({58, u"admin", u"1", u"05", {}, u"", u"a 'b'\t"}));
}

TEST_F(LogTest, ALineThatFailsKeepsItsNumberAndFollowsOnce)
{
    gd_jsq = 57;
    // Without its table the insert fails.
    ASSERT_EQ(sqlca.execute("alter table QTXTRZGL rename to AWAY"), 0);
    f_write_log("admin", "1", "09", QString(), "", "失败！");
    const QString waiting = installation::path("pending/log");
    const std::filesystem::path copy = (waiting + " copy").toStdString();
    // Keeps the note as it was before its line reached the table, to put it back below.
    std::filesystem::copy(waiting.toStdString(), copy);

    ASSERT_EQ(sqlca.execute("alter table AWAY rename to QTXTRZGL"), 0);
    EXPECT_EQ(lastLogNumber(), 58);
    f_write_log("admin", "1", "01", "", "", "登陆系统！");
    const QList<Values> found = lines();
    ASSERT_EQ(found.size(), 2);
    EXPECT_EQ(found[0].sliced(1), Values({58, u"admin", u"1", u"09", {}, u"", u"失败！"}));
    EXPECT_EQ(found[1][1], Value(59));
    EXPECT_EQ(found[1][7], Value(u"登陆系统！"));

    // As after a crash that the note has outlived.
    std::filesystem::copy(copy, waiting.toStdString());
    f_write_log("admin", "1", "02", "", "", "退出系统！");
    // Three and not four: number 58 is stored already, so the note that came back adds nothing.
    EXPECT_EQ(lines().size(), 3);
    EXPECT_TRUE(std::filesystem::is_empty(waiting.toStdString()));
}

TEST_F(LogTest, StaysWhenLaterWorkIsUndone)
{
    sqlca.setAutoCommit(false);
    f_write_log("admin", "1", "09", "", "", "x");
    // A rollback takes along whatever is uncommitted, so the line must have been made permanent by
    // f_write_log itself.
    EXPECT_TRUE(sqlca.rollback());
    sqlca.setAutoCommit(true);
    EXPECT_EQ(lines().size(), 1);
}
