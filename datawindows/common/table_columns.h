#pragma once

#include "records/record_layout.h"

// For the columns of whole tables, which stand in the tables' order: it is that of backups and exchanged files.

ColumnLayout textColumn(const char *name, int limit, bool key = false);
ColumnLayout numberColumn(const char *name, int places);
ColumnLayout dateTimeColumn(const char *name);
