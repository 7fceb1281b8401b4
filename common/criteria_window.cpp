/*
 * Lets a clerk describe invoices in a one-row form and two sets of radio buttons, and turns that
 * into search values. setUsualCriteria() creates the row that the other methods read as row 1, so
 * it has to come before them. acceptCriteria() checks the row, writes the tidied texts and
 * defaults back into it and returns them as a struct. criteria() reads the same row for the
 * arguments of a select and checks nothing itself, so it belongs after a successful
 * acceptCriteria().
 */
#include "common/criteria_window.h"

#include "base/code_text.h"
#include "base/codes.h"
#include "base/enter_setting.h"
#include "base/globals.h"
#include "common/day_after.h"
#include "values/gbk.h"
#include "windows/message_box.h"

// Decides two things for a column: that faultOf() admits digits and letters only, and that
// accept() puts its text in capitals.
static bool isTaxpayerId(QStringView column)
{
    return column == u"shrsbh" || column == u"fhrsbh" || column == u"cyrsbh";
}

// Gets the text without outer blanks but before defaults and capitals are applied, so an empty
// number still arrives here as empty.
QString CriteriaWindow::faultOf(QStringView column, const QString &text) const
{
    if (column == u"jddm" && (!f_isfphm(text) || text.size() > 12))
        return "发票代码只能是数字！";
    // Nothing or exactly eight digits: "1234567" is refused, while an empty number passes because
    // accept() replaces it with the lowest or highest one.
    const bool isWholeNumber = text.isEmpty() || (f_isfphm(text) && text.size() == 8);
    if (column == u"jdhm" && !isWholeNumber)
        return "发票起始号码长度为８位数字！";
    if (column == u"skm" && !isWholeNumber)
        return "发票终止号码长度为８位数字！";
    if (column == u"jqbh" && (!f_isfphm(text) || text.size() > 12))
        return "机器编号只能是数字！";
    if (isTaxpayerId(column) && !f_isnsrsbh(text))
        return "纳税人识别号只能是数字或字母！";
    if (column == u"zgswjg_dm" && !f_isswjgdm(text))
        return "主管税务机关代码只能是数字！";
    return {};
}

CriteriaWindow::CriteriaWindow(const QString &title, const RecordLayout &form, int formHeight, const QString &purpose)
    : Window(title, 3351, 1800)
{
    dw_query = addView(form, {137, 24, 2757, formHeight}, "请输入" + purpose + "条件！");
    dw_query->enterKey = [] { return !enterMovesOn(); };
    // Reports a bad day while the clerk is still in the form, with the same words that accept()
    // would use.
    dw_query->itemError = [this](int, const QString &, const QString &) { refuseDay(); };

    const int top = formHeight + 20;
    const auto addChoice = [&](const QString &text, int x, int width, const QString &tip) {
        return addRadioButton(text, {x, top + 40, width, 68}, purpose + "条件" + tip);
    };
    addGroupBox({}, {137, top, 1234, 120});
    rb_dkbz1 = addChoice("有抵扣方", 200, 334, "有抵扣方！");
    rb_dkbz2 = addChoice("无抵扣方", 566, 334, "无抵扣方！");
    rb_dkbz3 = addChoice("全部", 932, 224, "为全部！");
    addGroupBox({}, {1381, top, 1513, 120});
    rb_fpbz1 = addChoice("正数发票", 1499, 334, "为正数发票！");
    rb_fpbz2 = addChoice("作废发票", 1865, 334, "为作废发票！");
    rb_fpbz3 = addChoice("负数发票", 2231, 334, "为负数发票！");
    rb_fpbz4 = addChoice("全部", 2597, 224, "为全部发票！");
}

void CriteriaWindow::setUsualCriteria()
{
    rb_dkbz3->setChecked(true);
    rb_fpbz4->setChecked(true);

    RecordStore &form = dw_query->store();
    form.reset();
    const int row = form.insertRow();
    const QDate today = QDate::currentDate();
    // From the first of the month up to today: on 17 May the form proposes 1 May to 17 May.
    form.setValue(row, u"kprq", QDate(today.year(), today.month(), 1));
    form.setValue(row, u"kpsj", today);
    for (const QStringView column : {u"jddm", u"jdhm", u"skm", u"shrsbh", u"fhrsbh"})
        form.setValue(row, column, u"");
    form.setValue(row, u"jqbh", gs_skpbh);
    form.setValue(row, u"cyrsbh", gs_dkdw_dm);
    form.setValue(row, u"zgswjg_dm", gs_zgswjg_dm);
    // The name of somebody who has issued nothing would only hide everything.
    const bool hasIssued = dw_query->list("kpr")->find(u"kpr", gs_yh_mc) > 0;
    form.setValue(row, u"kpr", hasIssued ? gs_yh_mc : "");
}

// Returns false in every case, so that accept() can report a fault and give up in one statement.
bool CriteriaWindow::refuse(const QString &text, const QString &column)
{
    tell("错误信息", text);
    dw_query->setCurrent(1, column);
    dw_query->setFocus();
    return false;
}

// The typed day doesn't exist; the caret is still in it.
bool CriteriaWindow::refuseDay()
{
    const bool isFirst = dw_query->currentColumnName() == u"kprq";
    tell("错误信息", isFirst ? "请正确填写开票起始日期！" : "请正确填写开票终止日期！");
    focusAndSelect(dw_query);
    return false;
}

// Checks everything before it writes anything: a refused criterion leaves the form as it was
// typed, without half of the defaults filled in. The first fault ends the check, so the clerk is
// told of one at a time.
bool CriteriaWindow::accept()
{
    RecordStore &form = dw_query->store();
    if (!dw_query->acceptText())
        return refuseDay();

    // A day left empty opens the range at its end: with both empty, the search runs from
    // 1950-01-01 to 2999-12-31. The comparison below uses these substitutes, so a single typed day
    // passes unless it lies beyond the other bound.
    const auto day = [&form](QStringView column, const QDate &otherwise) {
        const QDate typed = form.dateTime(1, column).date();
        return typed.isValid() ? typed : otherwise;
    };
    const QDate from = day(u"kprq", QDate(1950, 1, 1));
    const QDate to = day(u"kpsj", QDate(2999, 12, 31));
    if (from > to)
        return refuse("开票起始日期晚于开票终止日期！", "kprq");

    // The order decides which fault is reported first. It also ties each entry of texts to its
    // column, as the writing loop below pairs them by index.
    constexpr const char16_t *columns[] = {u"jddm",   u"jdhm",   u"skm",       u"jqbh", u"shrsbh",
                                           u"fhrsbh", u"cyrsbh", u"zgswjg_dm", u"kpr"};
    QStringList texts;
    for (const QStringView column : columns) {
        QString text = trimBlanks(form.text(1, column));
        if (const QString fault = faultOf(column, text); !fault.isEmpty())
            return refuse(fault, column.toString());
        // Fills the open ends of the number range after the check. They have eight digits like
        // typed numbers, so accepting the form a second time finds nothing wrong with them.
        if (column == u"jdhm" && text.isEmpty())
            text = "00000001";
        else if (column == u"skm" && text.isEmpty())
            text = "99999999";
        texts.append(isTaxpayerId(column) ? text.toUpper() : text);
    }

    form.setValue(1, u"kprq", from);
    form.setValue(1, u"kpsj", to);
    for (size_t i = 0; i < std::size(columns); ++i)
        form.setValue(1, columns[i], texts.at(int(i)));
    return true;
}

// Reads the values back from the form instead of from the typed texts, so the struct and a later
// criteria() call agree.
std::optional<InvoiceCriteria> CriteriaWindow::acceptCriteria()
{
    if (!accept())
        return {};
    const RecordStore &form = dw_query->store();
    const auto text = [&form](QStringView column) { return form.text(1, column); };
    return InvoiceCriteria{.kprq_qs = form.dateTime(1, u"kprq").date(),
                           .kprq_zz = form.dateTime(1, u"kpsj").date(),
                           .jdhm_qs = text(u"jdhm"),
                           .jdhm_zz = text(u"skm"),
                           .jddm = text(u"jddm"),
                           .jqbh = text(u"jqbh"),
                           .shrsbh = text(u"shrsbh"),
                           .fhrsbh = text(u"fhrsbh"),
                           .cyrsbh = text(u"cyrsbh"),
                           .zgswjg_dm = text(u"zgswjg_dm"),
                           .kpr = text(u"kpr"),
                           .dkbz = dkbz(),
                           .fpbz = fpbz()};
}

// Empty if neither of the first two buttons is checked, which stands for all invoices; criterion()
// turns that into "9".
QString CriteriaWindow::dkbz() const
{
    return rb_dkbz1->isChecked() ? deduction::byRecipient : rb_dkbz2->isChecked() ? deduction::none : "";
}

QString CriteriaWindow::fpbz() const
{
    return rb_fpbz1->isChecked()   ? invoice_kind::positive
           : rb_fpbz2->isChecked() ? invoice_kind::voided
           : rb_fpbz3->isChecked() ? invoice_kind::negative
                                   : "";
}

// Finds the value for one argument of a select by the argument's name. Names without a case of
// their own lose their first three characters, and the rest is the form's column: "as_jddm" reads
// jddm.
Value CriteriaWindow::criterion(const QString &argument, Pattern pattern) const
{
    const RecordStore &form = dw_query->store();
    if (argument == u"adt_kprq_qs")
        return form.value(1, u"kprq");
    // The select gets the end of the range as a moment that is itself left out: a last day of 31
    // May becomes 1 June, 00:00, so invoices from late on 31 May are still found.
    if (argument == u"adt_kprq_zz")
        return dayAfter(form.dateTime(1, u"kpsj").date());
    if (argument == u"as_jdhm_qs")
        return form.value(1, u"jdhm");
    if (argument == u"as_jdhm_zz")
        return form.value(1, u"skm");
    // "9" is none of the codes in deduction or invoice_kind, so it can't be mistaken for a real
    // choice.
    const auto orAll = [](const QString &code) { return code.isEmpty() ? "9" : code; };
    if (argument == u"as_dkbz")
        return orAll(dkbz());
    if (argument == u"as_fpbz")
        return orAll(fpbz());
    // The one argument that isn't named after its column; cutting off the prefix would give
    // nsrsbh.
    const QString column = argument == u"as_nsrsbh" ? "shrsbh" : argument.sliced(3);
    return pattern(form.text(1, column));
}

// The values follow the order in which the layout lists its arguments, not the order of the form.
Values CriteriaWindow::criteria(const RecordLayout &layout, Pattern pattern) const
{
    Values values;
    for (const ArgumentLayout &argument : layout.arguments)
        values.append(criterion(argument.name, pattern));
    return values;
}
