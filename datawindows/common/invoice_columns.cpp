#include "datawindows/common/invoice_columns.h"

#include "datawindows/common/invoice_grid.h"

#include <algorithm>

static const QList<GridColumn> &knownColumns()
{
    static const QList<GridColumn> columns = {
        {"作废日期", 302, {.name = "zfrq", .type = ValueType::DateTime, .format = "yyyy-mm-dd"}},
        {"开票日期", 302, {.name = "kprq", .type = ValueType::DateTime, .format = "yyyy-mm-dd"}},
        {"发票代码", 370, {.name = "jddm"}},
        {"发票号码", 265, {.name = "jdhm"}},
        {"机器编号", 357, {.name = "jqbh"}},
        {"开票人", 398, {.name = "kpr"}},
        {"作废人", 398, {.name = "zfr"}},
        {"收货人识别号", 581, {.name = "shrsbh"}},
        {"发货人识别号", 576, {.name = "fhrsbh"}},
        {"承运人识别号", 567, {.name = "cyrsbh"}},
        {"主管税务机关代码", 466, {.name = "zgswjg_dm"}},
        {"金额合计", 471, {.name = "hj", .type = ValueType::Number, .places = 2, .format = "#,###,###,##0.00"}},
        {"受票方", 210, {.name = "spf", .edit = EditStyle::Choice, .codes = {{"1", "收货人"}, {"2", "发货人"}}}},
        {"抵扣标志", 265, {.name = "dkbz"}},
        {"发票标志", 261, {.name = "fpbz"}},
    };
    return columns;
}

RecordLayout invoiceColumns(const InvoiceColumns &list)
{
    const QStringList names = QString(list.columns).split(' ');
    QList<GridColumn> columns;
    for (const QString &name : names) {
        columns.append(*std::find_if(knownColumns().begin(), knownColumns().end(), [&name](const GridColumn &column) {
            return column.column.name == name;
        }));
    }
    RecordLayout layout = invoiceGrid(list.name, 155, columns);
    layout.select = QString("select %1 from BDQMRLXVDCNZK where %2 order by %3")
                        .arg(names.join(", ").toUpper(), list.where, list.order);
    layout.arguments = list.arguments;
    if (list.coloured)
        layout.rowColor = invoiceColor;
    return layout;
}
