#include "datawindows/common/common.h"
#include "datawindows/common/criteria_form.h"

const RecordLayout d_lomt_cxfptj_nsrsbh = criteriaForm(
    "d_lomt_cxfptj_nsrsbh",
    {dateCriterion("开票起始日期:", "kprq", "请输入发票开具的起始日期！"),
     dateCriterion("开票终止日期:", "kpsj", "请输入发票开具的终止日期！"),
     listCriterion("发票代码:", "jddm", 16, d_lomt_cxfptj_jddm, "jddm",
                   "请输入发票代码，长度为０－１２位数字！"),
     numberCriterion("发票起始号码:", "jdhm", "请输入开具发票的起始号码，长度为８位数字！"),
     numberCriterion("发票终止号码:", "skm", "请输入开具发票的终止号码，长度为８位数字！"),
     listCriterion("机器编号:", "jqbh", 20, d_lomt_cxfptj_jqbh, "jqbh",
                   "请输入开具发票的机器编号，长度为１２位数字！"),
     listCriterion("收发方纳税人识别号:", "shrsbh", 20, d_lomt_cxfptj_nsrsbh_nsrsbh, "nsrsbh",
                   "请输入收发方纳税人识别号，长度为 ０－２０位数字或字母！"),
     listCriterion("承运人纳税人识别号:", "cyrsbh", 20, d_lomt_cxfptj_cyrsbh, "cyrsbh",
                   "请输入承运人纳税人识别号，长度为０－２０位数字或字母！"),
     listCriterion("主管税务机关代码:", "zgswjg_dm", 20, d_lomt_cxfptj_zgswjg_dm, "zgswjg_dm",
                   "请输入主管税务机关代码，长度为０－１１位数字！"),
     listCriterion("开票人:", "kpr", 40, d_lomt_cxfptj_kpr, "kpr", "请输入开票人姓名！")},
    5, 48, 100);
