/*
 * Writes a period to the transfer disk as numbered blocks. Both entry points give writeDays()
 * their own way of writing, and readDays() calls it for each day with records. In a declaration
 * the signature goes first as block 0, and the days follow only if that succeeded.
 */
#include "fpmx/fpmx.h"

#include "base/globals.h"
#include "device/conversions.h"
#include "device/transfer_disk.h"
#include "fpmx/day_walk.h"

QString transferBlock(int number, const QString &payload)
{
    // gs_skpbh and gi_fplx must be set before the call.
    return gs_skpbh + f_conversion_double2hex(gi_fplx, 0, 2) + f_conversion_double2hex(number, 0, 8) + payload;
}

namespace {

// Blocks count from 1 without a gap: a day without invoices takes no number.
bool writeDays(bool check, QDate from, QDate to, const std::function<bool(const QString &block)> &write)
{
    int number = 0;
    // Records on the 1st and 3rd only become blocks 1 and 2.
    return readDays(check, from, to,
                    [&](QDate, const QString &records) { return write(transferBlock(++number, records)); });
}

}

bool f_skp_write_bssj_fpmx(bool ab_check, QDate adate_qs, QDate adate_zz, const QString &as_sjqm)
{
    if (!adate_qs.isValid() || !adate_zz.isValid() || as_sjqm.isEmpty())
        return false;

    const auto write = [](const QString &block) { return f_disk_csp_writedeclaredata(true, 0, block, true); };
    return write(transferBlock(0, as_sjqm)) && writeDays(ab_check, adate_qs, adate_zz, write);
}

bool f_skp_write_fpmx_csp(bool ab_check, QDate adate_qs, QDate adate_zz)
{
    if (!adate_qs.isValid() || !adate_zz.isValid())
        return false;
    return writeDays(ab_check, adate_qs, adate_zz, [&](const QString &block) {
        return f_disk_csp_writecheckinvodetail(ab_check, block, true);
    });
}
