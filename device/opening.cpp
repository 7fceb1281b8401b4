#include "device/device.h"

#include "base/globals.h"
#include "device/conversions.h"
#include "device/outside_functions.h"
#include "device/reply_buffer.h"
#include "windows/message_box.h"

namespace {

void tellUser(const QString &text)
{
    tell("提示信息", text);
}

// Closes a disk that isn't the one that the run began with.
bool refuseSwappedDisk(int type, const QString &serial)
{
    const QString &inUse = type == 0 ? gs_skpbh : gs_cspbh;
    if (inUse.isEmpty() || inUse == serial)
        return false;
    f_disk_public_closedisk(type);
    tellUser(type == 0 ? "税控盘被更换过，请重新启动本程序！"
                       : "传输盘被更换过，请重新启动本程序！");
    return true;
}

// Straight from the library: the access functions would open a silent disk again, and so come back here.
QString registrationBlock(int number, int length)
{
    ReplyBuffer block(65536);
    if (outside::readmanagedata(0, qint16(number), block.bytes()) != 0)
        return {};
    const QString text = trimBlanks(block.text());
    return text.size() < length ? QString() : text;
}

}

void f_disk_public_opendisk(int ai_type, bool ab_check)
{
    gb_skcsp_link = false;
    if (ai_type != 0 && ai_type != 1)
        return;
    if (ai_type == 1 && !f_disk_public_getcurstatus(0, false, false)) {
        if (ab_check)
            tellUser("请先连接税控盘！");
        return;
    }
    // Reaching the tax-control disk may have set it.
    gb_skcsp_link = false;

    f_disk_public_closedisk(ai_type);
    ReplyBuffer reply(1024);
    if (outside::opendisk(qint16(ai_type), reply.bytes()) != 0)
        return;
    const QString serial = reply.text().left(12);
    if (serial.isEmpty() || (ab_check && refuseSwappedDisk(ai_type, serial)))
        return;
    if (!f_disk_public_selecttaxapp(ai_type, ab_check, gi_taxapp, true)) {
        f_disk_public_closedisk(ai_type);
        return;
    }
    w_skp_welcome((ab_check ? u'1' : u'0') + QString::number(ai_type).rightJustified(7) + serial);
}

void w_skp_welcome(const QString &as_parm)
{
    const QString serial = as_parm.mid(8);
    if (as_parm.mid(1, 7).trimmed() == u"1") {
        gs_cspbh = serial;
        gb_skcsp_link = true;
        return;
    }

    if (refuseSwappedDisk(0, serial))
        return;
    const QString unit = registrationBlock(2, 38);
    const QString office = registrationBlock(3, 338);
    if (unit.isEmpty() || office.isEmpty()) {
        f_disk_public_closedisk(0);
        return;
    }
    gs_skpbh = serial;
    gs_dkdw_dm = trimBlanks(unit.mid(18, 20));
    gs_zgswjg_dm = taxOfficeCode(office.mid(6, 12));
    gs_zgswjg_mc = f_conversion_hex2asc(office.mid(18, 160));
    gs_dkdw_mc = f_conversion_hex2asc(office.mid(178, 160));
    gb_skcsp_link = true;
}

bool f_disk_public_closedisk(int ai_type)
{
    return outside::closedisk(qint16(ai_type == 0 || ai_type == 1 ? ai_type : -1)) == 0;
}

bool f_disk_public_getcurstatus(int ai_type, bool ab_check, bool ab_tip)
{
    if (ai_type != 0 && ai_type != 1)
        return false;
    ReplyBuffer status(1024);
    if (outside::getcurstatus(qint16(ai_type), status.bytes()) == 0)
        return true;

    f_disk_public_opendisk(ai_type, ab_check);
    if (!gb_skcsp_link && ab_tip)
        tellUser(ai_type == 0 ? "无法连接税控盘！" : "无法连接传输盘！");
    return gb_skcsp_link;
}
