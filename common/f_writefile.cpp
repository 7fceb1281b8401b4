#include "common/f_writefile.h"

#include "values/gbk.h"

#include <QFile>

qint64 f_writefile(const QString &as_filename, const QByteArray &as_data)
{
    QFile file(as_filename);
    if (!file.open(QIODevice::WriteOnly | QIODevice::Truncate))
        return -1;
    const qint64 written = file.write(as_data);
    // A full disk may show only when the last bytes leave the buffer.
    file.close();
    return written == as_data.size() && file.error() == QFileDevice::NoError ? written : -1;
}

qint64 f_writefilestring(const QString &as_filename, const QString &as_data)
{
    return f_writefile(as_filename, gbk::encode(as_data));
}
