#pragma once

#include <QString>

// The transfer disk carries declarations to the tax office and brings back what the office answers for one
// tax-control disk (`as_skpbh`) and invoice type. The common arguments are explained in device.h.

bool f_disk_csp_readbuyinvoinfo(const QString &as_skpbh, int ai_fplx, QString &as_fplgxx, bool ab_tip);
bool f_disk_csp_readctldata(const QString &as_skpbh, int ai_fplx, QString &as_jkglsj, bool ab_tip);
bool f_disk_csp_readlogininfo(const QString &as_skpbh, int ai_fplx, QString &as_djxx, bool ab_tip);
bool f_disk_csp_readrtcdeclaredata(const QString &as_skpbh, int ai_fplx, QString &as_data, bool ab_tip);
// The clock as the disk tells it, ready for f_disk_skp_setrtctime.
bool f_disk_csp_getrtctime(QString &as_time, bool ab_tip);
bool f_disk_csp_writecheckinvodetail(bool ab_check, const QString &as_fpmx, bool ab_tip);
bool f_disk_csp_writedeclaredata(bool ab_check, int ai_fplx, const QString &as_bssj, bool ab_tip);
