/*
 * Copies invoices into a layout made for paper. The copying is handed to printList() as a
 * callback, so it runs only after the user has agreed.
 */
#include "common/print_invoice_list.h"

#include "base/codes.h"
#include "common/print_list.h"
#include "datawindows/common/common.h"
#include "records/record_view.h"

void fillPrintedList(RecordStore &list, const RecordStore &invoices)
{
    list.addRowsOf(invoices);
    // Rows count from 1, and one number serves both stores, so the list must be empty beforehand.
    for (int row = 1; row <= invoices.rowCount(); ++row) {
        if (invoices.text(row, u"spf") != party::consignee)
            list.setValue(row, u"shrsbh", invoices.value(row, u"fhrsbh"));
    }
}

void printInvoiceList(const RecordStore &invoices, const QString &title)
{
    RecordView list(d_lomt_cxfpmx_print);
    printList(&list, title, [&] { fillPrintedList(list.store(), invoices); });
}
