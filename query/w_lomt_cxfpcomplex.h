#pragma once

#include "query/combined_query.h"

// Finds invoices by any of their criteria, consignee and consignor each by its own.
class w_lomt_cxfpcomplex : public CombinedQuery {
public:
    w_lomt_cxfpcomplex();
};
