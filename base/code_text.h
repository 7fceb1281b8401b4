#pragma once

#include <QString>

// Typed codes: what they may consist of. Lengths are the caller's business; an empty or null text is valid.

bool f_isfphm(const QString &as_fphm);      // invoice codes and numbers: digits
bool isDigits(const QString &text, int length); // exactly so many
bool f_isswjgdm(const QString &as_swjgdm);  // tax-office codes: digits
bool f_isnsrsbh(const QString &as_nsrsbh);  // taxpayer ids: digits and Latin letters

// The valid beginning of a typed code, at most al_len characters.
QString f_get_swjgdm(const QString &as_swjgdm, int al_len);
QString f_get_nsrsbh(const QString &as_nsrsbh, int al_len);

// Texts in columns of GBK bytes.

// Breaks a text into lines of at most al_len bytes, joined by CR LF. A width below 2 leaves it as it is.
QString f_get_string(const QString &as_str, int al_len);

// Adds blanks up to al_len + 1 bytes, so that one always stands before what follows. Never cuts.
QString f_fill_space(const QString &as_str, int al_len);
