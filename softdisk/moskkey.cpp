// The set-up's helper for stored user passwords. Both uses work on the installation in $MOSK_HOME.
//
//   moskkey new        makes the key file ini/password.key, readable by its owner only; an existing one is never
//                      replaced, because every stored password would be lost with it
//   moskkey encipher   reads one password from standard input and prints the text for the user table, so that no
//                      password stands in a command line; on a terminal it asks for it twice, and doesn't show it

#include "tripledes.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <iostream>
#include <string>

namespace {

int fail(const std::string &text)
{
    std::cerr << "moskkey: " << text << '\n';
    return 1;
}

bool writeDurably(const std::string &path, const std::string &text)
{
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    if (file < 0)
        return false;
    const bool written = write(file, text.data(), text.size()) == ssize_t(text.size()) && fsync(file) == 0;
    return close(file) == 0 && written;
}

bool syncFolder(const std::string &path)
{
    const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const bool synced = folder >= 0 && fsync(folder) == 0;
    if (folder >= 0)
        close(folder);
    return synced;
}

int makeKey(const std::string &home)
{
    std::array<unsigned char, 48> key;
    if (RAND_bytes(key.data(), int(key.size())) != 1)
        return fail("no random numbers");
    std::string digits;
    for (const unsigned char byte : key) {
        digits += "0123456789abcdef"[byte >> 4];
        digits += "0123456789abcdef"[byte & 15];
    }

    const std::string folder = home + "/ini";
    if (mkdir(folder.c_str(), 0700) != 0 && errno != EEXIST)
        return fail(folder + ": " + std::strerror(errno));
    // Linked into place when complete: a key is there whole or not at all, and a link never replaces a file.
    const std::string path = folder + "/password.key";
    const std::string draft = path + "." + std::to_string(getpid());
    const bool made =
        writeDurably(draft, digits + "\n") && link(draft.c_str(), path.c_str()) == 0 && syncFolder(folder);
    const int error = errno;
    unlink(draft.c_str());
    if (!made)
        return fail(path + ": " + std::strerror(error));
    return 0;
}

int encipher()
{
    std::string password;
    if (isatty(STDIN_FILENO)) {
        std::array<char, 256> typed{};
        if (EVP_read_pw_string(typed.data(), int(typed.size()) - 1, "New password: ", 1) != 0 || !typed[0])
            return fail("the password is empty, or wasn't typed twice alike");
        password = typed.data();
    } else {
        std::getline(std::cin, password);
    }
    std::array<char, 21> stored{};
    if (password.find('\0') != std::string::npos || DesEn(password.c_str(), stored.data()) != 0)
        return fail("the password is longer than 8 bytes, or the installation has no valid key");
    std::cout << stored.data() << '\n';
    return 0;
}

}

int main(int count, char **arguments)
{
    const char *home = std::getenv("MOSK_HOME");
    if (!home || !*home)
        return fail("MOSK_HOME names no installation");
    const std::string use = count == 2 ? arguments[1] : "";
    if (use == "new")
        return makeKey(home);
    if (use == "encipher")
        return encipher();
    return fail("usage: moskkey new | encipher");
}
