#include "datawindows/common/common.h"

// The stored item names of one class.
const RecordLayout d_lomt_fpkj_xmlb = {
    .name = QStringLiteral("d_lomt_fpkj_xmlb"),
    .style = RecordStyle::Grid,
    .select = QStringLiteral("select XMFL, XMMC, SKPBH from QTXMLB where XMFL = ? and SKPBH = ? order by XMMC"),
    .arguments = {{QStringLiteral("as_xmfl")}, {QStringLiteral("as_skpbh")}},
    .columns = {{.name = QStringLiteral("xmfl"), .limit = 3, .key = true},
                {.name = QStringLiteral("xmmc"), .limit = 100, .key = true},
                {.name = QStringLiteral("skpbh"), .limit = 20, .key = true}},
};
