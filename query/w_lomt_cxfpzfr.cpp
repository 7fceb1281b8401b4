#include "query/w_lomt_cxfpzfr.h"

#include "datawindows/query/query.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxfpzfr, WindowKind::Sheet)

w_lomt_cxfpzfr::w_lomt_cxfpzfr() : NameQuery("作废人", d_lomt_cxfpzfr) {}
