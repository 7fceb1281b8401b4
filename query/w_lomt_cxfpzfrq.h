#pragma once

#include "query/date_query.h"

// Finds voided invoices by the day on which they were voided.
class w_lomt_cxfpzfrq : public DateQuery {
public:
    w_lomt_cxfpzfrq();
};
