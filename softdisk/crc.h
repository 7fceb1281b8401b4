#pragma once

// The file checksum, found by name in libcrc.so.

#include <stdint.h>

#ifdef __cplusplus
extern "C" {
#endif
#pragma GCC visibility push(default)

/// Returns the ordinary CRC-32 of the file `name`, a path in the file system's own encoding; `name` is only read.
/// A file that can't be read gives 0 with errno set; errno is 0 after success.
uint32_t crccheck(char *name);

#pragma GCC visibility pop
#ifdef __cplusplus
}
#endif
