#include "device/cipher.h"

#include "device/outside_functions.h"
#include "device/reply_buffer.h"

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
