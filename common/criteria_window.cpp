#include "common/criteria_window.h"

#include "common/code_text.h"
#include "common/f_printer_setup.h"
#include "common/globals.h"
#include "datawindows/common/common.h"
#include "values/gbk.h"
#include "windows/busy_notice.h"
#include "windows/look.h"
#include "windows/message_box.h"

namespace {

const QDate earliest(1950, 1, 1), latest(2999, 12, 31);

void colour(QWidget *control, const QColor &color)
{
    QPalette palette = control->palette();
    palette.setColor(QPalette::WindowText, color);
    control->setPalette(palette);
}

QString upright(const QString &text)
{
    QStringList characters;
    for (const QChar character : text) {
        if (character != u' ')
            characters.append(character);
    }
    return characters.join('\n');
}

}

CriteriaWindow::CriteriaWindow(const CriteriaWindowTexts &texts, const RecordLayout &form, SortedList *results)
    : Window(texts.title, 3351, 1800)
{
    const QString &action = texts.action;
    addGroupBox({}, {2926, 0, 347, 500});
    dw_query = addView(form, {137, 24, 2757, 572}, "请输入" + action + "条件！");
    cb_start = addButton(texts.button, {2967, 80, 256, 92}, action + "发票明细！");
    cb_print = addButton("打印[&P]", {2967, 212, 256, 92}, "打印" + action + "结果！");
    cb_exit = addButton("退出[&X]", {2967, 344, 256, 92}, "退出" + texts.title + "！");
    addChoices(action);
    addCaptions(texts);
    dw_show = add(results, {137, 736, 3136, 800}, texts.resultTag);
    dw_print = addView(d_lomt_cxfpmx_print, {});
    dw_print->hide();
    setTabSequence({dw_query, cb_start, cb_print, cb_exit});

    dw_query->enterKey = [this] { return enterPressed(); };
    dw_query->itemFocusChanged = [this](int, const QString &column) { fillList(column); };
    connect(cb_start, &QPushButton::clicked, this, [this] { start(); });
    connect(cb_print, &QPushButton::clicked, this, &CriteriaWindow::print);
    connect(cb_exit, &QPushButton::clicked, this, &Window::close);
}

void CriteriaWindow::addChoices(const QString &action)
{
    const QString meant = action + "条件";
    addGroupBox({}, {137, 592, 1234, 120});
    rb_dkbz1 = addRadioButton("有抵扣方", {288, 632, 334, 68}, meant + "有抵扣方！");
    rb_dkbz2 = addRadioButton("无抵扣方", {667, 632, 334, 68}, meant + "无抵扣方！");
    rb_dkbz3 = addRadioButton("全部", {1047, 632, 224, 68}, meant + "为全部！");
    addGroupBox({}, {1381, 592, 1513, 120});
    rb_fpbz1 = addRadioButton("正数发票", {1499, 632, 334, 68}, meant + "为正数发票！");
    rb_fpbz2 = addRadioButton("作废发票", {1865, 632, 334, 68}, meant + "为作废发票！");
    rb_fpbz3 = addRadioButton("负数发票", {2231, 632, 334, 68}, meant + "为负数发票！");
    rb_fpbz4 = addRadioButton("全部", {2597, 632, 224, 68}, meant + "为全部发票！");
}

void CriteriaWindow::addCaptions(const CriteriaWindowTexts &texts)
{
    const QColor green(0, 128, 0), maroon(128, 0, 0);
    for (const auto &[text, place] : {std::pair(texts.action + "条件", QRect(50, 24, 73, 572)),
                                      std::pair(texts.resultCaption, QRect(50, 736, 73, 800))}) {
        QLabel *caption = addLabel(upright(text), place);
        caption->setAlignment(Qt::AlignCenter);
        caption->setFont(look::font(9, true));
        colour(caption, green);
    }
    colour(addGroupBox(" 结果条数 ", {2926, 524, 347, 192}), maroon);
    st_result = addLabel("0", {2939, 596, 320, 92});
    st_result->setAlignment(Qt::AlignCenter);
    st_result->setFont(look::font(11));
    setTag(st_result, texts.action + "结果条数！");
    colour(st_result, maroon);
    QLabel *legend = addLabel("注意： 白底：有抵扣方正数发票   粉底：无抵扣方正数发票   紫底：作废发票    绿底：负数发票",
                              {137, 1560, 3136, 68});
    legend->setAlignment(Qt::AlignCenter);
    colour(legend, Qt::red);
}

void CriteriaWindow::open()
{
    moveToUsualPlace();
    dw_query->insertRow();
    const QDate today = QDate::currentDate();
    RecordStore &criteria = dw_query->store();
    criteria.setValue(1, u"kprq", QDate(today.year(), today.month(), 1));
    criteria.setValue(1, u"kpsj", today);
    for (const QString column : {"jddm", "jdhm", "skm", "shrsbh", "fhrsbh"})
        criteria.setValue(1, column, u"");
    criteria.setValue(1, u"jqbh", gs_skpbh);
    criteria.setValue(1, u"cyrsbh", gs_dkdw_dm);
    criteria.setValue(1, u"zgswjg_dm", gs_zgswjg_dm);
    criteria.setValue(1, u"kpr", gs_yh_mc);
    // Not before: until the window opens, its radio buttons are one group.
    rb_dkbz3->setChecked(true);
    rb_fpbz4->setChecked(true);
    showResultCount();
    dw_query->setFocus();
}

// Each list reads all invoices, so it waits until somebody comes to its field.
void CriteriaWindow::fillList(const QString &column)
{
    RecordStore *list = dw_query->list(column);
    if (!list || m_filledLists.contains(column))
        return;
    m_filledLists.append(column);
    list->retrieve();
}

bool CriteriaWindow::enterPressed()
{
    if (gs_isenter != u"1")
        return true;
    if (dw_query->currentColumn() != dw_query->store().columnCount())
        return false;
    cb_start->setFocus();
    return true;
}

bool CriteriaWindow::refuse(const QString &column, const QString &text)
{
    tell("错误信息", text);
    dw_query->setCurrent(1, column);
    dw_query->setFocus();
    return false;
}

std::optional<InvoiceCriteria> CriteriaWindow::acceptCriteria()
{
    RecordStore &form = dw_query->store();
    if (!dw_query->acceptText()) {
        refuse(dw_query->currentColumnName(), "日期不正确！");
        return {};
    }
    const auto dayOr = [&](QStringView column, const QDate &otherwise) {
        const QDateTime typed = form.dateTime(1, column);
        return typed.isValid() ? typed.date() : otherwise;
    };
    const auto typed = [&](QStringView column) { return trimBlanks(form.text(1, column)); };
    const auto code = [&](const QString &column, QString &text, int longest, const QString &refusal) {
        text = typed(column);
        return (f_isfphm(text) && text.size() <= longest) || refuse(column, refusal);
    };
    const auto number = [&](const QString &column, QString &text, const QString &otherwise, const QString &refusal) {
        text = typed(column);
        if (text.isEmpty())
            text = otherwise;
        return isDigits(text, 8) || refuse(column, refusal);
    };
    const auto taxpayer = [&](const QString &column, QString &text) {
        text = typed(column).toUpper();
        return f_isnsrsbh(text) || refuse(column, "纳税人识别号只能是数字或字母！");
    };

    InvoiceCriteria wanted;
    wanted.kprq_qs = dayOr(u"kprq", earliest);
    wanted.kprq_zz = dayOr(u"kpsj", latest);
    if (wanted.kprq_qs > wanted.kprq_zz) {
        refuse("kprq", "开票起始日期晚于开票终止日期！");
        return {};
    }
    if (!code("jddm", wanted.jddm, 12, "发票代码只能是数字！")
        || !number("jdhm", wanted.jdhm_qs, "00000001", "发票起始号码长度为８位数字！")
        || !number("skm", wanted.jdhm_zz, "99999999", "发票终止号码长度为８位数字！")
        || !code("jqbh", wanted.jqbh, 12, "机器编号只能是数字！") || !taxpayer("shrsbh", wanted.shrsbh)
        || !taxpayer("fhrsbh", wanted.fhrsbh) || !taxpayer("cyrsbh", wanted.cyrsbh)
        || !code("zgswjg_dm", wanted.zgswjg_dm, 20, "主管税务机关代码只能是数字！"))
        return {};
    wanted.kpr = typed(u"kpr");

    const std::initializer_list<std::pair<QStringView, Value>> used = {
        {u"kprq", wanted.kprq_qs}, {u"kpsj", wanted.kprq_zz}, {u"jddm", wanted.jddm}, {u"jdhm", wanted.jdhm_qs},
        {u"skm", wanted.jdhm_zz}, {u"jqbh", wanted.jqbh}, {u"shrsbh", wanted.shrsbh}, {u"fhrsbh", wanted.fhrsbh},
        {u"cyrsbh", wanted.cyrsbh}, {u"zgswjg_dm", wanted.zgswjg_dm}, {u"kpr", wanted.kpr}};
    for (const auto &[column, value] : used)
        form.setValue(1, column, value);

    wanted.dkbz = rb_dkbz1->isChecked() ? "1" : rb_dkbz2->isChecked() ? "0" : "";
    wanted.fpbz = rb_fpbz1->isChecked() ? "0" : rb_fpbz2->isChecked() ? "1" : rb_fpbz3->isChecked() ? "2" : "";
    return wanted;
}

void CriteriaWindow::showResultCount()
{
    const int count = dw_show->store().rowCount();
    st_result->setText(QString::number(count));
    cb_print->setEnabled(count > 0);
}

void CriteriaWindow::print()
{
    if (!ask("提示信息", "是否打印？") || !f_printer_setup(dw_print, true))
        return;
    bool printed = false;
    {
        const BusyNotice notice;
        fillPrintList();
        printed = dw_print->print();
    }
    tell("提示信息", printed ? "数据打印成功！" : "数据打印失败！");
}

void CriteriaWindow::fillPrintList()
{
    const RecordStore &found = dw_show->store();
    RecordStore &list = dw_print->store();
    list.reset();
    for (int row = 1; row <= found.rowCount(); ++row) {
        list.insertRow();
        for (const QString column : {"kprq", "jddm", "jdhm", "jqbh", "cyrsbh", "zgswjg_dm", "hj"})
            list.setValue(row, column, found.value(row, column));
        const bool consigneeReceives = found.text(row, u"spf") == u"1";
        list.setValue(row, u"shrsbh", found.value(row, consigneeReceives ? u"shrsbh" : u"fhrsbh"));
    }
}
