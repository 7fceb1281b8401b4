#include "datawindows/common/invoice_grid.h"
#include "datawindows/other/other.h"
#include "datawindows/other/restored_invoice.h"
#include "datawindows/other/table_columns.h"

namespace {

GridColumn text(const QString &heading, int width, const QString &name, int limit)
{
    return {heading, width, {.name = name, .limit = limit}};
}

GridColumn key(const QString &heading, int width, const QString &name, int limit)
{
    return {heading, width, {.name = name, .limit = limit, .key = true}};
}

GridColumn amount(const QString &heading, const QString &name)
{
    return {heading, 430, {.name = name, .type = ValueType::Number, .places = 2, .format = "###,###,###,##0.00"}};
}

GridColumn moment(const QString &heading, const QString &name, const QString &format)
{
    return {heading, format.size() > 10 ? 560 : 320, {.name = name, .type = ValueType::DateTime, .format = format}};
}

GridColumn recipient()
{
    GridColumn column = text("受票方", 230, "spf", 1);
    column.column.edit = EditStyle::Choice;
    column.column.codes = {{"1", "收货人"}, {"2", "发货人"}};
    return column;
}

RecordLayout invoiceHeaders()
{
    const QString day = "yyyy-mm-dd", time = "yyyy-mm-dd hh:mm:ss";
    RecordLayout layout = invoiceGrid("d_lomt_xxjhgl_hfmxsj_main", 200,
                                      {moment("开票日期", "kprq", day),
                                       text("机器编号", 380, "jqbh", 20),
                                       key("发票代码", 380, "jddm", 16),
                                       key("发票号码", 280, "jdhm", 10),
                                       text("收货人纳税人识别号", 600, "shrsbh", 20),
                                       text("发货人纳税人识别号", 600, "fhrsbh", 20),
                                       amount("运费小计", "yfxj"),
                                       amount("其他费用小计", "qtfyxj"),
                                       amount("金额合计", "hj"),
                                       text("开票人", 340, "kpr", 40),
                                       recipient(),
                                       moment("开票时间", "kpsj", time),
                                       text("税控码", 1200, "skm", 200),
                                       text("收货人", 900, "shr", 80),
                                       text("发货人", 900, "fhr", 80),
                                       text("承运人", 900, "cyr", 80),
                                       text("承运人纳税人识别号", 600, "cyrsbh", 20),
                                       text("主管税务机关", 700, "zgswjg_mc", 80),
                                       text("主管税务机关代码", 520, "zgswjg_dm", 20),
                                       text("备注", 900, "bz", 200),
                                       text("抵扣标志", 280, "dkbz", 1),
                                       text("发票标志", 280, "fpbz", 1),
                                       moment("作废日期", "zfrq", day),
                                       moment("作废时间", "zfsj", time),
                                       text("作废人", 340, "zfr", 40),
                                       text("原始发票代码", 400, "tpdm", 16),
                                       text("原始发票号码", 400, "tphm", 10)});
    layout.select = selectOf(layout.columns, "BDQMRLXVDCNZK where " + meantByRestore());
    layout.updateTable = "BDQMRLXVDCNZK";
    layout.rowColor = invoiceColor;
    return layout;
}

}

const RecordLayout d_lomt_xxjhgl_hfmxsj_main = invoiceHeaders();
