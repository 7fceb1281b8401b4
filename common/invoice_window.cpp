/*
 * Builds a read-only window around three record views: the header is the form itself, and the
 * transport items and other fees lie on top of it. Header row 1 holds the state that the recipient
 * buttons are set from, so they must be refreshed through showRecipient() after that row changes.
 */
#include "common/invoice_window.h"

#include "base/codes.h"
#include "common/form_button.h"

#include <QButtonGroup>

InvoiceWindow::InvoiceWindow(const QString &title, const InvoiceLayouts &layouts, const InvoicePlaces &places,
                             const QString &formTag)
    : Window(title, places.windowWidth, places.windowHeight())
    , m_places(places)
    , dw_main(addView(layouts.main, places.form(), formTag))
    , dw_ysxm(addView(layouts.ysxm, places.onForm(invoice_form::transportItems)))
    , dw_qtxm(addView(layouts.qtxm, places.onForm(invoice_form::otherFees)))
    , rb_spr_s(addRadioButton("受票方", places.onForm(invoice_form::consigneeReceives)))
    , rb_spr_f(addRadioButton("受票方", places.onForm(invoice_form::consignorReceives)))
    , cbx_dk_s(addCheckBox("抵扣", places.onForm(invoice_form::consigneeDeducts)))
    , cbx_dk_f(addCheckBox("抵扣", places.onForm(invoice_form::consignorDeducts)))
{
    // They only show the invoice, which may have no recipient at all.
    auto *independent = new QButtonGroup(this);
    // Radio buttons with the same parent exclude each other by default, and Qt then refuses to
    // clear the checked one. In this group all four can be off.
    independent->setExclusive(false);
    for (QAbstractButton *button : std::initializer_list<QAbstractButton *>{rb_spr_s, rb_spr_f, cbx_dk_s, cbx_dk_f}) {
        independent->addButton(button);
        blendIntoForm(button);
        button->setEnabled(false);
    }
    for (RecordView *view : {dw_main, dw_ysxm, dw_qtxm})
        view->setEnabled(false);
    // The form covers the area of the item views and the buttons, so it has to lie beneath them.
    dw_main->lower();
}

void InvoiceWindow::showBlankInvoice()
{
    for (RecordView *view : {dw_main, dw_ysxm, dw_qtxm})
        view->store().reset();
    // The emptied header gets a row again, because showRecipient() and invoiceRows() both work
    // with row 1.
    dw_main->insertRow();
    showNumber({}, {});
    showRecipient();
}

void InvoiceWindow::showNumber(const QString &code, const QString &number)
{
    dw_main->setText("t_jddm", code);
    dw_main->setText("t_jdhm", number);
}

// A recipient that is neither consignee nor consignor clears all four buttons. A deduction shows
// only beside the party that receives the invoice.
void InvoiceWindow::showRecipient()
{
    const QString spf = dw_main->store().text(headerRow, u"spf");
    const bool deducts = dw_main->store().text(headerRow, u"dkbz") == deduction::byRecipient;
    rb_spr_s->setChecked(spf == party::consignee);
    rb_spr_f->setChecked(spf == party::consignor);
    cbx_dk_s->setChecked(spf == party::consignee && deducts);
    cbx_dk_f->setChecked(spf == party::consignor && deducts);
}

InvoiceRows InvoiceWindow::invoiceRows() const
{
    const RecordStore &transportItems = dw_ysxm->store();
    const RecordStore &otherFees = dw_qtxm->store();
    return {dw_main->store(), headerRow, transportItems, transportItems.rowCount(), otherFees, otherFees.rowCount()};
}
