#pragma once

#include "records/record_layout.h"

// The same layout, reading the headers that the criteria of a restore mean, or their lines.
RecordLayout restoredHeaders(RecordLayout table);
RecordLayout restoredLines(RecordLayout table);
