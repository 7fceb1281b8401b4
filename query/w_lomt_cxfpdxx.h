#pragma once

#include "query/device_information.h"

// The segments of blank forms on the disk, and the next form to be issued.
class w_lomt_cxfpdxx : public DeviceInformation {
public:
    w_lomt_cxfpdxx();

private:
    void readDisk() override { wf_setup_fpdxx(); }
    bool wf_setup_fpdxx();
};
