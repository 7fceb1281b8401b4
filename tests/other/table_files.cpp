/*
 * Drives the windows for backup and restore and for export and import against a database and a
 * temporary folder, and checks the message boxes, files, rows and log entries they leave. SetUp()
 * fills the tables; backUp() or exportInvoices() then writes text files into a subfolder named
 * after the day. A test damages files or deletes rows, and restore() or importInvoices() reads the
 * files again. openWindow() clears the recorded boxes, so what a test sees belongs to its last
 * run. The bad spot and the full disk act on the whole process and have to end before the next
 * step that should succeed.
 */
#include "app/name_tables.h"
#include "base/globals.h"
#include "support/full_disk.h"
#include "support/installation.h"
#include "support/print.h"
#include "values/gbk.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QDir>
#include <QFileDialog>
#include <QFileSystemModel>
#include <QLibrary>
#include <QListWidget>
#include <QTemporaryDir>
#include <QTimer>

#include <cerrno>
#include <sys/syscall.h>
#include <unistd.h>

// On a stick with a bad spot the rest of each file can't be read.
static off_t badSpot = 0;

// Takes the place of the C library's function, so that file reads of the toolkit pass through here
// as well. It has to use syscall(), because calling read() would only come back to itself.
extern "C" ssize_t read(int file, void *to, size_t count)
{
    // Without a bad spot, or where there is no position to ask for, as in a pipe, place is
    // negative and the read goes through unchanged.
    const off_t place = badSpot > 0 ? lseek(file, 0, SEEK_CUR) : -1;
    if (place < 0)
        return syscall(SYS_read, file, to, count);
    // Shortens the read so that it ends right at the spot. With the spot at 100, a read of 50
    // bytes from 90 gives 10, and the next one fails with EIO.
    if (place < badSpot)
        return syscall(SYS_read, file, to, std::min(count, size_t(badSpot - place)));
    errno = EIO;
    return -1;
}

namespace {

// The order counts: the first three hold invoices, their transport lines and their other fees, and
// contents() keeps this order, so its first entry is the header table.
const QStringList tables = {"BDQMRLXVDCNZK", "BDQMRLXVDCNZKYSXM", "BDQMRLXVDCNZKQTXM", "QTYHXX", "QTNSRSBH", "QTXMLB"};

// Backs tables up, restores them and exchanges invoices as an administrator does.
class TableFiles : public InstallationTest {
protected:
    void SetUp() override
    {
        InstallationTest::SetUp();
        // Static, so that the object outlives the single test; load() on a library that is already
        // loaded just gives true.
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfpqt.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
        gs_sysdir = installation::folder();
        gs_yh_id = "ADMIN";
        gs_yh_lx = "1";
        wf_setup_tablename();
        // Leaves out QTYHXX, because the tests need the users ADMIN and CLERK that are there
        // already.
        for (const QString &table : tables.first(3) + tables.last(2))
            run("delete from " + table);
        // The remark holds what the text format itself uses, a tab, a line end and the mark \N,
        // besides quotes that would end an SQL text. The days are the first and last of July and
        // the first of August, so a period that is off by one day shows.
        addInvoice("00000001", QDate(2026, 7, 1), "O'Neill\"); drop table QTYHXX; --\t\\N\r\n");
        addInvoice("00000002", QDate(2026, 7, 31), "");
        addInvoice("00000003", QDate(2026, 8, 1), Value());
    }

    void TearDown() override
    {
        for (const char *name : {"w_lomt_xtgl_bfhf", "w_lomt_xtgl_sjhb"})
            windows::close(name);
        InstallationTest::TearDown();
    }

    // A negative result is a failure, while 0 rows are fine. ASSERT leaves only this function, so
    // the test itself runs on after a failed statement.
    static void run(const QString &sql, const Values &arguments = {})
    {
        ASSERT_GE(sqlca.execute(sql, arguments), 0) << sqlca.errorText().toStdString();
    }

    static void addInvoice(const QString &number, const QDate &day, const Value &remark)
    {
        // The time is the last millisecond of the day, so it has to survive the text form and
        // still count as that day.
        run("insert into BDQMRLXVDCNZK (JDDM, JDHM, KPRQ, KPSJ, SHR, HJ, BZ) values ('110000610001', ?, ?, ?, ?, ?, ?)",
            {number, day, QDateTime(day, QTime(23, 59, 59, 999)), "甲乙丙公司", Decimal::parse(u"-12345678.90"), remark});
        run("insert into BDQMRLXVDCNZKYSXM values ('110000610001', ?, '煤', 1.2345, 2, null, 3.45, 1)", {number});
    }

    // Puts a whole table into one text, so that one comparison covers the rows and their values.
    // group_concat gives one result row even for an empty table, so 1 is expected there, too.
    static QString content(const QString &table)
    {
        Values row;
        // In SQL a null joined with || makes the whole row null, and group_concat would skip it.
        // quote() turns null into the word NULL and an empty text into '', which also keeps the
        // two apart. Tables without a list of columns give 'row' for each row, so only their
        // number is compared.
        const QString columns = table == "BDQMRLXVDCNZK" ? "JDHM || KPRQ || KPSJ || SHR || HJ || quote(BZ)"
            : table == "BDQMRLXVDCNZKYSXM"                ? "JDHM || HWMC || SL_ZL || quote(JFLC) || JE || NO"
            : table == "QTYHXX"                           ? "YH_ID || YH_MC || YH_KL || FPSYZS"
                                                          : "'row'";
        const QString select = "select group_concat(" + columns + ") from " + table;
        EXPECT_EQ(sqlca.selectRow(select, {}, {{ValueType::Text}}, row), 1) << sqlca.errorText().toStdString();
        return row.value(0).text();
    }

    static QStringList contents()
    {
        QStringList all;
        for (const QString &table : tables)
            all.append(content(table));
        return all;
    }

    // The text goes right behind "from", so a caller can add a condition to the table name, as in
    // "QTXTRZGL where RZ_CZ_LX = '05'".
    static int count(const QString &table)
    {
        Values row;
        EXPECT_EQ(sqlca.selectRow("select count(*) from " + table, {}, {{ValueType::Number}}, row), 1);
        return int(row.value(0).number().toInteger());
    }

    // The entry with the highest RZ_JSQ comes first and is the one that is read. Its type leads
    // the text: 08 for a restore that worked, 07 for such an import, 09 for a failure of either.
    static QString lastLogLine()
    {
        Values row;
        sqlca.selectRow("select RZ_CZ_LX, RZ_CZ_YM || RZ_CZ_BM || RZ_CZ_JG from QTXTRZGL order by RZ_JSQ desc", {},
                        {{ValueType::Text}, {ValueType::Text}}, row);
        return row.value(0).text() + row.value(1).text();
    }

    // Answers and boxes are reset after opening, so a box shown while the window opens isn't taken
    // for a result of the button. One "yes" is ready; a run that asks more needs its answers
    // appended after this call.
    void openWindow(const QString &name)
    {
        window = windows::open(name);
        boxes.answers = {true};
        boxes.shown.clear();
    }

    // Controls are found by their tag, which has to match to the last character. The first match
    // of the wanted type wins, so an edit and a button may share a tag.
    template <class Control> Control *find(const QString &tag) const
    {
        for (Control *control : window->findChildren<Control *>()) {
            if (tagOf(control) == tag)
                return control;
        }
        ADD_FAILURE() << tag.toStdString();
        return nullptr;
    }

    QString lastBox() const { return boxes.shown.isEmpty() ? QString() : boxes.shown.last().text; }
    QString lastNote() const { return boxes.shown.isEmpty() ? QString() : boxes.shown.last().note; }

    static void loseInvoices()
    {
        for (const QString &table : tables.first(3))
            run("delete from " + table);
    }

    // Joins name and content, so a comparison notices files that were added, lost, renamed or
    // changed. Hidden ones are included to catch temporary files left behind.
    static QByteArrayList filesIn(const QString &folder)
    {
        QByteArrayList files;
        for (const QFileInfo &file : QDir(folder).entryInfoList(QDir::Files | QDir::Hidden))
            files.append(file.fileName().toUtf8() + read(file.filePath()));
        return files;
    }

    // Gives the folder of the day.
    QString backUp(const QTemporaryDir &folder)
    {
        openWindow("w_lomt_xtgl_bfhf");
        // The blank at the end must be trimmed by the window, for the files are looked for in the
        // folder without it.
        find<QLineEdit>("请输入备份路径！")->setText(folder.path() + ' ');
        find<QListWidget>("请选择备份文件！")->selectAll();
        find<QPushButton>("备份文件！")->click();
        return folder.filePath(QDate::currentDate().toString("yyyyMMdd"));
    }

    // The list shows what a picked folder holds; picking itself is the toolkit's.
    void restore(const QString &folder, const QList<int> &entries)
    {
        openWindow("w_lomt_xtgl_bfhf");
        find<QLineEdit>("恢复路径！")->setText(folder);
        auto *list = find<QListWidget>("请选择恢复文件！");
        // Drops what the window may have listed itself, so that selectAll() takes exactly the
        // given entries.
        list->clear();
        for (const int entry : entries) {
            auto *item = new QListWidgetItem(gs_lomt_tablename_chinese.at(entry), list);
            // The entry number goes with the item: 1 is the headers, 2 the transport lines, 3 the
            // other fees and 4 the users.
            item->setData(Qt::UserRole, entry);
        }
        list->selectAll();
        find<QPushButton>("恢复文件！")->click();
    }

    void exportInvoices(const QString &folder, const QString &from, const QString &to, bool replaces = true)
    {
        openWindow("w_lomt_xtgl_sjhb");
        // The first answer is for the question whether to export. This second one is for the
        // question whether to replace files of the same day, which comes only if there are some.
        boxes.answers.append(replaces);
        find<QLineEdit>("请输入导出数据的起始日期！")->setText(from);
        find<QLineEdit>("请输入导出数据的终止日期！")->setText(to);
        find<QLineEdit>("请输入存放导出文件的路径！")->setText(folder);
        find<QPushButton>("导出数据！")->click();
    }

    void importInvoices(const QString &folder)
    {
        openWindow("w_lomt_xtgl_sjhb");
        // The blank at the end belongs to the tag.
        find<QLineEdit>("导入文件所在路径！ ")->setText(folder);
        find<QPushButton>("导入数据！")->click();
    }

    // The file is closed when it goes out of scope, so the bytes are there for the window as soon
    // as this returns.
    static void write(const QString &path, const QByteArray &bytes)
    {
        QFile file(path);
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(bytes);
    }

    // Within the class this name hides the system call above, but readAll() still ends up there,
    // so badSpot has to be 0 when a test reads a file for itself.
    static QByteArray read(const QString &path)
    {
        QFile file(path);
        EXPECT_TRUE(file.open(QIODevice::ReadOnly)) << path.toStdString();
        return file.readAll();
    }

    const QString headers = "Varnel统一发票.txt";
    const QString items = "Varnel统一发票——运输项目.txt";
    QTemporaryDir folder;
    Window *window = nullptr;
    MessageBoxRecorder boxes;
};

TEST_F(TableFiles, BringEveryValueBack)
{
    const QStringList before = contents();
    const QString today = backUp(folder);
    EXPECT_EQ(lastBox(), "备份成功！");
    // Only tables with rows get a file: three of the six are empty after SetUp().
    EXPECT_EQ(QDir(today).entryList(QDir::Files), QStringList({headers, items, "用户信息.txt"}));
    // Null is written as \N, and the quantity 2 gets four decimals.
    EXPECT_EQ(gbk::decode(read(today + '/' + items)).section("\r\n", 0, 0),
              "110000610001\t00000001\t煤\t1.2345\t2.0000\t\\N\t3.45\t1");
    // It holds passwords.
    EXPECT_FALSE(QFile::permissions(today + "/用户信息.txt") & (QFile::ReadGroup | QFile::ReadOther));

    // Here the users go as well, so that entry 4 has something to bring back.
    for (const QString &table : tables)
        run("delete from " + table);
    restore(today, {1, 2, 4});
    EXPECT_EQ(lastBox(), "恢复成功！");
    EXPECT_EQ(contents(), before);
    EXPECT_EQ(lastLogLine(), "08数据备份与恢复数据恢复成功！");

    // What is there stays as it is.
    run("update BDQMRLXVDCNZK set SHR = '丁公司' where JDHM = '00000002'");
    run("delete from BDQMRLXVDCNZK where JDHM = '00000003'");
    restore(today, {1, 2, 4});
    // The deleted third invoice returns, while the second keeps its changed name: a row whose key
    // is there already is skipped, not overwritten.
    EXPECT_EQ(count("BDQMRLXVDCNZK"), 3);
    EXPECT_EQ(content("BDQMRLXVDCNZK").count("丁公司"), 1);
}

TEST_F(TableFiles, AreRestoredAsFarAsTheyCanBeRead)
{
    const QString today = backUp(folder);
    const QByteArray good = read(today + '/' + items);
    for (const QString &table : tables)
        run("delete from " + table);

    // Headers and users are restored and the transport lines are not, hence 3, 2 and 1. Each case
    // adds its own ending.
    const QString partly = "共有 3 文件需要恢复，其中 2 文件恢复成功，1 文件恢复失败！\n文件 " + today + '/' + items;
    // The first three fields of a line for another invoice; the cases below finish it in ways that
    // must be refused.
    const QByteArray line = "110000610001\t00000009\t\xC3\xBA\t";
    QByteArray noGbk = good;
    // Byte 30 is the last digit of 1.2345: 13 bytes for the code and its tab, 9 for the number, 3
    // for the name, then six digits and point from 25 on. 0xff can't begin a GBK character.
    noGbk[30] = char(0xff);
    QByteArray zeros = good;
    zeros.replace(good.indexOf('\n') + 10, 10, QByteArray(10, 0));
    struct {
        QByteArray content;
        int rows;
        QString told;
    } const cases[] = {
        {{}, 0, " 不完整！"},
        {good.chopped(1), 2, " 第 3 行已损坏！其余各行已恢复！"},
        {good.chopped(10), 2, " 第 3 行已损坏！其余各行已恢复！"},
        {noGbk, 2, " 第 1 行已损坏！其余各行已恢复！"},
        {zeros, 2, " 第 2 行已损坏！其余各行已恢复！"},
        {line + "1\r\n" + good + "\r\n", 3, " 第 1、5 行已损坏！其余各行已恢复！"},
        {good + line + "1\t1\t1\t1.234\t1\r\n", 3, " 第 4 行已损坏！其余各行已恢复！"},
        {good + line + "one\t1\t1\t1\t1\r\n", 3, " 第 4 行已损坏！其余各行已恢复！"},
        {good + line + "1\t1\t1\t1\t1\t1\r\n", 3, " 第 4 行已损坏！其余各行已恢复！"},
        {good + "\\N\t00000009\t\xC3\xBA\t1\t1\t1\t1\t1\r\n", 3, " 第 4 行已损坏！其余各行已恢复！"},
        {QByteArray(30, '\n'), 0, " 第 1、2、3、4、5、6、7、8、9、10、11、12、13、14、15、16、17、18、19、20 等 30 行已损坏！"},
    };
    for (const auto &[content, rows, told] : cases) {
        run("delete from BDQMRLXVDCNZK");
        run("delete from BDQMRLXVDCNZKYSXM");
        write(today + '/' + items, content);
        restore(today, {1, 2, 4});
        EXPECT_EQ(lastBox(), partly + told);
        EXPECT_EQ(count("BDQMRLXVDCNZKYSXM"), rows) << content.constData();
        // Damage in one file doesn't keep the others from being restored.
        EXPECT_EQ(count("BDQMRLXVDCNZK"), 3);
        EXPECT_EQ(lastLogLine(), "09数据备份与恢复数据恢复失败！");
    }

    QFile::remove(today + '/' + items);
    restore(today, {1, 2});
    EXPECT_TRUE(lastBox().endsWith("无法读取！")) << lastBox().toStdString();
    write(today + '/' + items, good);
    run("delete from BDQMRLXVDCNZK");
    {
        const FullDisk full;
        restore(today, {1, 2});
    }
    EXPECT_TRUE(lastBox().contains("2 文件恢复失败！")) << lastBox().toStdString();
    // Both tables were empty before, as the last case left no lines, so a sum of 0 shows that
    // nothing was stored halfway.
    EXPECT_EQ(count("BDQMRLXVDCNZK") + count("BDQMRLXVDCNZKYSXM"), 0);
    restore(today, {1, 2});
    EXPECT_EQ(lastBox(), "恢复成功！");
}

TEST_F(TableFiles, TellOfARestThatCantBeRead)
{
    const QString file = backUp(folder) + '/' + items;
    const qsizetype thirdLine = read(file).lastIndexOf('\n', -2) + 1;
    // The spot lies once right between two lines and once within the third. Either way two whole
    // lines can be read, and the cut one must not be taken for a damaged line.
    for (const qsizetype spot : {thirdLine, thirdLine + 10}) {
        run("delete from BDQMRLXVDCNZKYSXM");
        badSpot = spot;
        restore(QFileInfo(file).path(), {2});
        // Must be cleared at once, because the spot applies to every file that is read beyond that
        // offset, not just to this one.
        badSpot = 0;
        EXPECT_TRUE(lastBox().endsWith(file + " 后面的部分无法读取！其余各行已恢复！")) << lastBox().toStdString();
        EXPECT_EQ(count("BDQMRLXVDCNZKYSXM"), 2);
    }

    write(file, "x\t" + read(file));
    run("delete from BDQMRLXVDCNZKYSXM");
    badSpot = thirdLine + 2;
    restore(QFileInfo(file).path(), {2});
    badSpot = 0;
    EXPECT_TRUE(lastBox().endsWith(" 第 1 行已损坏！其余各行已恢复！")) << lastBox().toStdString();
    EXPECT_TRUE(lastBox().contains("后面的部分无法读取！"));
}

TEST_F(TableFiles, MayEndTheirLinesAsOtherProgramsDo)
{
    const QStringList before = contents();
    const QString today = backUp(folder);
    // Makes \r\r\n of each line end, as happens when a program writes \r\n in text mode. The spare
    // \r must not become part of the last field, and the line end inside the first remark must
    // come back unchanged.
    for (const QString &name : {headers, items})
        write(today + '/' + name, read(today + '/' + name).replace("\r\n", "\r\r\n"));
    loseInvoices();
    restore(today, {1, 2});
    EXPECT_EQ(lastBox(), "恢复成功！");
    EXPECT_EQ(contents(), before);
}

// Other programs and other databases don't know the limits of the program's own fields.
TEST_F(TableFiles, BringATextBackThatIsLongerThanItsField)
{
    const QString remark(202, 'x');
    addInvoice("00000004", QDate(2026, 8, 2), remark);
    const QString today = backUp(folder);
    run("delete from BDQMRLXVDCNZK");
    restore(today, {1});
    EXPECT_EQ(lastBox(), "恢复成功！");
    EXPECT_TRUE(content("BDQMRLXVDCNZK").contains(remark));
}

TEST_F(TableFiles, AreNotTouchedByARunThatFindsNothing)
{
    const QStringList before = contents();
    exportInvoices(folder.path(), "2026-07-01", "2026-07-31");
    const QString today = folder.filePath(QDate::currentDate().toString("yyyyMMdd"));
    EXPECT_EQ(lastNote(), "共导出 2 张发票，文件保存在：\n" + today);
    const QByteArrayList exported = filesIn(today);
    // No invoice falls into this period. The run must leave the earlier files alone instead of
    // replacing them with empty ones.
    exportInvoices(folder.path(), "2025-07-01", "2025-07-31");
    EXPECT_EQ(lastBox() + lastNote(), "数据导出完毕！共导出 0 张发票，没有写入文件。");
    EXPECT_EQ(filesIn(today), exported);

    // The invoices are lost, and the wrong button is pressed first.
    backUp(folder);
    EXPECT_TRUE(lastNote().contains(today));
    loseInvoices();
    // The invoice tables are empty now, so this backup has no invoices to write. It must not
    // remove the invoice files of the backup before it, the only place where they still exist.
    backUp(folder);
    EXPECT_EQ(lastBox(), "备份成功！");
    restore(today, {1, 2});
    EXPECT_EQ(contents(), before);
}

TEST_F(TableFiles, OfABackupAreReplacedByAnExportOnlyIfTheUserSaysSo)
{
    const QString today = backUp(folder);
    const ShownBox question = {"提示信息", "路径 " + today + " 下已有今天的发票数据，是否替换？", true,
                               "如果那是备份，替换以后就不能再用它恢复。请为导出选择其他路径。"};
    // Lines alone can be a backup, too.
    for (const QString &lacking : {QString(), headers}) {
        // In the first round the name is empty and the path is the folder itself, which
        // QFile::remove() doesn't delete, so the set stays whole. The second round takes the
        // headers away.
        QFile::remove(today + '/' + lacking);
        const QByteArrayList before = filesIn(today);
        exportInvoices(folder.path(), "2026-07-01", "2026-07-31", false);
        EXPECT_EQ(boxes.shown.last(), question) << lastBox().toStdString();
        EXPECT_TRUE(filesIn(today) == before);
    }
    exportInvoices(folder.path(), "2026-07-01", "2026-07-31");
    // The backup had three lines; two show that the July export has replaced it.
    EXPECT_EQ(read(today + '/' + items).count('\n'), 2);

    const QTemporaryDir elsewhere;
    // A folder without files of the day brings no second question, so the "no" that is ready isn't
    // used.
    exportInvoices(elsewhere.path(), "2026-07-01", "2026-07-31", false);
    EXPECT_EQ(boxes.texts(), QStringList({"是否导出？", "数据导出完毕！"}));
}

TEST_F(TableFiles, OfAnEarlierRunDontJoinAnExport)
{
    const QString fee = "insert into BDQMRLXVDCNZKQTXM values ('110000610001', '00000001', '装卸费', 1, 1)";
    run(fee);
    const QString today = backUp(folder), fees = today + "/Varnel统一发票——其他项目.txt", aside = fees + ".old";
    const QByteArray content = read(fees);
    // From here on no run has a fee to write, so the fee file of the first backup is left over. A
    // backup, an export without invoices and a failed export must all leave it in place.
    run("delete from BDQMRLXVDCNZKQTXM");
    backUp(folder);
    exportInvoices(folder.path(), "2025-07-01", "2025-07-31");
    {
        const FullDisk full;
        exportInvoices(folder.path(), "2026-08-01", "2026-08-31");
    }
    EXPECT_EQ(read(fees), content);

    // What has its later name already: nothing, a link, and last something that can't be replaced.
    for (const bool isTaken : {false, true}) {
        // The first round does nothing here and finds the later name free. The second puts the fee
        // file back and lays a link to the headers at the later name.
        EXPECT_TRUE(!isTaken || (QFile::rename(aside, fees) && QFile::link(today + '/' + headers, aside)));
        exportInvoices(folder.path(), "2026-08-01", "2026-08-31");
        EXPECT_EQ(lastBox(), "数据导出完毕！");
        EXPECT_FALSE(QFile::exists(fees) || QFileInfo(aside).isSymLink());
        // The old fee file has been moved aside, not deleted. In the second round it has replaced
        // the link itself; writing through it would have changed the headers.
        EXPECT_EQ(read(aside), content);
    }
    loseInvoices();
    importInvoices(today);
    EXPECT_EQ(lastBox(), "数据导入完毕！");
    // The import doesn't pick up the file that was moved aside, or the fee of July would have come
    // in with the August set.
    EXPECT_EQ(count("BDQMRLXVDCNZKQTXM"), 0);

    // A folder at the later name can't be replaced by a file, so the fee file can't be moved away
    // and the export has to fail and name it.
    EXPECT_TRUE(QFile::rename(aside, fees) && QDir().mkdir(aside));
    exportInvoices(folder.path(), "2026-08-01", "2026-08-31");
    EXPECT_EQ(lastBox(), "数据导出失败！\n文件 " + fees + " 无法写入！");
}

TEST_F(TableFiles, StayTheOldSetIfOneOfThemCantBeWritten)
{
    const QString today = backUp(folder);
    const QString database = installation::path("mosk.db");
    // Makes the next header file differ from the old one, so that replacing it would be noticed.
    addInvoice("00000004", QDate(2026, 7, 2), Value());
    // The lines file becomes a link to a database file, which has to be refused, since writing
    // through it would overwrite that file.
    ASSERT_TRUE(QFile::remove(today + '/' + items) && QFile::link(database, today + '/' + items));
    const QByteArrayList before = filesIn(today);
    backUp(folder);
    EXPECT_TRUE(lastBox().endsWith(items + " 无法写入！")) << lastBox().toStdString();
    exportInvoices(folder.path(), "2026-07-01", "2026-07-31");
    EXPECT_TRUE(lastBox().endsWith(items + " 无法写入！")) << lastBox().toStdString();
    // The headers could have been written, yet they are still the old ones: either the whole set
    // is replaced or none of it.
    EXPECT_TRUE(filesIn(today) == before);

    // Now the folder of the day is itself a link to an existing folder, and that is refused, too.
    ASSERT_TRUE(QDir(today).removeRecursively() && QFile::link(installation::folder(), today));
    backUp(folder);
    EXPECT_TRUE(lastBox().startsWith("创建路径 ")) << lastBox().toStdString();
}

TEST_F(TableFiles, NameTheInvoicesThatLackLinesUntilAWholeSetIsRead)
{
    // Amounts that no binary number holds, a negative invoice and a voided blank form.
    run("update BDQMRLXVDCNZK set YFXJ = 3.45, QTFYXJ = 0");
    // The total of the fees must equal 0.1 + 0.2 from the two rows below. In binary floating point
    // that sum isn't exactly 0.3, so the check has to work in decimals.
    run("update BDQMRLXVDCNZK set QTFYXJ = 0.3 where JDHM = '00000001'");
    run("insert into BDQMRLXVDCNZKQTXM values ('110000610001', '00000001', '装卸费', 0.1, 1),"
        " ('110000610001', '00000001', '保险费', 0.2, 2)");
    run("update BDQMRLXVDCNZK set YFXJ = -3.45 where JDHM = '00000002'");
    run("update BDQMRLXVDCNZKYSXM set JE = -3.45 where JDHM = '00000002'");
    run("update BDQMRLXVDCNZK set YFXJ = 0 where JDHM = '00000003'");
    // With a total of 0 an invoice without lines is complete and must not be named.
    run("delete from BDQMRLXVDCNZKYSXM where JDHM = '00000003'");
    const QString today = backUp(folder);

    const QString fees = "Varnel统一发票——其他项目.txt";
    const auto firstLineOf = [&](const QString &name) { return read(today + '/' + name).split('\n').first() + '\n'; };
    // Cut to its first line, the transport file lacks the line of 00000002. The fee file then
    // holds only 0.1 of the 0.3 that 00000001 needs.
    const struct {
        QString file;
        QByteArray content;
        const char *named;
    } cases[] = {{items, firstLineOf(items), "00000002"}, {fees, firstLineOf(fees), "00000001"}};
    // Import and restore have to find the same gaps; they differ only in the text that tells of
    // success.
    const std::pair<std::function<void()>, QString> readers[] = {{[&] { importInvoices(today); }, "数据导入完毕！"},
                                                                 {[&] { restore(today, {1, 2, 3}); }, "恢复成功！"}};
    for (const auto &[readSet, success] : readers) {
        for (const auto &[file, cut, named] : cases) {
            loseInvoices();
            // What was wrong before isn't laid at the files' door.
            run("insert into BDQMRLXVDCNZK (JDDM, JDHM, YFXJ) values ('110000610001', '00000009', 1)");
            const QByteArray whole = read(today + '/' + file);
            write(today + '/' + file, cut);
            readSet();
            EXPECT_TRUE(lastBox().endsWith("完毕，但 1 张发票明细不全！")) << lastBox().toStdString();
            EXPECT_TRUE(lastNote().contains(QString("110000610001 ") + named)) << lastNote().toStdString();
            EXPECT_TRUE(lastLogLine().endsWith("明细不全！"));
            // Three invoices from the files and 00000009: the incomplete one is stored all the
            // same.
            EXPECT_EQ(count("BDQMRLXVDCNZK"), 4);

            write(today + '/' + file, whole);
            readSet();
            EXPECT_EQ(lastBox(), success);
            // The second run has only added what was missing: two transport lines and two fees.
            EXPECT_EQ(count("BDQMRLXVDCNZKYSXM") + count("BDQMRLXVDCNZKQTXM"), 4);
        }
    }

    loseInvoices();
    write(today + '/' + items, {});
    importInvoices(today);
    EXPECT_EQ(lastBox(), "数据导入完毕，但 2 张发票明细不全！");
    // Neighbouring numbers are joined into a range, so 00000001 and 00000002 make one entry.
    EXPECT_TRUE(lastNote().contains("\n110000610001 00000001－00000002\n")) << lastNote().toStdString();
    EXPECT_TRUE(lastNote().startsWith("共导入 3 张发票。\n")) << lastNote().toStdString();
    importInvoices(today);
    EXPECT_TRUE(lastNote().startsWith("共导入 0 张发票。另有 3 张已经存在。")) << lastNote().toStdString();
}

TEST_F(TableFiles, NameTheInvoicesThatHaveLinesAndNoHeader)
{
    // The third invoice has just a fee and no transport line, so it is named only if the fee file
    // is checked against the headers as well.
    run("insert into BDQMRLXVDCNZKQTXM values ('110000610001', '00000003', '装卸费', 1, 1)");
    run("delete from BDQMRLXVDCNZKYSXM where JDHM = '00000003'");
    const QString today = backUp(folder), file = today + '/' + headers;
    const QByteArray whole = read(file);
    const std::function<void()> readers[] = {[&] { importInvoices(today); }, [&] { restore(today, {1, 2, 3}); }};
    for (const auto &readSet : readers) {
        // With the first header kept, the lines of invoices 2 and 3 have none; with an empty file
        // this is so for 1 to 3.
        for (const auto &[cut, named] : {std::pair(whole.left(whole.indexOf('\n') + 1), "00000002－00000003\n"),
                                         {QByteArray(), "00000001－00000003\n"}}) {
            loseInvoices();
            write(file, cut);
            readSet();
            EXPECT_TRUE(lastNote().contains(QString("\n110000610001 ") + named)) << lastNote().toStdString();
            EXPECT_FALSE(lastLogLine().endsWith("成功！"));
            write(file, whole);
            readSet();
            EXPECT_TRUE(lastLogLine().endsWith("成功！"));
        }
    }
}

TEST_F(TableFiles, BringNoHeadersBackWhenTheLinesCantBeStored)
{
    const QString today = backUp(folder);
    loseInvoices();
    run("delete from QTYHXX where YH_ID = 'CLERK'");
    // Lets each insert of a transport line fail inside the database, although the files are in
    // order.
    run("create trigger REFUSE before insert on BDQMRLXVDCNZKYSXM begin select raise(abort, 'refused'); end");
    restore(today, {1, 2, 4});
    EXPECT_TRUE(lastBox().startsWith("共有 3 文件需要恢复，其中 1 文件恢复成功")) << lastBox().toStdString();
    EXPECT_TRUE(lastBox().contains("refused"));
    // Headers and lines stand or fall together: headers that were stored before the refusal are
    // taken back, while the users, entry 4, are restored on their own.
    EXPECT_EQ(count("BDQMRLXVDCNZK"), 0);
    EXPECT_EQ(count("QTYHXX"), 2);
}

TEST_F(TableFiles, BringNoUserAlongUnseen)
{
    const QString today = backUp(folder), users = today + "/用户信息.txt";
    // The name holds a line break in its written form \n. The note must show it as a blank, so
    // that a name can't break the list of users apart.
    write(users, read(users) + "EVE\teve\\nmore\tx\t1\t1\t10\t5\r\n");
    run("delete from QTYHXX where YH_ID = 'CLERK'");

    // gs_yh_lx still says "1", so the refusal shows that the right to change users is looked up in
    // the table at the time of the restore.
    run("update QTYHXX set YH_LX = '2'");
    restore(today, {4});
    EXPECT_EQ(lastBox(), "您已经不是管理员，无权更改用户！");
    EXPECT_EQ(count("QTYHXX"), 1);

    run("update QTYHXX set YH_LX = '1'");
    restore(today, {4});
    EXPECT_EQ(lastBox(), "恢复成功！");
    EXPECT_EQ(lastNote(), "增加了以下用户：\n管理员EVE（eve more）、开票员CLERK（开票员）");
    restore(today, {4});
    // Both users exist by now, so nothing is added and nothing is told.
    EXPECT_EQ(lastNote(), "");
    // One log entry for each added user; the repeated restore wrote none.
    EXPECT_EQ(count("QTXTRZGL where RZ_CZ_LX = '05'"), 2);
    EXPECT_EQ(count("QTXTRZGL where RZ_CZ_LX = '05' and RZ_CZ_JG like '%管理员EVE%'"), 1);
}

TEST_F(TableFiles, TellANewUserAsTheLoginWillSeeHim)
{
    const QString today = backUp(folder);
    // The first type is 1 with an escaped zero character behind it and must be told as
    // administrator in both the note and the log. The type 3 of the second is told as a user who
    // can't log in.
    write(today + "/用户信息.txt", "EVE\teve\tx\t1\\u0000\t1\t10\t5\r\nODD\todd\tx\t3\t1\t10\t5\r\n");
    restore(today, {4});
    EXPECT_EQ(lastNote(), "增加了以下用户：\n管理员EVE（eve）、不能登录的用户ODD（odd）");
    EXPECT_EQ(count("QTXTRZGL where RZ_CZ_JG like '%管理员EVE%'"), 1);
}

TEST_F(TableFiles, AreLookedForAmongTheBackupsWhereNothingCanBeDeleted)
{
    const struct {
        const char *window, *button, *edit, *folder;
    } cases[] = {{"w_lomt_xtgl_bfhf", "浏览恢复路径！", "恢复路径！", "backup/bfhf"},
                 {"w_lomt_xtgl_sjhb", "浏览导入路径！", "导入文件所在路径！ ", "backup/sjhb"}};
    for (const auto &[name, button, edit, begins] : cases) {
        openWindow(name);
        // click() returns only when the dialog is closed, so the timer has to be set before it and
        // fires inside the dialog's own event loop.
        QTimer::singleShot(0, [] {
            auto *dialog = qobject_cast<QFileDialog *>(QApplication::activeModalWidget());
            ASSERT_TRUE(dialog);
            // A read-only model doesn't let the user rename or delete files from within the
            // dialog.
            EXPECT_TRUE(dialog->findChild<QFileSystemModel *>()->isReadOnly());
            // accept() is protected in QFileDialog but public in QDialog, hence the cast.
            static_cast<QDialog *>(dialog)->accept();
        });
        find<QPushButton>(button)->click();
        // Nothing was picked, so the path is the folder in which the dialog began.
        EXPECT_EQ(find<QLineEdit>(edit)->text(), installation::path(begins));
    }
}

TEST_F(TableFiles, KeepTheLastBackupWhenANewOneFails)
{
    const QString today = backUp(folder);
    const QByteArray good = read(today + '/' + headers);
    addInvoice("00000004", QDate(2026, 8, 2), Value());
    {
        const FullDisk full;
        backUp(folder);
    }
    // Three tables are empty and have no file.
    EXPECT_TRUE(lastBox().startsWith("共有 6 文件需要备份，其中 3 文件备份成功，3 文件备份失败！\n文件 "))
        << lastBox().toStdString();
    // The new header file would have had a fourth invoice; the old bytes show that the failed
    // attempt never reached it.
    EXPECT_EQ(read(today + '/' + headers), good);

    // Without its table a backup fails while reading, which has a message of its own.
    run("alter table QTYHXX rename to OTHER");
    backUp(folder);
    EXPECT_TRUE(lastBox().startsWith("读取数据失败！")) << lastBox().toStdString();
}

TEST_F(TableFiles, NeedAFolder)
{
    ASSERT_TRUE(QDir().mkpath(installation::path("backup")));
    // Opens the folder to everyone first, so the check below shows that opening the window takes
    // the right to enter it from group and others.
    ASSERT_TRUE(QFile::setPermissions(installation::path("backup"), QFile::Permissions(0x7777)));
    openWindow("w_lomt_xtgl_bfhf");
    auto *path = find<QLineEdit>("请输入备份路径！");
    EXPECT_EQ(path->text(), installation::folder() + "/backup/bfhf");
    EXPECT_TRUE(QDir(path->text()).exists());
    EXPECT_FALSE(QFile::permissions(installation::path("backup")) & (QFile::ExeGroup | QFile::ExeOther));
    auto *button = find<QPushButton>("备份文件！");
    EXPECT_FALSE(button->isEnabled());
    find<QListWidget>("请选择备份文件！")->selectAll();
    EXPECT_TRUE(button->isEnabled());

    // The window stays open for three clicks and openWindow() isn't called again, so three answers
    // are needed.
    boxes.answers = {true, true, true};
    path->setText("  ");
    button->click();
    EXPECT_EQ(lastBox(), "请选择备份路径！");
    path->setText(" /nowhere ");
    button->click();
    EXPECT_EQ(lastBox(), "路径 /nowhere 不存在，请选择正确的备份路径！");
    const QString today = folder.filePath(QDate::currentDate().toString("yyyyMMdd"));
    // A plain file with the name of the day keeps the folder from being created.
    write(today, {});
    path->setText(folder.path());
    button->click();
    EXPECT_EQ(lastBox(), "创建路径 " + today + " 失败，请手工创建备份路径！");
}

TEST_F(TableFiles, CarryTheInvoicesOfAPeriodToAnotherInstallation)
{
    const QStringList before = contents();
    exportInvoices(folder.path(), "2026-07-01", "2026-07-31");
    EXPECT_EQ(lastBox(), "数据导出完毕！");
    const QString today = folder.filePath(QDate::currentDate().toString("yyyyMMdd"));
    EXPECT_EQ(QDir(today).entryList(QDir::Files), QStringList({headers, items}));
    EXPECT_EQ(read(today + '/' + headers).count('\n'), 2);
    EXPECT_EQ(read(today + '/' + items).count('\n'), 2);

    run("delete from BDQMRLXVDCNZK where JDHM < '00000003'");
    run("delete from BDQMRLXVDCNZKYSXM where JDHM < '00000003'");
    const QByteArray good = read(today + '/' + items);
    // Cuts off the last field and the line end of the last line. An import takes the whole set or
    // nothing, so one bad line leaves only the August invoice, where a restore would keep the good
    // lines.
    write(today + '/' + items, good.chopped(4));
    importInvoices(today);
    EXPECT_TRUE(lastBox().startsWith("数据导入失败！\n")) << lastBox().toStdString();
    EXPECT_EQ(count("BDQMRLXVDCNZK"), 1);
    EXPECT_EQ(lastLogLine(), "09交换发票数据数据导入失败！");

    write(today + '/' + items, good);
    // The second round finds all invoices there already; it must succeed without doubling a row.
    for (int time = 1; time <= 2; ++time) {
        importInvoices(today);
        EXPECT_EQ(lastBox(), "数据导入完毕！");
        EXPECT_EQ(lastLogLine(), "07交换发票数据数据导入成功！");
        EXPECT_EQ(count("BDQMRLXVDCNZK"), 3);
        EXPECT_EQ(count("BDQMRLXVDCNZKYSXM"), 3);
    }
    // Only the lengths are compared, because the imported rows now may stand behind the August
    // one.
    EXPECT_EQ(content("BDQMRLXVDCNZK").size(), before.first().size());

    importInvoices(folder.path());
    EXPECT_EQ(lastBox(), "选择的目录下没有可导入的文件！");

    // The latest date with a four-digit year must work as an end. Of the three invoices the last
    // two fall into this period.
    exportInvoices(folder.path(), "2026-07-31", "9999-12-31");
    EXPECT_EQ(read(today + '/' + headers).count('\n'), 2);
}

TEST_F(TableFiles, AreNotExportedForAnImpossiblePeriod)
{
    struct {
        const char *from, *to, *told;
    } const cases[] = {{"2026-02-30", "2026-07-31", "请输入正确的起始日期！"},
                       {"2026-07-01", "", "请输入正确的终止日期！"},
                       {"2026-07-02", "2026-07-01", "起始日期不应该大于终止日期！请输入正确的起始日期！"}};
    for (const auto &[from, to, told] : cases) {
        exportInvoices(folder.path(), from, to);
        EXPECT_EQ(lastBox(), told);
    }
    // Not even the folder of the day may be created before the period has been checked.
    EXPECT_TRUE(QDir(folder.path()).isEmpty());
    const FullDisk full;
    exportInvoices(folder.path(), "2026-07-01", "2026-07-31");
    EXPECT_TRUE(lastBox().startsWith("数据导出失败！\n")) << lastBox().toStdString();
}

}
