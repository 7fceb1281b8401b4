#pragma once

#include "other/month_edit.h"
#include "windows/window.h"

// The invoices that the tax-control disk recorded in a month, listed for the tax office.
class w_lomt_qdgl : public Window {
public:
    w_lomt_qdgl();

    void open() override;

    const RecordStore &invoices() const { return dw_show->store(); }

private:
    RecordView *dw_show;
    QLineEdit *sle_dkdw;
    QLineEdit *sle_swjg;
    QLabel *st_prompt;
    MonthEdit *em_date;
    QRadioButton *rb_dkbz1;
    QRadioButton *rb_dkbz2;
    QRadioButton *rb_dkbz3;
    QLineEdit *sle_path;
    QPushButton *cb_browse;
    QPushButton *cb_yield;
    QPushButton *cb_print;
    QPushButton *cb_query;
    QPushButton *cb_exit;

    // Of the last query, whatever is typed since.
    QDate idate_kprq_qs;
    QDate idate_kprq_zz;
    QString is_dkbz;

    void addUnit();
    void addCriteria();
    void addButtons();
    void showUnit(bool isConnected);
    void query();
    bool wf_skp_read_fpmx(const QDate &adate_qs, const QDate &adate_zz, const QString &as_dkbz);
    void browse();
    void writeList();
    void preview();
};
