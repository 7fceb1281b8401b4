#pragma once

class QString;
class RecordStore;

// Prints the invoices as a plain list, in their present order; see printList().
void printInvoiceList(const RecordStore &invoices, const QString &title);

// Copies the invoices into a list of the layout d_lomt_cxfpmx_print.
void fillPrintedList(RecordStore &list, const RecordStore &invoices);
