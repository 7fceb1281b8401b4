#pragma once

#include "other/frequent_list_page.h"

extern const FrequentList transportItemNames;
extern const FrequentList otherFeeNames;

// The names that the lines of the disk's invoices are filled with.
class ItemNamePage : public FrequentListPage {
public:
    ItemNamePage(w_lomt_cyxxgl &window, const FrequentList &list);

private:
    bool checkRow(int row) override;
};
