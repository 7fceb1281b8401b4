#include "device/device_call.h"

#include "base/globals.h"

int DeviceCall::repeat(const std::function<int()> &operation) const
{
    for (int attempts = 1;; ++attempts) {
        const int state = operation();
        if (state != -2)
            return state;
        const bool reachable = f_disk_public_getcurstatus(type(), m_check, m_tip);
        if (!reachable || attempts >= gi_connect_number)
            return state;
    }
}
