#pragma once

#include <QList>
#include <QString>

#include <utility>

// A settings file of sections and keys, both found in either case. Writing keeps every line it doesn't change
// and replaces the file at once, so that a crash leaves the old or the new one.
class IniFile {
public:
    explicit IniFile(const QString &path) : m_path(path) {}

    QString text(const QString &section, const QString &key, const QString &otherwise) const;
    int number(const QString &section, const QString &key, int otherwise) const;
    bool hasSection(const QString &section) const;

    // Creates file, section and key as needed; false if the file couldn't be replaced.
    bool write(const QString &section, const QString &key, const QString &value)
    {
        return write(section, {{key, value}});
    }
    // Several keys at once: all of them are in the file, or none.
    bool write(const QString &section, const QList<std::pair<QString, QString>> &entries);

private:
    QString m_path;
};
