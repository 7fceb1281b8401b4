#pragma once

#include <QString>

#include <optional>

// The checksum that goes beside an exported invoice list; nothing if the file or the checksum library can't be read.
std::optional<quint32> fileChecksum(const QString &path);
