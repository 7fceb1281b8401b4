#include "datawindows/other/issued_list.h"

#include "datawindows/common/invoice_grid.h"
#include "datawindows/common/invoice_tables.h"
#include "records/record_store.h"

static constexpr int lineHeight = 68;
static constexpr auto amountFormat = "###,###,###,##0.00";

RecordLayout issuedList(const QString &name, int headerHeight, const QList<PlacedColumn> &columns)
{
    RecordLayout layout = {.name = name, .style = RecordStyle::Grid, .headerHeight = headerHeight,
                           .detailHeight = lineHeight, .columns = invoiceHeaders().columns, .rowColor = invoiceColor};
    for (const PlacedColumn &column : columns) {
        const QRect place(column.x, 8, column.width, 56);
        layout.texts.append({.name = column.name + "_t", .text = column.heading,
                             .place = place.translated(0, headerHeight - 72), .band = Band::Header,
                             .align = Qt::AlignHCenter});
        if (column.name == u"serial") {
            layout.computed.append({.name = "compute_serial",
                                    .compute = [](const RecordStore &, int row) -> Value { return row; },
                                    .place = place, .align = column.align});
            continue;
        }
        ColumnLayout &cell = layout.column(column.name);
        cell.place = place;
        cell.align = column.align;
        if (cell.type == ValueType::DateTime)
            cell.format = "yyyy-mm-dd";
        else if (cell.type == ValueType::Number)
            cell.format = amountFormat;
    }
    return layout;
}

ComputedLayout columnSum(const QString &column, const QRect &place)
{
    return {.name = "compute_" + column,
            .compute = [column](const RecordStore &invoices, int) -> Value { return invoices.sum(column); },
            .place = place, .band = Band::Summary, .font = {.bold = true}, .align = Qt::AlignRight,
            .format = amountFormat};
}
