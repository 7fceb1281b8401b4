/*
 * Runs f_printer_setup without and then with a printer, as MOSK_PRINTER says: a refusal leaves the
 * settings of the view alone, a success copies gs_prnset into them.
 */
#include "common/f_printer_setup.h"

#include "base/globals.h"
#include "records/record_view.h"
#include "windows/message_box.h"

#include "support/print.h"

TEST(PrinterSetup, TakesTheSettingsInForceIfThereIsAPrinter)
{
    const RecordLayout layout = {.name = "page"};
    RecordView view(layout);
    // Unlike the 96 in gs_prnset, so a copy made despite the refusal would show.
    view.printSettings().top = 7;
    gs_prnset = {.top = 96, .bottom = 95, .left = 110, .right = 109, .rowspacing = 1.2, .papersize = 12};
    MessageBoxRecorder boxes;

    qputenv("MOSK_PRINTER", "none");
    EXPECT_FALSE(f_printer_setup(&view, false));
    EXPECT_TRUE(boxes.shown.isEmpty());
    EXPECT_FALSE(f_printer_setup(&view, true));
    EXPECT_EQ(boxes.texts(), QStringList("本机没有安装打印机，请先安装打印机！"));
    EXPECT_EQ(view.printSettings().top, 7);

    qputenv("MOSK_PRINTER", "pdf");
    EXPECT_TRUE(f_printer_setup(&view, true));
    const PrintSettings &settings = view.printSettings();
    EXPECT_EQ(settings.top, 96);
    EXPECT_EQ(settings.bottom, 95);
    EXPECT_EQ(settings.left, 110);
    EXPECT_EQ(settings.right, 109);
    EXPECT_EQ(settings.paperSize, 12);
    // Still the one box of the refusal, so success is silent.
    EXPECT_EQ(boxes.shown.size(), 1);
}
