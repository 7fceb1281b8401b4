/*
 * Checks that f_writefile and f_writefilestring return the number of bytes written, or -1 on
 * failure, and that a file is replaced as a whole or not at all.
 */
#include "common/f_writefile.h"

#include "support/full_disk.h"
#include "support/print.h"

#include <QDir>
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
    const QString path = folder.filePath("list.xml");

    const QByteArray large(100'000, 'x');
    EXPECT_EQ(f_writefile(path, large), 100'000);
    EXPECT_EQ(contentOf(path), large);

    // The count is in bytes: 甲 takes two in GBK, which with CR and LF makes 4.
    EXPECT_EQ(f_writefilestring(path, "甲\r\n"), 4);
    EXPECT_EQ(contentOf(path), QByteArray("\xBC\xD7\r\n"));

    EXPECT_EQ(f_writefile(path, {}), 0);
    EXPECT_EQ(contentOf(path), QByteArray());
}

TEST(WriteFile, KeepsTheOldFileWhenTheNewOneCantBeWritten)
{
    QTemporaryDir folder;
    const QString path = folder.filePath("list.xml");
    ASSERT_EQ(f_writefile(path, "old"), 3);
    {
        const FullDisk full;
        // A single byte can sit in a buffer until the flush, while a large block fails earlier, so
        // both are tried.
        EXPECT_EQ(f_writefile(path, "x"), -1);
        EXPECT_EQ(f_writefile(path, QByteArray(100'000, 'x')), -1);
        EXPECT_EQ(f_writefilestring(path, "x"), -1);
    }
    EXPECT_EQ(contentOf(path), "old");
    // Hidden files count too, so a temporary file left behind would be noticed.
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden).size(), 1);

    EXPECT_EQ(f_writefile(folder.filePath("missing/list.xml"), "x"), -1);
    EXPECT_EQ(f_writefile(folder.path(), "x"), -1);
}
