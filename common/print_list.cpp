/*
 * Takes a list from the question through the printer setup, the optional filling and the printing
 * to the message about the result. A no or a cancelled setup ends it silently.
 */
#include "common/print_list.h"

#include "common/f_printer_setup.h"
#include "records/record_view.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"
#include "windows/print_dialog.h"

static PrintOutcome printWithDialog(RecordView &list)
{
    PrintDialog dialog(list.printSettings().documentName);
    return list.print([&dialog](int page, int count) { return dialog.goesOn(page, count); });
}

void printList(RecordView *list, const QString &title, const std::function<void()> &fill)
{
    if (!ask("提示信息", "是否打印？") || !f_printer_setup(list, true))
        return;
    // The block ends the busy notice before the print dialog appears.
    if (fill) {
        const BusyNotice notice;
        fill();
    }
    // Must come before printWithDialog(), which gives this name to its dialog.
    list->printSettings().documentName = title;
    tellDataPrinted(printWithDialog(*list));
}

void tellDataPrinted(const PrintOutcome &outcome)
{
    tell("提示信息", outcome ? "数据打印成功！" : "数据打印失败！", outcome.note);
}
