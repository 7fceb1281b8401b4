/*
 * Supplies the title, criteria form and result layout by consignee; StatisticsWindow does the
 * rest.
 */
#include "stats/w_lomt_tjfpshrsbh.h"

#include "datawindows/stats/stats.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_tjfpshrsbh, WindowKind::Sheet)

w_lomt_tjfpshrsbh::w_lomt_tjfpshrsbh() : StatisticsWindow("收货人识别号统计", d_lomt_tjfptj, d_lomt_tjfpfpshrsbh) {}
