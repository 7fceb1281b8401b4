#pragma once

// The cipher of stored user passwords, found by name in libTripleDes.so.
// Texts are zero-terminated bytes. The key is the installation's: $MOSK_HOME/ini/password.key.

#include <stdint.h>

#ifdef __cplusplus
extern "C" {
#endif
#pragma GCC visibility push(default)

/// Enciphers a password of at most 8 bytes (an empty one too) into at most 20 printable characters without blanks.
/// `out` holds at least 21 bytes. Returns 0, or -1 and leaves `out` alone: password too long, key missing or damaged.
int16_t DesEn(const char *str, char *out);

/// Gives back the password that DesEn enciphered with the same key.
/// `out` holds at least 9 bytes. Returns 0, or -1 and leaves `out` alone: no such text, another key, key missing.
int16_t DesDe(const char *str, char *out);

#pragma GCC visibility pop
#ifdef __cplusplus
}
#endif
