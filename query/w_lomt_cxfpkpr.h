#pragma once

#include "query/name_query.h"

// Finds invoices by who issued them.
class w_lomt_cxfpkpr : public NameQuery {
public:
    w_lomt_cxfpkpr();
};
