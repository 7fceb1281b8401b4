/*
 * Reprints an invoice chosen by the clerk. The inherited chooser calls wf_skp_read_fpmx to load
 * the record from the disk and enables the button; reprint then asks for the status again, fills
 * the hidden view dw_print from the form and sends that to the printer. The form itself isn't
 * printed.
 */
#include "issue/w_lomt_fpbd.h"

#include "common/f_printer_setup.h"
#include "common/invoice_image.h"
#include "datawindows/common/common.h"
#include "datawindows/issue/issue.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_fpbd, WindowKind::Sheet)

namespace {

// Issued and negative invoices have no refusal text here, unlike the five other states.
const StatusRefusals refusals = {
    .issued = {},
    .negative = {},
    .voided = "的发票已经作废，不能对此张发票进行补打！",
    .blank = "的发票未开具，不能对此张发票进行补打！",
    .foreign = "的发票不在本税控盘中，不能对此张发票进行补打！",
    .deleted = "已开具发票，对应的发票明细数据已被删除，不能对此张发票进行补打！",
    .faulty = "有问题，不能补打此张发票！"};

}

w_lomt_fpbd::w_lomt_fpbd()
    : ShownInvoiceWindow({.title = "Varnel统一发票补打",
                          .layouts = {d_lomt_fpbd_main, d_lomt_fpbd_ysxm, d_lomt_fpbd_qtxm},
                          .chooserCaption = "请输入需要补打的发票信息：    发票代码：",
                          .exitTag = "退出Varnel统一发票补打！"})
    , dw_print(addView(d_lomt_fpkj_invoice, QRect(1531, 1112, 686, 400)))
    , cb_bd(addButton("补打[&B]", m_places.button(1), "补打Varnel统一发票！"))
{
    dw_print->hide();
    connect(cb_bd, &QPushButton::clicked, this, &w_lomt_fpbd::reprint);
}

void w_lomt_fpbd::open()
{
    openChooser(cb_bd, std::bind_front(&w_lomt_fpbd::wf_skp_read_fpmx, this));
}

bool w_lomt_fpbd::wf_skp_read_fpmx(const QString &as_fpdm, const QString &as_fphm)
{
    return showDiskInvoice(as_fpdm, as_fphm, refusals);
}

void w_lomt_fpbd::reprint()
{
    // Moves the focus off the reprint button before the question, so it rests on exit however the
    // method ends.
    cb_exit->setFocus();
    if (!ask("提示信息", "是否补打发票？"))
        return;

    const RecordStore &header = dw_main->store();
    const QString code = header.text(headerRow, u"jddm");
    const QString number = header.text(headerRow, u"jdhm");
    // Another window may have voided it since it was loaded.
    const DiskVerdict verdict = askInvoiceStatus(code, number, refusals);
    // The status couldn't be read, which says nothing against the invoice, so the form stays
    // loaded and the button enabled.
    if (verdict == DiskVerdict::Unread)
        return;
    if (verdict != DiskVerdict::Suits) {
        showBlankInvoice();
        cb_bd->setEnabled(false);
        return;
    }

    // The image has to be filled before cutOffWarning examines it. The clerk is asked about
    // cut-off text only if there is a warning.
    fillInvoiceImage(*dw_print, invoiceRows());
    if (!f_printer_setup(dw_print, true))
        return;
    if (const QString warning = cutOffWarning(*dw_print); warning.isEmpty() || askToPrintCutOff(warning))
        printInvoiceImage(*dw_print);
}
