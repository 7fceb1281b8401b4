#pragma once

#include <QJsonObject>
#include <QList>

#include <memory>
#include <optional>

class QFile;

// What is still to be done, as a file in a folder of the installation, so that it outlives a crash. Whoever works on a
// note holds it, and other programs of the installation leave it alone. A program that dies holds nothing.
class Note {
public:
    // The new note is held from its first moment. Nothing: it couldn't be written.
    static std::optional<Note> write(const QString &folder, const QJsonObject &content);
    // The oldest first; none of them is held by this.
    static QList<Note> allIn(const QString &folder);

    const QJsonObject &content() const { return m_content; }

    // False if somebody else holds it, or has removed it.
    bool hold();
    void release();
    void remove();
    // False once anybody has removed it.
    bool exists() const;

private:
    Note(const QString &path, const QJsonObject &content) : m_path(path), m_content(content) {}

    QString m_path;
    QJsonObject m_content;
    std::shared_ptr<QFile> m_held;
};
