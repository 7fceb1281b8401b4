#include "issue/disk_invoice.h"

#include "base/globals.h"
#include "device/silent_failure.h"
#include "device/tax_control_disk.h"
#include "fpmx/fpmx.h"

void fillCarrier(RecordStore &header, int row)
{
    header.setValue(row, u"jqbh", gs_skpbh);
    header.setValue(row, u"cyr", gs_dkdw_mc);
    header.setValue(row, u"cyrsbh", gs_dkdw_dm);
    header.setValue(row, u"zgswjg_mc", gs_zgswjg_mc);
    header.setValue(row, u"zgswjg_dm", gs_zgswjg_dm);
}

void tellFaultyInvoice(const QString &code, const QString &number, const StatusRefusals &refusals)
{
    tell("提示信息", "发票的发票代码：" + code + "  发票号码：" + number + "  " + refusals.faulty);
}

InvoiceStatus askInvoiceStatus(const QString &as_fpdm, const QString &as_fphm, const StatusRefusals &refusals)
{
    QString status;
    if (!reported([&] { return f_disk_skp_getinvostatus(true, as_fpdm, as_fphm, status, true); }))
        return InvoiceStatus::Unread;

    const std::initializer_list<std::pair<QStringView, QString>> known = {
        {u"00", refusals.issued}, {u"01", refusals.negative}, {u"02", refusals.voided}, {u"03", refusals.voided},
        {u"04", refusals.voided}, {u"10", refusals.blank}, {u"11", refusals.foreign}, {u"12", refusals.deleted}};
    for (const auto &[code, refusal] : known) {
        if (status != code)
            continue;
        if (refusal.isEmpty())
            return InvoiceStatus::Suits;
        const QString text = "发票代码为：" + as_fpdm + "  发票号码为：" + as_fphm + "  " + refusal;
        if (code == u"11" && refusals.foreignIsAsked)
            return ask("提示信息", text) ? InvoiceStatus::Suits : InvoiceStatus::Refused;
        tell("提示信息", text);
        return InvoiceStatus::Refused;
    }
    tellFaultyInvoice(as_fpdm, as_fphm, refusals);
    return InvoiceStatus::Refused;
}

bool readDiskInvoice(const QString &as_fpdm, const QString &as_fphm, const StatusRefusals &refusals,
                     RecordStore &dw_win_main, RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm)
{
    return askInvoiceStatus(as_fpdm, as_fphm, refusals) == InvoiceStatus::Suits
           && readDiskRecord(as_fpdm, as_fphm, refusals, dw_win_main, dw_win_ysxm, dw_win_qtxm);
}

bool readDiskRecord(const QString &as_fpdm, const QString &as_fphm, const StatusRefusals &refusals,
                    RecordStore &dw_win_main, RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm)
{
    for (RecordStore *store : {&dw_win_main, &dw_win_ysxm, &dw_win_qtxm})
        store->reset();
    const int boxesBefore = shownBoxCount();
    if (f_skp_read_fpmx_code(false, as_fpdm, as_fphm, dw_win_main, dw_win_ysxm, dw_win_qtxm, true))
        return true;

    dw_win_main.insertRow();
    if (shownBoxCount() > boxesBefore)
        return false;
    // Either the disk doesn't answer, or what it answered makes no sense.
    const QDate unused = QDate::currentDate();
    QString record;
    if (reported([&] {
            return f_disk_skp_readinvodetail(false, 0, unused, unused, as_fpdm, as_fphm, as_fphm, record, true);
        }))
        tellFaultyInvoice(as_fpdm, as_fphm, refusals);
    return false;
}
