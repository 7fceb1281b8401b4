#include "query/w_lomt_cxyhjbxx.h"

#include "datawindows/query/query.h"
#include "device/conversions.h"
#include "device/device.h"
#include "device/silent_failure.h"
#include "values/gbk.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxyhjbxx, WindowKind::Sheet)

w_lomt_cxyhjbxx::w_lomt_cxyhjbxx() : DeviceInformation("用户基本信息查询", d_lomt_cxyhjbxx, "用户基本信息！") {}

bool w_lomt_cxyhjbxx::wf_setup_yhjbxx()
{
    RecordStore &store = dw_show->store();
    store.reset();
    const int row = dw_show->insertRow();

    QString basic;
    QString general;
    if (!reported([&] {
            return f_disk_public_readmanagedata(0, false, "02", basic, true)
                && f_disk_public_readmanagedata(0, false, "03", general, true);
        }))
        return false;

    store.setValue(row, u"skpbh", basic.mid(6, 12));
    store.setValue(row, u"nsrsbh", trimBlanks(basic.mid(18, 20)));
    store.setValue(row, u"qysj", readableDate(basic.mid(38, 8)) + "  " + readableTime(basic.mid(46, 6)));
    store.setValue(row, u"zgswjg_dm", taxOfficeCode(general.mid(6, 12)));
    store.setValue(row, u"zgswjg_mc", f_conversion_hex2asc(general.mid(18, 160)));
    store.setValue(row, u"nsrmc", f_conversion_hex2asc(general.mid(178, 160)));
    store.setValue(row, u"nsrbm", general.mid(338, 16));
    store.setValue(row, u"qtkzxx", f_conversion_hex2asc(general.mid(354, 160)));
    return true;
}
