#pragma once

#include "common/sorted_list.h"

// A list of invoices: a click highlights the row, a double click shows the invoice in its detail window.
// The rows need the columns jddm, jdhm, shrsbh, fhrsbh and fpbz.
class InvoiceList : public SortedList {
public:
    using SortedList::SortedList;

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
};

// What the detail window w_lomt_cxfpmx is opened with: which of its forms shows the invoice ("1" positive, "2" voided,
// "3" voided with a party's id missing, "4" negative), the invoice's code and its number.
QString invoiceDetailParameter(const RecordStore &invoices, int row);
