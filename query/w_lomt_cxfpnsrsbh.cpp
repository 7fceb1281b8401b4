#include "query/w_lomt_cxfpnsrsbh.h"

#include "datawindows/common/common.h"
#include "datawindows/query/query.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxfpnsrsbh, WindowKind::Sheet)

w_lomt_cxfpnsrsbh::w_lomt_cxfpnsrsbh() : CombinedQuery("纳税人识别号查询", d_lomt_cxfptj_nsrsbh, d_lomt_cxfpnsrsbh) {}
