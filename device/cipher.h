#pragma once

#include <QString>

// The stored form of a user's password. After a failure (false) the text is as it was.

bool f_cipher_enc(QString &as_password);
bool f_cipher_des(QString &as_password);

// What stands below the text that tells such a failure.
QString cipherFailureNote();
