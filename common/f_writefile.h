#pragma once

#include <QByteArray>
#include <QString>

// Write a whole file, replacing what it held before; give the number of bytes, or -1 if not all of them arrived.

qint64 f_writefile(const QString &as_filename, const QByteArray &as_data);

// The text arrives as GBK bytes.
qint64 f_writefilestring(const QString &as_filename, const QString &as_data);
