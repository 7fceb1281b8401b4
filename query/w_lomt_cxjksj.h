#pragma once

#include "query/device_information.h"

// What the disk lets the carrier issue: deadline, limits and declaration period.
class w_lomt_cxjksj : public DeviceInformation {
public:
    w_lomt_cxjksj();

private:
    void readDisk() override { wf_setup_jksj(); }
    bool wf_setup_jksj();
};
