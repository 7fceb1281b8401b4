#include "datawindows/common/invoice_grid.h"
#include "datawindows/common/invoice_tables.h"
#include "datawindows/other/other.h"
#include "datawindows/other/restored_invoice.h"

#include <algorithm>

static RecordLayout restoredList()
{
    const QString day = "yyyy-mm-dd", time = "yyyy-mm-dd hh:mm:ss", amount = "###,###,###,##0.00";
    RecordLayout layout = invoiceGrid("d_lomt_xxjhgl_hfmxsj_main", 200,
                                      {listed("开票日期", 320, "kprq", day),
                                       listed("机器编号", 380, "jqbh"),
                                       listed("发票代码", 380, "jddm"),
                                       listed("发票号码", 280, "jdhm"),
                                       listed("收货人纳税人识别号", 600, "shrsbh"),
                                       listed("发货人纳税人识别号", 600, "fhrsbh"),
                                       listed("运费小计", 430, "yfxj", amount),
                                       listed("其他费用小计", 430, "qtfyxj", amount),
                                       listed("金额合计", 430, "hj", amount),
                                       listed("开票人", 340, "kpr"),
                                       listed("受票方", 230, "spf"),
                                       listed("开票时间", 560, "kpsj", time),
                                       listed("税控码", 1200, "skm"),
                                       listed("收货人", 900, "shr"),
                                       listed("发货人", 900, "fhr"),
                                       listed("承运人", 900, "cyr"),
                                       listed("承运人纳税人识别号", 600, "cyrsbh"),
                                       listed("主管税务机关", 700, "zgswjg_mc"),
                                       listed("主管税务机关代码", 520, "zgswjg_dm"),
                                       listed("备注", 900, "bz"),
                                       listed("抵扣标志", 280, "dkbz"),
                                       listed("发票标志", 280, "fpbz"),
                                       listed("作废日期", 320, "zfrq", day),
                                       listed("作废时间", 560, "zfsj", time),
                                       listed("作废人", 340, "zfr"),
                                       listed("原始发票代码", 400, "tpdm"),
                                       listed("原始发票号码", 400, "tphm")});
    // Whole invoices are saved from here, also a column that the list doesn't show.
    const RecordLayout table = invoiceHeaders();
    for (const ColumnLayout &column : table.columns) {
        if (std::ranges::count(layout.columns, column.name, &ColumnLayout::name) == 0)
            layout.columns.append(column);
    }
    layout.updateTable = table.updateTable;
    layout.rowColor = invoiceColor;
    return restoredHeaders(layout);
}

const RecordLayout d_lomt_xxjhgl_hfmxsj_main = restoredList();
