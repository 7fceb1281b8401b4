#include "common/print_list.h"

#include "common/f_printer_setup.h"
#include "records/record_view.h"
#include "windows/message_box.h"

void printList(RecordView *list)
{
    if (ask("提示信息", "是否打印？") && f_printer_setup(list, true))
        tell("提示信息", list->print() ? "数据打印成功！" : "数据打印失败！");
}
