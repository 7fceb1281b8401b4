#pragma once

#include "support/example_texts.h"

#include <QString>

// Invoice 00001001 of the sample disk, as it is read back, and its parts.
inline const QString exampleRecord = QString::fromLatin1(example::record);
inline const QString exampleText = exampleRecord.mid(14, 1488);
inline const QString exampleCode = exampleRecord.mid(1502);

// The texts that void it, and the blank form behind it, on the same day.
inline const QString invoiceVoid = QString::fromLatin1(example::invoiceVoid);
inline const QString formVoid = QString::fromLatin1(example::formVoid);
