#include "device/opening.h"

#include "base/globals.h"
#include "device/device_call.h"
#include "device/device_errors.h"
#include "device/outside_functions.h"
#include "device/replies.h"
#include "windows/message_box.h"

namespace {

const QString noTaxControlDisk = "无法连接税控盘！";
const QString noTransferDisk = "无法连接传输盘！";
const QString taxControlDiskFirst = "请先连接税控盘！";

qint16 knownApplication(int application)
{
    return qint16(application == 1 || application == 2 ? application : -1);
}

// What speaks against a disk that has answered with this serial number; empty if nothing does.
QString objection(int type, bool check, const QString &serial)
{
    // All that the run knows of the carrier is that of its tax-control disk, so this one is always compared.
    const QString &inUse = type == 0 ? gs_skpbh : gs_cspbh;
    if ((check || type == 0) && !inUse.isEmpty() && inUse != serial)
        return type == 0 ? "税控盘被更换过，请重新启动本程序！" : "传输盘被更换过，请重新启动本程序！";
    const int state = outside::selecttaxapp(qint16(type), knownApplication(gi_taxapp));
    return state == 0 ? QString() : deviceStateText(type, state);
}

// Empty if the disk is in use afterwards, else the complaint.
QString open(int type, bool check)
{
    const QString taxControlDisk = type == 1 ? reachDisk(0, false) : QString();
    // Not before, because reaching the tax-control disk may set it.
    gb_skcsp_link = false;
    if (!taxControlDisk.isEmpty())
        return taxControlDisk == noTaxControlDisk ? taxControlDiskFirst : taxControlDisk;

    const QString &absent = type == 0 ? noTaxControlDisk : noTransferDisk;
    f_disk_public_closedisk(type);
    ReplyBuffer reply(1024);
    const QString serial = outside::opendisk(qint16(type), reply.bytes()) == 0 ? reply.text().left(12) : QString();
    if (serial.isEmpty())
        return absent;
    if (const QString complaint = objection(type, check, serial); !complaint.isEmpty()) {
        f_disk_public_closedisk(type);
        return complaint;
    }
    w_skp_welcome((check ? u'1' : u'0') + QString::number(type).rightJustified(7) + serial);
    return gb_skcsp_link ? QString() : absent;
}

// Straight from the library: the access functions would open a silent disk again, and so come back here.
QString registrationBlock(qint16 number)
{
    ReplyBuffer block(65536);
    return outside::readmanagedata(0, number, block.bytes()) == 0 ? trimBlanks(block.text()) : QString();
}

}

void f_disk_public_opendisk(int ai_type, bool ab_check)
{
    gb_skcsp_link = false;
    if (ai_type != 0 && ai_type != 1)
        return;
    const QString complaint = open(ai_type, ab_check);
    // A disk that isn't there is told to whoever needs it.
    const bool absent = complaint == noTaxControlDisk || complaint == noTransferDisk
        || (complaint == taxControlDiskFirst && !ab_check);
    if (!complaint.isEmpty() && !absent)
        tell("提示信息", complaint);
}

void w_skp_welcome(const QString &as_parm)
{
    const QString serial = as_parm.mid(8);
    if (as_parm.mid(1, 7).toInt() == 1) {
        gs_cspbh = serial;
        gb_skcsp_link = true;
        return;
    }

    const QString basic = registrationBlock(2);
    const std::optional<Registration> registration = registrationOf(basic, registrationBlock(3));
    if (!registration) {
        f_disk_public_closedisk(0);
        return;
    }
    gs_skpbh = serial;
    gs_dkdw_dm = registration->taxpayerId;
    gs_dkdw_mc = registration->taxpayerName;
    gs_zgswjg_dm = registration->taxOfficeCode;
    gs_zgswjg_mc = registration->taxOfficeName;
    gb_skcsp_link = true;
}

bool f_disk_public_closedisk(int ai_type)
{
    return outside::closedisk(qint16(ai_type == 0 || ai_type == 1 ? ai_type : -1)) == 0;
}

bool f_disk_public_selecttaxapp(int ai_type, bool ab_check, int ai_taxapp, bool ab_tip)
{
    DeviceCall call(ai_type, ab_check, ab_tip);
    return call.once(outside::selecttaxapp, call.type(), knownApplication(ai_taxapp));
}

QString reachDisk(int type, bool check)
{
    if (type != 0 && type != 1)
        return deviceStateText(type, -3);
    ReplyBuffer status(1024);
    return outside::getcurstatus(qint16(type), status.bytes()) == 0 ? QString() : open(type, check);
}

bool f_disk_public_getcurstatus(int ai_type, bool ab_check, bool ab_tip)
{
    if (ai_type != 0 && ai_type != 1)
        return false;
    const QString complaint = reachDisk(ai_type, ab_check);
    if (!complaint.isEmpty() && ab_tip)
        tell("提示信息", complaint);
    return complaint.isEmpty();
}
