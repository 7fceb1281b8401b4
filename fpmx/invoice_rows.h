#pragma once

class RecordStore;

// One invoice as its windows hold it: the header's row, and how many rows of the two lists are lines of the invoice
// (a blank row that waits to be typed in isn't).
struct InvoiceRows {
    const RecordStore &main;
    int row = 0;
    const RecordStore &ysxm;
    int row_ysxm = 0;
    const RecordStore &qtxm;
    int row_qtxm = 0;
};
