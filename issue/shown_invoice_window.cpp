/*
 * Gives the windows that show one invoice of the disk their common frame: an exit button, an
 * optional chooser and the reading of the record. A derived window hands openChooser its action
 * button and a loader; each choice blanks the form, runs the loader and enables the button only if
 * that succeeded.
 */
#include "issue/shown_invoice_window.h"

#include "base/globals.h"
#include "device/tax_control_disk.h"
#include "windows/message_box.h"

ShownInvoiceWindow::ShownInvoiceWindow(const ShownInvoiceKind &kind)
    : InvoiceWindow(kind.title, kind.layouts, kind.chooserCaption.isEmpty() ? wholeWindow : belowChooser)
    , cb_exit(addButton("退出[&X]", m_places.button(0), kind.exitTag))
{
    // Without a caption m_chooser stays null, so such a window must not call openChooser.
    if (!kind.chooserCaption.isEmpty())
        m_chooser = add(new InvoiceChooser(kind.chooserCaption), InvoicePlaces::chooser);
    connect(cb_exit, &QPushButton::clicked, this, [this] { close(); });
}

bool ShownInvoiceWindow::closeQuery()
{
    return !gb_exit || ask("提示信息", "是否退出？", leavingWarning());
}

void ShownInvoiceWindow::openChooser(QPushButton *action, const Loader &load)
{
    setTabSequence({m_chooser->ddlb_fpdm, m_chooser->ddlb_fphm, m_chooser->cb_query, action, cb_exit});
    connect(m_chooser, &InvoiceChooser::chosen, this, [=, this](const QString &code, const QString &number) {
        // Clears the previous invoice first, so that a failed load doesn't leave it on show.
        showBlankInvoice();
        const bool loaded = load(code, number);
        if (loaded)
            m_chooser->clear();
        action->setEnabled(loaded);
        focusAndSelect(loaded ? static_cast<QWidget *>(action) : m_chooser->ddlb_fpdm);
    });

    if (gl_fpds == 0)
        f_skp_prompt_message(true, false, false);
    m_chooser->fphmxx_initialize();
    m_chooser->clear();
    showBlankInvoice();
    action->setEnabled(false);
    m_chooser->ddlb_fpdm->setFocus();
}

bool ShownInvoiceWindow::showDiskInvoice(const QString &code, const QString &number, const StatusRefusals &refusals)
{
    // The record goes straight into the stores of the form, and number and recipient are shown
    // from it only after a successful read.
    if (!readDiskInvoice(code, number, refusals, dw_main->store(), dw_ysxm->store(), dw_qtxm->store()))
        return false;
    showNumber(code, number);
    showRecipient();
    return true;
}
