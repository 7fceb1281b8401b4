#pragma once

#include <QDate>
#include <QString>

// What only the tax-control disk can do. The common arguments are explained in device.h; replies.h takes apart what
// these functions give as one text.

bool f_disk_skp_getinvostatus(bool ab_check, const QString &as_fpdm, const QString &as_fphm, QString &as_fpstatus,
                              bool ab_tip);

// Whole records, one after another. Mode 0 reads the numbers from `as_fphm_qs` to `as_fphm_zz` of one code,
// mode 1 the issue dates from `adate_qs` to `adate_zz`.
bool f_disk_skp_readinvodetail(bool ab_check, int ai_mode, QDate adate_qs, QDate adate_zz, const QString &as_fpdm,
                               const QString &as_fphm_qs, const QString &as_fphm_zz, QString &as_fpmx, bool ab_tip);

bool f_disk_skp_queryinvosection(bool ab_check, QString &as_fpdxx, bool ab_tip);
bool f_disk_skp_querylastinvodetail(bool ab_check, QString &as_fpmx, bool ab_tip);
bool f_disk_skp_querycursum(bool ab_check, QString &as_fpxx, bool ab_tip);
bool f_disk_skp_queryinvoused(bool ab_check, QDate adate_qs, QDate adate_zz, QString &as_fpsyxx, bool ab_tip);
// Takes the purchased segments that the transfer disk brought.
bool f_disk_skp_recordinvo(bool ab_check, const QString &as_fpxx, bool ab_tip);

// Refreshes `gl_fpds`, `gs_fpdm` and `gs_fphm` (ab_fpdxx); warns if few blank forms (ab_fpsyzs) or few days before the
// issuing deadline (ab_kpzzsj) are left. False as soon as a read fails, which isn't shown.
bool f_skp_prompt_message(bool ab_fpdxx, bool ab_fpsyzs, bool ab_kpzzsj);

// "2006-09-30  ", with two blanks behind.
bool f_disk_skp_readlastdeclaredate(bool ab_check, QString &as_time, bool ab_tip);
bool f_disk_skp_getsignature(bool ab_check, QDate adate_qs, QDate adate_zz, QString &as_sjqm, bool ab_tip);
bool f_disk_skp_readrtcinvoice(bool ab_check, int ai_taxapp, int ai_fplx, QString &as_fpjkxxk, bool ab_tip);
// Takes the clock text of the transfer disk unchanged.
bool f_disk_skp_setrtctime(bool ab_check, const QString &as_time, bool ab_tip);
// True also if the disk has this declaration receipt already.
bool f_disk_skp_writertcinvoice(const QString &as_fpjkxxk, bool ab_tip);
bool f_disk_skp_sendctldata(bool ab_check, const QString &as_jkglsj, bool ab_tip);

bool f_disk_skp_queryallinvotype(bool ab_check, QString &as_fplx, bool ab_tip);
bool f_disk_skp_querycurinvotemp(bool ab_check, QString &as_fpmb, bool ab_tip);
// -1 after a failure.
bool f_disk_skp_querycurinvotype(bool ab_check, int &ai_fplx, bool ab_tip);
bool f_disk_skp_selectinvotype(bool ab_check, int ai_fplx, bool ab_tip);
// "1" the disk knows the taxpayer id as a sub-user, "0" it doesn't.
bool f_disk_skp_querysubuser(bool ab_check, const QString &as_nsrsbh, QString &as_yhlx, bool ab_tip);
