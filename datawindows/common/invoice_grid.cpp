/*
 * Lays out lists of invoices and picks the colour of their rows. A caller describes its columns
 * with listed, which takes type and limit from the table of invoice headers, and passes them to
 * invoiceGrid to be set side by side. The grid comes back with no query and no table to save to.
 */
#include "datawindows/common/invoice_grid.h"

#include "base/codes.h"
#include "base/invoice_colors.h"
#include "datawindows/common/invoice_tables.h"
#include "records/record_store.h"

namespace {

constexpr int line = 80;
// Left free before each column: with a serial 155 wide, the first column starts at 9 + 155 + 9 =
// 173.
constexpr int gap = 9;

TextLayout heading(const QString &name, const QString &text, int x, int width)
{
    return {.name = name, .text = text, .place = {x, 0, width, line}, .band = Band::Header, .align = Qt::AlignCenter};
}

}

GridColumn listed(const QString &heading, int width, const QString &column, const QString &format)
{
    GridColumn shown = {heading, width, invoiceHeaders().column(column)};
    shown.column.format = format;
    return shown;
}

RecordLayout invoiceGrid(const QString &name, int serialWidth, const QList<GridColumn> &columns)
{
    RecordLayout grid = {.name = name, .style = RecordStyle::Grid, .headerHeight = line, .detailHeight = line};
    int x = gap;
    grid.texts.append(heading("t_serial", "序号", x, serialWidth));
    grid.computed.append({.name = "compute_serial",
                          .compute = [](const RecordStore &, int row) -> Value { return row; },
                          .place = {x, 0, serialWidth, line},
                          .align = Qt::AlignCenter});
    x += serialWidth + gap;
    for (const GridColumn &shown : columns) {
        ColumnLayout column = shown.column;
        column.place = {x, 0, shown.width, line};
        // Overrides whatever alignment the column came with: numbers go right, the rest left.
        column.align = (column.type == ValueType::Number ? Qt::AlignRight : Qt::AlignLeft) | Qt::AlignVCenter;
        grid.columns.append(column);
        grid.texts.append(heading(column.name + "_t", shown.heading, x, shown.width));
        x += shown.width + gap;
    }
    return grid;
}

// The kind is tested before the deduction, so a voided invoice that nobody deducts gets the colour
// of voided ones.
QColor invoiceColor(const RecordStore &store, int row)
{
    const QString kind = store.text(row, u"fpbz");
    if (kind == invoice_kind::negative)
        return colors::negative.row;
    if (kind == invoice_kind::voided)
        return colors::voided.row;
    return store.text(row, u"dkbz") == deduction::none ? colors::notDeducted : colors::positive.row;
}
