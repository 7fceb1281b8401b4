#include "device/device_call.h"

#include "base/globals.h"
#include "device/device_errors.h"
#include "device/opening.h"
#include "windows/message_box.h"

int DeviceCall::repeat(const std::function<int()> &operation)
{
    m_unreachable.clear();
    for (int attempts = 1;; ++attempts) {
        const int state = operation();
        if (state != -2)
            return state;
        m_unreachable = reachDisk(type(), m_check);
        if (!m_unreachable.isEmpty() || attempts >= gi_connect_number)
            return state;
    }
}

QString DeviceCall::failureText(int state) const
{
    return m_unreachable.isEmpty() ? deviceStateText(m_callersType, state) : m_unreachable;
}

bool DeviceCall::finish(int state) const
{
    if (state != 0 && m_tip)
        tell("提示信息", failureText(state));
    return state == 0;
}
