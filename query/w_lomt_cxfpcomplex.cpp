#include "query/w_lomt_cxfpcomplex.h"

#include "datawindows/common/common.h"
#include "datawindows/query/query.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxfpcomplex, WindowKind::Sheet)

w_lomt_cxfpcomplex::w_lomt_cxfpcomplex() : CombinedQuery("组合查询", d_lomt_cxfptj, d_lomt_cxfpcomplex) {}
