#include "common/f_writefile.h"

#include "values/gbk.h"

#include <QFileInfo>
#include <QSaveFile>

qint64 f_writefile(const QString &as_filename, const QByteArray &as_data)
{
    // The new file takes the old one's place, which a device or a folder wouldn't survive.
    const QFileInfo old(as_filename);
    if (old.exists() && !old.isFile())
        return -1;
    QSaveFile file(as_filename);
    // On a full disk committing alone reports success.
    const bool isWritten = file.open(QIODevice::WriteOnly) && file.write(as_data) == as_data.size() && file.flush()
                           && file.commit();
    return isWritten ? as_data.size() : -1;
}

qint64 f_writefilestring(const QString &as_filename, const QString &as_data)
{
    return f_writefile(as_filename, gbk::encode(as_data));
}
