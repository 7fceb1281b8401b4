#pragma once

#include "datawindows/common/criteria.h"
#include "windows/window.h"

#include <optional>

// Which invoices a clerk means. An empty text stands for all.
struct InvoiceCriteria {
    QDate kprq_qs, kprq_zz;                       // issued from this day to that one, both included
    QString jdhm_qs, jdhm_zz;                     // and numbered so, with eight digits
    QString jddm, jqbh, shrsbh, fhrsbh, cyrsbh, zgswjg_dm, kpr; // contained in the invoice's own
    QString dkbz;                                 // "1" a party deducts the tax, "0" none does
    QString fpbz;                                 // "0" positive, "1" voided, "2" negative
};

// A window in which a clerk says which invoices are meant: by the fields of a criteria form
// (datawindows/common/criteria.h), by the deduction flag and by their kind.
class CriteriaWindow : public Window {
public:
    // The purpose stands in the tips: "查询", "统计" or "恢复".
    CriteriaWindow(const QString &title, const RecordLayout &form, int formHeight, const QString &purpose);

protected:
    // What is wrong with a typed criterion; empty if it may be searched for.
    virtual QString faultOf(QStringView column, const QString &text) const;

    RecordView *dw_query;
    QRadioButton *rb_dkbz1;
    QRadioButton *rb_dkbz2;
    QRadioButton *rb_dkbz3;
    QRadioButton *rb_fpbz1;
    QRadioButton *rb_fpbz2;
    QRadioButton *rb_fpbz3;
    QRadioButton *rb_fpbz4;

    // This month's invoices of this machine, carrier and tax office, and of this user if there are any.
    void setUsualCriteria();
    // Checks and tidies what was typed. The form then shows what will be searched for, defaults included.
    // Nothing: the clerk has been told what is wrong, and the caret stands there.
    std::optional<InvoiceCriteria> acceptCriteria();

    // The accepted criteria as the values for a select whose condition criteriaCondition() made.
    using Pattern = QString (*)(const QString &text);
    Values criteria(const RecordLayout &layout, Pattern pattern = containing) const;

private:
    bool accept();
    bool refuseDay();
    bool refuse(const QString &text, const QString &column);
    Value criterion(const QString &argument, Pattern pattern) const;
    QString dkbz() const;
    QString fpbz() const;
};
