#pragma once

#include "query/date_query.h"

// Finds invoices by their date of issue.
class w_lomt_cxfpkjrq : public DateQuery {
public:
    w_lomt_cxfpkjrq();
};
