#pragma once

#include "query/combined_query.h"

// Finds the invoices of a taxpayer, whether as consignee or as consignor.
class w_lomt_cxfpnsrsbh : public CombinedQuery {
public:
    w_lomt_cxfpnsrsbh();
};
