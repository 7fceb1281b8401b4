#include "crc.h"

#include <array>
#include <cerrno>
#include <cstdio>

namespace {

constexpr std::array<uint32_t, 256> makeTable()
{
    std::array<uint32_t, 256> table{};
    for (uint32_t index = 0; index < table.size(); ++index) {
        uint32_t value = index;
        for (int bit = 0; bit < 8; ++bit)
            value = value & 1 ? value >> 1 ^ 0xEDB88320u : value >> 1;
        table[index] = value;
    }
    return table;
}

constexpr auto table = makeTable();

}

uint32_t crccheck(char *name)
{
    std::FILE *file = name ? std::fopen(name, "rb") : nullptr;
    if (!file) {
        errno = errno ? errno : EINVAL;
        return 0;
    }
    uint32_t checksum = 0xFFFFFFFFu;
    std::array<unsigned char, 65536> part;
    errno = 0;
    while (const size_t length = std::fread(part.data(), 1, part.size(), file)) {
        for (size_t index = 0; index < length; ++index)
            checksum = checksum >> 8 ^ table[(checksum ^ part[index]) & 0xFF];
    }
    const int error = std::ferror(file) ? (errno ? errno : EIO) : 0;
    std::fclose(file);
    errno = error;
    return error ? 0 : ~checksum;
}
