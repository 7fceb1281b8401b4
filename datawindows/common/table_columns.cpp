/*
 * Makes columns without a place: text with a limit, numbers with their decimal places, and points
 * in time.
 */
#include "datawindows/common/table_columns.h"

ColumnLayout textColumn(const char *name, int limit, bool key)
{
    return {.name = name, .limit = limit, .key = key};
}

ColumnLayout numberColumn(const char *name, int places)
{
    return {.name = name, .type = ValueType::Number, .places = places};
}

ColumnLayout dateTimeColumn(const char *name)
{
    return {.name = name, .type = ValueType::DateTime};
}
