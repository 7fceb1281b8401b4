#pragma once

#include <QAbstractSpinBox>
#include <QDate>

// A month, typed as 2026-07 or reached with the arrows, which go no further back than a first one.
class MonthEdit : public QAbstractSpinBox {
public:
    explicit MonthEdit(const QDate &first);

    // The first day of the month; an invalid date if what is typed is none.
    QDate month() const;
    void setMonth(const QDate &day);

    void stepBy(int months) override;

protected:
    StepEnabled stepEnabled() const override;

private:
    QDate m_first;
};
