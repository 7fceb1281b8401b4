/*
 * Fills a pair of date edits with the month so far, and checks such a pair before it is used. Both
 * dates must be valid before they are compared.
 */
#include "common/period.h"

#include "windows/message_box.h"
#include "windows/window.h"

void setUsualPeriod(QLineEdit *first, QLineEdit *last)
{
    const QDate today = QDate::currentDate();
    setDateIn(first, QDate(today.year(), today.month(), 1));
    setDateIn(last, today);
}

bool checkPeriod(QLineEdit *first, QLineEdit *last, const QString &event)
{
    const auto refuse = [&event](QLineEdit *edit, const QString &text) {
        tell("错误信息", text.arg(event));
        focusAndSelect(edit);
        return false;
    };
    if (!dateIn(first).isValid())
        return refuse(first, "请正确填写%1起始日期！");
    if (!dateIn(last).isValid())
        return refuse(last, "请正确填写%1终止日期！");
    // The same day in both passes. arg() puts the event in both places of %1.
    return dateIn(first) <= dateIn(last) || refuse(first, "%1起始日期不应该大于%1终止日期！");
}
