#pragma once

#include "base/str_print.h"
#include "database/transaction.h"

#include <QString>

#include <array>

// The state of the run. Each variable has few writers; arrays count from 1, element 0 is unused.

extern QString gs_sysdir;                      // the installation's folder
extern str_print gs_prnset;                    // print settings in force
extern str_print gs_pdef;                      // built-in ones

extern int gs_lomt_pagename_len;               // window names and the titles of their pages
extern std::array<QString, 51> gs_lomt_pagename_english;
extern std::array<QString, 51> gs_lomt_pagename_chinese;
extern int gs_lomt_tablename_len;              // main tables: Chinese and database names
extern std::array<QString, 11> gs_lomt_tablename_chinese;
extern std::array<QString, 11> gs_lomt_tablename_english;

extern QString gs_yh_id;                       // the user who is logged in
extern QString gs_yh_mc;
extern QString gs_yh_kl;
extern QString gs_yh_lx;                       // "1" administrator, "2" invoice clerk
extern QString gs_isenter;                     // "1": Enter moves on in the entry grids
extern int gl_fpsyzs;                          // warn when so few blank invoices are left
extern int gl_kpzzsjts;                        // warn so many days before the issuing deadline

extern QString gs_windowname;                  // page title in the status bar ...
extern bool gb_response;                       // ... which a window over the frame owns while this is true

extern QString gs_dkdw_dm;                     // the issuing unit, which is the carrier
extern QString gs_dkdw_mc;
extern QString gs_zgswjg_dm;                   // its tax office
extern QString gs_zgswjg_mc;
extern QString gs_skpbh;                       // serial number of the tax-control disk
extern QString gs_cspbh;                       // and of the transfer disk
extern bool gb_skcsp_link;                     // the device answers

extern bool gb_exit;                           // closing a feature window asks first
extern QString gs_tooltip;                     // "1": tips are shown
extern int gi_connect_number;                  // attempts of a device operation that meets a communication error
extern int gi_taxapp;                          // tax application selected when a disk opens
extern int gi_fplx;                            // invoice type of the declaration data
extern double gd_jsq;                          // last sequence number in the system log

extern int gl_fpds;                            // invoice segments with blank forms left, at most 100
extern std::array<QString, 101> gs_fpdm;
extern std::array<QString, 101> gs_fphm;
