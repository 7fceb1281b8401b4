/*
 * A spin box for months whose masked text is the only place the value is kept: month() parses it
 * on each call, and stepping writes it back.
 */
#include "other/month_edit.h"

#include "windows/selecting_edit.h"

MonthEdit::MonthEdit(const QDate &first) : m_first(first)
{
    setLineEdit(new SelectingEdit(
        EntryRule({.name = {}, .type = ValueType::DateTime, .edit = EditStyle::Mask, .mask = "yyyy-mm"})));
}

QDate MonthEdit::month() const
{
    return QDate::fromString(text(), "yyyy-MM");
}

void MonthEdit::setMonth(const QDate &day)
{
    lineEdit()->setText(day.toString("yyyy-MM"));
}

void MonthEdit::stepBy(int months)
{
    // Text that is no month stays as it is. With a first month of 2005-01, a step down from
    // 2005-01 gives 2005-01 again.
    if (month().isValid())
        setMonth(std::max(m_first, month().addMonths(months)));
    selectAll();
}

MonthEdit::StepEnabled MonthEdit::stepEnabled() const
{
    return month() > m_first ? StepUpEnabled | StepDownEnabled : StepEnabled(StepUpEnabled);
}
