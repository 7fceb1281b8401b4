#include "fpmx/str_lomt_fpmx.h"

str_lomt_fpmx_len_main gstr_fpmx_len_main;
str_lomt_fpmx_len_ysxm gstr_fpmx_len_ysxm;
str_lomt_fpmx_len_qtxm gstr_fpmx_len_qtxm;
str_lomt_fpmx_dec_main gstr_fpmx_dec_main;
str_lomt_fpmx_dec_ysxm gstr_fpmx_dec_ysxm;
str_lomt_fpmx_dec_qtxm gstr_fpmx_dec_qtxm;

void wf_setup_fpmxlong()
{
    gstr_fpmx_len_main = {};
    gstr_fpmx_len_ysxm = {};
    gstr_fpmx_len_qtxm = {};
}

void wf_setup_fpmxdec()
{
    gstr_fpmx_dec_main = {};
    gstr_fpmx_dec_ysxm = {};
    gstr_fpmx_dec_qtxm = {};
}
