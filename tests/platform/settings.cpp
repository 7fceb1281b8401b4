/*
 * Exercises ini files on disk, the data source's section in odbc.ini and the resolving of names
 * below the program's folder. Each ini test gets a temporary folder of its own, puts bytes there,
 * acts through the IniFile and compares values or the whole content. Tests of a full disk hold a
 * FullDisk in an inner block, so that the disk is as before when the outcome is read.
 */
#include "database/data_source.h"
#include "settings/ini_file.h"
#include "settings/installation.h"

#include "support/full_disk.h"
#include "support/print.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

namespace {

class IniFileTest : public testing::Test {
protected:
    void put(const QByteArray &content)
    {
        QFile file(path);
        // A failed assertion leaves this method only; the test itself goes on.
        ASSERT_TRUE(file.open(QIODevice::WriteOnly | QIODevice::Truncate));
        file.write(content);
    }

    std::string content()
    {
        QFile file(path);
        return file.open(QIODevice::ReadOnly) ? file.readAll().toStdString() : "(none)";
    }

    // The order of these three matters: each is built from the one before.
    QTemporaryDir folder;
    QString path = folder.filePath("mosk.ini");
    IniFile file{path};
};

TEST_F(IniFileTest, FindsSectionsAndKeysInEitherCase)
{
    put("; TOP=1\n[other]\nTOP=2\n[Prn_Conf]\r\n top = 96 \r\nNAME= 甲=乙\r\nempty=\r\n[next]\nTOP=3");
    // TOP also stands in a comment and in two other sections, so 96 comes out only if the search
    // keeps to its section.
    EXPECT_EQ(file.number("prn_conf", "TOP", 7), 96);
    EXPECT_EQ(file.text("PRN_CONF", "name", "x"), "甲=乙");
    EXPECT_EQ(file.text("prn_conf", "empty", "x"), "");
    EXPECT_EQ(file.text("prn_conf", "missing", " "), " ");
    EXPECT_EQ(file.number("prn_conf", "name", 7), 7);
    EXPECT_EQ(file.number("next", "top", 7), 3);
    EXPECT_TRUE(file.hasSection("OTHER"));
    EXPECT_FALSE(file.hasSection("top"));
}

TEST_F(IniFileTest, WritingKeepsEveryOtherLine)
{
    // A missing key goes behind the last filled line of its section, a missing section to the end,
    // with the line ends the file already has.
    const struct {
        const char *before, *section, *after;
    } cases[] = {
        {"(none)", "s", "[s]\nkey=new\n"},
        {"# \xff\n[S]\na=1\nKEY = old\n\n[t]\nkey=2", "s", "# \xff\n[S]\na=1\nkey=new\n\n[t]\nkey=2\n"},
        {"[s]\na=1\n\n[t]\nkey=2\n", "s", "[s]\na=1\nkey=new\n\n[t]\nkey=2\n"},
        {"[t]\r\na=1", "s", "[t]\r\na=1\r\n[s]\r\nkey=new\r\n"},
    };
    for (const auto &c : cases) {
        QFile::remove(path);
        if (std::string(c.before) != "(none)")
            put(c.before);
        EXPECT_TRUE(file.write(QString::fromLatin1(c.section), "key", "new"));
        EXPECT_EQ(content(), c.after);
        // 0x77 covers the rights of group and others in Qt's permission bits.
        EXPECT_EQ(int(QFile::permissions(path)) & 0x77, 0) << "open to others";
    }
    // A line break in the value would start a second section.
    EXPECT_FALSE(file.write("s", "key", "1\n[mosk]\nDataBase=x"));
    EXPECT_FALSE(IniFile(folder.filePath("missing/x.ini")).write("s", "key", "1"));
}

TEST_F(IniFileTest, AFullDiskLeavesTheOldFile)
{
    put("[mosk]\nkey=old\n");
    bool written = true;
    {
        const FullDisk full;
        written = file.write("mosk", "key", "new");
    }
    EXPECT_FALSE(written);
    EXPECT_EQ(content(), "[mosk]\nkey=old\n");
}

TEST(DataSource, IsWrittenWholeOrNotAtAll)
{
    ASSERT_TRUE(QDir().mkpath(installation::path("ini")));
    const IniFile file(installation::path("ini/odbc.ini"));
    {
        const FullDisk almostFull(100);
        EXPECT_FALSE(data_source::prepare());
    }
    EXPECT_FALSE(file.hasSection(data_source::defaultName));
    EXPECT_TRUE(data_source::prepare());
    EXPECT_EQ(file.text(data_source::defaultName, "NoCreat", {}), "1");
}

TEST(Installation, ResolvesNamesInsideItsFolderOnly)
{
    const QString folder = installation::folder();
    EXPECT_EQ(folder, qEnvironmentVariable("MOSK_HOME"));
    for (const char *name : {".\\image\\sign.bmp", "\\image\\sign.bmp", "image/sign.bmp", "../../image/sign.bmp"})
        EXPECT_EQ(installation::path(QString::fromLatin1(name)), folder + "/image/sign.bmp") << name;
    EXPECT_EQ(installation::path({}), folder);
}

}
