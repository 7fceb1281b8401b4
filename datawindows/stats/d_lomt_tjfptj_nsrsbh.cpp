#include "datawindows/common/criteria.h"
#include "datawindows/stats/stats.h"

static RecordLayout oneTaxpayer()
{
    RecordLayout form = criteriaForm({
        .name = "d_lomt_tjfptj_nsrsbh",
        .left = "kprq kpsj jddm jqbh",
        .right = "nsrsbh cyrsbh zgswjg_dm kpr",
        .top = 48,
        .lineHeight = 104,
    });
    form.column(u"shrsbh").tag = "请输入收发方纳税人识别号，长度为１５－２０位数字或字母！";
    return form;
}

const RecordLayout d_lomt_tjfptj_nsrsbh = oneTaxpayer();
