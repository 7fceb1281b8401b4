#include "datawindows/common/common.h"
#include "datawindows/common/invoice_grid.h"

static RecordLayout printedList()
{
    RecordLayout list = invoiceGrid(
        "d_lomt_cxfpmx_print", 155,
        {{"开票日期", 302, {.name = "kprq", .type = ValueType::DateTime, .format = "yyyy-mm-dd"}},
         {"发票代码", 370, {.name = "jddm"}},
         {"发票号码", 265, {.name = "jdhm"}},
         {"机器编号", 357, {.name = "jqbh"}},
         {"承运人识别号", 603, {.name = "cyrsbh"}},
         {"受票方识别号", 603, {.name = "shrsbh"}},
         {"主管税务机关代码", 466, {.name = "zgswjg_dm"}},
         {"金额合计", 471, {.name = "hj", .type = ValueType::Number, .places = 2, .format = "#,###,###,##0.00"}}});
    const int bottom = list.headerHeight - 4;
    list.lines = {{.name = "l_headings", .from = {9, bottom}, .to = {list.columns.last().place.right(), bottom},
                   .band = Band::Header}};
    return list;
}

// The list on paper of the invoices that a window shows. Its rows are copied there; shrsbh is the recipient's id.
const RecordLayout d_lomt_cxfpmx_print = printedList();
