/*
 * Keeps each note as a JSON file of its own, claimed by a lock on the open file. write hands back
 * a note that is already held. allIn only reads, so a listed note is claimed by hold, until
 * release or remove.
 */
#include "settings/note.h"

#include "settings/installation.h"
#include "settings/whole_file.h"

#include <QDateTime>
#include <QDir>
#include <QJsonDocument>
#include <QUuid>

#include <cerrno>
#include <sys/file.h>

namespace {

std::shared_ptr<QFile> locked(const QString &path)
{
    auto file = std::make_shared<QFile>(path);
    if (!file->open(QIODevice::ReadOnly))
        return {};
    // A file system without locks is no reason to stop working.
    const bool taken = flock(file->handle(), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    // Who held it until now may have removed it.
    return taken || !QFile::exists(path) ? nullptr : file;
}

}

std::optional<Note> Note::write(const QString &folder, const QJsonObject &content)
{
    const QDir place(installation::path(folder));
    // The time comes first so that allIn, which sorts by name, lists by age; the random part keeps
    // apart notes of one millisecond.
    const QString name = QDateTime::currentDateTimeUtc().toString("yyyyMMdd-HHmmsszzz-")
        + QUuid::createUuid().toString(QUuid::Id128).left(8) + ".json";
    Note note(place.filePath(name), content);
    FileSet file;
    if (!place.mkpath(".") || !file.add(note.m_path, QJsonDocument(content).toJson(), Readers::Owner))
        return {};
    // Locked while still a draft, so that nobody who finds the finished note can hold it first.
    note.m_held = locked(file.lastDraft());
    if (!note.m_held || !file.replace())
        return {};
    return note;
}

QList<Note> Note::allIn(const QString &folder)
{
    QList<Note> notes;
    const QDir place(installation::path(folder));
    for (const QString &name : place.entryList({"*.json"}, QDir::Files, QDir::Name)) {
        QFile file(place.filePath(name));
        const QJsonDocument content = QJsonDocument::fromJson(file.open(QIODevice::ReadOnly) ? file.readAll() : "");
        if (content.isObject())
            notes.append(Note(file.fileName(), content.object()));
    }
    return notes;
}

bool Note::hold()
{
    // Opened a second time, the file would clash with the note's own lock, and the empty result
    // would drop that lock.
    if (!m_held)
        m_held = locked(m_path);
    return bool(m_held);
}

void Note::release()
{
    m_held.reset();
}

void Note::remove()
{
    // Removed while still held, so that whoever gets the lock next finds no file and gives up in
    // locked().
    QFile::remove(m_path);
    release();
}

bool Note::exists() const
{
    return QFile::exists(m_path);
}
