#pragma once

#include <QString>

// What stands beside every list of found invoices, and the tip of the list.
inline QString resultCaption()
{
    return "查询结果︵双击查看详细信息 ︶";
}

inline QString resultTip()
{
    return "查询结果（双击指定行可以查看发票详细信息）！";
}
