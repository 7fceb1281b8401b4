#include "device/cipher.h"

#include "device/outside_functions.h"
#include "device/reply_buffer.h"
#include "settings/installation.h"

#include <QFile>

namespace {

template <typename Operation>
bool replacePassword(QString &password, Operation &operation)
{
    ReplyBuffer result(1024);
    if (operation(gbk::encode(password), result.bytes()) != 0)
        return false;
    password = result.text();
    return true;
}

}

bool f_cipher_enc(QString &as_password)
{
    return replacePassword(as_password, outside::desen);
}

bool f_cipher_des(QString &as_password)
{
    return replacePassword(as_password, outside::desde);
}

QString cipherFailureNote()
{
    const QString key = installation::path("ini/password.key");
    return QString(QFile::exists(key) ? "口令密钥 %1 可能已损坏，或者不属于这个数据库。"
                                      : "找不到口令密钥 %1，请从它的备份中恢复。").arg(key);
}
