#pragma once

#include "common/criteria_window.h"
#include "common/sorted_list.h"

// Adds up the invoices that meet the criteria.
class StatisticsWindow : public CriteriaWindow {
public:
    void open() override;

protected:
    StatisticsWindow(const QString &title, const RecordLayout &form, const RecordLayout &result);

    // Fills the result anew. False: nothing was found, or the database failed.
    virtual bool fillResult() { return dw_show->query(criteria(dw_show->store().layout())); }
    // The rows that came from the database.
    virtual const RecordStore &found() const { return dw_show->store(); }

    SortedList *dw_show;
    QPushButton *cb_stat;

private:
    void runStatistics();

    QPushButton *cb_print;
};
