#pragma once

#include <QString>

// The words for what went wrong on a disk.

// Of a status other than 0. For a refusal it asks the device for its code, so nothing may be called in between.
QString deviceStateText(int ai_type, int ai_state);

QString deviceCodeText(const QString &as_code);

// The code of the operation that was refused last.
QString lastDeviceErrorCode();

// For a date that the disk replied and that is none.
void tellInvalidDate(bool ab_tip);
// For a reply that is empty or lacks its end, although the disk reported success.
void tellCutReply(bool ab_tip);
