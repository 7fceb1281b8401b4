#include "tripledes.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <array>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <memory>
#include <optional>
#include <string>

// The user table has room for 20 characters, which is 15 bytes in base 64: one cipher block, and seven bytes that
// tell a right key from a wrong one and make equal passwords look different. These seven are also the block's
// initialisation vector.

namespace {

constexpr size_t blockSize = 8;
constexpr size_t saltSize = 3;
constexpr size_t checkSize = 4;
constexpr size_t sealSize = saltSize + checkSize;
constexpr size_t storedSize = sealSize + blockSize;
constexpr size_t storedLength = storedSize / 3 * 4;

using Block = std::array<unsigned char, blockSize>;
using Stored = std::array<unsigned char, storedSize>;

struct Key {
    std::array<unsigned char, 24> cipher;
    std::array<unsigned char, 24> check;

    ~Key() { OPENSSL_cleanse(this, sizeof *this); }
};

std::optional<Key> readKey()
{
    const char *home = std::getenv("MOSK_HOME");
    if (!home || !*home)
        return {};
    std::ifstream file(std::string(home) + "/ini/password.key");
    std::string digits;
    if (!(file >> digits))
        return {};

    Key key;
    std::array<unsigned char, sizeof key.cipher + sizeof key.check> bytes;
    size_t length = 0;
    const bool valid = OPENSSL_hexstr2buf_ex(bytes.data(), bytes.size(), &length, digits.c_str(), '\0') == 1
                       && length == bytes.size();
    std::memcpy(key.cipher.data(), bytes.data(), key.cipher.size());
    std::memcpy(key.check.data(), bytes.data() + key.cipher.size(), key.check.size());
    OPENSSL_cleanse(bytes.data(), bytes.size());
    OPENSSL_cleanse(digits.data(), digits.size());
    if (!valid)
        return {};
    return key;
}

bool writeCheck(const Key &key, const unsigned char *salt, const Block &password, unsigned char *check)
{
    std::array<unsigned char, saltSize + blockSize> message;
    std::memcpy(message.data(), salt, saltSize);
    std::memcpy(message.data() + saltSize, password.data(), blockSize);
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest;
    unsigned int length = 0;
    const bool done = HMAC(EVP_sha256(), key.check.data(), int(key.check.size()), message.data(), message.size(),
                           digest.data(), &length);
    std::memcpy(check, digest.data(), checkSize);
    OPENSSL_cleanse(message.data(), message.size());
    return done;
}

bool runCipher(const Key &key, const unsigned char *seal, const unsigned char *from, unsigned char *to, bool encipher)
{
    Block vector{};
    std::memcpy(vector.data(), seal, sealSize);
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                 EVP_CIPHER_CTX_free);
    int length = 0;
    return context
           && EVP_CipherInit_ex(context.get(), EVP_des_ede3_cbc(), nullptr, key.cipher.data(), vector.data(), encipher)
           && EVP_CIPHER_CTX_set_padding(context.get(), 0)
           && EVP_CipherUpdate(context.get(), to, &length, from, blockSize) && length == int(blockSize);
}

}

int16_t DesEn(const char *str, char *out)
{
    if (!str || !out || std::strlen(str) > blockSize)
        return -1;
    const auto key = readKey();
    if (!key)
        return -1;

    Block password{};
    std::memcpy(password.data(), str, std::strlen(str));
    Stored stored;
    const bool done = RAND_bytes(stored.data(), saltSize) == 1
                      && writeCheck(*key, stored.data(), password, stored.data() + saltSize)
                      && runCipher(*key, stored.data(), password.data(), stored.data() + sealSize, true);
    OPENSSL_cleanse(password.data(), password.size());
    if (!done)
        return -1;
    EVP_EncodeBlock(reinterpret_cast<unsigned char *>(out), stored.data(), int(stored.size()));
    return 0;
}

int16_t DesDe(const char *str, char *out)
{
    if (!str || !out || std::strlen(str) != storedLength)
        return -1;
    Stored stored;
    if (EVP_DecodeBlock(stored.data(), reinterpret_cast<const unsigned char *>(str), int(storedLength))
        != int(stored.size()))
        return -1;
    const auto key = readKey();
    if (!key)
        return -1;

    Block password;
    std::array<unsigned char, checkSize> check;
    const bool valid = runCipher(*key, stored.data(), stored.data() + sealSize, password.data(), false)
                       && writeCheck(*key, stored.data(), password, check.data())
                       && CRYPTO_memcmp(check.data(), stored.data() + saltSize, checkSize) == 0;
    if (valid) {
        std::memcpy(out, password.data(), password.size());
        out[password.size()] = '\0';
    }
    OPENSSL_cleanse(password.data(), password.size());
    return valid ? 0 : -1;
}
