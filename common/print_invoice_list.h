#pragma once

class RecordStore;

// Asks whether to print, then prints the invoices as a plain list, in their present order, and tells how it went.
void printInvoiceList(const RecordStore &invoices);

// Copies the invoices into a list of the layout d_lomt_cxfpmx_print.
void fillPrintedList(RecordStore &list, const RecordStore &invoices);
