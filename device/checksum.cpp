#include "device/checksum.h"

#include "device/outside_functions.h"

#include <QFile>

#include <cerrno>

std::optional<quint32> fileChecksum(const QString &path)
{
    if (!outside::crccheck.exists())
        return {};
    QByteArray name = QFile::encodeName(path);
    errno = 0;
    const quint32 checksum = outside::crccheck(name.data());
    // An empty file has the checksum 0 too.
    if (checksum == 0 && errno != 0)
        return {};
    return checksum;
}
