#pragma once

#include "stats/statistics_window.h"

// The invoices of each consignee, added up.
class w_lomt_tjfpshrsbh : public StatisticsWindow {
public:
    w_lomt_tjfpshrsbh();
};
