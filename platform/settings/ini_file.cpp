/*
 * Reads and changes single keys of a settings file. Each call reads the file afresh into lines,
 * and find locates section and key for reading and writing alike, so both agree on the line that
 * counts. write changes the lines in memory and hands them to writeWholeFile once, at the end.
 */
#include "settings/ini_file.h"

#include "settings/whole_file.h"

#include <QByteArrayList>
#include <QFile>

#include <optional>

namespace {

// Lines stay the bytes they are, so that writing can't change what it doesn't understand.
struct Lines {
    QByteArrayList lines;
    bool readable = true;
};

Lines read(const QString &path)
{
    QFile file(path);
    // A missing file counts as an empty one, so that write can create it. One that can't be read
    // must not, or write would replace it with the new keys alone.
    if (!file.exists())
        return {};
    if (!file.open(QIODevice::ReadOnly))
        return {{}, false};
    Lines result{file.readAll().split('\n')};
    result.readable = file.error() == QFileDevice::NoError;
    // What follows the final line break is no line; write puts that break back.
    if (result.lines.last().isEmpty())
        result.lines.removeLast();
    return result;
}

std::optional<QString> sectionName(const QByteArray &line)
{
    const QByteArray text = line.trimmed();
    if (!text.startsWith('[') || !text.contains(']'))
        return {};
    return QString::fromUtf8(text.mid(1, text.indexOf(']') - 1)).trimmed();
}

bool same(const QString &a, const QString &b)
{
    return a.compare(b, Qt::CaseInsensitive) == 0;
}

bool isKey(const QByteArray &line, const QString &key)
{
    const qsizetype equals = line.indexOf('=');
    return equals > 0 && same(QString::fromUtf8(line.first(equals)).trimmed(), key);
}

struct Place {
    int key = -1;        // the key's line
    int sectionEnd = -1; // behind the section's last line with content
};

Place find(const QByteArrayList &lines, const QString &section, const QString &key)
{
    Place place;
    bool inside = false;
    for (int i = 0; i < lines.size(); ++i) {
        const std::optional<QString> name = sectionName(lines.at(i));
        if (name) {
            // Only the first section of this name is searched, and in it the first line with the
            // key counts.
            if (inside)
                break;
            inside = same(*name, section);
        }
        if (!inside)
            continue;
        if (!name && isKey(lines.at(i), key)) {
            place.key = i;
            break;
        }
        // Blank lines don't count: in "[A]", "x=1", "", "[B]" a new key of A goes to 2, right
        // below "x=1".
        if (!lines.at(i).trimmed().isEmpty())
            place.sectionEnd = i + 1;
    }
    return place;
}

bool holdsLineEnd(const QString &text)
{
    return text.contains(u'\n') || text.contains(u'\r');
}

}

QString IniFile::text(const QString &section, const QString &key, const QString &otherwise) const
{
    const QByteArrayList lines = read(m_path).lines;
    const Place place = find(lines, section, key);
    if (place.key < 0)
        return otherwise;
    const QByteArray &line = lines.at(place.key);
    return QString::fromUtf8(line.mid(line.indexOf('=') + 1)).trimmed();
}

int IniFile::number(const QString &section, const QString &key, int otherwise) const
{
    bool valid = false;
    const int number = text(section, key, {}).toInt(&valid);
    return valid ? number : otherwise;
}

bool IniFile::hasSection(const QString &section) const
{
    // The heading alone sets sectionEnd, so a section without keys is found, too.
    return find(read(m_path).lines, section, {}).sectionEnd >= 0;
}

bool IniFile::write(const QString &section, const QList<std::pair<QString, QString>> &entries)
{
    auto [lines, readable] = read(m_path);
    if (!readable)
        return false;

    const QByteArray lineEnd = !lines.isEmpty() && lines.first().endsWith('\r') ? "\r" : "";
    // A last line without a line break lacks its "\r", too, and gets it here so that the line ends
    // stay alike.
    if (!lines.isEmpty() && !lines.last().endsWith(lineEnd))
        lines.last() += lineEnd;
    for (const auto &[key, value] : entries) {
        // A line break would start another line, which could pass for a key or section. The file
        // is still untouched here.
        if (holdsLineEnd(section) || holdsLineEnd(key) || holdsLineEnd(value))
            return false;
        const QByteArray line = (key + u'=' + value).toUtf8() + lineEnd;
        // Searched anew for each entry, as the one before may have added the section or moved its
        // end.
        const Place place = find(lines, section, key);
        if (place.key >= 0)
            lines[place.key] = line;
        else if (place.sectionEnd >= 0)
            lines.insert(place.sectionEnd, line);
        else
            lines << '[' + section.toUtf8() + ']' + lineEnd << line;
    }

    // Passwords can stand in it.
    return writeWholeFile(m_path, lines.join('\n') + '\n', Readers::Owner);
}
