#pragma once

#include <QtGlobal>

// Sizes of the invoice-detail record: how many characters each field takes, and how many decimals its number has.

struct str_lomt_fpmx_len_main {
    qint32 kprq = 8, hj = 12, flje1 = 12, flje2 = 12, flje3 = 12, flje4 = 12, flje5 = 12, flje6 = 12, yfxj = 12;
    qint32 zgswjg_dm = 12, cyrsbh = 20, spf_nsrsbh = 20, dkdw_dm = 20, kpsj = 6, zfrq = 8, zfsj = 6, zfr = 40;
    qint32 jddm = 12, jdhm = 8, tpdm = 12, tphm = 8, jqbh = 12, shr = 160, shrsbh = 40, fhr = 160, fhrsbh = 40;
    qint32 cyr = 160, zgswjg_mc = 160, qtfyxj = 12, bz = 200, kpr = 40, spf = 2, dkbz = 2, ysxm_number = 2;
    qint32 qtxm_number = 2, skm = 144, fpbz = 2;
    // The shortest record that can be read: everything up to the invoice number.
    qint32 min_len = kprq + hj + flje1 + flje2 + flje3 + flje4 + flje5 + flje6 + yfxj + zgswjg_dm + cyrsbh + spf_nsrsbh
        + dkdw_dm + kpsj + zfrq + zfsj + zfr + jddm + jdhm;
};

struct str_lomt_fpmx_len_ysxm {
    qint32 hwmc = 80, sl_zl = 12, dwyj = 12, jflc = 12, je = 12;
};

struct str_lomt_fpmx_len_qtxm {
    qint32 fymc = 80, je = 12;
};

struct str_lomt_fpmx_dec_main {
    qint16 kprq = 0, hj = 2, flje1 = 2, flje2 = 2, flje3 = 2, flje4 = 2, flje5 = 2, flje6 = 2, yfxj = 2, zgswjg_dm = 0;
    qint16 cyrsbh = 0, spf_nsrsbh = 0, dkdw_dm = 0, kpsj = 0, zfrq = 0, zfsj = 0, zfr = 0, jddm = 0, jdhm = 0, tpdm = 0;
    qint16 tphm = 0, jqbh = 0, shr = 0, shrsbh = 0, fhr = 0, fhrsbh = 0, cyr = 0, zgswjg_mc = 0, qtfyxj = 2, bz = 0;
    qint16 kpr = 0, spf = 0, dkbz = 0, ysxm_number = 0, qtxm_number = 0, skm = 0, fpbz = 0;
};

struct str_lomt_fpmx_dec_ysxm {
    qint16 hwmc = 0, sl_zl = 4, dwyj = 4, jflc = 3, je = 2;
};

struct str_lomt_fpmx_dec_qtxm {
    qint16 fymc = 0, je = 2;
};

extern str_lomt_fpmx_len_main gstr_fpmx_len_main;
extern str_lomt_fpmx_len_ysxm gstr_fpmx_len_ysxm;
extern str_lomt_fpmx_len_qtxm gstr_fpmx_len_qtxm;
extern str_lomt_fpmx_dec_main gstr_fpmx_dec_main;
extern str_lomt_fpmx_dec_ysxm gstr_fpmx_dec_ysxm;
extern str_lomt_fpmx_dec_qtxm gstr_fpmx_dec_qtxm;

// They put the widths and the decimals back to what they are from the start, so nothing has to wait for them.
void wf_setup_fpmxlong();
void wf_setup_fpmxdec();
