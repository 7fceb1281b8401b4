#include "base/code_text.h"
#include "datawindows/common/common.h"
#include "records/record_store.h"

// The stored taxpayers of one role, with those that have several.
const RecordLayout d_lomt_fpkj_nsrsbh = {
    .name = QStringLiteral("d_lomt_fpkj_nsrsbh"),
    .style = RecordStyle::Grid,
    .select = QStringLiteral("select NSRSBH, NSRMC, NSRLX, SKPBH from QTNSRSBH"
                             " where (NSRLX = ? or NSRLX = '4') and SKPBH = ? order by NSRSBH"),
    .arguments = {{QStringLiteral("as_nsrlx")}, {QStringLiteral("as_skpbh")}},
    .columns = {{.name = QStringLiteral("nsrsbh"), .limit = 20, .key = true},
                {.name = QStringLiteral("nsrmc"), .limit = 80},
                {.name = QStringLiteral("nsrlx"), .limit = 1},
                {.name = QStringLiteral("skpbh"), .limit = 20, .key = true}},
    .computed = {{.name = QStringLiteral("compute_nsrsbh"),
                  .compute = [](const RecordStore &store, int row) -> Value {
                      return f_fill_space(store.text(row, u"nsrsbh"), 21) + store.text(row, u"nsrmc");
                  }}},
};
