#include "datawindows/common/invoice_columns.h"

#include "datawindows/common/invoice_grid.h"

#include <algorithm>

static const QList<GridColumn> &knownColumns()
{
    static const QList<GridColumn> columns = {
        listed("作废日期", 302, "zfrq", "yyyy-mm-dd"),
        listed("开票日期", 302, "kprq", "yyyy-mm-dd"),
        listed("发票代码", 370, "jddm"),
        listed("发票号码", 265, "jdhm"),
        listed("机器编号", 357, "jqbh"),
        listed("开票人", 398, "kpr"),
        listed("作废人", 398, "zfr"),
        listed("收货人识别号", 581, "shrsbh"),
        listed("发货人识别号", 576, "fhrsbh"),
        listed("承运人识别号", 567, "cyrsbh"),
        listed("主管税务机关代码", 466, "zgswjg_dm"),
        listed("金额合计", 365, "hj", "#,###,###,##0.00"),
        listed("受票方", 210, "spf"),
        listed("抵扣标志", 265, "dkbz"),
        listed("发票标志", 261, "fpbz"),
    };
    return columns;
}

RecordLayout invoiceColumns(const InvoiceColumns &list)
{
    const QStringList names = QString(list.columns).split(' ');
    QList<GridColumn> columns;
    for (const QString &name : names) {
        const auto known = std::ranges::find(knownColumns(), name, [](const auto &one) { return one.column.name; });
        if (known == knownColumns().end())
            qFatal("%s: knownColumns() in invoice_columns.cpp lacks %s", qPrintable(list.name), qPrintable(name));
        columns.append(*known);
    }
    // A name that stands before the amount must not push it off a small screen.
    for (qsizetype i = 0; i < names.indexOf("hj"); i++) {
        if (names[i] == u"kpr" || names[i] == u"zfr")
            columns[i].width = 290;
    }
    RecordLayout layout = invoiceGrid(list.name, 155, columns);
    layout.from = QString("BDQMRLXVDCNZK where %1 order by %2").arg(list.where, list.order);
    layout.arguments = list.arguments;
    if (list.coloured)
        layout.rowColor = invoiceColor;
    return layout;
}
