/*
 * Voids unused forms one at a time, in the order in which the disk offers them. restartForm gets
 * the next form from the disk, fills the header and enables cb_zf, or stops the window if the form
 * is refused. check_data reads the disk again, and saveVoid stores the header. offerNext then
 * enables cb_next, which leads back to restartForm. is_fpdm and is_fphm hold the form that the
 * disk named last, which may differ from the one the clerk saw.
 */
#include "issue/w_lomt_fpzfzz.h"

#include "base/codes.h"
#include "base/enter_setting.h"
#include "base/globals.h"
#include "datawindows/issue/issue.h"
#include "device/tax_control_disk.h"
#include "issue/disk_invoice.h"
#include "issue/void_checks.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_fpzfzz, WindowKind::Sheet)

w_lomt_fpzfzz::w_lomt_fpzfzz()
    : VoidWindow({.title = "空白Varnel统一发票作废",
                  .layouts = {d_lomt_fpzfzz_main, d_lomt_fpzfzz_ysxm, d_lomt_fpzfzz_qtxm},
                  .chooserCaption = {},
                  .exitTag = "退出Varnel统一发票作废！"},
                 2)
    , cb_next(addButton("下一张[&N]", m_places.button(1), "作废下一张Varnel统一发票！"))
{
    setTabSequence({cb_zf, cb_next, cb_exit});
    dw_main->enterKey = [] { return !enterMovesOn(); };
    connect(cb_next, &QPushButton::clicked, this, [this] {
        if (ask("提示信息", "是否作废下一张发票？"))
            restartForm();
    });
}

void w_lomt_fpzfzz::startForm()
{
    restartForm();
}

void w_lomt_fpzfzz::restartForm()
{
    if (!wf_lomtzfzz_add_row())
        state_stop();
}

void w_lomt_fpzfzz::state_stop()
{
    VoidWindow::state_stop();
    // isLocked looks at this button as well, so once it is off the inherited answer alone counts.
    cb_next->setEnabled(false);
}

bool w_lomt_fpzfzz::wf_lomtzfzz_add_row()
{
    showBlankInvoice();
    // If the disk refuses, the focus stays here; cb_zf gets it only at the end.
    cb_exit->setFocus();
    f_skp_prompt_message(false, true, false);
    if (wf_lomtzfzz_get_skp_data() != DiskVerdict::Suits)
        return false;

    // Five blanks are what a voided blank form has for the ids of its parties.
    setCells({{"yfxj", 0}, {"qtfyxj", 0}, {"hj", 0}, {"kpr", gs_yh_mc}, {"fpbz", invoice_kind::voided},
              {"zfr", gs_yh_mc}, {"shrsbh", "     "}, {"fhrsbh", "     "}});
    dw_main->setEnabled(true);
    cb_zf->setEnabled(true);
    // Stays off until offerNext, so that the form on show can't be skipped.
    cb_next->setEnabled(false);
    cb_zf->setFocus();
    return true;
}

DiskVerdict w_lomt_fpzfzz::wf_lomtzfzz_get_skp_data()
{
    // Here a blank form is the one wanted, so that status has no text.
    static const StatusRefusals refusals = {
        .issued = "的发票已经开具，不能对此张发票再次作废！",
        .negative = "的发票已经开具，不能对此张发票再次作废！",
        .voided = "的发票已经作废，不能作废此张发票！",
        .blank = {},
        .foreign = "的发票不在本税控盘中，不能作废此张发票！",
        .deleted = "已开具发票，对应的发票明细数据已被删除，不能作废此张发票！",
        .faulty = "有问题，不能作废此张发票！",
        .stored = "的发票在数据库中已经存在，税控盘与数据库不符，不能作废此张发票！"};

    if (!wf_skp_read_fphm("没有可作废的发票，请购买新的发票！"))
        return DiskVerdict::Unread;
    // Shown before the status is asked, so that the clerk sees which form a refusal is about.
    showNumber(is_fpdm, is_fphm);
    setCells({{"jddm", is_fpdm}, {"jdhm", is_fphm}});
    if (const DiskVerdict verdict = askNextForm(is_fpdm, is_fphm, refusals); verdict != DiskVerdict::Suits)
        return verdict;

    if (!wf_skp_read_jksj() || !wf_skp_read_time())
        return DiskVerdict::Unread;
    // A blank form was never issued, so its issue date and time are those of the voiding.
    setCells({{"kprq", idt_skpdate}, {"kpsj", idt_skptime}, {"zfrq", idt_skpdate}, {"zfsj", idt_skptime}});
    if (!isBeforeDeadline())
        return DiskVerdict::WrongDate;
    fillCarrier(dw_main->store(), headerRow);
    return DiskVerdict::Suits;
}

void w_lomt_fpzfzz::setCells(const std::initializer_list<std::pair<const char *, Value>> &cells)
{
    for (const auto &[column, value] : cells)
        dw_main->store().setValue(headerRow, QString(column), value);
}

bool w_lomt_fpzfzz::check_data()
{
    RecordStore &header = dw_main->store();
    if (!accept(checkBlankForm(header, headerRow)))
        return false;

    // Copied before the disk is read, because that overwrites these cells. If the form on show was
    // 12 and the disk now names 13, the header says 13 and only the copies still say 12.
    const QString code = header.text(headerRow, u"jddm");
    const QString number = header.text(headerRow, u"jdhm");
    if (!acceptDisk(wf_lomtzfzz_get_skp_data()))
        return false;
    if (code == is_fpdm && number == is_fphm)
        return true;
    // The clerk has agreed to void the form that he saw, not the one that follows it.
    tell("提示信息",
         invoiceName(code, number) + "的发票已被使用，没有作废任何发票！现在显示的是税控盘中的下一张空白发票。");
    return false;
}

QString w_lomt_fpzfzz::saveVoid()
{
    // A blank form has no items, so the header is all there is to store.
    return saveTogether({&dw_main->store()});
}

void w_lomt_fpzfzz::offerNext()
{
    cb_next->setEnabled(true);
    cb_next->setFocus();
}
