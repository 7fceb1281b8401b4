#pragma once

#include "issue/issuing_window.h"

// Issues positive invoices.
class w_lomt_fpkj : public IssuingWindow {
    Q_OBJECT

public:
    w_lomt_fpkj();
};
