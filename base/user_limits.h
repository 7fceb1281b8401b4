#pragma once

// How many GBK bytes may be typed for a user.

inline constexpr int longestUserId = 20;
inline constexpr int longestUserName = 20; // the device has no room for more, though the table has
inline constexpr int longestPassword = 8;  // enciphered, a longer one wouldn't fit the table

// Stands beside every field for a new password: nobody sees that a hidden character wasn't taken.
inline constexpr char passwordLengthHint[] = "最多８个字符";
