/*
 * Issues a negative invoice that reverses an earlier positive one. query loads the original from
 * the disk and turns it into a form with negated amounts; its code and number can also be typed by
 * hand. The members m_knownCode, m_knownNumber, id_jehj and is_fpkjrq remember the original, and
 * count only while the header still names it. wf_lomtkj_check_data finds the original's total on
 * the disk or in the database, adds up earlier reversals and refuses what goes beyond it.
 */
#include "issue/w_lomt_fptp.h"

#include "base/code_text.h"
#include "base/codes.h"
#include "base/globals.h"
#include "common/f_printer_setup.h"
#include "common/order_settling.h"
#include "common/query_outcome.h"
#include "datawindows/issue/issue.h"
#include "device/device.h"
#include "device/replies.h"
#include "fpmx/fpmx.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QButtonGroup>

PROGRAM_WINDOW(w_lomt_fptp, WindowKind::Sheet)

namespace {

const StatusRefusals refusedByQuery = {.negative = "的发票已经是负数发票！",
                                       .voided = "的发票已经作废！",
                                       .blank = "的发票未开具！",
                                       .foreign = "的发票不在本税控盘中！",
                                       .faulty = "有问题！"};

// An invoice of another disk can only be named by hand, so here the clerk decides.
const StatusRefusals refusedByPrint = {.negative = "的发票已经是负数发票，不能对此张发票开具负数发票！",
                                       .voided = "的发票已经作废，不能对此张发票开具负数发票！",
                                       .blank = "的发票未开具，不能对此张发票开具负数发票！",
                                       .foreign = "的发票不在本税控盘中，是否对此张发票开具负数发票？",
                                       .foreignIsAsked = true,
                                       .faulty = "有问题，不能对此张发票开具负数发票！"};

bool isReversalNoted(const QString &codeAndNumber)
{
    // Code and number are compared as one joined text, so callers must pass them in that order
    // without a separator.
    return std::ranges::any_of(orderNotes(), [&](const Note &note) { return orderOf(note).reversed == codeAndNumber; });
}

// What the database's invoices of this kind come to, without the sign; null if it can't be read.
Decimal storedTotal(const QString &condition, const QString &code, const QString &number, const QString &kind)
{
    const BusyNotice busy;
    Values sum;
    if (sqlca.selectRow("select round(sum(HJ), 2) from BDQMRLXVDCNZK where " + condition + " and FPBZ = ?",
                        {code, number, kind}, {{ValueType::Number, 2}}, sum) < 0)
        return {};
    // SQL gives null for a sum over no rows, which becomes 0 here; that keeps a null result for a
    // failed read. Stored amounts of -30 and -20 give 50.
    return sum.value(0).number().or_(0).magnitude();
}

const char tooMuch[] = "金额合计不能大于原始发票总金额！";

void negate(RecordStore &store, int row, const QString &column)
{
    store.setValue(row, column, -store.number(row, column));
}

}

w_lomt_fptp::w_lomt_fptp()
    : IssuingWindow({.title = "负数Varnel统一发票开具",
                     .fpbz = invoice_kind::negative,
                     .deviceType = 1,
                     .sign = -1,
                     .main = d_lomt_fptp_main,
                     .ysxm = d_lomt_fptp_ysxm,
                     .qtxm = d_lomt_fptp_qtxm,
                     .lastHeaderColumn = "tphm",
                     .places = belowChooser,
                     .nextQuestion = "是开具下一张发票？",
                     .readsSegments = true})
    , m_chooser(add(new InvoiceChooser("请输入原始发票信息：    发票代码："), InvoicePlaces::chooser))
{
    // Stays locked until startForm opens the form.
    m_chooser->setEnabled(false);
    setTabSequence({m_chooser->ddlb_fpdm, m_chooser->ddlb_fphm, m_chooser->cb_query, dw_main, dw_ysxm, dw_qtxm,
                    cb_print, cb_next, cb_exit});
    connect(m_chooser, &InvoiceChooser::chosen, this, &w_lomt_fptp::query);
}

// Without a blank invoice the form opens all the same; a query tries again to get one.
void w_lomt_fptp::startForm()
{
    m_chooser->setEnabled(true);
    cb_next->setEnabled(false);
    wf_lomtkj_add_row();
    setEntriesEnabled(true);
    cb_print->setEnabled(true);
    m_chooser->ddlb_fpdm->setFocus();
}

bool w_lomt_fptp::wf_lomtkj_add_row()
{
    // A new form names no original yet, so nothing remembered may limit it.
    forgetReversedInvoice();
    const bool blank = IssuingWindow::wf_lomtkj_add_row();
    m_chooser->fphmxx_initialize();
    if (blank)
        m_chooser->ddlb_fpdm->setFocus();
    return blank;
}

void w_lomt_fptp::forgetReversedInvoice()
{
    m_knownCode.clear();
    m_knownNumber.clear();
    // Zero stands for an unknown total and switches off the comparison in exceedsReversedTotal.
    id_jehj = 0;
    is_fpkjrq.clear();
}

void w_lomt_fptp::rememberReversedInvoice(const RecordStore &header)
{
    m_knownCode = header.text(1, u"jddm");
    m_knownNumber = header.text(1, u"jdhm");
    // Kept without its sign, because amounts are compared by magnitude.
    id_jehj = header.number(1, u"hj").or_(0).magnitude();
    is_fpkjrq = header.dateTime(1, u"kprq").toString("yyyy-MM-dd");
}

bool w_lomt_fptp::knowsReversedInvoice() const
{
    const RecordStore &header = dw_main->store();
    const int row = dw_main->currentRow();
    // The clerk can overtype either field, and then the remembered total and date no longer apply.
    // The test for an empty code keeps two empty values from passing as a match.
    return !m_knownCode.isEmpty() && header.text(row, u"tpdm") == m_knownCode
           && header.text(row, u"tphm") == m_knownNumber;
}

bool w_lomt_fptp::exceedsReversedTotal(const Decimal &amount) const
{
    // With a total of 100, both -100 and 100 pass, and -100.01 exceeds it. An unknown original or
    // a total of zero sets no limit.
    return knowsReversedInvoice() && !id_jehj.isZero() && amount.magnitude() > id_jehj;
}

void w_lomt_fptp::headerEdited(int row, const QString &column, const QString &text)
{
    if (column != u"hj") {
        IssuingWindow::headerEdited(row, column, text);
        return;
    }
    // Puts the typed text into the store first, so that the corrections below aren't overwritten
    // by it.
    dw_main->acceptText();
    const Decimal amount = Decimal::parse(text);
    // The clerk may type the amount without a minus: 50 is stored as -50.
    if (amount > 0)
        dw_main->store().setValue(row, column, -amount);
    if (exceedsReversedTotal(amount)) {
        tell("提示信息", tooMuch);
        // Falls back to the largest amount allowed, the whole original, and selects it for
        // overtyping.
        dw_main->store().setValue(row, column, -id_jehj);
        dw_main->selectText();
    }
}

void w_lomt_fptp::query(const QString &code, const QString &number)
{
    // Happens before anything can fail, so a query that is broken off leaves no limit from the
    // previous original.
    forgetReversedInvoice();
    cb_next->setEnabled(false);
    if (!f_printer_setup(dw_print, true))
        return;
    // The disk may have been away until now, and a noted order may bear the number that it is about to give.
    if (is_fphm.isEmpty())
        settleNotedOrders();
    // Remembers whether the blank form is fresh, which decides at the end whether it has to be
    // prepared again.
    const bool justPrepared = !holdsBlankInvoice();
    if (justPrepared && !prepareBlankInvoice())
        return;
    const DiskVerdict status = askInvoiceStatus(code, number, refusedByQuery);
    // An unread status may concern just this invoice; the form is stopped only if the disk itself
    // doesn't answer either.
    if (status == DiskVerdict::Unread && !f_disk_public_getcurstatus(0, true, false)) {
        // Asking such a disk for a blank invoice would only repeat the complaint.
        wf_lomtkj_state_stop();
        return;
    }
    if (status == DiskVerdict::Suits && wf_skp_read_fpmx(code, number)) {
        m_chooser->clear();
        cb_print->setEnabled(true);
        cb_print->setFocus();
        return;
    }
    // A fresh form is still blank if the status was refused, because no record was read into it.
    // After a failed read, or with a form from before this query, the stores may hold other data
    // and are prepared anew.
    const bool isBlank = justPrepared && status != DiskVerdict::Suits;
    if (isBlank || prepareBlankInvoice())
        focusAndSelect(m_chooser->ddlb_fpdm);
}

// Right after an issue the form still holds the issued invoice.
bool w_lomt_fptp::holdsBlankInvoice() const
{
    const RecordStore &header = dw_main->store();
    const int row = dw_main->currentRow();
    // A form loaded by wf_skp_read_fpmx passes this test too, since that method clears "skm" and
    // the blank number is still unspent.
    return !is_fphm.isEmpty() && header.text(row, u"fpbz") == m_kind.fpbz && header.text(row, u"skm").isEmpty();
}

bool w_lomt_fptp::prepareBlankInvoice()
{
    if (wf_lomtkj_add_row())
        return true;
    // Without a blank invoice there is nothing to issue on, so the form is stopped.
    wf_lomtkj_state_stop();
    return false;
}

bool w_lomt_fptp::wf_skp_read_fpmx(const QString &as_fpdm, const QString &as_fphm)
{
    RecordStore &header = dw_main->store();
    // Reads directly into the form's stores, so a failure here or at the next test can leave them
    // filled; query then prepares a blank form.
    if (!readDiskRecord(as_fpdm, as_fphm, refusedByQuery, header, dw_ysxm->store(), dw_qtxm->store()))
        return false;
    const int row = dw_main->currentRow();
    // The status alone isn't enough: a record of another kind is reported as faulty.
    if (header.text(row, u"fpbz") != invoice_kind::positive) {
        tellFaultyInvoice(as_fpdm, as_fphm, refusedByQuery);
        return false;
    }

    // Must come first, because the next two lines take the original's code and number from the
    // members set here.
    rememberReversedInvoice(header);
    header.setValue(row, u"tpdm", m_knownCode);
    header.setValue(row, u"tphm", m_knownNumber);
    header.setValue(row, u"skm", "");
    fillOwnColumns(row);
    // Header and lines change sign together, so that 100 becomes -100 and meets the checks that
    // multiply by a sign of -1.
    for (const QString column : {"yfxj", "qtfyxj", "hj"})
        negate(header, row, column);
    for (RecordView *grid : {dw_ysxm, dw_qtxm}) {
        for (int line = 1; line <= grid->store().rowCount(); ++line)
            negate(grid->store(), line, "je");
    }
    showRecipient(header.text(row, u"spf"), header.text(row, u"dkbz"));
    return true;
}

void w_lomt_fptp::showRecipient(const QString &spf, const QString &dkbz)
{
    // A group never lets go of its last choice, but the invoice may have no recipient.
    rb_spr_s->group()->setExclusive(false);
    rb_spr_s->setChecked(spf == party::consignee);
    rb_spr_f->setChecked(spf == party::consignor);
    rb_spr_s->group()->setExclusive(true);
    // A box is ticked only for the party that is the recipient, and only if the original is marked
    // as deducted by it.
    cbx_dk_s->setChecked(spf == party::consignee && dkbz == deduction::byRecipient);
    cbx_dk_f->setChecked(spf == party::consignor && dkbz == deduction::byRecipient);
    // Comes before the two calls below, so that those have the last word on the deduction boxes.
    setEntriesEnabled(true);
    // An invoice that wasn't used for a deduction isn't reversed as one, unless the clerk chooses the recipient anew.
    cbx_dk_s->setEnabled(cbx_dk_s->isChecked());
    cbx_dk_f->setEnabled(cbx_dk_f->isChecked());
}

bool w_lomt_fptp::wf_lomtkj_check_data()
{
    // Unlike the shared version this doesn't count the money first, because that could replace the
    // typed total. The original is checked after the form's own fields and before the final look
    // at the disk.
    return checkHeader() && checkLines(m_transportItems, il_row_ysxm) && checkLines(m_otherFees, il_row_qtxm)
           && checkTypedTotal() && checkRest() && checkReversedInvoice() && checkWithDevice();
}

// A typed total needn't equal the lines, so it isn't counted again. A cleared amount leaves no subtotal.
bool w_lomt_fptp::checkTypedTotal()
{
    const RecordStore &header = dw_main->store();
    const int row = dw_main->currentRow();
    // checkTotals reads the subtotals, so they are brought up to date with the lines first.
    countSubtotals();
    if (!checkTotals())
        return false;
    // Only a remembered original can be compared at this point; checkReversedInvoice looks up one
    // that was typed by hand.
    return !exceedsReversedTotal(header.number(row, u"hj")) || refuse(tooMuch, dw_main, row, "hj");
}

bool w_lomt_fptp::checkReversedInvoice()
{
    const RecordStore &header = dw_main->store();
    const int row = dw_main->currentRow();
    const QString code = header.text(row, u"tpdm");
    const QString number = header.text(row, u"tphm");
    // The form of both numbers is checked before they are used to ask the disk or the database.
    if (!isDigits(code, 12))
        return refuse("原始发票代码长度为１２位数字！", dw_main, row, "tpdm");
    if (!isDigits(number, 8))
        return refuse("原始发票号码长度为８位数字！", dw_main, row, "tphm");

    return wf_lomttp_check_tphm(code, number) && wf_lomttp_check_jehj(header.number(row, u"hj"), code, number);
}

bool w_lomt_fptp::wf_lomttp_check_tphm(const QString &as_tpdm, const QString &as_tphm)
{
    const DiskVerdict verdict = askInvoiceStatus(as_tpdm, as_tphm, refusedByPrint);
    // Without an answer the numbers may still be right, so the clerk isn't sent back to them as he
    // is after a refusal.
    if (verdict == DiskVerdict::Unread)
        return offerExit();
    if (verdict != DiskVerdict::Suits)
        wf_lomtkj_state_normal(dw_main, dw_main->currentRow(), "tpdm");
    return verdict == DiskVerdict::Suits;
}

bool w_lomt_fptp::wf_lomttp_check_jehj(const Decimal &as_jehj, const QString &as_fpdm, const QString &as_fphm)
{
    // Taken before forgetReversedInvoice, which would change the answer. Values left from another
    // original are dropped, so that they can't limit this one.
    const bool known = knowsReversedInvoice();
    if (!known)
        forgetReversedInvoice();
    const std::optional<QString> status = readFormStatus(true, as_fpdm, as_fphm, true);
    if (!status)
        return offerExit();
    // The disk has a readable record only for an issued invoice; for any other status the total
    // comes from the database.
    if (status != form_status::issued)
        return checkAgainstDatabase(as_jehj, as_fpdm, as_fphm);

    // Separate stores, because reading into the form would overwrite what the clerk has entered.
    RecordStore header(d_lomt_fptp_main);
    RecordStore transportItems(d_lomt_fptp_ysxm);
    RecordStore otherFees(d_lomt_fptp_qtxm);
    // For a known original a failed read is no obstacle, since the total remembered from the query
    // still serves. For one typed by hand there is no such total, and the check ends.
    if (known) {
        if (!f_skp_read_fpmx_code(false, as_fpdm, as_fphm, header, transportItems, otherFees, false))
            return checkEarlierReversals(as_jehj);
    } else if (!readDiskRecord(as_fpdm, as_fphm, refusedByPrint, header, transportItems, otherFees)) {
        return offerExit();
    }
    rememberReversedInvoice(header);
    return checkEarlierReversals(as_jehj);
}

// For another disk's invoice, or one whose record is gone. If the database lacks it too, nothing can be compared.
bool w_lomt_fptp::checkAgainstDatabase(const Decimal &total, const QString &code, const QString &number)
{
    const std::optional<QString> kind = storedKind(code, number);
    if (kind == invoice_kind::voided || kind == invoice_kind::negative) {
        tell("提示信息", invoiceName(code, number)
                             + (kind == invoice_kind::voided ? refusedByPrint.voided : refusedByPrint.negative));
        wf_lomtkj_state_normal(dw_main, dw_main->currentRow(), "tpdm");
        return false;
    }
    // A missing kind gives a null total and is told as a read failure below. An original without
    // stored rows comes to 0, which later passes as no limit.
    const Decimal whole = kind ? storedTotal("JDDM = ? and JDHM = ?", code, number, invoice_kind::positive) : Decimal();
    if (whole.isNull()) {
        tellReadFailure(sqlca.errorText());
        return offerExit();
    }
    // Sets the code and number along with the total, because checkEarlierReversals works from
    // these members and ignores a total whose invoice doesn't match the header.
    m_knownCode = code;
    m_knownNumber = number;
    id_jehj = whole;
    return checkEarlierReversals(total);
}

bool w_lomt_fptp::checkEarlierReversals(const Decimal &total)
{
    const int row = dw_main->currentRow();
    // The amount alone is compared first, which needs no database.
    if (exceedsReversedTotal(total))
        return refuse(tooMuch, dw_main, row, "hj");
    if (id_jehj.isZero())
        return true;

    // A noted reversal may not be in the database yet and would be missing from the sum below. It
    // is settled first, and if it is still open the sum can't be relied on.
    if (isReversalNoted(m_knownCode + m_knownNumber))
        settleNotedOrders();
    if (isReversalNoted(m_knownCode + m_knownNumber)) {
        tell("错误信息", "原始发票还有一张负数发票没有处理完毕，现在不能再对它开具负数发票！");
        return offerExit();
    }

    const Decimal reversed = storedTotal("TPDM = ? and TPHM = ?", m_knownCode, m_knownNumber, invoice_kind::negative);
    if (reversed.isNull()) {
        tellReadFailure(sqlca.errorText());
        return offerExit();
    }
    // With an original of 1000 and 600 already reversed, -400 comes to exactly 1000 and passes,
    // while -500 comes to 1100 and is refused.
    if (!exceedsReversedTotal(total.magnitude() + reversed))
        return true;
    return refuse(tooMuch, dw_main, row, "hj",
                  "原始发票总金额为 " + id_jehj.toGroupedString(2) + "，其中已经开具负数发票 "
                      + reversed.toGroupedString(2) + "。");
}

// Moves the focus to exit without locking the form, and returns false so that a check can end with
// it.
bool w_lomt_fptp::offerExit()
{
    cb_exit->setFocus();
    return false;
}

// Without a day limit that can be read nobody knows whether the invoice may still be reversed.
bool w_lomt_fptp::wf_skp_read_jksj()
{
    // A limit of 0 or more is accepted at once; the last error code is consulted only if the limit
    // is negative.
    return IssuingWindow::wf_skp_read_jksj() && (il_tpxdts >= 0 || f_disk_public_getlasterr_code("09D107"));
}

// The disk also limits how long after its issue an invoice can be reversed.
bool w_lomt_fptp::isInTime()
{
    if (!IssuingWindow::isInTime())
        return false;
    // A limit of 0 means none here. The date is missing if the original's total came from the
    // database alone, and then the limit isn't applied.
    if (il_tpxdts <= 0 || !knowsReversedInvoice() || is_fpkjrq.isEmpty())
        return true;
    // Dates written as year, month and day sort as text in the order of time. With a limit of 30
    // days and a disk date of 31 March, an original of 1 March still passes.
    if (is_fpkjrq >= idt_skpdate.date().addDays(-il_tpxdts).toString("yyyy-MM-dd"))
        return true;
    tell("提示信息", "此张发票已经超过开负数发票限定天数，不能对此张发票开具负数发票！");
    return false;
}
