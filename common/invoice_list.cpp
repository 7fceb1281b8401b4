/*
 * Turns a click on a list row into a highlight and a double click into a detail window for that
 * invoice. The window gets a single string, in which a digit for the form stands before the
 * invoice's code and number.
 */
#include "common/invoice_list.h"

#include "base/codes.h"
#include "values/gbk.h"
#include "windows/window_book.h"

#include <QMouseEvent>

static QString detailForm(const RecordStore &invoices, int row)
{
    const QString fpbz = invoices.text(row, u"fpbz");
    if (fpbz == invoice_kind::positive)
        return "1";
    if (fpbz == invoice_kind::negative)
        return "4";
    if (fpbz != invoice_kind::voided)
        return {};
    // A form that was voided while it was blank has no parties.
    const bool hasBothParties = !trimBlanks(invoices.text(row, u"shrsbh")).isEmpty()
                                && !trimBlanks(invoices.text(row, u"fhrsbh")).isEmpty();
    // A voided invoice with only one of the two ids, or with ids of nothing but blanks, gives "3".
    return hasBothParties ? "2" : "3";
}

QString invoiceDetailParameter(const RecordStore &invoices, int row)
{
    return detailForm(invoices, row) + invoices.text(row, u"jddm") + invoices.text(row, u"jdhm");
}

void InvoiceList::mousePressEvent(QMouseEvent *event)
{
    SortedList::mousePressEvent(event);
    if (event->button() != Qt::LeftButton)
        return;
    selectRow(-1, false);
    selectRow(partAt(event->position().toPoint()).row, true);
}

void InvoiceList::mouseDoubleClickEvent(QMouseEvent *event)
{
    SortedList::mouseDoubleClickEvent(event);
    // Rows count from 1, so a double click beside the rows opens nothing.
    const int row = partAt(event->position().toPoint()).row;
    if (event->button() == Qt::LeftButton && row > 0)
        windows::open("w_lomt_cxfpmx", invoiceDetailParameter(store(), row));
}
