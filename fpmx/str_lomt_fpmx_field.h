#pragma once

#include "values/decimal.h"

#include <QDateTime>
#include <QString>

#include <array>

// One invoice-detail record, decoded. The arrays of lines count from 1, element 0 is unused.

struct str_lomt_fpmx_field_main {
    QDateTime kprq;                                // issue date
    Decimal hj;                                    // total
    Decimal flje1, flje2, flje3, flje4, flje5, flje6;
    Decimal yfxj;                                  // freight subtotal
    QString zgswjg_dm;                             // tax office
    QString cyrsbh;                                // taxpayer ids: carrier,
    QString spf_nsrsbh;                            // recipient party,
    QString dkdw_dm;                               // issuing unit
    QDateTime kpsj;                                // issue time
    QDateTime zfrq;                                // void date
    QDateTime zfsj;                                // void time
    QString zfr;                                   // voider
    QString jddm, jdhm;                            // invoice code and number
    QString tpdm, tphm;                            // those of the invoice that this one reverses
    QString jqbh;                                  // serial number of the tax-control disk
    QString shr, shrsbh;                           // consignee
    QString fhr, fhrsbh;                           // consignor
    QString cyr;                                   // carrier
    QString zgswjg_mc;
    Decimal qtfyxj;                                // subtotal of the other fees
    QString bz;                                    // remarks
    QString kpr;                                   // drawer
    QString spf;                                   // recipient party: "1" consignee, "2" consignor
    QString dkbz;                                  // deduction flag
    int ysxm_number = 0;
    int qtxm_number = 0;
    QString skm;                                   // tax-control code
    QString fpbz;                                  // "0" positive, "1" voided, "2" negative
};

struct str_lomt_fpmx_field_ysxm {
    QString hwmc;                                  // goods
    Decimal sl_zl;                                 // quantity or weight
    Decimal dwyj;                                  // unit price
    Decimal jflc;                                  // charged distance
    Decimal je;
};

struct str_lomt_fpmx_field_qtxm {
    QString fymc;                                  // fee
    Decimal je;
};

struct str_lomt_fpmx_field_data {
    str_lomt_fpmx_field_main str_lomt_fpmx_main;
    std::array<str_lomt_fpmx_field_ysxm, 11> str_lomt_fpmx_ysxm;
    std::array<str_lomt_fpmx_field_qtxm, 11> str_lomt_fpmx_qtxm;
};
