/*
 * Checks for a printer and copies the margins and paper size in force into a view.
 */
#include "common/f_printer_setup.h"

#include "base/globals.h"
#include "printing/printer.h"
#include "records/record_view.h"
#include "windows/message_box.h"

bool hasPrinter(bool ab_tip)
{
    if (!ab_tip)
        return isPrinterInstalled();
    const Printer printer = printerInForce();
    if (printer.state == Printer::State::Ready)
        return true;
    // Every state other than Ready and Missing gets the second text, with the printer's own
    // trouble passed along.
    const bool isMissing = printer.state == Printer::State::Missing;
    tell("提示信息", isMissing ? "本机没有安装打印机，请先安装打印机！" : "打印机现在不能使用！", printer.trouble);
    return false;
}

bool f_printer_setup(RecordView *dw_win, bool ab_tip)
{
    if (!hasPrinter(ab_tip))
        return false;
    // Reached only with a printer; otherwise the view keeps its settings. After a change of
    // gs_prnset the view needs another call.
    PrintSettings &settings = dw_win->printSettings();
    settings.top = gs_prnset.top;
    settings.bottom = gs_prnset.bottom;
    settings.left = gs_prnset.left;
    settings.right = gs_prnset.right;
    settings.paperSize = gs_prnset.papersize;
    return true;
}
