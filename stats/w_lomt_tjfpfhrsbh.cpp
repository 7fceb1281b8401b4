/*
 * Supplies the title, criteria form and result layout by consignor; StatisticsWindow does the
 * rest.
 */
#include "stats/w_lomt_tjfpfhrsbh.h"

#include "datawindows/stats/stats.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_tjfpfhrsbh, WindowKind::Sheet)

w_lomt_tjfpfhrsbh::w_lomt_tjfpfhrsbh() : StatisticsWindow("发货人识别号统计", d_lomt_tjfptj, d_lomt_tjfpfpfhrsbh) {}
