#include "query/w_lomt_cxfpkjrq.h"

#include "datawindows/query/query.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxfpkjrq, WindowKind::Sheet)

w_lomt_cxfpkjrq::w_lomt_cxfpkjrq() : DateQuery("开具", d_lomt_cxfpkjrq) {}
