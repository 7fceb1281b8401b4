#pragma once

#include "stats/statistics_window.h"

// The invoices of each carrier, added up.
class w_lomt_tjfpcyrsbh : public StatisticsWindow {
public:
    w_lomt_tjfpcyrsbh();
};
