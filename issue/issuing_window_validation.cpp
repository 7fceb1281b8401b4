#include "issue/issuing_window.h"

#include "base/code_text.h"
#include "base/codes.h"
#include "common/cell_checks.h"
#include "values/gbk.h"
#include "windows/message_box.h"

namespace {

const char startAgain[] = "请重新进入本页面！";

}

bool IssuingWindow::refuse(const QString &text, RecordView *view, int row, const QString &column)
{
    tell("错误信息", text);
    wf_lomtkj_state_normal(view, row, column);
    return false;
}

bool IssuingWindow::refuseAndStop(const QString &text)
{
    tell("错误信息", text + startAgain);
    wf_lomtkj_state_stop();
    return false;
}

bool IssuingWindow::wf_lomtkj_check_data()
{
    wf_lomtkj_count_money();
    return checkDeviceValues() && checkParties() && checkLines(m_transportItems) && checkLines(m_otherFees)
           && checkTotals() && checkRest() && checkWithDevice();
}

bool IssuingWindow::checkDeviceValues()
{
    const RecordStore &header = dw_main->store();
    const int row = dw_main->currentRow();
    if (header.value(row, u"kprq").isNull())
        return refuseAndStop("无法正确获取日期！");
    if (header.value(row, u"kpsj").isNull())
        return refuseAndStop("无法正确获取时间！");
    if (!isDigits(header.text(row, u"jddm"), 12))
        return refuseAndStop("机打代码长度为１２位数字！");
    if (!isDigits(header.text(row, u"jdhm"), 8))
        return refuseAndStop("机打号码长度为８位数字！");
    if (!isDigits(header.text(row, u"jqbh"), 12))
        return refuseAndStop("机器编号长度为１２位数字！");
    return true;
}

bool IssuingWindow::checkName(const QString &column, const QString &party, bool typed)
{
    const int row = dw_main->currentRow();
    if (trimCell(dw_main->store(), row, column))
        return true;
    const QString text = party + "不能为空！";
    return typed ? refuse(text, dw_main, row, column) : refuseAndStop(text);
}

bool IssuingWindow::checkTaxpayerId(const QString &column, const QString &party, bool typed)
{
    const int row = dw_main->currentRow();
    if (::checkTaxpayerId(dw_main->store(), row, column))
        return true;
    const QString text = party + "纳税人识别号只能是１５－２０位数字或字母！";
    return typed ? refuse(text, dw_main, row, column) : refuseAndStop(text);
}

bool IssuingWindow::checkParties()
{
    if (!checkName("shr", "收货人名称", true) || !checkTaxpayerId("shrsbh", "收货人", true)
        || !checkName("fhr", "发货人名称", true) || !checkTaxpayerId("fhrsbh", "发货人", true)
        || !checkName("cyr", "承运人名称", false) || !checkTaxpayerId("cyrsbh", "承运人", false)
        || !checkName("zgswjg_mc", "主管税务机关名称", false))
        return false;

    const QString office = dw_main->store().text(dw_main->currentRow(), u"zgswjg_dm");
    if (office.isNull() || !f_isswjgdm(office) || office.size() > 11)
        return refuseAndStop("主管税务机关代码只能是１１位以内数字！");
    return true;
}

bool IssuingWindow::checkLines(const ItemGrid &grid)
{
    RecordStore &store = grid.view->store();
    grid.lines = store.rowCount();
    if (grid.lines == 1 && !trimCell(store, 1, grid.nameColumn)) {
        store.setValue(1, grid.nameColumn, "");
        const bool blank = store.number(1, u"je").or_(0).isZero()
                           && std::all_of(grid.factors.begin(), grid.factors.end(), [&store](const auto &factor) {
                                  return store.number(1, factor.column).or_(0).isZero();
                              });
        if (blank) {
            grid.lines = 0;
            return true;
        }
    }

    for (int row = 1; row <= grid.lines; ++row) {
        if (!trimCell(store, row, grid.nameColumn))
            return refuse(grid.nameText + "不能为空！", grid.view, row, grid.nameColumn);
        if (!(store.number(row, u"je") * m_kind.sign > 0))
            return refuse(grid.amountError, grid.view, row, "je");
    }
    if (const int row = repeatedName(grid))
        return refuse(grid.nameText + "为：" + store.text(row, grid.nameColumn) + " 重复！", grid.view, row,
                      grid.nameColumn);

    const RecordStore &header = dw_main->store();
    numberLines(grid, header.text(dw_main->currentRow(), u"jddm"), header.text(dw_main->currentRow(), u"jdhm"));
    return true;
}

bool IssuingWindow::checkTotals()
{
    const RecordStore &header = dw_main->store();
    const int row = dw_main->currentRow();
    const QString wrongSign = m_kind.sign > 0 ? "负数！" : "正数！";
    const auto complain = [](const QString &text, QWidget *next) {
        tell("错误信息", text);
        next->setFocus();
        return false;
    };
    if (header.number(row, u"yfxj") * m_kind.sign < 0)
        return complain("运输项目运费小计不能为" + wrongSign, dw_ysxm);
    if (header.number(row, u"qtfyxj") * m_kind.sign < 0)
        return complain("其他项目其他费用小计不能为" + wrongSign, dw_qtxm);
    if (header.number(row, u"hj") * m_kind.sign <= 0)
        return complain("金额合计不能为零或" + wrongSign, dw_ysxm);
    return true;
}

bool IssuingWindow::checkRest()
{
    RecordStore &header = dw_main->store();
    const int row = dw_main->currentRow();
    if (const QString remarks = header.text(row, u"bz"); !remarks.isEmpty())
        header.setValue(row, u"bz", trimBlanks(remarks));
    if (!checkName("kpr", "开票人姓名", false))
        return false;

    const QString recipient = header.text(row, u"spf");
    if (recipient != party::consignee && recipient != party::consignor) {
        tell("错误信息", "受票方不能为空！");
        rb_spr_f->setFocus();
        return false;
    }
    if (header.text(row, u"fpbz") != m_kind.fpbz)
        return refuseAndStop("发票标志错误！");
    return true;
}

// The disk may have gone on since the form was laid out, so its values are taken over once more.
bool IssuingWindow::checkWithDevice()
{
    const int row = dw_main->currentRow();
    switch (wf_lomtkj_get_skp_data(true, dw_main->store().number(row, u"hj"))) {
    case 0:
        return true;
    case 1:
        cb_exit->setFocus();
        return false;
    case 4:
        wf_lomtkj_state_normal(dw_main, row, "hj");
        return false;
    default:
        wf_lomtkj_state_stop();
        return false;
    }
}
