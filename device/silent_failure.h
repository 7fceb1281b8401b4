#pragma once

#include "windows/message_box.h"

// The access functions say nothing if a disk that can be reached keeps answering with communication errors.
// Where the user has asked for something, a button would then seem to do nothing.
template <class DeviceCall> bool reported(const DeviceCall &call)
{
    const int before = shownBoxCount();
    if (call())
        return true;
    if (shownBoxCount() == before)
        tell("提示信息", "通讯错误！");
    return false;
}
