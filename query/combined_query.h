#pragma once

#include "common/search_window.h"

// Finds invoices by any combination of criteria.
class CombinedQuery : public SearchWindow {
protected:
    CombinedQuery(const QString &title, const RecordLayout &form, const RecordLayout &list);

    void start() override;
};
