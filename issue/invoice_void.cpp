#include "issue/invoice_void.h"

#include "device/conversions.h"
#include "device/device.h"
#include "device/silent_failure.h"
#include "fpmx/orders.h"
#include "fpmx/str_lomt_fpmx.h"
#include "values/gbk.h"

namespace {

struct Field {
    QString caption;
    QString text;
    int width;
};

QString amount(const Decimal &number, int places, int width)
{
    return number.isNull() ? QString() : f_conversion_double2hex(number, places, width);
}

}

DeviceOutcome InvoiceVoid::wf_skp_write_fpmx(const QString &as_fpdm, const QString &as_fphm, const Decimal &ad_jehj,
                                             const QDateTime &adt_zfrq, const QString &as_zfr)
{
    const str_lomt_fpmx_len_main &width = gstr_fpmx_len_main;
    const str_lomt_fpmx_dec_main &places = gstr_fpmx_dec_main;
    const Decimal total = ad_jehj.magnitude();
    const QString voider = trimBlanks(as_zfr);

    const std::initializer_list<Field> fields = {
        {"作废日期", adt_zfrq.toString("yyyyMMdd"), width.zfrq},
        {"合计", amount(total, places.hj, width.hj), width.hj},
        {"合计", amount(total, places.flje1, width.flje1), width.flje1},
        {"合计", amount(0, places.flje2, width.flje2), width.flje2},
        {"合计", amount(0, places.flje3, width.flje3), width.flje3},
        {"合计", amount(0, places.flje4, width.flje4), width.flje4},
        {"合计", amount(0, places.flje5, width.flje5), width.flje5},
        {"合计", amount(0, places.flje6, width.flje6), width.flje6},
        {"作废人", voider.isEmpty() || !gbk::holds(voider) ? QString() : f_conversion_asc2hex(voider, width.zfr),
         width.zfr},
        {"发票代码", trimBlanks(as_fpdm).toUpper(), width.jddm},
        {"发票号码", trimBlanks(as_fphm).toUpper(), width.jdhm}};

    QString record;
    for (const Field &field : fields) {
        if (gbk::length(field.text) != field.width) {
            tell("错误信息", field.caption + " 的内容不符合税控盘的要求，不能作废此张发票！");
            return DeviceOutcome::Failed;
        }
        record += field.text;
    }

    DeviceOutcome outcome = DeviceOutcome::Failed;
    reported([&] {
        outcome = f_disk_skp_blankoutinvo(record, true);
        return outcome != DeviceOutcome::Failed;
    });
    return outcome == DeviceOutcome::Unknown ? holdUnknownOutcome(record) : outcome;
}

DeviceOutcome InvoiceVoid::lookAgain()
{
    const QString record = std::exchange(m_unsettled, QString());
    // Opens a disk that has been plugged in again.
    const bool reachable = f_disk_public_getcurstatus(0, true, false);
    const DeviceOutcome outcome = reachable ? findVoid(record) : DeviceOutcome::Unknown;
    return outcome == DeviceOutcome::Unknown ? holdUnknownOutcome(record) : outcome;
}

DeviceOutcome InvoiceVoid::holdUnknownOutcome(const QString &record)
{
    m_unsettled = record;
    tell("错误信息", "税控盘没有应答，不能确定此张发票是否已经作废！请检查税控盘，然后再次作废！");
    return DeviceOutcome::Unknown;
}
