#include "device/device.h"

#include "device/conversions.h"
#include "device/device_call.h"
#include "device/device_errors.h"
#include "device/outside_functions.h"
#include "windows/message_box.h"

#include <QDate>

bool f_disk_public_getclock(int ai_type, bool ab_check, QString &as_time, bool ab_tip)
{
    QString clock;
    as_time = "";
    DeviceCall call(ai_type, ab_check, ab_tip);
    if (!call.read(clock, 1024, outside::getclock, call.type()))
        return false;

    const QDate date = QDate::fromString(clock.left(8), "yyyyMMdd");
    const QTime time = QTime::fromString(clock.mid(8), "HHmmss");
    if (!date.isValid() || !time.isValid()) {
        tellInvalidDate(ab_tip);
        return false;
    }
    as_time = date.toString("yyyy-MM-dd  ") + time.toString("HH:mm:ss");
    return true;
}

bool f_disk_public_readmanagedata(int ai_type, bool ab_check, const QString &as_no, QString &as_glxx, bool ab_tip)
{
    int block = 0x99;
    if (as_no.size() == 2 && (as_no[0] == u'0' || as_no[0] == u'1') && as_no[1].isDigit())
        block = as_no.toInt(nullptr, 16);
    DeviceCall call(ai_type, ab_check, ab_tip);
    return call.read(as_glxx, block == 5 ? 1048576 : 65536, outside::readmanagedata, call.type(), block);
}

bool f_disk_public_querycurtaxapp(int ai_type, bool ab_check, int &ai_taxapp, bool ab_tip)
{
    QString reply;
    DeviceCall call(ai_type, ab_check, ab_tip);
    const bool read = call.read(reply, 1024, outside::querycurtaxapp, call.type());
    ai_taxapp = int(f_conversion_hex2double(reply, 0).toInteger());
    return read;
}

namespace {

bool hasPinLength(const QString &pin)
{
    const int length = gbk::length(pin);
    if (length >= 1 && length <= 8)
        return true;
    tell("提示信息", "口令字符串长度为１－８位字符！");
    return false;
}

}

bool f_disk_public_checkpin(int ai_type, const QString &as_password, bool ab_tip)
{
    DeviceCall call(ai_type, false, ab_tip);
    return hasPinLength(as_password) && call.once(outside::checkpin, call.type(), as_password);
}

bool f_disk_public_modifypin(int ai_type, const QString &as_old_password, const QString &as_new_password, bool ab_tip)
{
    DeviceCall call(ai_type, false, ab_tip);
    return hasPinLength(as_old_password) && hasPinLength(as_new_password)
        && call.once(outside::modifypin, call.type(), as_old_password, as_new_password);
}

bool f_disk_public_queryspace(int ai_type, bool ab_check, int &al_space, bool ab_tip)
{
    QString reply;
    DeviceCall call(ai_type, ab_check, ab_tip);
    const bool read = call.read(reply, 1024, outside::queryspace, call.type());
    al_space = int(f_conversion_hex2double(reply, 0).toInteger());
    return read;
}

bool f_disk_public_updatelogininfo(int ai_type, bool ab_check, const QString &as_djxx, bool ab_tip)
{
    DeviceCall call(ai_type, ab_check, ab_tip);
    return call.write(outside::updatelogininfo, call.type(), 0, as_djxx);
}

bool f_disk_public_getexeresult(int ai_type, bool ab_check, QString &as_result, bool ab_tip)
{
    DeviceCall call(ai_type, ab_check, ab_tip);
    return call.read(as_result, 65536, outside::getexeresult, call.type());
}
