#pragma once

#include <QByteArray>
#include <QString>

#include <memory>
#include <vector>

class QTemporaryFile;

// Every file that the program writes goes through here. Only a plain file that may be written is replaced: a link in
// its place is refused, because somebody else may have laid it there.

enum class Readers { Everybody, Owner };

// Replaces a file at once. False if not all of it could be written; what was there is then as it was.
[[nodiscard]] bool writeWholeFile(const QString &path, const QByteArray &content, Readers readers);

// Adds ".old" to the name of a file, if there is one, and replaces the last that was set aside so.
[[nodiscard]] bool setAside(const QString &path);

// Files that belong together. All are written beside the old ones, which stay as they are until `replace()` renames
// the new ones, one straight after the other in the order of adding. A set that is dropped leaves nothing behind.
class FileSet {
public:
    FileSet();
    ~FileSet();

    // After one has failed, the set takes no more and replaces nothing.
    bool add(const QString &path, const QByteArray &content, Readers readers);
    // The last file, if it vouches for the others, as a checksum does: the old one goes before any of them changes.
    bool addSeal(const QString &path, const QByteArray &content, Readers readers);
    // Where the file that was added last can be read meanwhile.
    QString lastDraft() const;

    [[nodiscard]] bool replace();
    // The path that couldn't be written; empty as long as all is well.
    QString failed() const { return m_failed; }

private:
    struct Draft {
        QString path;
        std::unique_ptr<QTemporaryFile> file;
    };

    bool fail(const QString &path);

    std::vector<Draft> m_drafts;
    QString m_seal;
    QString m_failed;
};
