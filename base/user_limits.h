#pragma once

// How many GBK bytes may be typed for a user.

inline constexpr int longestUserId = 20;
inline constexpr int longestUserName = 20; // the device has no room for more, though the table has
inline constexpr int longestPassword = 8;  // enciphered, a longer one wouldn't fit the table
