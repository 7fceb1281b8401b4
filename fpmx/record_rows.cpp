#include "fpmx/fpmx.h"

#include "base/codes.h"

namespace {

using Cells = std::initializer_list<std::pair<QStringView, Value>>;

void addCells(RecordStore &store, int row, const Cells &cells)
{
    for (const auto &[column, value] : cells)
        store.setValue(row, column, value);
}

void addDates(RecordStore &store, int row, const std::initializer_list<std::pair<QStringView, QDateTime>> &dates)
{
    for (const auto &[column, date] : dates) {
        if (date.isValid())
            store.setValue(row, column, date);
    }
}

void addHeader(RecordStore &store, const str_lomt_fpmx_field_main &main, const QString &status)
{
    const int row = store.insertRow();
    addCells(store, row, {{u"jddm", main.jddm}, {u"jdhm", main.jdhm}, {u"jqbh", main.jqbh}});
    addDates(store, row, {{u"kprq", main.kprq}, {u"kpsj", main.kpsj}});
    addCells(store, row, {{u"cyr", main.cyr}, {u"cyrsbh", main.cyrsbh}, {u"zgswjg_mc", main.zgswjg_mc},
                          {u"zgswjg_dm", main.zgswjg_dm}, {u"yfxj", main.yfxj}, {u"qtfyxj", main.qtfyxj},
                          {u"hj", main.hj}, {u"kpr", main.kpr}, {u"fpbz", main.fpbz}});
    if (form_status::isNegative(status))
        addCells(store, row, {{u"tpdm", main.tpdm}, {u"tphm", main.tphm}});
    if (form_status::isVoided(status)) {
        addDates(store, row, {{u"zfrq", main.zfrq}, {u"zfsj", main.zfsj}});
        addCells(store, row, {{u"zfr", main.zfr}});
    }
    addCells(store, row, {{u"shrsbh", main.shrsbh}, {u"fhrsbh", main.fhrsbh}});
    if (status != form_status::voidedBlank) {
        addCells(store, row, {{u"skm", main.skm}, {u"shr", main.shr}, {u"fhr", main.fhr}, {u"bz", main.bz},
                              {u"spf", main.spf}, {u"dkbz", main.dkbz}});
    }
}

}

bool f_skp_write_fpmx_datawindow(const str_lomt_fpmx_field_data &astr_fpmx, bool ab_child, const QString &as_fpstate,
                                 RecordStore &dw_win_main, RecordStore &dw_win_ysxm, RecordStore &dw_win_qtxm)
{
    if (as_fpstate.size() != 2)
        return false;

    const str_lomt_fpmx_field_main &main = astr_fpmx.str_lomt_fpmx_main;
    addHeader(dw_win_main, main, as_fpstate);
    if (!ab_child)
        return true;

    for (int i = 1; i <= main.ysxm_number; ++i) {
        const str_lomt_fpmx_field_ysxm &item = astr_fpmx.str_lomt_fpmx_ysxm.at(size_t(i));
        addCells(dw_win_ysxm, dw_win_ysxm.insertRow(),
                 {{u"jddm", main.jddm}, {u"jdhm", main.jdhm}, {u"hwmc", item.hwmc}, {u"sl_zl", item.sl_zl},
                  {u"dwyj", item.dwyj}, {u"jflc", item.jflc}, {u"je", item.je}, {u"no", i}});
    }
    for (int i = 1; i <= main.qtxm_number; ++i) {
        const str_lomt_fpmx_field_qtxm &fee = astr_fpmx.str_lomt_fpmx_qtxm.at(size_t(i));
        addCells(dw_win_qtxm, dw_win_qtxm.insertRow(),
                 {{u"jddm", main.jddm}, {u"jdhm", main.jdhm}, {u"fymc", fee.fymc}, {u"je", fee.je}, {u"no", i}});
    }
    return true;
}
