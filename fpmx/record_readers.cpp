#include "fpmx/fpmx.h"

#include "base/codes.h"
#include "device/device.h"
#include "device/tax_control_disk.h"
#include "fpmx/day_walk.h"
#include "fpmx/str_lomt_fpmx.h"
#include "values/gbk.h"

namespace {

// Splits each day's reply into its records. False from the receiver means that the record can't be understood.
bool readRecords(bool check, QDate from, QDate to, const std::function<bool(const QString &record)> &receive)
{
    return readDays(check, from, to, [&](QDate day, const QString &records) {
        qsizetype end = records.size();
        while (end > 0 && records[end - 1] == u' ')
            --end;
        qsizetype start = 0;
        while (start < end) {
            const qsizetype body = record_head::bodyLength(records.mid(start, record_head::size));
            const QString record = records.mid(start, record_head::size + body);
            // A damaged length would make the rest of the day disappear.
            if (body < gstr_fpmx_len_main.min_len || record.size() != record_head::size + body || !receive(record)) {
                tellUnreadableDay(day, "发票明细数据有误！");
                return false;
            }
            start += record.size();
        }
        return true;
    });
}

bool contains(const QString &field, const QString &criterion)
{
    return criterion.isEmpty() || field.contains(trimBlanks(criterion));
}

}

RecordRead readInvoiceRecord(bool check, const QString &code, const QString &number, QString &status,
                             str_lomt_fpmx_field_data &invoice, bool tip)
{
    if (trimBlanks(code).size() != 12 || trimBlanks(number).size() != 8)
        return RecordRead::Faulty;

    QString record;
    if (!f_disk_skp_readinvodetail(check, 0, {}, {}, code, number, number, record, tip))
        return RecordRead::Unread;

    const bool sound = record.size() >= gstr_fpmx_len_main.min_len && f_skp_parse_fpmx(record, status, invoice);
    return sound ? RecordRead::Done : RecordRead::Faulty;
}

bool f_skp_read_fpmx_code(bool ab_check, const QString &as_fpdm, const QString &as_fphm, RecordStore &dw_win_main,
                          RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm, bool ab_tip)
{
    QString status;
    str_lomt_fpmx_field_data invoice;
    return readInvoiceRecord(ab_check, as_fpdm, as_fphm, status, invoice, ab_tip) == RecordRead::Done
        && f_skp_write_fpmx_datawindow(invoice, true, status, dw_win_main, dw_win_ysxm, dw_win_qtxm);
}

bool f_skp_read_fpmx_date(bool ab_check, QDate adate_qs, QDate adate_zz, const QString &as_dkbz, RecordStore &dw_win)
{
    if (!adate_qs.isValid() || !adate_zz.isValid() || !f_disk_public_getcurstatus(0, true, true))
        return false;

    return readRecords(ab_check, adate_qs, adate_zz, [&](const QString &record) {
        QString status = record_head::status(record);
        if (status != form_status::issued && status != form_status::negative)
            return true;
        str_lomt_fpmx_field_data invoice;
        if (!f_skp_parse_fpmx(record, status, invoice))
            return false;
        if (as_dkbz.isEmpty() || as_dkbz == invoice.str_lomt_fpmx_main.dkbz)
            f_skp_write_fpmx_datawindow(invoice, false, status, dw_win, dw_win, dw_win);
        return true;
    });
}

bool f_skp_read_fpmx_demand(bool ab_check, QDate adate_qs, QDate adate_zz, const QString &as_fpdm,
                            const QString &as_fphm_qs, const QString &as_fphm_zz, const QString &as_skpbh,
                            const QString &as_shrsbh, const QString &as_fhrsbh, const QString &as_cyrsbh,
                            const QString &as_zgswjg_dm, const QString &as_kpr, const QString &as_dkbz,
                            const QString &as_fpbz, bool ab_child, RecordStore &dw_win_main,
                            RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm)
{
    const bool knownFlag = as_dkbz.isEmpty() || as_dkbz == deduction::none || as_dkbz == deduction::byRecipient;
    if (!adate_qs.isValid() || !adate_zz.isValid() || as_fphm_qs.size() != 8 || as_fphm_zz.size() != 8 || !knownFlag
        || as_fpbz.size() != 3 || !f_disk_public_getcurstatus(0, true, true))
        return false;

    return readRecords(ab_check, adate_qs, adate_zz, [&](const QString &record) {
        QString status;
        str_lomt_fpmx_field_data invoice;
        if (!f_skp_parse_fpmx(record, status, invoice))
            return false;
        if (f_skp_read_fpmx_demand_parse(as_fpdm, as_fphm_qs, as_fphm_zz, as_skpbh, as_shrsbh, as_fhrsbh, as_cyrsbh,
                                         as_zgswjg_dm, as_kpr, as_dkbz, as_fpbz, invoice))
            f_skp_write_fpmx_datawindow(invoice, ab_child, status, dw_win_main, dw_win_ysxm, dw_win_qtxm);
        return true;
    });
}

bool f_skp_read_fpmx_demand_parse(const QString &as_fpdm, const QString &as_fphm_qs, const QString &as_fphm_zz,
                                  const QString &as_skpbh, const QString &as_shrsbh, const QString &as_fhrsbh,
                                  const QString &as_cyrsbh, const QString &as_zgswjg_dm, const QString &as_kpr,
                                  const QString &as_dkbz, const QString &as_fpbz,
                                  const str_lomt_fpmx_field_data &astr_fpmx)
{
    const str_lomt_fpmx_field_main &main = astr_fpmx.str_lomt_fpmx_main;
    const bool kindMatches = as_fpbz.isNull() || as_fpbz == u"111"
        || (as_fpbz == u"100" && main.fpbz == invoice_kind::positive)
        || (as_fpbz == u"010" && main.fpbz == invoice_kind::voided)
        || (as_fpbz == u"001" && main.fpbz == invoice_kind::negative);
    return kindMatches && contains(main.jddm, as_fpdm) && main.jdhm >= as_fphm_qs && main.jdhm <= as_fphm_zz
        && contains(main.jqbh, as_skpbh) && contains(main.shrsbh, as_shrsbh) && contains(main.fhrsbh, as_fhrsbh)
        && contains(main.cyrsbh, as_cyrsbh) && contains(main.zgswjg_dm, as_zgswjg_dm) && contains(main.kpr, as_kpr)
        && (as_dkbz.isEmpty() || main.dkbz == trimBlanks(as_dkbz));
}
