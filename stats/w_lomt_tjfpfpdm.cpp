/*
 * Supplies the title, criteria form and result layout by invoice code; StatisticsWindow does the
 * rest.
 */
#include "stats/w_lomt_tjfpfpdm.h"

#include "datawindows/stats/stats.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_tjfpfpdm, WindowKind::Sheet)

w_lomt_tjfpfpdm::w_lomt_tjfpfpdm() : StatisticsWindow("代码统计", d_lomt_tjfptj, d_lomt_tjfpfpdm) {}
