#include "datawindows/query/information_form.h"
#include "datawindows/query/query.h"

const RecordLayout d_lomt_cxyhjbxx = informationForm("d_lomt_cxyhjbxx", {
    {"skpbh", "税控盘编号："},
    {"nsrsbh", "纳税人识别号："},
    {"nsrmc", "纳税人名称：", 200},
    {"nsrbm", "纳税人编码："},
    {"zgswjg_dm", "主管税务机关代码："},
    {"zgswjg_mc", "主管税务机关名称：", 200},
    {"qysj", "启用时间："},
    {"qtkzxx", "其他的控制信息：", 200},
});
