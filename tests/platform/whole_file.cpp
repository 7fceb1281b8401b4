/*
 * Checks that files are replaced whole, singly or as a set. A FileSet first writes a draft for
 * each added file, and replace() then renames the drafts into place. Each case starts in a fresh
 * folder where a, b and seal hold "old", and compares the folder's full content afterwards, so a
 * draft left behind would show up too.
 */
#include "settings/whole_file.h"

#include "support/full_disk.h"
#include "support/print.h"

#include <QDir>
#include <QTemporaryDir>

#include <sys/stat.h>
#include <unistd.h>

namespace {

class WholeFiles : public testing::Test {
protected:
    void SetUp() override
    {
        for (const char *name : {"a", "b", "seal"})
            ASSERT_TRUE(writeWholeFile(folder.filePath(name), "old", Readers::Everybody));
    }

    bool add(FileSet &files, const QString &name, const QByteArray &content = "new") const
    {
        return files.add(folder.filePath(name), content, Readers::Everybody);
    }

    // Everything in the folder, with its content.
    QString found() const
    {
        QStringList all;
        // Hidden and System bring in hidden files and links that lead nowhere. The names come
        // sorted, so the result can be compared as one string.
        for (const QString &name : QDir(folder.path()).entryList(QDir::Files | QDir::Hidden | QDir::System)) {
            QFile file(folder.filePath(name));
            all.append(name + '=' + (file.open(QIODevice::ReadOnly) ? file.readAll() : "?"));
        }
        return all.join(' ');
    }

    QTemporaryDir folder;
};

TEST_F(WholeFiles, OfASetAreReplacedTogetherOrNotAtAll)
{
    {
        const FullDisk nearlyFull(100);
        FileSet files;
        EXPECT_TRUE(add(files, "a"));
        EXPECT_FALSE(add(files, "b", QByteArray(101, 'x')));
        // Three bytes would fit, but a set that has failed once takes no more files, and failed()
        // still names b.
        EXPECT_FALSE(add(files, "c"));
        EXPECT_FALSE(files.replace());
        EXPECT_EQ(files.failed(), folder.filePath("b"));
    }
    {
        // A set that goes out of scope without replace() takes its draft with it.
        FileSet dropped;
        EXPECT_TRUE(add(dropped, "a"));
        EXPECT_TRUE(QFile::exists(dropped.lastDraft()));
    }
    EXPECT_EQ(found(), "a=old b=old seal=old");

    FileSet files;
    EXPECT_TRUE(add(files, "a") && add(files, "c") && files.replace());
    EXPECT_EQ(found(), "a=new b=old c=new seal=old");
}

TEST_F(WholeFiles, LoseTheirOldSealBeforeOneOfThemChanges)
{
    FileSet files;
    ASSERT_TRUE(add(files, "a") && add(files, "b"));
    // The old seal goes before the first rename and the new one would come last, so a set that
    // breaks off has no seal.
    ASSERT_TRUE(files.addSeal(folder.filePath("seal"), "new", Readers::Everybody));
    // It breaks off between two renames.
    ASSERT_TRUE(QFile::remove(folder.filePath("b")) && QDir(folder.path()).mkdir("b"));
    EXPECT_FALSE(files.replace());
    EXPECT_EQ(files.failed(), folder.filePath("b"));
    EXPECT_EQ(found(), "a=new");
}

TEST_F(WholeFiles, AreNeverWrittenThroughALink)
{
    // The targets are relative and resolve inside the folder. Neither a nor the absent file may be
    // written through them.
    ASSERT_TRUE(QFile::link("a", folder.filePath("link")) && QFile::link("missing", folder.filePath("loose")));
    for (const char *name : {"link", "loose"})
        EXPECT_FALSE(writeWholeFile(folder.filePath(name), "new", Readers::Everybody)) << name;
    EXPECT_EQ(found(), "a=old b=old link=old loose=? seal=old");

    // A second name of another file, and a link that is laid while the file is being written.
    ASSERT_EQ(link(QFile::encodeName(folder.filePath("a")), QFile::encodeName(folder.filePath("hard"))), 0);
    FileSet files;
    ASSERT_TRUE(add(files, "hard") && add(files, "late"));
    // The rename replaces the link itself, so b keeps its content. In the same way "hard" becomes
    // a file of its own and a stays old.
    ASSERT_TRUE(QFile::link("b", folder.filePath("late")));
    EXPECT_TRUE(files.replace());
    EXPECT_EQ(found(), "a=old b=old hard=new late=new link=old loose=? seal=old");
}

TEST_F(WholeFiles, HaveNoMoreReadersThanIsWanted)
{
    // The mask belongs to the whole process. It is fixed here so that 0666 becomes 0644, and put
    // back at the end.
    const mode_t usual = umask(022);
    const auto rightsAfter = [this](Readers readers) {
        const QString path = folder.filePath("c");
        struct stat status{};
        EXPECT_TRUE(writeWholeFile(path, "new", readers) && stat(QFile::encodeName(path), &status) == 0);
        return status.st_mode & 0777;
    };
    EXPECT_EQ(rightsAfter(Readers::Everybody), 0644u);
    EXPECT_EQ(rightsAfter(Readers::Owner), 0600u);
    // The file left by the call before has 0600, and a wider wish does not open it up again.
    EXPECT_EQ(rightsAfter(Readers::Everybody), 0600u);
    umask(usual);
}

}
