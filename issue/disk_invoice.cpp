#include "issue/disk_invoice.h"

#include "base/codes.h"
#include "base/globals.h"
#include "common/order_note.h"
#include "device/replies.h"
#include "fpmx/fpmx.h"
#include "windows/message_box.h"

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

DiskVerdict askInvoiceStatus(const QString &as_fpdm, const QString &as_fphm, const StatusRefusals &refusals)
{
    const std::optional<QString> status = readFormStatus(true, as_fpdm, as_fphm, true);
    if (!status)
        return DiskVerdict::Unread;

    const std::initializer_list<std::pair<QString, QString>> known = {
        {form_status::issued, refusals.issued},         {form_status::negative, refusals.negative},
        {form_status::voidedBlank, refusals.voided},    {form_status::voided, refusals.voided},
        {form_status::voidedNegative, refusals.voided}, {form_status::blank, refusals.blank},
        {form_status::foreign, refusals.foreign},       {form_status::deleted, refusals.deleted}};
    for (const auto &[code, refusal] : known) {
        if (status != code)
            continue;
        if (refusal.isEmpty())
            return DiskVerdict::Suits;
        const QString text = invoiceName(as_fpdm, as_fphm) + refusal;
        if (code == form_status::foreign && refusals.foreignIsAsked)
            return ask("提示信息", text) ? DiskVerdict::Suits : DiskVerdict::Refused;
        tell("提示信息", text);
        return DiskVerdict::Refused;
    }
    tellFaultyInvoice(as_fpdm, as_fphm, refusals);
    return DiskVerdict::Refused;
}

DiskVerdict askNextForm(const QString &code, const QString &number, const StatusRefusals &refusals)
{
    // The database first: another program may use the form meanwhile, and then the disk says so.
    const bool isStored = !storedKind(code, number).value_or("").isEmpty();
    const DiskVerdict verdict = askInvoiceStatus(code, number, refusals);
    if (verdict != DiskVerdict::Suits || !isStored)
        return verdict;
    tell("错误信息", invoiceName(code, number) + refusals.stored, "请管理员检查是否使用了正确的税控盘和数据库。");
    return DiskVerdict::Refused;
}

bool readDiskInvoice(const QString &as_fpdm, const QString &as_fphm, const StatusRefusals &refusals,
                     RecordStore &dw_win_main, RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm)
{
    return askInvoiceStatus(as_fpdm, as_fphm, refusals) == DiskVerdict::Suits
           && readDiskRecord(as_fpdm, as_fphm, refusals, dw_win_main, dw_win_ysxm, dw_win_qtxm);
}

bool readDiskRecord(const QString &as_fpdm, const QString &as_fphm, const StatusRefusals &refusals,
                    RecordStore &dw_win_main, RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm)
{
    QString status;
    str_lomt_fpmx_field_data invoice;
    const RecordRead read = readInvoiceRecord(false, as_fpdm, as_fphm, status, invoice, true);
    // Only now: without its row the form would vanish behind the box of a failed read.
    for (RecordStore *store : {&dw_win_main, &dw_win_ysxm, &dw_win_qtxm})
        store->reset();
    if (read == RecordRead::Done)
        return f_skp_write_fpmx_datawindow(invoice, true, status, dw_win_main, dw_win_ysxm, dw_win_qtxm);

    dw_win_main.insertRow();
    if (read == RecordRead::Faulty)
        tellFaultyInvoice(as_fpdm, as_fphm, refusals);
    return false;
}
