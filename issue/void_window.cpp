/*
 * Runs the voiding of a shown invoice, while derived windows supply the form, the checks and the
 * saving. voidInvoice asks the clerk, settles an earlier unknown outcome, checks the form and
 * sends the order; only Done leads to keepVoid, which saves and then offers the next step. m_void
 * holds the state of the order between clicks, so a form with an unknown outcome must stay
 * unchanged.
 */
#include "issue/void_window.h"

#include "common/order_note.h"
#include "common/order_settling.h"
#include "windows/message_box.h"

VoidWindow::VoidWindow(const ShownInvoiceKind &kind, int buttonsBelow)
    : ShownInvoiceWindow(kind)
    , cb_zf(addButton("作废[&D]", m_places.button(buttonsBelow), "作废Varnel统一发票！"))
{
    setTag(dw_main, "请输入Varnel统一发票内容！");
    connect(cb_zf, &QPushButton::clicked, this, &VoidWindow::voidInvoice);
}

void VoidWindow::open()
{
    // Orders left over from earlier are settled before the form takes its data.
    settleNotedOrders();
    startForm();
}

void VoidWindow::openedAgain()
{
    // Restarting now would replace the form whose data keepVoid may still have to save.
    if (m_void.isOutcomeUnknown())
        return;
    settleNotedOrders();
    if (isLocked())
        restartForm();
}

void VoidWindow::state_stop()
{
    dw_main->setEnabled(false);
    cb_exit->setFocus();
    cb_zf->setEnabled(false);
}

bool VoidWindow::acceptDisk(DiskVerdict verdict)
{
    // The button stays enabled after a failed read, so the clerk can try again.
    if (verdict == DiskVerdict::Unread)
        cb_exit->setFocus();
    else if (verdict != DiskVerdict::Suits)
        state_stop();
    return verdict == DiskVerdict::Suits;
}

bool VoidWindow::accept(const QString &complaint)
{
    if (complaint.isEmpty())
        return true;
    tell("错误信息", complaint);
    state_stop();
    return false;
}

void VoidWindow::voidInvoice()
{
    const RecordStore &header = dw_main->store();
    // The clerk may have typed another number since this invoice was loaded.
    QString note = invoiceName(header.text(headerRow, u"jddm"), header.text(headerRow, u"jdhm"));
    if (const QString warning = voidingWarning(); !warning.isEmpty())
        note += "\n\n" + warning;
    if (!ask("提示信息", "是否作废此张发票？", note))
        return;
    // An earlier click got no answer. Done is saved now, Unknown ends the click, and Failed means
    // the disk holds no void, so an ordinary attempt follows.
    if (m_void.isOutcomeUnknown()) {
        const DeviceOutcome outcome = m_void.lookAgain();
        if (outcome == DeviceOutcome::Done)
            keepVoid();
        if (outcome != DeviceOutcome::Failed)
            return;
        // Undoes the lock that was set when the outcome became unknown.
        if (m_chooser)
            m_chooser->setEnabled(true);
    }
    if (!check_data())
        return;

    switch (m_void.wf_skp_write_fpmx(header.text(headerRow, u"jddm"), header.text(headerRow, u"jdhm"),
                                     header.number(headerRow, u"hj"), header.dateTime(headerRow, u"zfrq"),
                                     header.text(headerRow, u"zfr"))) {
    case DeviceOutcome::Done:
        keepVoid();
        break;
    case DeviceOutcome::Failed:
        cb_exit->setFocus();
        break;
    case DeviceOutcome::Unknown:
        // The form stays as it is, so that this very void can be stored once the disk has told about it.
        if (m_chooser)
            m_chooser->setEnabled(false);
        break;
    }
}

void VoidWindow::keepVoid()
{
    m_void.keep([this] { return saveVoid(); });
    m_void.finish();

    // The form is locked after offerNext, so the same invoice can't be voided again from here.
    offerNext();
    dw_main->setEnabled(false);
    cb_zf->setEnabled(false);
    tell("提示信息", "发票作废成功！");
}
