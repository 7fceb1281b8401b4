/*
 * Passes requests to the tax-control disk, each through a DeviceCall of its own with 0 as first
 * argument. Most wrappers are a single read() into the caller's text or a single write(). Where a
 * particular state or error code is really an answer, the wrapper runs the outside function
 * through repeat(), looks at the state itself and leaves the remaining ones to finish(). Dates go
 * out as eight digits, and texts come back undivided for others to take apart.
 */
#include "device/tax_control_disk.h"

#include "base/globals.h"
#include "device/conversions.h"
#include "device/device_call.h"
#include "device/device_errors.h"
#include "device/outside_functions.h"

namespace {

// A date that isn't set gives the empty text.
QString digits(QDate date)
{
    return date.toString("yyyyMMdd");
}

}

bool f_disk_skp_getinvostatus(bool ab_check, const QString &as_fpdm, const QString &as_fphm, QString &as_fpstatus,
                              bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip).read(as_fpstatus, 1024, outside::getinvostatus, as_fpdm, as_fphm);
}

bool f_disk_skp_readinvodetail(bool ab_check, int ai_mode, QDate adate_qs, QDate adate_zz, const QString &as_fpdm,
                               const QString &as_fphm_qs, const QString &as_fphm_zz, QString &as_fpmx, bool ab_tip)
{
    // For reading by date, both days are joined without a separator: 2006-09-01 and 2006-09-30
    // give 2006090120060930. Mode 0 replaces this below.
    QString condition = digits(adate_qs) + digits(adate_zz);
    if (ai_mode == 0) {
        // Both ends belong to the range, hence the 1: numbers 00000010 to 00000014 are 5 invoices.
        // The disk is given the first number and this count, not the last number.
        const qint64 count = as_fphm_zz.toLongLong() - as_fphm_qs.toLongLong() + 1;
        // A reversed range ends here, before the disk is called, and shows nothing.
        if (count < 1)
            return false;
        condition = as_fpdm + as_fphm_qs + f_conversion_double2hex(count, 0, 4);
    }
    DeviceCall call(0, ab_check, ab_tip);
    return call.finish(
        call.reply(as_fpmx, longestInvoiceDetail, outside::readinvodetail, ai_mode == 0 || ai_mode == 1 ? ai_mode : -1,
                   condition));
}

bool f_disk_skp_queryinvosection(bool ab_check, QString &as_fpdxx, bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip).read(as_fpdxx, 65536, outside::queryinvosection);
}

bool f_disk_skp_querylastinvodetail(bool ab_check, QString &as_fpmx, bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip).read(as_fpmx, 65536, outside::querylastinvodetail);
}

bool f_disk_skp_querycursum(bool ab_check, QString &as_fpxx, bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip).read(as_fpxx, 65536, outside::querycursum);
}

bool f_disk_skp_queryinvoused(bool ab_check, QDate adate_qs, QDate adate_zz, QString &as_fpsyxx, bool ab_tip)
{
    // The two dates are separate arguments here, unlike the joined condition of
    // f_disk_skp_readinvodetail.
    return DeviceCall(0, ab_check, ab_tip)
        .read(as_fpsyxx, 65536, outside::queryinvoused, digits(adate_qs), digits(adate_zz));
}

bool f_disk_skp_recordinvo(bool ab_check, const QString &as_fpxx, bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip).write(outside::recordinvo, 0, as_fpxx);
}

bool f_disk_skp_readlastdeclaredate(bool ab_check, QString &as_time, bool ab_tip)
{
    QString reply;
    // Cleared first, so the caller finds the empty text after a failed read as well as after an
    // invalid date.
    as_time = "";
    if (!DeviceCall(0, ab_check, ab_tip).read(reply, 1024, outside::readlastdeclaredate))
        return false;

    // Only the first eight characters count. Digits that form no date, such as 00000000, make the
    // call fail even though the read succeeded.
    const QDate date = QDate::fromString(reply.left(8), "yyyyMMdd");
    if (!date.isValid()) {
        tellInvalidDate(ab_tip);
        return false;
    }
    as_time = date.toString("yyyy-MM-dd  ");
    return true;
}

bool f_disk_skp_getsignature(bool ab_check, QDate adate_qs, QDate adate_zz, QString &as_sjqm, bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip)
        .read(as_sjqm, 65536, outside::getsignature, digits(adate_qs), digits(adate_zz));
}

bool f_disk_skp_readrtcinvoice(bool ab_check, int ai_taxapp, int ai_fplx, QString &as_fpjkxxk, bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip).read(as_fpjkxxk, 1024, outside::readrtcinvoice, ai_taxapp, ai_fplx);
}

bool f_disk_skp_setrtctime(bool ab_check, const QString &as_time, bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip).write(outside::setrtctime, as_time);
}

bool f_disk_skp_writertcinvoice(const QString &as_fpjkxxk, bool ab_tip)
{
    DeviceCall call(0, true, ab_tip);
    // Encoded outside the lambda, so that each run of it sends the same bytes.
    const QByteArray receipt = gbk::encode(as_fpjkxxk);
    const int state = call.repeat([&] { return outside::writertcinvoice(0, receipt); });
    // With this code the disk refuses a receipt that it has already, which makes writing it again
    // harmless. The test comes before finish(), which is then skipped, so the refusal isn't
    // treated as a failure.
    const bool writtenBefore = state == -1 && lastDeviceErrorCode().toUpper() == u"09FFA2";
    return writtenBefore || call.finish(state);
}

bool f_disk_skp_sendctldata(bool ab_check, const QString &as_jkglsj, bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip).write(outside::sendctldata, 0, as_jkglsj, QString(), QString());
}

bool f_disk_skp_queryallinvotype(bool ab_check, QString &as_fplx, bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip).read(as_fplx, 2048, outside::queryallinvotype);
}

bool f_disk_skp_querycurinvotemp(bool ab_check, QString &as_fpmb, bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip).read(as_fpmb, 65536, outside::querycurinvotemp);
}

bool f_disk_skp_querycurinvotype(bool ab_check, int &ai_fplx, bool ab_tip)
{
    QString reply;
    const bool read = DeviceCall(0, ab_check, ab_tip).read(reply, 1024, outside::querycurinvotype);
    // The caller's old value never survives: a failure overwrites it with -1.
    ai_fplx = read ? int(f_conversion_hex2double(reply, 0).toInteger()) : -1;
    return read;
}

bool f_disk_skp_selectinvotype(bool ab_check, int ai_fplx, bool ab_tip)
{
    return DeviceCall(0, ab_check, ab_tip).once(outside::selectinvotype, ai_fplx);
}

bool f_disk_skp_querysubuser(bool ab_check, const QString &as_nsrsbh, QString &as_yhlx, bool ab_tip)
{
    as_yhlx = "";
    // The padding follows the encoding, so the 20 are bytes, not characters. An id of 15 digits
    // gets five blanks; a longer one than 20 isn't cut.
    const QByteArray id = gbk::encode(as_nsrsbh).leftJustified(20, ' ');
    DeviceCall call(0, ab_check, ab_tip);
    const int state = call.repeat([&] { return outside::querysubuser(id); });
    if (state == 0) {
        as_yhlx = "1";
        return true;
    }
    // -2 is also what a missing outside function answers. It says nothing about the taxpayer, so
    // it is left to finish().
    if (state == -2)
        return call.finish(state);
    // Other unexpected states fail without a message, and as_yhlx stays empty.
    if (state != -1)
        return false;

    const QString code = lastDeviceErrorCode();
    // Only the last four characters are compared, so whatever stands in front of them doesn't
    // matter.
    const QString word = code.right(4).toUpper();
    // These two codes answer the question with no, so the function succeeds with "0". Any other
    // code goes to the general error handling, whose result is returned.
    if (word != u"D106" && word != u"D113")
        return f_disk_public_getlasterr_code(code);
    as_yhlx = "0";
    return true;
}
