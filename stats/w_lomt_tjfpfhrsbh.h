#pragma once

#include "stats/statistics_window.h"

// The invoices of each consignor, added up.
class w_lomt_tjfpfhrsbh : public StatisticsWindow {
public:
    w_lomt_tjfpfhrsbh();
};
