#include "settings/whole_file.h"

#include <QFileInfo>
#include <QSaveFile>

bool writeWholeFile(const QString &path, const QByteArray &content, Readers readers)
{
    // The new file takes the old one's place, which a device or a folder wouldn't survive.
    const QFileInfo old(path);
    if (old.exists() && !old.isFile())
        return false;

    QSaveFile file(path);
    if (!file.open(QIODevice::WriteOnly))
        return false;
    // Some sticks know no rights; the file is wanted all the same.
    if (readers == Readers::Owner)
        file.setPermissions(QFileDevice::ReadOwner | QFileDevice::WriteOwner);
    // On a full disk committing alone reports success.
    return file.write(content) == content.size() && file.flush() && file.commit();
}
