#include "device/device_errors.h"

#include "device/device.h"
#include "device/outside_functions.h"
#include "device/reply_buffer.h"
#include "windows/message_box.h"

namespace {

struct StatusWord {
    QStringView word;
    QStringView text;
};

constexpr StatusWord statusWords[] = {
    {u"2000", u"非法的命令代码！"},
    {u"2100", u"读写大容量存储介质时超过介质容量！"},
    {u"2400", u"命令中的参数有错！"},
    {u"2700", u"大容量存储介质写保护！"},
    {u"C000", u"权限不够！"},
    {u"C001", u"税控盘或传输盘未个性化！"},
    {u"C002", u"数据未完全读取！"},
    {u"D101", u"已超过单张发票开票金额限额！"},
    {u"D102", u"已超过开票累计金额限额！"},
    {u"D103", u"发票已用完！"},
    {u"D104", u"此发票已作废票处理！"},
    {u"D105", u"未找到对应的发票明细数据！"},
    {u"D106", u"没有找到指定的数据！"},
    {u"D107", u"日期有误！"},
    {u"D108", u"开票信息中的发票号码、代码不合法！"},
    {u"D109", u"已到开票截止日期，禁止开票！"},
    {u"D10A", u"开票信息中的纳税人识别号错误！"},
    {u"D10B", u"PIN锁定！"},
    {u"D10C", u"传输盘保存的税控盘数据类型已满！"},
    {u"D10D", u"税控盘中的发票领购信息已满！"},
    {u"D10E", u"开票金额不等于分类金额的合计！"},
    {u"D10F", u"发票类型已存在！"},
    {u"D110", u"发票类型错误、发票类型不存在！"},
    {u"D111", u"存储介质已满，不能增加新的数据！"},
    {u"D112", u"开负数发票时原发票不存在！"},
    {u"D113", u"子用户不存在！"},
    {u"D114", u"税务应用类型不存在！"},
    {u"D115", u"存储介质已满，且发票明细数据不能自动滚存！"},
    {u"D116", u"税控盘保存的发票类型已满！"},
    {u"D117", u"未选择发票类型！"},
    {u"D118", u"时钟校准因子失效，重新报税！"},
    {u"D119", u"发票领购信息已存在！"},
    {u"D11A", u"开票信息中的主管税务机关错误！"},
    {u"D11B", u"汇总签名日期有误！"},
    {u"D11C", u"此发票已报税不能作废！"},
    {u"E102", u"命令执行超时！"},
    {u"E103", u"卡片错作错误！"},
};

QString wrongPinText(QChar triesLeft)
{
    const int tries = QStringView(u"0123456789ABCDEF").indexOf(triesLeft);
    if (tries < 1)
        return "口令输入错误，盘已被锁死，不能继续输入口令！";
    return QString("口令输入错误，还有 %1 次输入口令机会！").arg(tries);
}

// Null if the word isn't known.
QString statusWordText(const QString &word)
{
    if (word.startsWith(u"D1C"))
        return wrongPinText(word.back());
    for (const StatusWord &known : statusWords) {
        if (known.word == word)
            return known.text.toString();
    }
    if (word[0] == u'D' && word[1] >= u'2' && word[1] <= u'5')
        return "级联操作错误！";
    return {};
}

}

QString deviceCodeText(const QString &as_code)
{
    if (as_code.isNull())
        return "返回错误代码为空 ！";

    const QString code = as_code.toUpper();
    if (code.size() == 6) {
        if (code.startsWith(u"04"))
            return "硬件错误！读写大容量存储介质时发生错误！";
        if (code.startsWith(u"05"))
            return "非法请求！命令有错或不支持！";
        const QString text = code.startsWith(u"09") ? statusWordText(code.sliced(2)) : QString();
        if (!text.isNull())
            return "操作税控盘或传输盘错误：" + text;
    }
    return QString("盘操作错误！错误代码为：%1 ！").arg(code);
}

QString lastDeviceErrorCode()
{
    ReplyBuffer code(1024);
    outside::getlasterr(code.bytes());
    return code.text();
}

QString deviceStateText(int ai_type, int ai_state)
{
    switch (ai_state) {
    case -1:
        break;
    case -2:
        return "通讯错误！";
    case -3:
        return "参数错误！";
    case -5:
        return "盘时钟芯片掉电！";
    default:
        return QString("盘操作异常(%1)！").arg(ai_state);
    }

    QString code = lastDeviceErrorCode();
    if (code.toUpper() == u"09E103") {
        // Without messages: a failure here would only ask for the next response.
        QString response;
        f_disk_public_getexeresult(ai_type, true, response, false);
        code += u':' + response;
    }
    return deviceCodeText(code);
}

void f_disk_public_show_error_code(int ai_type, bool ab_tip, int ai_state, bool ab_msg)
{
    if (ab_tip && (ai_state != -2 || ab_msg))
        tell("提示信息", deviceStateText(ai_type, ai_state));
}

bool f_disk_public_getlasterr_code(const QString &as_code)
{
    tell("提示信息", deviceCodeText(as_code));
    return false;
}

void tellInvalidDate(bool ab_tip)
{
    if (ab_tip)
        f_disk_public_getlasterr_code("09D107");
}

void tellCutReply(bool ab_tip)
{
    if (ab_tip)
        f_disk_public_getlasterr_code("09C002");
}
