#include "datawindows/stats/statistics_grid.h"

#include "datawindows/common/criteria.h"
#include "records/colors.h"
#include "records/record_store.h"

namespace {

constexpr int line = 80;

TextLayout heading(const QString &name, const QString &text, int x, int width)
{
    return {.name = name, .text = text, .place = QRect(x, 0, width, line), .band = Band::Header,
            .align = Qt::AlignCenter};
}

ComputedLayout total(const QString &name, const ColumnLayout &column)
{
    return {.name = name,
            .compute = [summed = column.name](const RecordStore &store, int) -> Value { return store.sum(summed); },
            .place = column.place,
            .band = Band::Summary,
            .font = {.bold = true},
            .align = column.align,
            .format = "##" + column.format};
}

}

ColumnLayout invoiceCount(const QString &name)
{
    return {.name = name, .type = ValueType::Number, .databaseName = "count(*)",
            .align = Qt::AlignRight | Qt::AlignVCenter, .format = "#,###,###,##0"};
}

// In whole cents: the embedded database holds amounts as binary fractions, whose errors add up to a cent.
ColumnLayout invoiceSum(const QString &name, const QString &amount)
{
    return {.name = name, .type = ValueType::Number, .places = 2,
            .databaseName = "round(sum(cast(round(coalesce(" + amount + ", 0) * 100) as bigint)) / 100.0, 2)",
            .align = Qt::AlignRight | Qt::AlignVCenter, .format = "#,###,###,##0.00"};
}

RecordLayout statisticsGrid(const QString &name, const QList<GroupColumn> &groups)
{
    constexpr int serialWidth = 160;
    RecordLayout layout = {
        .name = name,
        .style = RecordStyle::Grid,
        .headerHeight = line,
        .detailHeight = line,
        .texts = {heading("t_serial", "序号", 0, serialWidth)},
        .computed = {{.name = "compute_serial",
                      .compute = [](const RecordStore &, int row) -> Value { return row; },
                      .place = QRect(0, 0, serialWidth, line),
                      .align = Qt::AlignCenter}}};

    int x = serialWidth;
    const QList<GroupColumn> sums = {{"发票数量", 340, invoiceCount("sl_zl")},
                                     {"运费小计", 540, invoiceSum("dwyj", "YFXJ")},
                                     {"其他费用小计", 540, invoiceSum("jflc", "QTFYXJ")},
                                     {"金额合计", 640, invoiceSum("je", "HJ")}};
    for (GroupColumn column : groups + sums) {
        column.column.place = QRect(x, 0, column.width, line);
        layout.columns.append(column.column);
        layout.texts.append(heading(column.column.name + "_t", column.heading, x, column.width));
        x += column.width;
    }
    return layout;
}

RecordLayout groupedInvoices(const GroupedInvoices &grid)
{
    RecordLayout layout = statisticsGrid(grid.name, {grid.group});
    const CriteriaCondition condition = criteriaCondition(grid.criteria);
    layout.from = QString("BDQMRLXVDCNZK where %1 group by %2 order by %2")
                      .arg(condition.text, databaseName(grid.group.column));
    layout.arguments = condition.arguments;

    layout.summaryHeight = line;
    layout.lines = {{.name = "l_sum", .from = {0, 0}, .to = {layout.columns.last().place.right(), 0},
                     .band = Band::Summary, .color = colors::frame}};
    layout.texts.append({.name = "t_sum", .text = "合计：", .place = layout.columns.at(0).place,
                         .band = Band::Summary, .font = {.bold = true}, .align = Qt::AlignRight | Qt::AlignVCenter});
    const QStringList totals = {"compute_fpsl", "compute_yfxj", "compute_qtfyxj", "compute_hj"};
    for (int i = 0; i < totals.size(); ++i)
        layout.computed.append(total(totals.at(i), layout.columns.at(i + 1)));
    return layout;
}

RecordLayout groupedInvoices(const QString &name, const QString &databaseColumn, const QString &heading)
{
    return groupedInvoices({.name = name,
                            .group = {heading, 840, {.name = "hwmc", .limit = 40, .databaseName = databaseColumn,
                                                     .align = Qt::AlignCenter}},
                            .criteria = "kprq kpsj jddm jqbh shrsbh fhrsbh cyrsbh zgswjg_dm kpr dkbz fpbz"});
}
