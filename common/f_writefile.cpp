#include "common/f_writefile.h"

#include "values/gbk.h"

#include <QFileInfo>
#include <QSaveFile>

qint64 f_writefile(const QString &as_filename, const QByteArray &as_data, Readers readers)
{
    // The new file takes the old one's place, which a device or a folder wouldn't survive.
    const QFileInfo old(as_filename);
    if (old.exists() && !old.isFile())
        return -1;
    QSaveFile file(as_filename);
    // On a full disk committing alone reports success.
    if (!file.open(QIODevice::WriteOnly))
        return -1;
    // Some sticks know no rights; the file is wanted all the same.
    if (readers == Readers::Owner)
        file.setPermissions(QFileDevice::ReadOwner | QFileDevice::WriteOwner);
    const bool isWritten = file.write(as_data) == as_data.size() && file.flush() && file.commit();
    return isWritten ? as_data.size() : -1;
}

qint64 f_writefilestring(const QString &as_filename, const QString &as_data)
{
    return f_writefile(as_filename, gbk::encode(as_data));
}
