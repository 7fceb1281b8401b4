#include "issue/header_checks.h"

#include "base/code_text.h"
#include "base/codes.h"
#include "common/cell_checks.h"

namespace {

bool isFilled(RecordStore &header, int row, QStringView column)
{
    return !header.text(row, column).isEmpty();
}

template <int count> bool hasDigits(RecordStore &header, int row, QStringView column)
{
    return isDigits(header.text(row, column), count);
}

bool isOfficeCode(RecordStore &header, int row, QStringView column)
{
    const QString code = header.text(row, column);
    return !code.isNull() && f_isswjgdm(code) && code.size() <= 11;
}

bool isParty(RecordStore &header, int row, QStringView column)
{
    const QString code = header.text(row, column);
    return code == party::consignee || code == party::consignor;
}

bool isNothing(RecordStore &header, int row, QStringView column)
{
    return header.number(row, column).or_(0).isZero();
}

bool isNotZero(RecordStore &header, int row, QStringView column)
{
    return !header.number(row, column).isZero();
}

bool isVoided(RecordStore &header, int row, QStringView column)
{
    return header.text(row, column) == invoice_kind::voided;
}

constexpr char noDate[] = "无法正确获取日期！";
constexpr char noTime[] = "无法正确获取时间！";
constexpr char wrongTotal[] = "金额合计错误！";

}

const HeaderCheck *firstFailed(const HeaderChecks &checks, RecordStore &header, int row)
{
    for (const HeaderCheck &check : checks) {
        if (!check.holds(header, row, check.column))
            return &check;
    }
    return nullptr;
}

namespace header_checks {

const HeaderChecks fromDisk = {
    {u"kprq", isFilled, noDate},
    {u"kpsj", isFilled, noTime},
    {u"jddm", hasDigits<12>, "机打代码长度为１２位数字！"},
    {u"jdhm", hasDigits<8>, "机打号码长度为８位数字！"},
    {u"jqbh", hasDigits<12>, "机器编号长度为１２位数字！"},
};

const HeaderChecks parties = {
    {u"shr", trimCell, "收货人名称不能为空！"},
    {u"shrsbh", checkTaxpayerId, "收货人纳税人识别号只能是１５－２０位数字或字母！"},
    {u"fhr", trimCell, "发货人名称不能为空！"},
    {u"fhrsbh", checkTaxpayerId, "发货人纳税人识别号只能是１５－２０位数字或字母！"},
};

const HeaderChecks carrier = {
    {u"cyr", trimCell, "承运人名称不能为空！"},
    {u"cyrsbh", checkTaxpayerId, "承运人纳税人识别号只能是１５－２０位数字或字母！"},
    {u"zgswjg_mc", trimCell, "主管税务机关名称不能为空！"},
    {u"zgswjg_dm", isOfficeCode, "主管税务机关代码只能是１１位以内数字！"},
};

const HeaderChecks drawer = {{u"kpr", trimCell, "开票人姓名不能为空！"}};
const HeaderChecks recipient = {{u"spf", isParty, "受票方不能为空！"}};
const HeaderChecks taxControlCode = {{u"skm", isFilled, "税控码不能为空！"}};

const HeaderChecks noAmounts = {
    {u"yfxj", isNothing, "运输项目运费小计错误！"},
    {u"qtfyxj", isNothing, "其他项目其他费用小计错误！"},
    {u"hj", isNothing, wrongTotal},
};

const HeaderChecks someTotal = {{u"hj", isNotZero, wrongTotal}};

const HeaderChecks voiding = {
    {u"fpbz", isVoided, wrongKind},
    {u"zfrq", isFilled, noDate},
    {u"zfsj", isFilled, noTime},
    {u"zfr", trimCell, "作废人姓名不能为空！"},
};

}
