/*
 * Takes tab stops, hints and lists out of a copy; formats and masks stay as they are.
 */
#include "datawindows/issue/shown_invoice.h"

RecordLayout shownOnly(RecordLayout layout)
{
    for (ColumnLayout &column : layout.columns) {
        column.tabOrder = 0;
        column.tag.clear();
        column.list = nullptr;
        if (column.edit == EditStyle::List)
            column.edit = EditStyle::Plain;
    }
    return layout;
}
