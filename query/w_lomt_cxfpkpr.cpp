#include "query/w_lomt_cxfpkpr.h"

#include "datawindows/query/query.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxfpkpr, WindowKind::Sheet)

w_lomt_cxfpkpr::w_lomt_cxfpkpr() : NameQuery("开票人", d_lomt_cxfpkpr) {}
