/*
 * Tests how a window restores the invoice tables from the tax-control disk, and what becomes of a
 * restore that fails or is killed. The simple tests fill in the criteria, click the restore button
 * and compare tables, log, work files and the step number in ini/mosk.ini. For an interruption,
 * RunningRestoreTest starts this same executable again as a second process, which works in the
 * same installation through OtherProgram and is stalled by a trigger. KilledRestoreTest kills that
 * process first, and its tests then let this one finish or give up what was left.
 */
#include "settings/whole_file.h"
#include "support/full_disk.h"
#include "support/restoring.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QDir>
#include <QLibrary>
#include <QProcess>
#include <QRegularExpression>
#include <QTest>
#include <QTimer>

#include <sys/inotify.h>
#include <unistd.h>

namespace {

// In which order the installation's files change: the settings are written, a work file is deleted.
class FileChanges {
public:
    FileChanges()
    {
        // Both folders report to one queue, which keeps the order of events across them. The
        // settings are seen as a move because a finished file is renamed into place. A watch does
        // not cover subfolders, so ini needs its own.
        for (const auto &[folder, change] : {std::pair("", IN_DELETE), std::pair("ini", IN_MOVED_TO)})
            inotify_add_watch(m_queue, installation::path(folder).toLocal8Bit(), change);
    }
    ~FileChanges() { ::close(m_queue); }

    QStringList read() const
    {
        QStringList names;
        // The bytes are read as inotify_event structures below and must be aligned for them.
        alignas(inotify_event) char buffer[65536];
        const ssize_t size = ::read(m_queue, buffer, sizeof buffer);
        // The queue doesn't block: with no events read returns -1, the loop is skipped and the
        // list is empty.
        for (ssize_t at = 0; at < size;) {
            const auto *event = reinterpret_cast<const inotify_event *>(buffer + at);
            names.append(event->name);
            // Events vary in length: len counts the name with its padding, which follows the fixed
            // part.
            at += sizeof(inotify_event) + event->len;
        }
        return names;
    }

private:
    // Initialised before the constructor's body runs, which already needs the queue.
    int m_queue = inotify_init1(IN_NONBLOCK);
};

class RestoreTest : public LostInvoicesTest {
protected:
    void SetUp() override
    {
        LostInvoicesTest::SetUp();
        logIn();
    }

    // Separate from SetUp because OtherProgram needs it as well, after connecting to a database
    // that exists already.
    void logIn()
    {
        openDisk();
        gs_yh_id = "ADMIN";
        gs_yh_lx = "1";
        gs_yh_mc = gs_dkdw_dm = gs_zgswjg_dm = "";
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfpqt.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
    }

    void TearDown() override
    {
        windows::close("w_lomt_xxjhgl_hfmxsj");
        InstallationTest::TearDown();
    }

    // Picks the two stores out of the window's record views by their layout names and asks for the
    // whole of October 2006. Both pointers lead into the window, so they must not be used once it
    // is closed.
    void openWindow()
    {
        window = windows::open("w_lomt_xxjhgl_hfmxsj");
        for (RecordView *view : window->findChildren<RecordView *>()) {
            const QString name = view->store().layout().name;
            if (name == u"d_lomt_cxfptj")
                criteria = &view->store();
            else if (name == u"d_lomt_xxjhgl_hfmxsj_main")
                list = &view->store();
        }
        criteria->setValue(1, u"kprq", QDate(2006, 10, 1));
        criteria->setValue(1, u"kpsj", QDate(2006, 10, 31));
    }

    QPushButton *button(const QString &text)
    {
        for (QPushButton *found : window->findChildren<QPushButton *>()) {
            if (found->text().startsWith(text))
                return found;
        }
        return nullptr;
    }

    // Forgets earlier boxes, so the texts returned are those of this run. The one answer is for
    // the question whether to restore.
    QStringList restore()
    {
        boxes.shown.clear();
        boxes.answers = {true};
        button("恢复")->click();
        return boxes.texts();
    }

    static QStringList log() { return rows("select RZ_CZ_LX from QTXTRZGL order by RZ_JSQ", 1); }

    // The tests expect 5 while a restore is changing the tables, and 0 once it is finished or
    // given up.
    static int step() { return IniFile(installation::path("ini/mosk.ini")).number("tool_conf", "Restore", -1); }
    static QStringList workFiles()
    {
        // The names are relative to the installation folder, so a test can pass them to
        // installation::path again.
        return QDir(installation::folder()).entryList({"skp_*.txt", "database_*.txt"}, QDir::Files);
    }

    // The last figure is 1 for a void invoice and 0 for a valid one.
    const QStringList diskHeaders = {"00001001 甲公司 0", "00001002 甲公司 0", "00001003 甲公司 1"};
    const QStringList diskItems = {"00001001 钢材", "00001002 钢材", "00001003 钢材"};

    Window *window = nullptr;
    RecordStore *criteria = nullptr;
    RecordStore *list = nullptr;
};

TEST_F(RestoreTest, anEmptyDatabaseGetsWhatTheDiskHolds)
{
    openWindow();
    EXPECT_EQ(restore(), (QStringList{"是否恢复？", "数据恢复成功！"}));
    EXPECT_EQ(headers(), diskHeaders);
    EXPECT_EQ(items(), diskItems);
    EXPECT_EQ(fees().size(), 3);
    EXPECT_EQ(rows("select KPRQ, HJ, DKBZ, SPF, KPR from BDQMRLXVDCNZK where JDHM = '00001001'", 5),
              QStringList{"2006-10-20 00:00:00.000 534.56 1 1 开票员甲"});
    EXPECT_EQ(log(), QStringList{"08"});
    // Step 0 and no work files mean that nothing is left to be continued.
    EXPECT_EQ(step(), 0);
    EXPECT_EQ(workFiles(), QStringList());
    EXPECT_EQ(list->rowCount(), 3);
    EXPECT_TRUE(button("打印")->isEnabled());
}

TEST_F(RestoreTest, theDisksInvoicesTakeThePlaceOfLocalCopies)
{
    addInvoice("00001001", "错误公司", "煤炭"); // as the disk doesn't know it
    addInvoice("00009999", "别处公司", "木材"); // not on the disk
    openWindow();
    // The criterion selects among the disk's invoices. A local copy with the same number must give
    // way even if it doesn't meet the criterion itself, or the number would be there twice.
    criteria->setValue(1, u"kpr", "开票员"); // which the local copies lack
    criteria->setValue(1, u"jqbh", "");
    EXPECT_EQ(restore().last(), "数据恢复成功！");
    EXPECT_EQ(headers(), diskHeaders + QStringList{"00009999 别处公司 0"});
    EXPECT_EQ(items(), diskItems + QStringList{"00009999 木材"});

    // Empties the log, so that the last check sees the second run alone.
    sqlca.execute("delete from QTXTRZGL");
    criteria->setValue(1, u"kpr", "");
    EXPECT_EQ(restore().last(), "数据恢复成功！");
    EXPECT_EQ(headers(), diskHeaders + QStringList{"00009999 别处公司 0"});
    EXPECT_EQ(items(), diskItems + QStringList{"00009999 木材"});
    EXPECT_EQ(log(), (QStringList{"06", "08", "08"}));
}

TEST_F(RestoreTest, onlyWhatWasAskedForIsRestored)
{
    openWindow();
    criteria->setValue(1, u"skm", "00001001");
    EXPECT_EQ(restore().last(), "数据恢复成功！");
    EXPECT_EQ(headers(), diskHeaders.mid(0, 1));

    // The code from above still applies, but invoice 00001001 is of 20 October, so nothing is
    // found. The tables keep what the first run restored, and only the list is emptied.
    criteria->setValue(1, u"kprq", QDate(2006, 10, 21));
    EXPECT_EQ(restore().last(), "没有找到符合条件的数据！");
    EXPECT_EQ(headers(), diskHeaders.mid(0, 1));
    EXPECT_EQ(list->rowCount(), 0);
    EXPECT_FALSE(button("打印")->isEnabled());
}

TEST_F(RestoreTest, anUnreadableDayEndsItWithoutAChange)
{
    addInvoice("00001001", "错误公司", "煤炭");
    openWindow();
    // The disk is read day by day from 1 October. After 25 good reads the 26th fails, hence the
    // date in the message.
    taxoffice("fail ReadInvoDetail -3 --skip 25");
    EXPECT_EQ(restore(), (QStringList{"是否恢复？", "读取2006年10月26日的发票明细失败！参数错误！"}));
    // Invoice 00001001 is of 20 October and had been read by then, yet the local copy is
    // unchanged: the tables are not touched before all days are read.
    EXPECT_EQ(headers(), QStringList{"00001001 错误公司 0"});
    EXPECT_EQ(list->rowCount(), 0);
    EXPECT_EQ(log(), QStringList());
}

TEST_F(RestoreTest, invoicesThatCannotBeStoredAreNamedAndKeepNoOtherOut)
{
    issueWithNameTwice("00001004");
    issueOnDisk("00001005");
    for (const QString number : {"00001001", "00001002", "00001005"}) {
        addInvoice(number, "旧盘公司", "煤炭");
        // The same number with another code is taken for a different invoice, so the local one
        // must not be replaced.
        changeHeader(number, "SKM = 'OF A LOST DISK'");
    }
    addInvoice("00001004", "错误公司", "木材");
    openWindow();
    EXPECT_EQ(restore(), (QStringList{"是否恢复？", "有 4 张发票没有恢复！其余发票已恢复！"}));
    // Refused invoices are grouped by reason, and neighbouring numbers are joined: 00001001 and
    // 00001002 make one range, while 00001005 stands alone. With 00001004 for its repeated name
    // that makes the 4 of the message.
    EXPECT_EQ(boxes.shown.last().note, "数据库中已有号码相同而税控码不同的发票：\n"
                                       "110000610001 00001001－00001002\n"
                                       "110000610001 00001005\n"
                                       "发票中有重复的货物名称或费用名称：\n"
                                       "110000610001 00001004");
    // Only 00001003 comes from the disk. The refused ones keep their local header and items.
    EXPECT_EQ(headers(), (QStringList{"00001001 旧盘公司 0", "00001002 旧盘公司 0", "00001003 甲公司 1",
                                      "00001004 错误公司 0", "00001005 旧盘公司 0"}));
    EXPECT_EQ(items(),
              (QStringList{"00001001 煤炭", "00001002 煤炭", "00001003 钢材", "00001004 木材", "00001005 煤炭"}));
    EXPECT_EQ(fees(), QStringList{"00001003 装卸费"});
    EXPECT_EQ(list->rowCount(), 1);
    EXPECT_EQ(list->text(1, u"jdhm"), "00001003");
    EXPECT_EQ(log(), (QStringList{"08", "09"}));

    criteria->setValue(1, u"skm", "00001002");
    // Nothing was restored this time, so the message lacks its second half about the other
    // invoices.
    EXPECT_EQ(restore().last(), "有 2 张发票没有恢复！");
    criteria->setValue(1, u"kprq", QDate(2006, 10, 21));
    EXPECT_EQ(restore().last(), "没有找到符合条件的数据！");
}

TEST_F(RestoreTest, anInvoiceOfAnotherDiskIsNotTouched)
{
    addInvoice("00009999", "别处公司", "木材");
    changeHeader("00009999", "JQBH = '661100000002', SHRSBH = '', FHRSBH = '', CYRSBH = '', ZGSWJG_DM = '', KPR = ''");
    // Comparing the rows afterwards would not reveal an invoice that was deleted and put back.
    // These triggers make any such deletion fail, and with it the restore.
    for (const QString table : {"BDQMRLXVDCNZK", "BDQMRLXVDCNZKYSXM"}) {
        ASSERT_GE(sqlca.execute(QString("create trigger %1_guard before delete on %1"
                                        " begin select raise(abort, 'touched'); end").arg(table)), 0);
    }
    openWindow();
    criteria->setValue(1, u"jqbh", "");
    EXPECT_EQ(restore().last(), "数据恢复成功！");
    EXPECT_EQ(headers(), diskHeaders + QStringList{"00009999 别处公司 0"});
}

// The second void comes when the first row of the disk has been read, as from another program on the same disk.
TEST_F(RestoreTest, aVoidThatTheDiskNeverHadIsUndoneButNoneThatIsMadeMeanwhile)
{
    addInvoice("00001001", "甲公司", "钢材");
    addInvoice("00001002", "甲公司", "钢材");
    changeHeader("00001001", "FPBZ = '1'");
    openWindow();
    // Runs while the disk is being read. It may fire for further rows, but setting the same mark
    // again changes nothing.
    QObject::connect(list, &RecordStore::rowInserted, [](int) { changeHeader("00001002", "FPBZ = '1'"); });
    EXPECT_EQ(restore().last(), "数据恢复成功！");
    // 00001001 was void before the restore began and follows the disk again. 00001002 became void
    // during it and stays so.
    EXPECT_EQ(headers(), (QStringList{"00001001 甲公司 0", "00001002 甲公司 1", "00001003 甲公司 1"}));
    EXPECT_EQ(items(), diskItems);
}

TEST_F(RestoreTest, aFullDiskIsLeftAsItWasAndTheFirstReasonIsTold)
{
    openWindow();
    {
        // The settings can be rewritten, with 100 bytes to spare for the step, but the first work
        // file doesn't fit any more.
        const FullDisk roomForTheSettingsAlone(QFileInfo(installation::path("ini/mosk.ini")).size() + 100);
        EXPECT_EQ(restore().last(), "数据恢复失败！无法写入文件skp_main.txt！");
    }
    // Checked after the block, when there is room on the disk again.
    EXPECT_EQ(step(), 0);

    // A leftover file without a step to continue is just removed on opening, which has to work on
    // a full disk too.
    ASSERT_TRUE(writeWholeFile(installation::path("skp_main.txt"), "left by a killed restore", Readers::Owner));
    windows::close("w_lomt_xxjhgl_hfmxsj");
    const FullDisk noRoom;
    EXPECT_FALSE(windows::open("w_lomt_xxjhgl_hfmxsj", "2"));
    EXPECT_EQ(workFiles(), QStringList());
}

TEST_F(RestoreTest, aDatabaseThatRefusesARowKeepsItsOldOnes)
{
    addInvoice("00001001", "错误公司", "煤炭");
    // Refuses the third invoice only, after rows of the first two may have gone in. The old rows
    // can be back only if the whole change is undone.
    ASSERT_GE(sqlca.execute("create trigger refusal before insert on BDQMRLXVDCNZKQTXM when new.JDHM = '00001003'"
                            " begin select raise(abort, 'no room'); end"), 0);
    openWindow();
    EXPECT_TRUE(restore().last().startsWith("数据恢复失败！"));
    EXPECT_EQ(headers(), QStringList{"00001001 错误公司 0"});
    EXPECT_EQ(items(), QStringList{"00001001 煤炭"});
    EXPECT_EQ(list->rowCount(), 0);
    EXPECT_EQ(log(), QStringList());
    EXPECT_EQ(step(), 0);
    EXPECT_EQ(workFiles(), QStringList());
}

// Another program at work in the installation of the tests below, which kill it.
class OtherProgram : public RestoreTest {
protected:
    void SetUp() override
    {
        // Takes over the folder of the process that started it. The inherited SetUp is left out on
        // purpose, since the test has to work on that installation and no other.
        qputenv("MOSK_HOME", qgetenv("HOME_OF_THE_TEST"));
        qputenv("MOSK_DISKS", (installation::folder() + "/disks of the test").toLocal8Bit());
        ASSERT_TRUE(data_source::prepare());
        sqlca.settings = data_source::settings();
        ASSERT_TRUE(sqlca.connect());
        logIn();
    }
};

// The prefix keeps this out of normal runs, where HOME_OF_THE_TEST is not set. RunningRestoreTest
// starts it with the option for disabled tests.
TEST_F(OtherProgram, DISABLED_restores)
{
    openWindow();
    criteria->setValue(1, u"kpr", "开票员");
    criteria->setValue(1, u"jqbh", "");
    restore();
}

// Another program's restore is changing the tables, and won't get further. Of the local copies only the last one has
// the drawer that was asked for.
class RunningRestoreTest : public RestoreTest {
protected:
    void SetUp() override
    {
        RestoreTest::SetUp();
        addInvoice("00001001", "错误公司", "煤炭");
        addInvoice("00001002", "甲公司", "钢材");
        addInvoice("00009999", "别处公司", "木材");
        changeHeader("00009999", "JQBH = '661100000001', SHRSBH = '', FHRSBH = '', CYRSBH = '', ZGSWJG_DM = '',"
                                 " KPR = '开票员乙'");
        // Stalls the insert of the second invoice's item by counting a ninefold cross join. The
        // work grows with the ninth power of the entries in sqlite_master: 10 of them already give
        // 1,000,000,000 rows.
        ASSERT_GE(sqlca.execute("create trigger delay before insert on BDQMRLXVDCNZKYSXM when new.JDHM = '00001002'"
                                " begin select count(*) from sqlite_master a, sqlite_master b, sqlite_master c,"
                                " sqlite_master d, sqlite_master e, sqlite_master f, sqlite_master g, sqlite_master h,"
                                " sqlite_master i; end"), 0);
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("HOME_OF_THE_TEST", installation::folder());
        restoring.setProcessEnvironment(environment);
        restoring.start(QCoreApplication::applicationFilePath(),
                        {"--gtest_also_run_disabled_tests", "--gtest_filter=OtherProgram.*"});
        // Both processes share ini/mosk.ini, so the other one's progress can be read from here.
        EXPECT_TRUE(QTest::qWaitFor([] { return step() == 5; }, 60000));
        // Gives the other process time to get from recording the step to the stalled insert.
        QTest::qWait(300);
    }

    void killIt()
    {
        // If the other process had ended by itself, there would be no interruption to test.
        EXPECT_EQ(restoring.state(), QProcess::Running);
        restoring.kill();
        restoring.waitForFinished();

        // The killed process never committed, so SQLite shows the old rows again.
        ASSERT_EQ(headers(), oldHeaders);
        // Otherwise the trigger would stall this program too when it finishes the restore.
        ASSERT_GE(sqlca.execute("drop trigger delay"), 0);
    }

    QProcess restoring;
    const QStringList oldHeaders = {"00001001 错误公司 0", "00001002 甲公司 0", "00009999 别处公司 0"};
};

// The step that this program has seen is an old one by then.
TEST_F(RunningRestoreTest, isLeftAloneUntilItsProgramIsGone)
{
    // Taken while the other process is still at work, to show later that opening the window did
    // not touch its files.
    const QStringList files = workFiles();
    QTimer later;
    later.callOnTimeout([&] {
        // A QTimer repeats, and a second round would try to kill a process that is gone.
        later.stop();
        EXPECT_EQ(workFiles(), files);
        killIt();
    });
    later.start(300);
    EXPECT_FALSE(windows::open("w_lomt_xxjhgl_hfmxsj", "2"));
    // The timer can only have fired inside open, so this proves that open waited for the other
    // program.
    ASSERT_FALSE(later.isActive());
    EXPECT_EQ(boxes.texts(), QStringList());
    // Once the other program is gone, the same call carries its restore through.
    EXPECT_EQ(headers(), diskHeaders + QStringList{"00009999 别处公司 0"});
}

// Starts from what a killed restore leaves behind: step 5, its work files and the old tables.
class KilledRestoreTest : public RunningRestoreTest {
protected:
    void SetUp() override
    {
        RunningRestoreTest::SetUp();
        killIt();
    }

    // Makes every attempt to finish fail until the test drops the trigger.
    static void refuseHeaders()
    {
        ASSERT_GE(sqlca.execute("create trigger refusal before insert on BDQMRLXVDCNZK"
                                " begin select raise(abort, 'no room'); end"), 0);
    }

    static QByteArray contentOf(const QString &name)
    {
        QFile file(installation::path(name));
        EXPECT_TRUE(file.open(QIODevice::ReadOnly)) << name.toStdString();
        return file.readAll();
    }
};

// Meanwhile a clerk has voided one invoice and issued another.
TEST_F(KilledRestoreTest, isFinishedWhenAnAdministratorLogsIn)
{
    changeHeader("00001002", "FPBZ = '1'");
    addInvoice("00001004", "新公司", "粮食");
    // An item without a header, under a number that the restore is about to insert. It must be
    // cleared away first, or 00001003 would have its item twice.
    ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZKYSXM (JDDM, JDHM, HWMC) values ('110000610001', '00001003',"
                            " '钢材')"), 1);

    refuseHeaders();
    EXPECT_FALSE(windows::open("w_lomt_xxjhgl_hfmxsj", "5"));
    EXPECT_EQ(boxes.shown.size(), 1);
    // A refusal by the database may pass, so step and files stay for the next attempt.
    EXPECT_EQ(step(), 5);
    EXPECT_FALSE(workFiles().isEmpty());
    ASSERT_GE(sqlca.execute("drop trigger refusal"), 0);

    // Created after the failed attempt, so it records the successful one alone.
    const FileChanges changes;
    boxes.shown.clear();
    EXPECT_FALSE(windows::open("w_lomt_xxjhgl_hfmxsj", "5"));
    EXPECT_EQ(boxes.texts(), QStringList());
    // What the clerk did after the kill survives: 00001002 stays void and 00001004 is kept.
    EXPECT_EQ(headers(), (QStringList{"00001001 甲公司 0", "00001002 甲公司 1", "00001003 甲公司 1",
                                      "00001004 新公司 0", "00009999 别处公司 0"}));
    EXPECT_EQ(items(), diskItems + (QStringList{"00001004 粮食", "00009999 木材"}));
    EXPECT_EQ(log(), (QStringList{"06", "08", "08"}));
    EXPECT_EQ(step(), 0);
    EXPECT_EQ(workFiles(), QStringList());
    // Killed between two deletions, it must not begin again with the files that are left.
    EXPECT_EQ(changes.read().filter(QRegularExpression("^(mosk.ini|(skp|database)_.*)$")).value(0), "mosk.ini");
}

TEST_F(KilledRestoreTest, leavesTheTablesAloneIfAFileIsMissingOrCut)
{
    QMap<QString, QByteArray> files;
    // The settings belong to the snapshot because they hold the step.
    for (const QString &name : workFiles() + QStringList{"ini/mosk.ini"})
        files.insert(name, contentOf(name));
    const QByteArray lines = files.value("skp_ysxm.txt");
    const QStringList oldItems = items();

    // No value means that the file is missing. The others are cut to nothing, after the first
    // line, within the last line end, and 20 bytes early with a proper line end put back, so a
    // look at the end of the file is not enough to notice it.
    const std::pair<QString, std::optional<QByteArray>> damages[] = {
        {"skp_main.txt", std::nullopt},
        {"skp_ysxm.txt", std::nullopt},
        {"skp_qtxm.txt", QByteArray()},
        {"skp_ysxm.txt", lines.left(lines.indexOf('\n') + 1)},
        {"skp_ysxm.txt", lines.chopped(2)},
        {"skp_ysxm.txt", lines.chopped(20) + "\r\n"},
        {"database_main.txt", std::nullopt}};
    for (const auto &[name, content] : damages) {
        SCOPED_TRACE(name.toStdString() + ' ' + content.value_or("missing").toStdString());
        // The round before has reset the step and deleted the files, so the interrupted state is
        // put back before the next damage.
        for (const auto &[file, whole] : files.asKeyValueRange())
            ASSERT_TRUE(writeWholeFile(installation::path(file), whole, Readers::Owner));
        ASSERT_TRUE(content ? writeWholeFile(installation::path(name), *content, Readers::Owner)
                            : QFile::remove(installation::path(name)));
        boxes.shown.clear();
        EXPECT_FALSE(windows::open("w_lomt_xxjhgl_hfmxsj", "5"));
        ASSERT_EQ(boxes.texts(), QStringList{"上次中断的数据恢复无法继续，请重新恢复明细数据！"});
        EXPECT_TRUE(boxes.shown.last().note.contains(name));
        EXPECT_EQ(headers(), oldHeaders);
        EXPECT_EQ(items(), oldItems);
        // Unlike a refusal by the database, a damaged file can't get better, so the restore is
        // given up for good.
        EXPECT_EQ(step(), 0);
        EXPECT_EQ(workFiles(), QStringList());
    }
}

TEST_F(KilledRestoreTest, isFinishedBeforeANarrowerOneBegins)
{
    openWindow();
    criteria->setValue(1, u"jdhm", "00001003");
    refuseHeaders();
    // The new restore would write a file of the same name, so unchanged content shows that it has
    // not begun.
    const QByteArray oldRun = contentOf("skp_main.txt");
    EXPECT_TRUE(restore().last().startsWith("上次中断的数据恢复没有完成"));
    EXPECT_EQ(step(), 5);
    EXPECT_EQ(contentOf("skp_main.txt"), oldRun);
    EXPECT_EQ(list->rowCount(), 0);
    ASSERT_GE(sqlca.execute("drop trigger refusal"), 0);

    EXPECT_EQ(restore(), (QStringList{"是否恢复？", "数据恢复成功！"}));
    // One click has done both: the old restore brought back all three invoices, while the list
    // shows the single one that was asked for now.
    EXPECT_EQ(headers(), diskHeaders + QStringList{"00009999 别处公司 0"});
    EXPECT_EQ(list->rowCount(), 1);
}

TEST_F(KilledRestoreTest, givesWayToANewOneIfItsFilesAreDamaged)
{
    ASSERT_TRUE(QFile::remove(installation::path("skp_ysxm.txt")));
    openWindow();
    // The loss of the old restore is told, but the new one goes on in the same click and reads
    // everything from the disk again.
    EXPECT_EQ(restore(),
              (QStringList{"是否恢复？", "上次中断的数据恢复无法继续，请重新恢复明细数据！", "数据恢复成功！"}));
    EXPECT_EQ(items(), diskItems + QStringList{"00009999 木材"});
}

}
