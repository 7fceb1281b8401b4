#pragma once

#include <QtGlobal>

// Sizes of the invoice-detail record: how many characters each field takes, and how many decimals its number has.
// The one instance of each structure is a global; the two functions fill them once at start-up, the lengths first.

void wf_setup_fpmxlong();
void wf_setup_fpmxdec();

struct str_lomt_fpmx_len_main {
    qint32 kprq = 0, hj = 0, flje1 = 0, flje2 = 0, flje3 = 0, flje4 = 0, flje5 = 0, flje6 = 0, yfxj = 0, zgswjg_dm = 0;
    qint32 cyrsbh = 0, spf_nsrsbh = 0, dkdw_dm = 0, kpsj = 0, zfrq = 0, zfsj = 0, zfr = 0, jddm = 0, jdhm = 0, tpdm = 0;
    qint32 tphm = 0, jqbh = 0, shr = 0, shrsbh = 0, fhr = 0, fhrsbh = 0, cyr = 0, zgswjg_mc = 0, qtfyxj = 0, bz = 0;
    qint32 kpr = 0, spf = 0, dkbz = 0, ysxm_number = 0, qtxm_number = 0, skm = 0, fpbz = 0;
    // The shortest record that can be read: everything up to the invoice number.
    qint32 min_len = 0;
};

struct str_lomt_fpmx_len_ysxm {
    qint32 hwmc = 0, sl_zl = 0, dwyj = 0, jflc = 0, je = 0;
};

struct str_lomt_fpmx_len_qtxm {
    qint32 fymc = 0, je = 0;
};

struct str_lomt_fpmx_dec_main {
    qint16 kprq = 0, hj = 0, flje1 = 0, flje2 = 0, flje3 = 0, flje4 = 0, flje5 = 0, flje6 = 0, yfxj = 0, zgswjg_dm = 0;
    qint16 cyrsbh = 0, spf_nsrsbh = 0, dkdw_dm = 0, kpsj = 0, zfrq = 0, zfsj = 0, zfr = 0, jddm = 0, jdhm = 0, tpdm = 0;
    qint16 tphm = 0, jqbh = 0, shr = 0, shrsbh = 0, fhr = 0, fhrsbh = 0, cyr = 0, zgswjg_mc = 0, qtfyxj = 0, bz = 0;
    qint16 kpr = 0, spf = 0, dkbz = 0, ysxm_number = 0, qtxm_number = 0, skm = 0, fpbz = 0;
};

struct str_lomt_fpmx_dec_ysxm {
    qint16 hwmc = 0, sl_zl = 0, dwyj = 0, jflc = 0, je = 0;
};

struct str_lomt_fpmx_dec_qtxm {
    qint16 fymc = 0, je = 0;
};
