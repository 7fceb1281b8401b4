#include "common/print_invoice_list.h"

#include "common/f_printer_setup.h"
#include "datawindows/common/common.h"
#include "records/record_view.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"

void fillPrintedList(RecordStore &list, const RecordStore &invoices)
{
    for (int row = 1; row <= invoices.rowCount(); ++row) {
        list.insertRow();
        for (const ColumnLayout &column : list.layout().columns)
            list.setValue(row, column.name, invoices.value(row, column.name));
        if (invoices.text(row, u"spf") != u"1")
            list.setValue(row, u"shrsbh", invoices.value(row, u"fhrsbh"));
    }
}

void printInvoiceList(const RecordStore &invoices)
{
    if (!ask("提示信息", "是否打印？"))
        return;
    RecordView list(d_lomt_cxfpmx_print);
    if (!f_printer_setup(&list, true))
        return;
    bool printed = false;
    {
        const BusyNotice notice;
        fillPrintedList(list.store(), invoices);
        printed = list.print();
    }
    tell("提示信息", printed ? "数据打印成功！" : "数据打印失败！");
}
