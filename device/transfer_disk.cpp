/*
 * Exchanges whole texts with the transfer disk, through a DeviceCall with 1 as first argument
 * where the tax-control disk has 0. The readers pass false for the check, whereas the writers
 * leave it to the caller. Nothing is parsed or added on the way.
 */
#include "device/transfer_disk.h"

#include "device/device_call.h"
#include "device/outside_functions.h"

bool f_disk_csp_readbuyinvoinfo(const QString &as_skpbh, int ai_fplx, QString &as_fplgxx, bool ab_tip)
{
    return DeviceCall(1, false, ab_tip).read(as_fplgxx, 65536, outside::readbuyinvoinfo, as_skpbh, ai_fplx);
}

bool f_disk_csp_readctldata(const QString &as_skpbh, int ai_fplx, QString &as_jkglsj, bool ab_tip)
{
    return DeviceCall(1, false, ab_tip).read(as_jkglsj, 65536, outside::readctldata, as_skpbh, ai_fplx);
}

bool f_disk_csp_readlogininfo(const QString &as_skpbh, int ai_fplx, QString &as_djxx, bool ab_tip)
{
    return DeviceCall(1, false, ab_tip).read(as_djxx, 65536, outside::readlogininfo, as_skpbh, ai_fplx);
}

bool f_disk_csp_readrtcdeclaredata(const QString &as_skpbh, int ai_fplx, QString &as_data, bool ab_tip)
{
    return DeviceCall(1, false, ab_tip).read(as_data, 1024, outside::readrtcdeclaredata, as_skpbh, ai_fplx);
}

bool f_disk_csp_getrtctime(QString &as_time, bool ab_tip)
{
    // Unlike the other readers, this one names no tax-control disk and no invoice type.
    return DeviceCall(1, false, ab_tip).read(as_time, 1024, outside::getrtctime);
}

bool f_disk_csp_writecheckinvodetail(bool ab_check, const QString &as_fpmx, bool ab_tip)
{
    // The invoice type isn't an argument here; it travels in the head that transferBlock() puts
    // before the records.
    return DeviceCall(1, ab_check, ab_tip).write(outside::writecheckinvodetail, as_fpmx);
}

bool f_disk_csp_writedeclaredata(bool ab_check, int ai_fplx, const QString &as_bssj, bool ab_tip)
{
    return DeviceCall(1, ab_check, ab_tip).write(outside::writedeclaredata, ai_fplx, as_bssj);
}
