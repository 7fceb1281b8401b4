#include "base/code_text.h"
#include "datawindows/common/common.h"
#include "records/record_store.h"

// The stored taxpayers of one role, with those that have several.
const RecordLayout d_lomt_fpkj_nsrsbh = {
    .name = "d_lomt_fpkj_nsrsbh",
    .style = RecordStyle::Grid,
    .from = "QTNSRSBH where (NSRLX = ? or NSRLX = '4') and SKPBH = ? order by NSRSBH",
    .arguments = {{"as_nsrlx"}, {"as_skpbh"}},
    .columns = {{.name = "nsrsbh", .limit = 20, .key = true},
                {.name = "nsrmc", .limit = 80},
                {.name = "nsrlx", .limit = 1},
                {.name = "skpbh", .limit = 20, .key = true}},
    .computed = {{.name = "compute_nsrsbh",
                  .compute = [](const RecordStore &store, int row) -> Value {
                      return f_fill_space(store.text(row, u"nsrsbh"), 21) + store.text(row, u"nsrmc");
                  }}},
};
