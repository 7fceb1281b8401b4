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
    void SetUp() override { std::filesystem::remove_all(installation::folder().toStdString()); }

    void TearDown() override
    {
        sqlca.disconnect();
        qunsetenv("MOSK_ADMIN_PASSWORD");
    }

    // Kills it and all that it started after so many milliseconds.
    bool create(int killAfter = 60000)
    {
        QProcess process;
        process.setChildProcessModifier([] { setpgid(0, 0); });
        process.start(QStringLiteral(CREATE), {QStringLiteral(BUILD)});
        if (!process.waitForFinished(killAfter)) {
            kill(-pid_t(process.processId()), SIGKILL);
            process.waitForFinished();
        }
        output = QString::fromUtf8(process.readAllStandardError());
        return process.exitStatus() == QProcess::NormalExit && process.exitCode() == 0;
    }

    // What a login would compare; null if the user or the key is missing or they don't belong together.
    QString password(const QString &user)
    {
        Values row;
        std::array<char, 21> password{};
        if (!data_source::prepare() || !sqlca.connect()
            || sqlca.selectRow(u"select YH_KL from QTYHXX where YH_ID = ?"_qs, {user}, {{}}, row) != 1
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
        QDir(installation::folder()).mkpath(u".created/ini"_qs);
        ASSERT_TRUE(QFile::rename(installation::path(QString::fromLatin1(from)),
                                  installation::path(QString::fromLatin1(to))));
    }

    QString output;
};

TEST_F(CreateTest, MakesAPrivateInstallationAndNeverReplacesIt)
{
    qputenv("MOSK_ADMIN_PASSWORD", "a 'b\"$x");
    ASSERT_TRUE(create()) << output.toStdString();
    EXPECT_EQ(password(u"ADMIN"_qs), u"a 'b\"$x"_qs);
    EXPECT_EQ(password(u"CLERK"_qs).size(), 8);
    EXPECT_TRUE(output.contains(password(u"CLERK"_qs)));
    EXPECT_FALSE(output.contains(u"$x"_qs));
    Values row;
    EXPECT_EQ(sqlca.selectRow(u"select count(*) from QTNSRSBH where SKPBH = '661100000001'"_qs, {},
                              {{ValueType::Number}}, row), 1);
    EXPECT_TRUE(row.at(0).number() > Decimal(3));
    sqlca.disconnect();

    QDirIterator files(installation::folder(), QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot,
                       QDirIterator::Subdirectories);
    while (files.hasNext()) {
        struct stat status;
        ASSERT_EQ(stat(files.next().toLocal8Bit().constData(), &status), 0);
        EXPECT_EQ(status.st_mode & 077, 0u) << files.filePath().toStdString();
    }

    const char *kept[] = {"mosk.db", "ini/password.key", "ini/mosk.ini", "ini/odbc.ini", "disks/disks.db"};
    QFile settings(installation::path(u"ini/mosk.ini"_qs));
    ASSERT_TRUE(settings.open(QIODevice::Append));
    settings.write("[own]\n");
    settings.close();
    QByteArrayList before;
    for (const char *name : kept)
        before << content(name);
    qputenv("MOSK_ADMIN_PASSWORD", "other");
    ASSERT_TRUE(create());
    EXPECT_EQ(output, QString());
    for (int i = 0; i < before.size(); ++i)
        EXPECT_EQ(content(kept[i]), before.at(i)) << kept[i];
}

TEST_F(CreateTest, ACopyHasItsOwnBooks)
{
    ASSERT_TRUE(create());
    const QString original = installation::folder(), copy = original + u" copy"_qs;
    std::filesystem::copy(original.toStdString(), copy.toStdString(), std::filesystem::copy_options::recursive);
    const auto invoicesIn = [](const QString &folder) {
        QProcess process;
        process.start(u"sqlite3"_qs, {folder + u"/mosk.db"_qs, u"select count(*) from BDQMRLXVDCNZK"_qs});
        process.waitForFinished();
        return process.readAllStandardOutput().trimmed().toStdString();
    };
    const auto addInvoices = [] {
        return QProcess::execute(QStringLiteral(BUILD "/bin/moskdata"), {u"invoices"_qs, u"5"_qs});
    };
    qputenv("MOSK_HOME", copy.toLocal8Bit());
    EXPECT_EQ(addInvoices(), 0);
    EXPECT_EQ(invoicesIn(copy), "5");
    EXPECT_EQ(invoicesIn(original), "0");

    // A database that somebody chose stays the chosen one, wherever the installation goes.
    IniFile file(copy + u"/ini/odbc.ini"_qs);
    EXPECT_TRUE(file.write(data_source::defaultName, u"Database"_qs, original + u"/mosk.db"_qs));
    const QString moved = copy + u" moved"_qs;
    EXPECT_TRUE(QDir().rename(copy, moved));
    qputenv("MOSK_HOME", moved.toLocal8Bit());
    EXPECT_EQ(addInvoices(), 0);
    EXPECT_EQ(invoicesIn(original), "5");

    qunsetenv("MOSK_HOME");
    EXPECT_NE(addInvoices(), 0);
    qputenv("MOSK_HOME", original.toLocal8Bit());
    std::filesystem::remove_all(moved.toStdString());
}

TEST_F(CreateTest, RefusesPasswordsThatCantBeTyped)
{
    for (const char *password : {"123456789", "密码", "a\tb"}) {
        qputenv("MOSK_ADMIN_PASSWORD", password);
        EXPECT_FALSE(create());
        EXPECT_TRUE(output.contains(u"MOSK_ADMIN_PASSWORD"_qs));
        EXPECT_FALSE(output.contains(QString::fromUtf8(password)));
        EXPECT_FALSE(QFile::exists(installation::path(u"mosk.db"_qs)));
        EXPECT_FALSE(QFile::exists(installation::path(u"ini/password.key"_qs)));
    }
}

TEST_F(CreateTest, KeyAndDatabaseAreNotReplacedOneByOne)
{
    ASSERT_TRUE(create());
    const QString key = installation::path(u"ini/password.key"_qs), database = installation::path(u"mosk.db"_qs);
    ASSERT_TRUE(QFile::rename(key, key + u".old"_qs));
    EXPECT_FALSE(create());
    EXPECT_TRUE(output.contains(u"password.key"_qs));
    EXPECT_FALSE(QFile::exists(key));

    ASSERT_TRUE(QFile::rename(key + u".old"_qs, key));
    ASSERT_TRUE(QFile::remove(database));
    const QByteArray before = content("ini/password.key");
    EXPECT_TRUE(create());
    EXPECT_FALSE(QFile::exists(database));
    EXPECT_EQ(content("ini/password.key"), before);
}

TEST_F(CreateTest, CompletesWhatWasInterrupted)
{
    qputenv("MOSK_ADMIN_PASSWORD", "admin");
    ASSERT_TRUE(create());
    // Between the moves of the two files, and before the first.
    move("mosk.db", ".created/mosk.db");
    EXPECT_TRUE(create());
    EXPECT_EQ(password(u"ADMIN"_qs), u"admin"_qs);
    sqlca.disconnect();
    move("mosk.db", ".created/mosk.db");
    move("ini/password.key", ".created/ini/password.key");
    EXPECT_TRUE(create());
    EXPECT_EQ(password(u"ADMIN"_qs), u"admin"_qs);
    sqlca.disconnect();

    // A database that appeared meanwhile isn't overwritten.
    move("mosk.db", ".created/mosk.db");
    QFile other(installation::path(u"mosk.db"_qs));
    ASSERT_TRUE(other.open(QIODevice::WriteOnly));
    other.write("mine");
    other.close();
    EXPECT_FALSE(create());
    EXPECT_EQ(content("mosk.db"), "mine");
}

TEST_F(CreateTest, SurvivesDeathAtAnyMoment)
{
    qputenv("MOSK_ADMIN_PASSWORD", "admin");
    for (const int time : {20, 60, 120, 240}) {
        SetUp();
        create(time);
        ASSERT_TRUE(create()) << time << ": " << output.toStdString();
        EXPECT_EQ(password(u"ADMIN"_qs), u"admin"_qs) << time;
        EXPECT_TRUE(QFile::exists(installation::path(u"disks/disks.db"_qs)));
        EXPECT_FALSE(QFile::exists(installation::path(u".creating"_qs)));
        sqlca.disconnect();
    }
}

}
