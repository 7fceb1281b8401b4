/*
 * Finds the installation's folder and turns names into paths below it, worked out afresh at each
 * call.
 */
#include "settings/installation.h"

#include <QDir>
#include <QStandardPaths>
#include <QTemporaryFile>

QString installation::folder()
{
    const QString named = qEnvironmentVariable("MOSK_HOME");
    if (!named.isEmpty())
        return QDir::cleanPath(QDir().absoluteFilePath(named));
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/mosk";
}

QString installation::path(const QString &name)
{
    QStringList parts;
    for (const QString &part : QString(name).replace(u'\\', u'/').split(u'/', Qt::SkipEmptyParts)) {
        // At the top ".." has nothing to take away and is dropped, so "../ini/a.ini" becomes
        // "ini/a.ini" below folder().
        if (part == u"..")
            parts.isEmpty() ? void() : parts.removeLast();
        else if (part != u".")
            parts.append(part);
    }
    return parts.isEmpty() ? folder() : folder() + u'/' + parts.join(u'/');
}

QString installation::settingsFile()
{
    return path("ini/mosk.ini");
}

bool installation::isWritable()
{
    const QFileInfo database(path("mosk.db"));
    QTemporaryFile trial(path("trial"));
    // Flushed because a full disk may show only when the byte leaves the buffer. The trial file
    // goes with its object.
    return (!database.exists() || database.isWritable()) && trial.open() && trial.putChar(0) && trial.flush();
}
