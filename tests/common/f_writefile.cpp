#include "common/f_writefile.h"

#include "support/print.h"

#include <QFile>
#include <QTemporaryDir>

namespace {

QByteArray contentOf(const QString &path)
{
    QFile file(path);
    EXPECT_TRUE(file.open(QIODevice::ReadOnly));
    return file.readAll();
}

}

TEST(WriteFile, ReplacesTheWholeFile)
{
    QTemporaryDir folder;
    const QString path = folder.filePath(u"list.xml"_qs);

    const QByteArray large(100'000, 'x');
    EXPECT_EQ(f_writefile(path, large), 100'000);
    EXPECT_EQ(contentOf(path), large);

    EXPECT_EQ(f_writefilestring(path, u"甲\r\n"_qs), 4);
    EXPECT_EQ(contentOf(path), QByteArray("\xBC\xD7\r\n"));

    EXPECT_EQ(f_writefile(path, {}), 0);
    EXPECT_EQ(contentOf(path), QByteArray());
}

TEST(WriteFile, TellsWhenTheFileCantBeWritten)
{
    // Small data meet the full disk only when the file is closed.
    EXPECT_EQ(f_writefile(u"/dev/full"_qs, "x"), -1);
    EXPECT_EQ(f_writefile(u"/dev/full"_qs, QByteArray(100'000, 'x')), -1);
    EXPECT_EQ(f_writefilestring(u"/dev/full"_qs, u"x"_qs), -1);
    EXPECT_EQ(f_writefile(u"/nowhere/list.xml"_qs, "x"), -1);
}
