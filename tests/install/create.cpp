/*
 * Runs the set-up program as a separate process and checks the installation folder that it leaves:
 * database, password key, settings, disks and help. Each test starts without a folder, calls
 * create() one or more times, and damages or changes something in between. A repeated run has to
 * complete what is missing without replacing what is there. password() checks database and key
 * together, because it reads the stored password and decodes it. It leaves sqlca connected, so a
 * test disconnects before it moves or deletes the database.
 */
#include "database/data_source.h"
#include "settings/ini_file.h"
#include "settings/installation.h"
#include "softdisk/tripledes.h"

#include "support/print.h"

#include <QDirIterator>
#include <QFile>
#include <QProcess>

#include <signal.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <filesystem>

namespace {

class CreateTest : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        // Passwords from the environment of whoever starts the tests would otherwise be handed on
        // to the set-up program.
        for (const char *name : {"MOSK_ADMIN_PASSWORD", "MOSK_CLERK_PASSWORD"})
            qunsetenv(name);
    }

    // Clears before the test rather than after it, so that leftovers of an aborted run don't
    // matter either.
    void SetUp() override { std::filesystem::remove_all(installation::folder().toStdString()); }

    void TearDown() override
    {
        // The next test deletes the database, which must not stay open in this process until then.
        sqlca.disconnect();
        qunsetenv("MOSK_ADMIN_PASSWORD");
    }

    // Kills it and all that it started after so many milliseconds.
    bool create(int killAfter = 60000)
    {
        QProcess process;
        // Gives the child a process group of its own. The negative process number below then
        // reaches its children too, but not the test itself.
        process.setChildProcessModifier([] { setpgid(0, 0); });
        process.start(CREATE, {BUILD});
        if (!process.waitForFinished(killAfter)) {
            kill(-pid_t(process.processId()), SIGKILL);
            process.waitForFinished();
        }
        // Just the standard error is kept; what the program writes to its standard output isn't
        // looked at.
        output = QString::fromUtf8(process.readAllStandardError());
        return process.exitStatus() == QProcess::NormalExit && process.exitCode() == 0;
    }

    // What a login would compare; null if the user or the key is missing or they don't belong together.
    QString password(const QString &user)
    {
        Values row;
        std::array<char, 21> password{};
        // Each step needs the one before it, and the first that fails ends the chain. The result
        // is then a null string, which isNull() tells apart from an empty password.
        if (!data_source::prepare() || !sqlca.connect()
            || sqlca.selectRow("select YH_KL from QTYHXX where YH_ID = ?", {user}, {{}}, row) != 1
            || DesDe(row.at(0).text().toLatin1().constData(), password.data()) != 0)
            return {};
        return QString::fromLatin1(password.data());
    }

    QByteArray content(const char *name)
    {
        QFile file(installation::path(QString::fromLatin1(name)));
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }

    void move(const char *from, const char *to)
    {
        // Makes the folder for moves into .created; for a file at the top level the ini folder
        // simply stays empty.
        QDir(installation::folder()).mkpath(".created/ini");
        ASSERT_TRUE(QFile::rename(installation::path(QString::fromLatin1(from)),
                                  installation::path(QString::fromLatin1(to))));
    }

    // Standard error of the latest create(), replaced by each call.
    QString output;
};

TEST_F(CreateTest, MakesAPrivateInstallationAndNeverReplacesIt)
{
    // A blank, both kinds of quotes and a dollar sign would each change a shell command or an SQL
    // statement if the password got into one unquoted.
    qputenv("MOSK_ADMIN_PASSWORD", "a 'b\"$x");
    ASSERT_TRUE(create()) << output.toStdString();
    EXPECT_EQ(password("ADMIN"), "a 'b\"$x");
    // No password was given for CLERK, so one of eight characters is made up and has to be shown.
    // The chosen one of ADMIN must not appear in the output.
    EXPECT_EQ(password("CLERK").size(), 8);
    EXPECT_TRUE(output.contains(password("CLERK")));
    EXPECT_FALSE(output.contains("$x"));
    Values row;
    EXPECT_EQ(sqlca.selectRow("select count(*) from QTNSRSBH where SKPBH = '661100000001'", {},
                              {{ValueType::Number}}, row), 1);
    EXPECT_TRUE(row.at(0).number() > Decimal(3));
    sqlca.disconnect();

    QDirIterator files(installation::folder(), QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot,
                       QDirIterator::Subdirectories);
    while (files.hasNext()) {
        struct stat status;
        ASSERT_EQ(stat(files.next().toLocal8Bit().constData(), &status), 0);
        // Masks the rights of the group and of others: mode 0600 leaves 0, while 0644 would leave
        // 044.
        EXPECT_EQ(status.st_mode & 077, 0u) << files.filePath().toStdString();
    }

    const char *kept[] = {"mosk.db", "ini/password.key", "ini/mosk.ini", "ini/odbc.ini", "disks/disks.db"};
    QFile settings(installation::path("ini/mosk.ini"));
    ASSERT_TRUE(settings.open(QIODevice::Append));
    // The added line makes the settings differ from freshly made ones, so a file that is written
    // anew would be noticed.
    settings.write("[own]\n");
    settings.close();
    QByteArrayList before;
    for (const char *name : kept)
        before << content(name);
    // With a database in place the new password has no effect: the file must stay the same to the
    // byte, and nothing is reported.
    qputenv("MOSK_ADMIN_PASSWORD", "other");
    ASSERT_TRUE(create());
    EXPECT_EQ(output, QString());
    for (int i = 0; i < before.size(); ++i)
        EXPECT_EQ(content(kept[i]), before.at(i)) << kept[i];
}

TEST_F(CreateTest, AnOlderInstallationGetsTheHelpOfThisProgram)
{
    ASSERT_TRUE(create());
    const QByteArray help = content("help/help.html");
    // Half a file stands for a help text that differs from the one of this program.
    ASSERT_TRUE(QFile::resize(installation::path("help/help.html"), help.size() / 2));
    ASSERT_TRUE(create());
    EXPECT_EQ(content("help/help.html"), help);
}

TEST_F(CreateTest, DisksThatReplaceLostOnesBringNoSamplesIntoRealBooks)
{
    ASSERT_TRUE(create() && data_source::prepare() && sqlca.connect());
    // Without the samples and with an invoice of its own the database looks like one in real use.
    ASSERT_GT(sqlca.execute("delete from QTNSRSBH"), 0);
    ASSERT_GT(sqlca.execute("delete from QTXMLB"), 0);
    ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, JDHM) values ('110000610001', '00001001')"), 1);
    std::filesystem::remove_all(installation::path("disks").toStdString());
    ASSERT_TRUE(create()) << output.toStdString();
    // Both deletes must find nothing. An SQL error would give -1 and so fail as well.
    EXPECT_EQ(sqlca.execute("delete from QTNSRSBH") + sqlca.execute("delete from QTXMLB"), 0);
}

TEST_F(CreateTest, DisksThatReplaceLostOnesBeginUnderAnotherCode)
{
    QStringList codes;
    for (int pair = 0; pair < 2; ++pair) {
        // The second round finds the database of the first and lacks just the disks. The notice
        // about new ones is expected both times.
        ASSERT_TRUE(create());
        EXPECT_TRUE(output.contains("these are new ones")) << output.toStdString();
        QProcess office;
        office.start(BUILD "/bin/taxoffice", {"status"});
        office.waitForFinished();
        const QString status = office.readAllStandardOutput();
        EXPECT_TRUE(status.contains("tax-control disk 661100000001"));
        // Takes the twelve characters after the first "segment ", which are the code of the forms.
        // Invoices are kept under code and number, so a new disk with the old code could give out
        // numbers that the books already have.
        codes << status.section("segment ", 1).left(12);
        EXPECT_TRUE(output.contains("first form " + codes.last())) << output.toStdString();
        std::filesystem::remove_all(installation::path("disks").toStdString());
    }
    EXPECT_NE(codes[0], codes[1]);
}

TEST_F(CreateTest, ACopyHasItsOwnBooks)
{
    ASSERT_TRUE(create());
    // The blank in the name also tries out paths that contain one.
    const QString original = installation::folder(), copy = original + " copy";
    std::filesystem::copy(original.toStdString(), copy.toStdString(), std::filesystem::copy_options::recursive);
    // Asks the database file directly, past the settings that are being tested here.
    const auto invoicesIn = [](const QString &folder) {
        QProcess process;
        process.start("sqlite3", {folder + "/mosk.db", "select count(*) from BDQMRLXVDCNZK"});
        process.waitForFinished();
        return process.readAllStandardOutput().trimmed().toStdString();
    };
    // The tool inherits the environment of the test, so MOSK_HOME decides which installation gets
    // the five invoices.
    const auto addInvoices = [] {
        return QProcess::execute(BUILD "/bin/moskdata", {"invoices", "5"});
    };
    qputenv("MOSK_HOME", copy.toLocal8Bit());
    EXPECT_EQ(addInvoices(), 0);
    EXPECT_EQ(invoicesIn(copy), "5");
    EXPECT_EQ(invoicesIn(original), "0");

    // A database that somebody chose stays the chosen one, wherever the installation goes.
    IniFile file(copy + "/ini/odbc.ini");
    // The copy now names the database of the original. After the move the five new invoices
    // therefore go there, and its count rises from 0 to 5.
    EXPECT_TRUE(file.write(data_source::defaultName, "Database", original + "/mosk.db"));
    const QString moved = copy + " moved";
    EXPECT_TRUE(QDir().rename(copy, moved));
    qputenv("MOSK_HOME", moved.toLocal8Bit());
    EXPECT_EQ(addInvoices(), 0);
    EXPECT_EQ(invoicesIn(original), "5");

    qunsetenv("MOSK_HOME");
    // Without MOSK_HOME the tool must refuse to run rather than pick a folder by itself.
    EXPECT_NE(addInvoices(), 0);
    // The environment belongs to the whole process, so the tests that follow need the old value
    // back. The moved copy lies outside the folder that SetUp() clears and is deleted here.
    qputenv("MOSK_HOME", original.toLocal8Bit());
    std::filesystem::remove_all(moved.toStdString());
}

TEST_F(CreateTest, RefusesPasswordsThatCantBeTyped)
{
    // One character more than the eight of a generated password, characters outside ASCII, and a
    // tab.
    for (const char *password : {"123456789", "密码", "a\tb"}) {
        qputenv("MOSK_ADMIN_PASSWORD", password);
        EXPECT_FALSE(create());
        EXPECT_TRUE(output.contains("MOSK_ADMIN_PASSWORD"));
        EXPECT_FALSE(output.contains(QString::fromUtf8(password)));
        // The password is checked before anything is made, so neither database nor key may exist
        // afterwards.
        EXPECT_FALSE(QFile::exists(installation::path("mosk.db")));
        EXPECT_FALSE(QFile::exists(installation::path("ini/password.key")));
    }
}

TEST_F(CreateTest, ALostKeyIsNotReplaced)
{
    ASSERT_TRUE(create());
    const QString key = installation::path("ini/password.key");
    ASSERT_TRUE(QFile::rename(key, key + ".old"));
    // The passwords in the database can't be decoded with another key. The program therefore stops
    // and names the file instead of making a new one.
    EXPECT_FALSE(create());
    EXPECT_TRUE(output.contains("password.key"));
    EXPECT_FALSE(QFile::exists(key));
}

TEST_F(CreateTest, ALostDatabaseIsMadeAnewWithTheKeyThatIsThere)
{
    ASSERT_TRUE(create());
    const QString database = installation::path("mosk.db");
    const QByteArray key = content("ini/password.key");
    ASSERT_TRUE(QFile::remove(database));

    // Not for a workplace whose books lie elsewhere.
    IniFile source(installation::path("ini/odbc.ini")), settings(installation::path("ini/mosk.ini"));
    ASSERT_TRUE(source.write("server", "Database", "mosk"));
    // Another path, a bare name instead of a path, and another data source altogether. In each
    // case the run succeeds but makes no database here.
    const std::pair<QString, QString> elsewhere[] = {{data_source::defaultName, "/elsewhere/mosk.db"},
                                                     {data_source::defaultName, "mosk"},
                                                     {"server", database}};
    for (const auto &[name, named] : elsewhere) {
        ASSERT_TRUE(settings.write("mosk", "DataBase", name));
        ASSERT_TRUE(source.write(data_source::defaultName, "Database", named));
        EXPECT_TRUE(create());
        EXPECT_FALSE(QFile::exists(database)) << name.toStdString() << named.toStdString();
    }

    // The last round has left the path of this installation under the default name, so choosing
    // that name again is enough to make the database a local one.
    ASSERT_TRUE(settings.write("mosk", "DataBase", data_source::defaultName));
    // SQLite takes a journal beside a database for an unfinished change and may play it back into
    // the new file, so a left-over one has to go first.
    ASSERT_TRUE(QFile::copy(installation::path("ini/mosk.ini"), database + "-journal"));
    qputenv("MOSK_ADMIN_PASSWORD", "again");
    EXPECT_TRUE(create());
    EXPECT_TRUE(output.contains("mosk.db is missing")) << output.toStdString();
    EXPECT_FALSE(QFile::exists(database + "-journal"));
    // The old key stays, and the new password of ADMIN is stored so that this key decodes it.
    EXPECT_EQ(content("ini/password.key"), key);
    EXPECT_EQ(password("ADMIN"), "again");
    // A restore would leave her as she is, and her own name would be gone.
    EXPECT_TRUE(password("CLERK").isNull());
    EXPECT_FALSE(output.contains("Password of CLERK"));
}

TEST_F(CreateTest, ClosesTheBackupsOfAnOlderFolderToOthers)
{
    const QString backup = installation::path("backup");
    ASSERT_TRUE(QDir().mkpath(backup));
    // Sets the rights explicitly, since mkpath() is subject to the umask and might not give others
    // any.
    ASSERT_EQ(chmod(QFile::encodeName(backup), 0777), 0);
    ASSERT_TRUE(create());
    struct stat status;
    ASSERT_EQ(stat(QFile::encodeName(backup), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0700u);
}

TEST_F(CreateTest, CompletesWhatWasInterrupted)
{
    qputenv("MOSK_ADMIN_PASSWORD", "admin");
    ASSERT_TRUE(create());
    // Between the moves of the two files, and before the first.
    move("mosk.db", ".created/mosk.db");
    // The key is in place and the database still waits in .created; the run has to move it and not
    // report a lost one. Further down both files wait there.
    EXPECT_TRUE(create());
    EXPECT_EQ(password("ADMIN"), "admin");
    sqlca.disconnect();
    move("mosk.db", ".created/mosk.db");
    move("ini/password.key", ".created/ini/password.key");
    EXPECT_TRUE(create());
    EXPECT_EQ(password("ADMIN"), "admin");
    sqlca.disconnect();

    // A database that appeared meanwhile isn't overwritten.
    move("mosk.db", ".created/mosk.db");
    QFile other(installation::path("mosk.db"));
    ASSERT_TRUE(other.open(QIODevice::WriteOnly));
    other.write("mine");
    other.close();
    // Two databases are now at hand, one waiting and one in place. The run fails and leaves the
    // one in place untouched.
    EXPECT_FALSE(create());
    EXPECT_EQ(content("mosk.db"), "mine");
}

TEST_F(CreateTest, SurvivesDeathAtAnyMoment)
{
    qputenv("MOSK_ADMIN_PASSWORD", "admin");
    for (const int time : {20, 60, 120, 240}) {
        SetUp();
        // The result doesn't matter: depending on the machine the run is killed somewhere on its
        // way or has already finished.
        create(time);
        // Whatever the killed run left, one more run must give a complete installation and clear
        // away .creating.
        ASSERT_TRUE(create()) << time << ": " << output.toStdString();
        EXPECT_EQ(password("ADMIN"), "admin") << time;
        EXPECT_TRUE(QFile::exists(installation::path("disks/disks.db")));
        EXPECT_FALSE(QFile::exists(installation::path(".creating")));
        sqlca.disconnect();
    }
}

}
