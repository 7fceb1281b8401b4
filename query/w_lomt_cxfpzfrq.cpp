#include "query/w_lomt_cxfpzfrq.h"

#include "datawindows/query/query.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxfpzfrq, WindowKind::Sheet)

w_lomt_cxfpzfrq::w_lomt_cxfpzfrq() : DateQuery("作废", d_lomt_cxfpzfrq) {}
