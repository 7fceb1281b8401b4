#pragma once

#include "query/name_query.h"

// Finds voided invoices by who voided them.
class w_lomt_cxfpzfr : public NameQuery {
public:
    w_lomt_cxfpzfr();
};
