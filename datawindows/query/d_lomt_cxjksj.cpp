#include "datawindows/query/information_form.h"
#include "datawindows/query/query.h"

const RecordLayout d_lomt_cxjksj = informationForm("d_lomt_cxjksj", {
    {"kpzzrq", "开票终止日期："},
    {"dzfpkpjexe", "单张发票开票金额限额（元）："},
    {"zcfpljjexe", "正数发票累计金额限额（元）："},
    {"tpljjexe", "负数发票累计金额限额（元）："},
    {"sbsjqsrq", "数据报送起始日期："},
    {"sbsjzzrq", "数据报送终止日期："},
    {"fplx", "发票类型："},
    {"fpyjbz", "发票验旧标志："},
    {"tpxdts", "开负数发票限定天数："},
    {"kplx", "开票类型："},
    {"mxsbbzyskmmybsf", "发票明细报送标志与税控码密钥标识符："},
    {"kxgnbz", "可选功能标志："},
    {"szsy", "税种索引："},
});
