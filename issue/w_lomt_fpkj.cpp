/*
 * Sets up the shared issuing window for positive invoices. A sign of 1 leaves amounts as they are
 * in the shared checks, and Enter in the header follows gs_isenter, moving to the transport items
 * after the column "bz".
 */
#include "issue/w_lomt_fpkj.h"

#include "base/codes.h"
#include "datawindows/issue/issue.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_fpkj, WindowKind::Sheet)

w_lomt_fpkj::w_lomt_fpkj()
    : IssuingWindow({.title = "正数Varnel统一发票开具",
                     .fpbz = invoice_kind::positive,
                     .deviceType = 0,
                     .sign = 1,
                     .main = d_lomt_fpkj_main,
                     .ysxm = d_lomt_fpkj_ysxm,
                     .qtxm = d_lomt_fpkj_qtxm,
                     .lastHeaderColumn = "bz",
                     .headerEnterIsChosen = true,
                     .places = wholeWindow,
                     .nextQuestion = "是否开具下一张发票？"})
{
}
