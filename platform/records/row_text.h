#pragma once

#include "records/record_layout.h"

#include <optional>

// A row as one line of text, as it stands in exported files: its cells, separated by tabs. Null is \N, so that it
// stays apart from the empty text; what a cell can't hold as it is (tabs, line ends, characters that GBK lacks)
// stands behind a backslash.

QString rowText(const Values &row);

// Nothing if the line doesn't fit the columns: another number of cells, a damaged text, or a number or date-time that
// can't be read.
std::optional<Values> rowFromText(QStringView line, const QList<ColumnLayout> &columns);
