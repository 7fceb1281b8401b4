#include "datawindows/common/common.h"
#include "datawindows/common/invoice_grid.h"

static RecordLayout printedList()
{
    return invoiceGrid(
        "d_lomt_cxfpmx_print", 155,
        {listed("开票日期", 302, "kprq", "yyyy-mm-dd"),
         listed("发票代码", 370, "jddm"),
         listed("发票号码", 265, "jdhm"),
         listed("机器编号", 357, "jqbh"),
         listed("承运人识别号", 603, "cyrsbh"),
         listed("受票方识别号", 603, "shrsbh"),
         listed("主管税务机关代码", 466, "zgswjg_dm"),
         listed("金额合计", 471, "hj", "#,###,###,##0.00")});
}

// The list on paper of the invoices that a window shows. Its rows are copied there; shrsbh is the recipient's id.
const RecordLayout d_lomt_cxfpmx_print = printedList();
