/*
 * Defines the variables of the run and what they hold until something sets them: empty texts and
 * zeros, but for a few defaults.
 */
#include "base/globals.h"

QString gs_sysdir;
str_print gs_prnset;
str_print gs_pdef;

// One less than the size of the arrays below, as element 0 is unused.
int gs_lomt_pagename_len = 50;
std::array<QString, 51> gs_lomt_pagename_english;
std::array<QString, 51> gs_lomt_pagename_chinese;
int gs_lomt_tablename_len = 10;
std::array<QString, 11> gs_lomt_tablename_chinese;
std::array<QString, 11> gs_lomt_tablename_english;

QString gs_yh_id;
QString gs_yh_mc;
QString gs_yh_kl;
QString gs_yh_lx;
// Empty counts as on in enterMovesOn(), unlike an explicit "0".
QString gs_isenter;
int gl_fpsyzs = 0;
int gl_kpzzsjts = 0;

QString gs_windowname;
bool gb_response = false;

QString gs_dkdw_dm;
QString gs_dkdw_mc;
QString gs_zgswjg_dm;
QString gs_zgswjg_mc;
QString gs_skpbh;
QString gs_cspbh;
bool gb_skcsp_link = false;

bool gb_exit = false;
QString gs_tooltip = "1";
int gi_connect_number = 3;
int gi_taxapp = 2;
int gi_fplx = 2;
double gd_jsq = 0;

int gl_fpds = 0;
std::array<QString, 101> gs_fpdm;
std::array<QString, 101> gs_fphm;
