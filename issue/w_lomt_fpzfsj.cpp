/*
 * Voids an invoice that has already been issued, both in the form and in the database. The chooser
 * hands a code and number to wf_skp_read_fpmx, which shows the invoice and lets
 * wf_lomtzfsj_get_skp_data decide whether it may be voided. check_data puts the same question to
 * the disk again, and saveVoid then updates the stored row or inserts the whole invoice. The
 * header row of dw_main carries the kind, the voiding date and time, and the user's name between
 * these steps.
 */
#include "issue/w_lomt_fpzfsj.h"

#include "base/codes.h"
#include "base/globals.h"
#include "datawindows/issue/issue.h"
#include "device/device.h"
#include "device/replies.h"
#include "issue/void_checks.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_fpzfsj, WindowKind::Sheet)

namespace {

// Issued and negative invoices have no text because they are what this window voids. Each other
// text gives the reason for a refusal.
const StatusRefusals refusals = {
    .issued = {},
    .negative = {},
    .voided = "的发票已经作废，不能对此张发票再次作废！",
    .blank = "的发票未开具，不能作废此张发票！",
    .foreign = "的发票不在本税控盘中，不能作废此张发票！",
    .deleted = "已开具发票，对应的发票明细数据已被删除，不能作废此张发票！",
    .faulty = "有问题，不能作废此张发票！"};

}

w_lomt_fpzfsj::w_lomt_fpzfsj()
    : VoidWindow({.title = "已开具Varnel统一发票作废",
                  .layouts = {d_lomt_fpzfsj_main, d_lomt_fpzfsj_ysxm, d_lomt_fpzfsj_qtxm},
                  .chooserCaption = "请输入需要作废的发票信息：    发票代码：",
                  .exitTag = "退出Varnel统一发票作废！"},
                 1)
{
}

void w_lomt_fpzfsj::startForm()
{
    openChooser(cb_zf, std::bind_front(&w_lomt_fpzfsj::wf_skp_read_fpmx, this));
}

void w_lomt_fpzfsj::restartForm()
{
    showBlankInvoice();
    offerNext();
}

bool w_lomt_fpzfsj::wf_skp_read_fpmx(const QString &as_fpdm, const QString &as_fphm)
{
    if (!showDiskInvoice(as_fpdm, as_fphm, refusals) || wf_lomtzfsj_get_skp_data(as_fpdm, as_fphm) != DiskVerdict::Suits)
        return false;
    // Entered only once the invoice is shown and may be voided. Both ways of saving take the name
    // from this cell.
    dw_main->store().setValue(headerRow, u"zfr", gs_yh_mc);
    return true;
}

DiskVerdict w_lomt_fpzfsj::wf_lomtzfsj_get_skp_data(const QString &as_fpdm, const QString &as_fphm)
{
    // The status comes first, so that no dates are read for an invoice that is refused anyway.
    if (const DiskVerdict verdict = askInvoiceStatus(as_fpdm, as_fphm, refusals); verdict != DiskVerdict::Suits)
        return verdict;
    if (!wf_skp_read_jksj() || !wf_skp_read_time())
        return DiskVerdict::Unread;
    if (!wf_lomtzfsj_compare_jksj())
        return DiskVerdict::WrongDate;
    // check_data comes through here again, so the moment that gets saved is that of the last
    // check, not of the loading.
    dw_main->store().setValue(headerRow, u"zfrq", idt_skpdate);
    dw_main->store().setValue(headerRow, u"zfsj", idt_skptime);
    return DiskVerdict::Suits;
}

bool w_lomt_fpzfsj::wf_skp_read_jksj()
{
    const std::optional<QDate> declared = readLastDeclarationDate(true, true);
    if (!declared)
        return false;
    // The day becomes its midnight: after a declaration on 2006-10-20, an invoice dated 2006-10-20
    // is refused and one dated 2006-10-21 passes this limit.
    idt_jksjzfrq = declared->startOfDay();
    return DiskReads::wf_skp_read_jksj() && (idt_sbsjqsrq.isValid() || f_disk_public_getlasterr_code("09D107"));
}

bool w_lomt_fpzfsj::wf_lomtzfsj_compare_jksj()
{
    const QDateTime issued = dw_main->store().dateTime(headerRow, u"kprq");
    if (!issued.isValid())
        return accept("无法正确获取日期！请重新进入本页面！");
    // The two limits differ at the edge: an invoice dated on the first day of the reporting period
    // passes, one dated on the last declared day doesn't.
    if (issued < idt_sbsjqsrq || issued <= idt_jksjzfrq) {
        tell("提示信息", "此张发票数据已经报送税务机关，现在不能作废此张发票！");
        return false;
    }
    const QDate date = issued.date();
    const QDate today = idt_skpdate.date();
    // The year has to match too, or an invoice of October 2005 would pass in October 2006.
    if (date.year() != today.year() || date.month() != today.month()) {
        tell("提示信息", "非当月开具的发票不能作废！");
        return false;
    }
    return isBeforeDeadline();
}

QString w_lomt_fpzfsj::voidingWarning() const
{
    const BusyNotice busy(BusyNotice::Input::Kept);
    const RecordStore &header = dw_main->store();
    QString reversals;
    // Looks for negative invoices that name this one as the invoice they reverse. One that has
    // itself been voided has lost its negative kind and isn't listed.
    sqlca.select("select JDDM, JDHM from BDQMRLXVDCNZK where TPDM = ? and TPHM = ? and FPBZ = ? order by JDDM, JDHM",
                 {header.text(headerRow, u"jddm"), header.text(headerRow, u"jdhm"), invoice_kind::negative}, {{}, {}},
                 [&reversals](Values &row) {
                     reversals += invoiceName(row[0].text(), row[1].text()) + '\n';
                     return true;
                 });
    if (reversals.isEmpty())
        return {};
    return "对此张发票已经开具了有效的负数发票：\n" + reversals + "作废此张发票后，负数发票仍然有效，其金额仍会从合计中扣除。";
}

bool w_lomt_fpzfsj::check_data()
{
    RecordStore &header = dw_main->store();
    // Set before the check, which gets the header as it would be saved. insertInvoice stores this
    // cell, while the update writes the kind itself.
    header.setValue(headerRow, u"fpbz", invoice_kind::voided);
    return accept(checkIssuedInvoice(header, headerRow, dw_ysxm->store(), dw_qtxm->store()))
           && acceptDisk(wf_lomtzfsj_get_skp_data(header.text(headerRow, u"jddm"), header.text(headerRow, u"jdhm")));
}

QString w_lomt_fpzfsj::saveVoid()
{
    const RecordStore &header = dw_main->store();
    const Value code = header.value(headerRow, u"jddm");
    const Value number = header.value(headerRow, u"jdhm");
    Values found;
    // Only a single stored row is updated; otherwise the invoice goes to insertInvoice.
    if (sqlca.selectRow("select JQBH from BDQMRLXVDCNZK where JDDM = ? and JDHM = ?", {code, number}, {{}}, found) != 1)
        return insertInvoice();

    UnitOfWork work(sqlca);
    const bool changed = sqlca.execute("update BDQMRLXVDCNZK set FPBZ = '1', ZFRQ = ?, ZFSJ = ?, ZFR = ? "
                                       "where JDDM = ? and JDHM = ?",
                                       {header.value(headerRow, u"zfrq"), header.value(headerRow, u"zfsj"),
                                        header.value(headerRow, u"zfr"), code, number}) == 1;
    // An empty text means success. Unless exactly one row was changed, the commit is skipped and
    // the table's name is returned as the failure.
    return changed && work.commit() ? QString() : QString("BDQMRLXVDCNZK");
}

// The invoice was issued, but the database has never seen it.
QString w_lomt_fpzfsj::insertInvoice()
{
    // The details have to go in with the header, which by now holds the voided kind, the date, the
    // time and the user's name.
    return saveTogether({&dw_main->store(), &dw_ysxm->store(), &dw_qtxm->store()});
}

void w_lomt_fpzfsj::offerNext()
{
    // A disabled control can't take the focus, so the chooser is enabled before its list gets it.
    m_chooser->setEnabled(true);
    m_chooser->fphmxx_initialize();
    m_chooser->ddlb_fpdm->setFocus();
}
