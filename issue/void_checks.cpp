#include "issue/void_checks.h"

#include "base/code_text.h"
#include "common/cell_checks.h"
#include "values/gbk.h"

namespace {

enum class Rule {
    Present, TwelveDigits, EightDigits, Filled, Name, TaxpayerId, OfficeCode, Nothing, Something, Recipient, Voided,
    Remarks, Drawer, Lines
};

enum class On { Both, Blank, Issued };

struct Check {
    QStringView column;
    Rule rule;
    const char *complaint;
    On on = On::Both;
};

constexpr Check checks[] = {
    {u"kprq", Rule::Present, "无法正确获取日期！"},
    {u"kpsj", Rule::Present, "无法正确获取时间！"},
    {u"jddm", Rule::TwelveDigits, "机打代码长度为１２位数字！"},
    {u"jdhm", Rule::EightDigits, "机打号码长度为８位数字！"},
    {u"jqbh", Rule::TwelveDigits, "机器编号长度为１２位数字！"},
    {u"skm", Rule::Filled, "税控码不能为空！", On::Issued},
    {u"shr", Rule::Name, "收货人名称不能为空！", On::Issued},
    {u"shrsbh", Rule::TaxpayerId, "收货人纳税人识别号只能是１５－２０位数字或字母！", On::Issued},
    {u"fhr", Rule::Name, "发货人名称不能为空！", On::Issued},
    {u"fhrsbh", Rule::TaxpayerId, "发货人纳税人识别号只能是１５－２０位数字或字母！", On::Issued},
    {u"cyr", Rule::Name, "承运人名称不能为空！"},
    {u"cyrsbh", Rule::TaxpayerId, "承运人纳税人识别号只能是１５－２０位数字或字母！"},
    {u"zgswjg_mc", Rule::Name, "主管税务机关名称不能为空！"},
    {u"zgswjg_dm", Rule::OfficeCode, "主管税务机关代码只能是１１位以内数字！"},
    {u"hwmc", Rule::Lines, "货物名称", On::Issued},
    {u"fymc", Rule::Lines, "费用名称", On::Issued},
    {u"bz", Rule::Remarks, "", On::Issued},
    {u"yfxj", Rule::Nothing, "运输项目运费小计错误！", On::Blank},
    {u"qtfyxj", Rule::Nothing, "其他项目其他费用小计错误！", On::Blank},
    {u"hj", Rule::Nothing, "金额合计错误！", On::Blank},
    {u"hj", Rule::Something, "金额合计错误！", On::Issued},
    {u"kpr", Rule::Drawer, "开票人姓名不能为空！", On::Blank},
    {u"kpr", Rule::Name, "开票人姓名不能为空！", On::Issued},
    {u"spf", Rule::Recipient, "受票方不能为空！", On::Issued},
    {u"fpbz", Rule::Voided, "发票标志错误！"},
    {u"zfrq", Rule::Present, "无法正确获取日期！"},
    {u"zfsj", Rule::Present, "无法正确获取时间！"},
    {u"zfr", Rule::Name, "作废人姓名不能为空！"},
};

bool holds(Rule rule, RecordStore &header, int row, QStringView column)
{
    const QString text = header.text(row, column);
    switch (rule) {
    case Rule::Present:
        return !header.value(row, column).isNull();
    case Rule::TwelveDigits:
        return isDigits(text, 12);
    case Rule::EightDigits:
        return isDigits(text, 8);
    case Rule::Filled:
        return !text.isEmpty();
    case Rule::Name:
        return trimCell(header, row, column);
    case Rule::TaxpayerId:
        return checkTaxpayerId(header, row, column);
    case Rule::OfficeCode:
        return !text.isNull() && f_isswjgdm(text) && text.size() <= 11;
    case Rule::Nothing:
        return header.number(row, column).or_(0).isZero();
    case Rule::Something:
        return !header.number(row, column).isZero();
    case Rule::Recipient:
        return text == u"1" || text == u"2";
    case Rule::Voided:
        return text == u"1";
    case Rule::Remarks:
        trimCell(header, row, column);
        return true;
    case Rule::Drawer:
        if (!trimCell(header, row, column))
            return false;
        header.setValue(row, u"zfr", header.value(row, column));
        return true;
    case Rule::Lines:
        break;
    }
    return true;
}

// A single line without any content stands for none.
bool isBlankLine(const RecordStore &lines, QStringView name)
{
    if (lines.rowCount() != 1 || !trimBlanks(lines.text(1, name)).isEmpty())
        return false;
    for (const QStringView column : {u"sl_zl", u"dwyj", u"jflc", u"je"}) {
        if (!lines.number(1, column).or_(0).isZero())
            return false;
    }
    return true;
}

QString checkLines(RecordStore &lines, QStringView name, const QString &caption, const RecordStore &header, int row)
{
    if (isBlankLine(lines, name))
        return {};
    for (int line = 1; line <= lines.rowCount(); ++line) {
        if (!trimCell(lines, line, name))
            return caption + "不能为空！";
    }
    for (int line = 1; line <= lines.rowCount(); ++line) {
        if (lines.find(name, lines.value(line, name), line + 1) > 0)
            return caption + "为：" + lines.text(line, name) + " 重复！";
    }
    for (int line = 1; line <= lines.rowCount(); ++line) {
        lines.setValue(line, u"jddm", header.value(row, u"jddm"));
        lines.setValue(line, u"jdhm", header.value(row, u"jdhm"));
    }
    return {};
}

QString check(On on, RecordStore &header, int row, RecordStore *transportItems, RecordStore *otherFees)
{
    for (const Check &check : checks) {
        if (check.on != On::Both && check.on != on)
            continue;
        QString complaint;
        if (check.rule == Rule::Lines)
            complaint = checkLines(check.column == u"hwmc" ? *transportItems : *otherFees, check.column,
                                   check.complaint, header, row);
        else if (!holds(check.rule, header, row, check.column))
            complaint = check.complaint;
        if (!complaint.isEmpty())
            return complaint + "请重新进入本页面！";
    }
    return {};
}

}

QString checkBlankForm(RecordStore &header, int row)
{
    return check(On::Blank, header, row, nullptr, nullptr);
}

QString checkIssuedInvoice(RecordStore &header, int row, RecordStore &transportItems, RecordStore &otherFees)
{
    return check(On::Issued, header, row, &transportItems, &otherFees);
}
