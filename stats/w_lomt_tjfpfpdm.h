#pragma once

#include "stats/statistics_window.h"

// The invoices of each invoice code, added up.
class w_lomt_tjfpfpdm : public StatisticsWindow {
public:
    w_lomt_tjfpfpdm();
};
