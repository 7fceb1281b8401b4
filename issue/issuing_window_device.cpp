/*
 * Carries the disk's next number, its date and time and the carrier into the form, and finds out
 * whether the invoice may be issued. The checks run in a fixed order: number, status, monitoring
 * data and clock, deadline, limit. The first that fails gives its verdict and leaves the later
 * values unwritten, so a refused form can already show the number.
 */
#include "issue/issuing_window.h"

#include "issue/disk_invoice.h"
#include "windows/message_box.h"

namespace {

const StatusRefusals refusals = {
    .issued = "的发票已经开具，不能对此张发票再次开具！",
    .negative = "的发票已经开具，不能对此张发票再次开具！",
    .voided = "的发票已经作废，不能开具此张发票！",
    .blank = {},
    .foreign = "的发票不在本税控盘中，不能开具此张发票！",
    .deleted = "的发票已经开具，不能对此张发票再次开具！",
    .faulty = "有问题，不能开具此张发票！",
    .stored = "的发票在数据库中已经存在，税控盘与数据库不符，不能开具此张发票！"};

}

DiskVerdict IssuingWindow::wf_lomtkj_get_skp_data(bool ab_jksj, const Decimal &ad_jehj)
{
    for (RecordView *view : {dw_main, dw_ysxm, dw_qtxm})
        view->acceptText();
    RecordStore &header = dw_main->store();
    const int row = dw_main->currentRow();

    if (!wf_skp_read_fphm("没有可开具的发票，请购买新的发票！"))
        return DiskVerdict::Unread;
    dw_main->setText("t_jddm", is_fpdm);
    dw_main->setText("t_jdhm", is_fphm);
    header.setValue(row, u"jddm", is_fpdm);
    header.setValue(row, u"jdhm", is_fphm);

    if (const DiskVerdict verdict = askNextForm(is_fpdm, is_fphm, refusals); verdict != DiskVerdict::Suits)
        return verdict;

    if (!wf_skp_read_jksj() || !wf_skp_read_time())
        return DiskVerdict::Unread;
    header.setValue(row, u"kprq", idt_skpdate);
    header.setValue(row, u"kpsj", idt_skptime);
    if (!isInTime())
        return DiskVerdict::WrongDate;
    if (ab_jksj && !isWithinLimit(ad_jehj))
        return DiskVerdict::AboveLimit;

    fillCarrier(header, row);
    // Lines may have been added under an earlier number, so each takes the one just read.
    for (RecordView *grid : {dw_ysxm, dw_qtxm}) {
        RecordStore &lines = grid->store();
        for (int line = 1; line <= lines.rowCount(); ++line) {
            lines.setValue(line, u"jddm", is_fpdm);
            lines.setValue(line, u"jdhm", is_fphm);
        }
    }
    return DiskVerdict::Suits;
}

bool IssuingWindow::wf_lomtkj_compare_jksj(const QString &as_jksj, const Decimal &ad_jehj)
{
    // A value other than 1 or 2 passes without a check.
    return as_jksj == u"1" ? isInTime() : as_jksj != u"2" || isWithinLimit(ad_jehj);
}

bool IssuingWindow::isWithinLimit(const Decimal &total)
{
    // Compared by size, so against a limit of 1000 a total of -1200 is refused just as 1200 is;
    // exactly 1000 passes.
    const Decimal amount = total.magnitude();
    const Decimal limit = id_dzfpkpjexe.magnitude();
    if (amount > limit) {
        tell("提示信息", "当前开具的发票金额 " + amount.toGroupedString(2) + " 大于单张发票开票金额限额 "
                             + limit.toGroupedString(2) + " ！");
        return false;
    }
    return true;
}
