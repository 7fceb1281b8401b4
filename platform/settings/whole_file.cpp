#include "settings/whole_file.h"

#include <QFileInfo>
#include <QSet>
#include <QTemporaryFile>

#include <cstdio>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

// The new file takes the old one's place, which a device or a folder wouldn't survive.
bool mayReplace(const QString &path)
{
    const QFileInfo old(path);
    return !old.isSymLink() && (!old.exists() || (old.isFile() && old.isWritable()));
}

// A file that is replaced gets no more readers than it had.
mode_t rightsFor(const QString &path)
{
    const mode_t withheld = umask(077);
    umask(withheld);
    struct stat old;
    return 0666 & ~withheld & (lstat(QFile::encodeName(path), &old) == 0 ? old.st_mode : 0666);
}

// Else the new names may not outlive a power failure. Not every file system can do it, and the files are there anyway.
void syncFolder(const QString &path)
{
    const int folder = open(QFile::encodeName(path), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0)
        return;
    fsync(folder);
    close(folder);
}

}

bool writeWholeFile(const QString &path, const QByteArray &content, Readers readers)
{
    FileSet files;
    return files.add(path, content, readers) && files.replace();
}

bool setAside(const QString &path)
{
    if (!QFileInfo::exists(path))
        return true;
    if (std::rename(QFile::encodeName(path), QFile::encodeName(path + ".old")) != 0)
        return false;
    syncFolder(QFileInfo(path).absolutePath());
    return true;
}

FileSet::FileSet() = default;
FileSet::~FileSet() = default;

bool FileSet::fail(const QString &path)
{
    m_failed = path;
    m_drafts.clear();
    return false;
}

bool FileSet::add(const QString &path, const QByteArray &content, Readers readers)
{
    if (!m_failed.isEmpty())
        return false;
    // Where the file system allows it, a draft has no name until it is asked for one, and dies with the program.
    auto file = std::make_unique<QTemporaryFile>(QFileInfo(path).absoluteFilePath() + ".XXXXXX");
    if (!mayReplace(path) || !file->open())
        return fail(path);
    // Some sticks know no rights; the file is wanted all the same.
    if (readers == Readers::Everybody)
        fchmod(file->handle(), rightsFor(path));
    if (file->write(content) != content.size() || !file->flush() || fsync(file->handle()) != 0)
        return fail(path);
    m_drafts.push_back({path, std::move(file)});
    return true;
}

bool FileSet::addSeal(const QString &path, const QByteArray &content, Readers readers)
{
    m_seal = path;
    return add(path, content, readers);
}

QString FileSet::lastDraft() const
{
    return m_drafts.empty() ? QString() : m_drafts.back().file->fileName();
}

bool FileSet::replace()
{
    if (!m_failed.isEmpty())
        return false;
    // A name takes room, too.
    for (const Draft &draft : m_drafts) {
        if (!QFileInfo::exists(draft.file->fileName()))
            return fail(draft.path);
    }
    if (QFileInfo::exists(m_seal) && !QFile::remove(m_seal))
        return fail(m_seal);

    QSet<QString> folders;
    for (const Draft &draft : m_drafts) {
        // Unlike the toolkit's, this one replaces, and it follows no link that has been laid meanwhile.
        if (std::rename(QFile::encodeName(draft.file->fileName()), QFile::encodeName(draft.path)) != 0)
            return fail(draft.path);
        draft.file->setAutoRemove(false);
        folders.insert(QFileInfo(draft.path).absolutePath());
    }
    m_drafts.clear();
    for (const QString &folder : std::as_const(folders))
        syncFolder(folder);
    return true;
}
