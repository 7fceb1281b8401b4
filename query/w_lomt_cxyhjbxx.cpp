#include "query/w_lomt_cxyhjbxx.h"

#include "datawindows/query/query.h"
#include "device/replies.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxyhjbxx, WindowKind::Sheet)

w_lomt_cxyhjbxx::w_lomt_cxyhjbxx() : DeviceInformation("用户基本信息查询", d_lomt_cxyhjbxx, "用户基本信息！") {}

bool w_lomt_cxyhjbxx::wf_setup_yhjbxx()
{
    RecordStore &store = dw_show->store();
    store.reset();
    const int row = dw_show->insertRow();

    const std::optional<Registration> registration = readRegistration(false, true);
    if (!registration)
        return false;

    store.setValue(row, u"skpbh", registration->serial);
    store.setValue(row, u"nsrsbh", registration->taxpayerId);
    store.setValue(row, u"qysj", registration->inService);
    store.setValue(row, u"zgswjg_dm", registration->taxOfficeCode);
    store.setValue(row, u"zgswjg_mc", registration->taxOfficeName);
    store.setValue(row, u"nsrmc", registration->taxpayerName);
    store.setValue(row, u"nsrbm", registration->taxpayerCode);
    store.setValue(row, u"qtkzxx", registration->remark);
    return true;
}
