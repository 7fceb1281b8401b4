#pragma once

#include <QString>

// What both disks can do: type 0 is the tax-control disk, 1 the transfer disk.
//
// Most functions of the three disk headers share the same frame. After a communication error they ask whether the
// disk can be reached, reopen it if need be and try again, `gi_connect_number` times in all. `ab_check` lets a
// reopened disk be compared with the one in use; `ab_tip` lets a failure be shown, which is always one box. They give
// true for success; a text that couldn't be read is empty.

// Opens the disk anew and takes it into use, which `gb_skcsp_link` tells afterwards.
void f_disk_public_opendisk(int ai_type, bool ab_check);
bool f_disk_public_closedisk(int ai_type);

// The last step of opening: takes the opened disk into use, if its registration can be read.
// The parameter is "1" or "0" for the check, the type in seven characters, and the serial number.
void w_skp_welcome(const QString &as_parm);

// Whether the disk answers, after reopening it if it doesn't.
bool f_disk_public_getcurstatus(int ai_type, bool ab_check, bool ab_tip);

// "2006-10-20  14:05:09", two blanks between date and time. A clock without a valid date counts as a failed read.
bool f_disk_public_getclock(int ai_type, bool ab_check, QString &as_time, bool ab_tip);

// One block of management data: "01" monitoring, "02" and "03" registration. Whoever checks the issuing deadline in
// "01" and finds no valid date there shows f_disk_public_getlasterr_code("09D107") and treats it as a failed read.
bool f_disk_public_readmanagedata(int ai_type, bool ab_check, const QString &as_no, QString &as_glxx, bool ab_tip);

bool f_disk_public_selecttaxapp(int ai_type, bool ab_check, int ai_taxapp, bool ab_tip);
bool f_disk_public_querycurtaxapp(int ai_type, bool ab_check, int &ai_taxapp, bool ab_tip);

// A PIN has 1 to 8 bytes; another length is told even without `ab_tip`.
bool f_disk_public_checkpin(int ai_type, const QString &as_password, bool ab_tip);
bool f_disk_public_modifypin(int ai_type, const QString &as_old_password, const QString &as_new_password, bool ab_tip);

bool f_disk_public_queryspace(int ai_type, bool ab_check, int &al_space, bool ab_tip);
bool f_disk_public_updatelogininfo(int ai_type, bool ab_check, const QString &as_djxx, bool ab_tip);

// What the disk replied to its last command.
bool f_disk_public_getexeresult(int ai_type, bool ab_check, QString &as_result, bool ab_tip);

// Shows what a status other than 0 means; a communication error only with `ab_msg`.
void f_disk_public_show_error_code(int ai_type, bool ab_tip, int ai_state, bool ab_msg);

// Shows what an error code like "09D103" means; always gives false.
bool f_disk_public_getlasterr_code(const QString &as_code);
