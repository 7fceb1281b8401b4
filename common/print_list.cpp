#include "common/print_list.h"

#include "common/f_printer_setup.h"
#include "records/record_view.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"

void printList(RecordView *list, const std::function<void()> &fill)
{
    if (!ask("提示信息", "是否打印？") || !f_printer_setup(list, true))
        return;
    bool printed = false;
    {
        const BusyNotice notice;
        if (fill)
            fill();
        printed = list->print();
    }
    tell("提示信息", printed ? "数据打印成功！" : "数据打印失败！");
}
