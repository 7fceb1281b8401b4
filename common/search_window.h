#pragma once

#include "common/criteria_window.h"
#include "common/sorted_list.h"

struct SearchWindowTexts {
    QString title;
    QString action;                               // what the window does with invoices: "查询"
    QString button;                               // "查询[&Q]"
    QString resultTag;
    QString resultCaption;                        // upright beside the list
};

// A window that lists and counts the invoices which meet the criteria, and prints the list.
class SearchWindow : public CriteriaWindow {
public:
    void open() override;

protected:
    SearchWindow(const SearchWindowTexts &texts, const RecordLayout &form, SortedList *results);

    // The button below the criteria.
    virtual void start() = 0;

    // After the results have changed.
    void showResultCount();

    SortedList *dw_show;
    QPushButton *cb_start;
    QPushButton *cb_print;
    QPushButton *cb_exit;

private:
    QLabel *st_result;
};
