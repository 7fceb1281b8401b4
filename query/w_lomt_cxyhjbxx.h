#pragma once

#include "query/device_information.h"

// Whom the disk is registered for.
class w_lomt_cxyhjbxx : public DeviceInformation {
public:
    w_lomt_cxyhjbxx();

private:
    void readDisk() override { wf_setup_yhjbxx(); }
    bool wf_setup_yhjbxx();
};
