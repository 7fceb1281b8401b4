#include "fpmx/str_lomt_fpmx.h"

#include "common/globals.h"

void wf_setup_fpmxlong()
{
    gstr_fpmx_len_main = {
        .kprq = 8, .hj = 12, .flje1 = 12, .flje2 = 12, .flje3 = 12, .flje4 = 12, .flje5 = 12, .flje6 = 12, .yfxj = 12,
        .zgswjg_dm = 12, .cyrsbh = 20, .spf_nsrsbh = 20, .dkdw_dm = 20, .kpsj = 6, .zfrq = 8, .zfsj = 6, .zfr = 40,
        .jddm = 12, .jdhm = 8, .tpdm = 12, .tphm = 8, .jqbh = 12, .shr = 160, .shrsbh = 40, .fhr = 160, .fhrsbh = 40,
        .cyr = 160, .zgswjg_mc = 160, .qtfyxj = 12, .bz = 200, .kpr = 40, .spf = 2, .dkbz = 2, .ysxm_number = 2,
        .qtxm_number = 2, .skm = 144, .fpbz = 2,
    };
    gstr_fpmx_len_ysxm = {.hwmc = 80, .sl_zl = 12, .dwyj = 12, .jflc = 12, .je = 12};
    gstr_fpmx_len_qtxm = {.fymc = 80, .je = 12};

    str_lomt_fpmx_len_main &len = gstr_fpmx_len_main;
    len.min_len = len.kprq + len.hj + len.flje1 + len.flje2 + len.flje3 + len.flje4 + len.flje5 + len.flje6 + len.yfxj
        + len.zgswjg_dm + len.cyrsbh + len.spf_nsrsbh + len.dkdw_dm + len.kpsj + len.zfrq + len.zfsj + len.zfr
        + len.jddm + len.jdhm;
}

void wf_setup_fpmxdec()
{
    gstr_fpmx_dec_main = {
        .hj = 2, .flje1 = 2, .flje2 = 2, .flje3 = 2, .flje4 = 2, .flje5 = 2, .flje6 = 2, .yfxj = 2, .qtfyxj = 2,
    };
    gstr_fpmx_dec_ysxm = {.sl_zl = 4, .dwyj = 4, .jflc = 3, .je = 2};
    gstr_fpmx_dec_qtxm = {.je = 2};
}
