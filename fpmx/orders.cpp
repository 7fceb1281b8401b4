#include "fpmx/orders.h"

#include "base/codes.h"
#include "device/device_call.h"
#include "device/device_errors.h"
#include "device/outside_functions.h"
#include "device/tax_control_disk.h"
#include "fpmx/fpmx.h"
#include "fpmx/invoice_record.h"
#include "fpmx/str_lomt_fpmx.h"
#include "windows/message_box.h"

namespace {

// Asks the disk what an order has left under this invoice code and number. Failed: its status is still one of those
// from before the order. Only such a status tells that nothing happened; a missing record doesn't.
DeviceOutcome findRecord(const QString &codeAndNumber, const QStringList &statusesBefore, QString &record)
{
    const int codeLength = gstr_fpmx_len_main.jddm;
    QString status;
    if (!f_disk_skp_getinvostatus(false, codeAndNumber.left(codeLength), codeAndNumber.mid(codeLength), status, false))
        return DeviceOutcome::Unknown;
    if (statusesBefore.contains(status))
        return DeviceOutcome::Failed;

    ReplyBuffer reply(longestInvoiceDetail);
    const QByteArray condition = gbk::encode(codeAndNumber + "0001");
    const int state = outside::readinvodetail(0, condition, reply.bytes());
    record = reply.text();
    return state == 0 && !record.isEmpty() ? DeviceOutcome::Done : DeviceOutcome::Unknown;
}

// Only a whole tax-control code is one.
bool takeControlCode(const QString &reply, QString &code)
{
    const QString text = trimBlanks(reply.left(gstr_fpmx_len_main.skm));
    if (text.size() != gstr_fpmx_len_main.skm)
        return false;
    code = text;
    return true;
}

// The disk has looked at the order and turned it down. Any other failure says nothing about its effect.
bool isRefusal(int state)
{
    return state == -3 || (state == -1 && lastDeviceErrorCode().toUpper().startsWith(u"09D1"));
}

// Carries out an order and reports why it failed. The disk may have carried it out whatever it answers, so after a
// failure `lookUp` tells what became of it.
DeviceOutcome order(bool tip, const std::function<int()> &operation, const std::function<DeviceOutcome()> &lookUp)
{
    bool answerLost = false;
    DeviceCall call(0, true, tip);
    const int state = call.repeat([&] {
        const int answer = operation();
        answerLost = answerLost || answer == -2;
        return answer;
    });
    if (state == 0)
        return DeviceOutcome::Done;

    // Before anything else is asked, because the device only remembers its last refusal.
    // One that follows a lost answer may refuse the order just because it has been carried out.
    const bool refused = !answerLost && isRefusal(state);
    const QString reason = call.failureText(state);
    DeviceOutcome outcome = lookUp();
    if (outcome == DeviceOutcome::Unknown && refused)
        outcome = DeviceOutcome::Failed;
    if (outcome == DeviceOutcome::Failed && tip)
        tell("提示信息", reason);
    return outcome;
}

}

DeviceOutcome f_disk_skp_makeoutinvo(int ai_fplx, const QString &as_dkbz, const QString &as_fpmx, QString &as_skm,
                                     bool ab_tip)
{
    const qint16 kind = ai_fplx == 0 || ai_fplx == 1 ? qint16(ai_fplx) : -1;
    const qint16 deducted = as_dkbz == deduction::byRecipient ? 1 : 0;
    const QByteArray detail = gbk::encode(as_fpmx);

    as_skm = "";
    return order(
        ab_tip,
        [&] {
            ReplyBuffer reply(1024);
            const int state = outside::makeoutinvo(kind, deducted, detail, reply.bytes());
            // An answer without the code is as good as lost.
            return state == 0 && !takeControlCode(reply.text(), as_skm) ? -2 : state;
        },
        [&] { return findIssued(as_fpmx, as_skm); });
}

DeviceOutcome findIssued(const QString &as_fpmx, QString &as_skm)
{
    const str_lomt_fpmx_len_main &len = gstr_fpmx_len_main;
    const QString form = formOfInvoiceRecord(as_fpmx);
    QString record;
    const DeviceOutcome found = findRecord(form, {form_status::blank}, record);
    if (found != DeviceOutcome::Done)
        return found;

    // The form is used, so only a whole record can tell that it isn't by this invoice.
    // The disk chooses the letter case of its hex digits.
    const QString body = record.mid(record_head::size);
    const bool isThis = body.startsWith(as_fpmx, Qt::CaseInsensitive);
    if (isThis && body.size() == as_fpmx.size() + len.skm)
        return takeControlCode(body.right(len.skm), as_skm) ? DeviceOutcome::Done : DeviceOutcome::Unknown;
    QString state;
    str_lomt_fpmx_field_data another;
    const bool anotherInvoice = !isThis && f_skp_parse_fpmx(record, state, another)
        && formOfInvoiceRecord(body) == form;
    return anotherInvoice ? DeviceOutcome::Failed : DeviceOutcome::Unknown;
}

DeviceOutcome f_disk_skp_blankoutinvo(const QString &as_fpmx, bool ab_tip)
{
    const QByteArray detail = gbk::encode(as_fpmx);
    return order(
        ab_tip, [&] { return outside::blankoutinvo(detail); }, [&] { return findVoid(as_fpmx); });
}

DeviceOutcome findVoid(const QString &as_fpmx)
{
    const QString form = formOfVoidRecord(as_fpmx);
    QString record;
    const DeviceOutcome found =
        findRecord(form, {form_status::blank, form_status::issued, form_status::negative}, record);
    if (found != DeviceOutcome::Done)
        return found;
    QString state;
    str_lomt_fpmx_field_data invoice;
    const str_lomt_fpmx_field_main &main = invoice.str_lomt_fpmx_main;
    if (!f_skp_parse_fpmx(record, state, invoice) || main.jddm + main.jdhm != form)
        return DeviceOutcome::Unknown;

    const bool thisVoid = main.fpbz == invoice_kind::voided
        && makeVoidRecord(main.jddm, main.jdhm, main.hj, main.zfrq, main.zfr).text == as_fpmx;
    return thisVoid ? DeviceOutcome::Done : DeviceOutcome::Failed;
}
