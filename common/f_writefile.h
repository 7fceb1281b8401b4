#pragma once

#include "settings/whole_file.h"

#include <QByteArray>
#include <QString>

// Write a whole file and give the number of bytes. If not all of them can be written, give -1 and leave the file that
// was there as it was.
qint64 f_writefile(const QString &as_filename, const QByteArray &as_data, Readers readers = Readers::Everybody);

// The text arrives as GBK bytes.
qint64 f_writefilestring(const QString &as_filename, const QString &as_data);
