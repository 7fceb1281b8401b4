#pragma once

#include "records/record_view.h"

// A list that is sorted by clicking its headings, each named like its column with "_t" behind it.
// The heading looks pressed until the button is released; the direction alternates for the list as a whole.
class SortedList : public RecordView {
public:
    explicit SortedList(const RecordLayout &layout);

    // Replaces the rows, behind a busy notice. True if there are any; tellQueryOutcome() has the words for the rest.
    bool query(const Values &arguments);

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;

private:
    QString is_clickedtitle; // the heading that is held down
    int ii_sorttype = 1;     // of the next sort: 1 ascending, 2 descending
};
