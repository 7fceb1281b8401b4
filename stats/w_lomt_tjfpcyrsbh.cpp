/*
 * Supplies the title, criteria form and result layout by carrier; StatisticsWindow does the rest.
 */
#include "stats/w_lomt_tjfpcyrsbh.h"

#include "datawindows/stats/stats.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_tjfpcyrsbh, WindowKind::Sheet)

w_lomt_tjfpcyrsbh::w_lomt_tjfpcyrsbh() : StatisticsWindow("承运人识别号统计", d_lomt_tjfptj, d_lomt_tjfpfpcyrsbh) {}
