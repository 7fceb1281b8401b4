#pragma once

#include <QByteArray>
#include <QString>

enum class Readers { Everybody, Owner };

// Replaces a file at once. False if not all of it could be written; what was there is then as it was.
[[nodiscard]] bool writeWholeFile(const QString &path, const QByteArray &content, Readers readers);
