#include "issue/issuing_window.h"

#include "common/invoice_image.h"
#include "device/tax_control_disk.h"
#include "fpmx/fpmx.h"
#include "fpmx/invoice_record.h"
#include "fpmx/orders.h"
#include "records/record_view.h"
#include "values/gbk.h"
#include "windows/message_box.h"

// Once the disk has issued the invoice, nothing may stop the rest: whatever becomes of the save and the print, the
// invoice exists, and what the database lacks is fetched from the disk later.

namespace {

// What the disk holds under the record's number: the issued text and the tax-control code, without the header that it
// puts in front of them. False if it doesn't answer.
bool readIssued(const InvoiceRecord &record, QString &stored)
{
    const QDate unused = QDate::currentDate();
    QString answer;
    if (!f_disk_skp_readinvodetail(false, 0, unused, unused, record.jddm, record.jdhm, record.jdhm, answer, false))
        return false;
    stored = trimBlanks(answer.mid(record_head::size));
    return true;
}

}

InvoiceRows IssuingWindow::invoiceRows() const
{
    return {dw_main->store(), dw_main->currentRow(), dw_ysxm->store(), il_row_ysxm, dw_qtxm->store(), il_row_qtxm};
}

void IssuingWindow::issueInvoice()
{
    if (wf_skp_write_fpmx())
        keepIssuedInvoice();
    else if (!m_order.isOutcomeUnknown())
        wf_lomtkj_state_normal(dw_main, 0, {});
}

bool IssuingWindow::wf_skp_write_fpmx()
{
    const InvoiceRecord record = makeInvoiceRecord(invoiceRows());
    if (!record.misfit.isEmpty()) {
        tell("错误信息", record.misfit + " 的内容不符合税控盘的要求，不能开具此张发票！");
        return false;
    }

    const RecordStore &header = dw_main->store();
    const int row = dw_main->currentRow();
    const Order order = {OrderKind::Issue, record.jddm, record.jdhm, record.text,
                         header.text(row, u"tpdm") + header.text(row, u"tphm")};
    const DeviceOutcome outcome = m_order.give(order, [&] {
        return f_disk_skp_makeoutinvo(m_kind.deviceType, header.text(row, u"dkbz"), record.text, is_skm, true);
    });
    if (outcome == DeviceOutcome::Unknown)
        holdUnknownOutcome();
    if (outcome != DeviceOutcome::Done)
        return false;

    QString stored;
    if (readIssued(record, stored) && stored.compare(trimBlanks(record.text + is_skm), Qt::CaseInsensitive) != 0)
        tell("提示信息", "税控盘内部数据异常，请迅速与厂商联系！");
    return true;
}

// Another attempt would take the next number and issue the same shipment twice, so the invoice stays as it is until
// the disk has told what became of it.
void IssuingWindow::holdUnknownOutcome()
{
    setChoosingEnabled(false);
    setEntriesEnabled(false);
    cb_print->setFocus();
}

bool IssuingWindow::settleUnknownOutcome()
{
    const DeviceOutcome outcome = m_order.lookAgain(is_skm);
    if (outcome == DeviceOutcome::Unknown)
        return false;

    setChoosingEnabled(true);
    if (outcome == DeviceOutcome::Failed) {
        setEntriesEnabled(true);
        return true;
    }
    keepIssuedInvoice();
    return false;
}

void IssuingWindow::keepIssuedInvoice()
{
    dw_main->store().setValue(dw_main->currentRow(), u"skm", is_skm);
    fillInvoiceImage(*dw_print, invoiceRows());

    m_order.keep([this] { return saveInvoice(); });
    // The note stands until then: who finds it tells the clerk that the page may be missing.
    printInvoiceImage(*dw_print, [this] { m_order.finish(); });

    setEntriesEnabled(false);
    cb_print->setEnabled(false);
    cb_next->setEnabled(true);
    cb_next->setFocus();
}

// All three tables or none. Gives the name of the one that failed, or nothing.
QString IssuingWindow::saveInvoice()
{
    QList<RecordStore *> stores = {&dw_main->store()};
    if (il_row_ysxm > 0)
        stores.append(&dw_ysxm->store());
    if (il_row_qtxm > 0)
        stores.append(&dw_qtxm->store());
    return saveTogether(stores);
}
