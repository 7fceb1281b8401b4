#pragma once

#include "common/sorted_list.h"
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

struct CriteriaWindowTexts {
    QString title;
    QString action;                               // what the window does with invoices: "查询"
    QString button;                               // "查询[&Q]"
    QString resultTag;
    QString resultCaption;                        // upright beside the list
};

// A window in which a clerk says which invoices are meant, above the list of those that were found.
class CriteriaWindow : public Window {
    Q_OBJECT

public:
    void open() override;

protected:
    // The form has the columns of d_lomt_cxfptj, of which some may be missing.
    CriteriaWindow(const CriteriaWindowTexts &texts, const RecordLayout &form, SortedList *results);

    // The button below the criteria.
    virtual void start() = 0;

    // Checks what was typed, and shows the criteria as they will be used. Nothing if the clerk has been told what is
    // wrong; the caret stands there.
    std::optional<InvoiceCriteria> acceptCriteria();

    // After the results have changed.
    void showResultCount();

    RecordView *dw_query;
    SortedList *dw_show;
    QPushButton *cb_start;
    QPushButton *cb_print;
    QPushButton *cb_exit;

private:
    void addCaptions(const CriteriaWindowTexts &texts);
    void addChoices(const QString &action);
    void fillList(const QString &column);
    bool enterPressed();
    bool refuse(const QString &column, const QString &text);
    void print();
    void fillPrintList();

    QRadioButton *rb_dkbz1, *rb_dkbz2, *rb_dkbz3;
    QRadioButton *rb_fpbz1, *rb_fpbz2, *rb_fpbz3, *rb_fpbz4;
    QLabel *st_result;
    RecordView *dw_print;
    QStringList m_filledLists;
};
