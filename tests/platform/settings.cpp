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
        ASSERT_TRUE(file.open(QIODevice::WriteOnly | QIODevice::Truncate));
        file.write(content);
    }

    std::string content()
    {
        QFile file(path);
        return file.open(QIODevice::ReadOnly) ? file.readAll().toStdString() : "(none)";
    }

    QTemporaryDir folder;
    QString path = folder.filePath(u"mosk.ini"_qs);
    IniFile file{path};
};

TEST_F(IniFileTest, FindsSectionsAndKeysInEitherCase)
{
    put("; TOP=1\n[other]\nTOP=2\n[Prn_Conf]\r\n top = 96 \r\nNAME= 甲=乙\r\nempty=\r\n[next]\nTOP=3");
    EXPECT_EQ(file.number(u"prn_conf"_qs, u"TOP"_qs, 7), 96);
    EXPECT_EQ(file.text(u"PRN_CONF"_qs, u"name"_qs, u"x"_qs), u"甲=乙"_qs);
    EXPECT_EQ(file.text(u"prn_conf"_qs, u"empty"_qs, u"x"_qs), u""_qs);
    EXPECT_EQ(file.text(u"prn_conf"_qs, u"missing"_qs, u" "_qs), u" "_qs);
    EXPECT_EQ(file.number(u"prn_conf"_qs, u"name"_qs, 7), 7);
    EXPECT_EQ(file.number(u"next"_qs, u"top"_qs, 7), 3);
    EXPECT_TRUE(file.hasSection(u"OTHER"_qs));
    EXPECT_FALSE(file.hasSection(u"top"_qs));
}

TEST_F(IniFileTest, WritingKeepsEveryOtherLine)
{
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
        EXPECT_TRUE(file.write(QString::fromLatin1(c.section), u"key"_qs, u"new"_qs));
        EXPECT_EQ(content(), c.after);
        EXPECT_EQ(int(QFile::permissions(path)) & 0x77, 0) << "open to others";
    }
    EXPECT_FALSE(file.write(u"s"_qs, u"key"_qs, u"1\n[mosk]\nDataBase=x"_qs));
    EXPECT_FALSE(IniFile(folder.filePath(u"missing/x.ini"_qs)).write(u"s"_qs, u"key"_qs, u"1"_qs));
}

TEST_F(IniFileTest, AFullDiskLeavesTheOldFile)
{
    put("[mosk]\nkey=old\n");
    bool written = true;
    {
        const FullDisk full;
        written = file.write(u"mosk"_qs, u"key"_qs, u"new"_qs);
    }
    EXPECT_FALSE(written);
    EXPECT_EQ(content(), "[mosk]\nkey=old\n");
}

TEST(DataSource, IsWrittenWholeOrNotAtAll)
{
    ASSERT_TRUE(QDir().mkpath(installation::path(u"ini"_qs)));
    const IniFile file(installation::path(u"ini/odbc.ini"_qs));
    {
        const FullDisk almostFull(100);
        EXPECT_FALSE(data_source::prepare());
    }
    EXPECT_FALSE(file.hasSection(data_source::defaultName));
    EXPECT_TRUE(data_source::prepare());
    EXPECT_EQ(file.text(data_source::defaultName, u"NoCreat"_qs, {}), u"1"_qs);
}

TEST(Installation, ResolvesNamesInsideItsFolderOnly)
{
    const QString folder = installation::folder();
    EXPECT_EQ(folder, qEnvironmentVariable("MOSK_HOME"));
    for (const char *name : {".\\image\\sign.bmp", "\\image\\sign.bmp", "image/sign.bmp", "../../image/sign.bmp"})
        EXPECT_EQ(installation::path(QString::fromLatin1(name)), folder + u"/image/sign.bmp"_qs) << name;
    EXPECT_EQ(installation::path({}), folder);
}

}
