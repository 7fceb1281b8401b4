/*
 * Both functions end in one whole-file write; text is encoded first, so its count is in GBK bytes.
 */
#include "common/f_writefile.h"

#include "values/gbk.h"

qint64 f_writefile(const QString &as_filename, const QByteArray &as_data, Readers readers)
{
    return writeWholeFile(as_filename, as_data, readers) ? as_data.size() : -1;
}

qint64 f_writefilestring(const QString &as_filename, const QString &as_data)
{
    return f_writefile(as_filename, gbk::encode(as_data));
}
