/*
 * Checks the printed invoice list, first as a page drawn from what fillPrintedList() copies, then
 * as whole runs of printInvoiceList() that are cancelled or let through. A run blocks its caller
 * while a dialog is up, so a timer started beforehand works that dialog from within. The message
 * boxes are answered and noted by a recorder.
 */
#include "common/print_invoice_list.h"
#include "datawindows/common/common.h"
#include "datawindows/common/invoice_columns.h"
#include "records/record_view.h"
#include "windows/message_box.h"

#include "support/print.h"
#include "support/printed_file.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QImage>
#include <QLabel>
#include <QPainter>
#include <QPushButton>
#include <QTest>
#include <QTimer>

// The recipient stands in one column, whichever party that is; the order is that of the list on the screen.
TEST(PrintInvoiceList, ShowsEachInvoiceWithItsRecipient)
{
    const RecordLayout columns = invoiceColumns(
        {.name = "found", .columns = "kprq jdhm hj shrsbh fhrsbh spf", .where = {}, .arguments = {}, .order = {}});
    RecordStore found(columns);
    // spf decides the recipient: 1 takes shrsbh, here A, and 2 takes fhrsbh, here D. The third row
    // has no spf and also takes fhrsbh, F.
    found.importText("2026-07-02 15:00:00\t00000002\t1234.5\tA\tB\t1\n"
                     "2026-07-01 00:00:00\t00000001\t-1\tC\tD\t2\n"
                     "2026-07-01 00:00:00\t00000003\t0\tE\tF\t");
    RecordView list(d_lomt_cxfpmx_print);
    fillPrintedList(list.store(), found);

    QImage page(800, 1100, QImage::Format_RGB32);
    QPainter painter(&page);
    QStringList texts;
    for (const DrawnText &text : list.drawPage(painter)) {
        if (!text.text.isEmpty())
            texts.append(text.text);
    }
    const QString all = texts.join(u' ');
    EXPECT_TRUE(all.startsWith("序号 开票日期 发票代码 发票号码 机器编号 承运人识别号 受票方识别号 主管税务机关代码 金额合计"));
    // The time of day is dropped from the date, and columns without a value add no text.
    EXPECT_TRUE(all.endsWith("1 2026-07-02 00000002 A 1,234.50 2 2026-07-01 00000001 D -1.00"
                             " 3 2026-07-01 00000003 F 0.00")) << all.toStdString();
}

TEST(PrintInvoiceList, CanBeCancelledAtAnyPage)
{
    // The files are counted below, so those of earlier runs have to go first.
    QDir(installation::path("print")).removeRecursively();
    RecordStore found(d_lomt_cxfpmx_print);
    // Enough rows for the list to reach a third page.
    for (int row = 1; row <= 300; ++row)
        found.insertRow();
    const std::function<void(QWidget *)> ways[] = {
        [](QWidget *dialog) { QTest::mouseClick(dialog->findChild<QPushButton *>(), Qt::LeftButton); },
        [](QWidget *dialog) { QTest::keyClick(dialog, Qt::Key_Escape); }, [](QWidget *dialog) { dialog->close(); }};
    for (const auto &cancel : ways) {
        MessageBoxRecorder boxes({true});
        QString lastPage;
        QTimer hand;
        // With an interval of 0 this runs whenever the event loop of the print run gets its turn.
        hand.callOnTimeout([&] {
            QWidget *dialog = QApplication::activeModalWidget();
            for (const QLabel *label : dialog ? dialog->findChildren<QLabel *>() : QList<QLabel *>()) {
                // The label with 页 has the page number as its second word, between blanks.
                if (label->text().contains("页"))
                    lastPage = label->text().section(' ', 1, 1);
            }
            // Waits for page 3, so that the run is cancelled in the middle and not before it has
            // begun.
            if (lastPage != "3")
                return;
            cancel(dialog);
            EXPECT_TRUE(dialog->isVisible()); // it shields the list until that is let alone
        });
        hand.start(0);
        printInvoiceList(found, "组合查询");
        // Still 3, so no later page was begun after the cancelling.
        EXPECT_EQ(lastPage, "3");
        EXPECT_EQ(boxes.texts(), (QStringList{"是否打印？", "数据打印失败！"}));
        // A cancelled run leaves no file behind, not even one with the pages done so far.
        EXPECT_EQ(printedFiles(), QStringList());
        EXPECT_FALSE(QApplication::activeModalWidget());
    }

    // The same list printed to the end: the cancelled runs must not affect a later one, and
    // exactly one file appears.
    const MessageBoxRecorder boxes({true});
    printInvoiceList(found, "组合查询");
    ASSERT_EQ(printedFiles().size(), 1);
    EXPECT_TRUE(printedFiles().first().endsWith("-组合查询.pdf"));
    EXPECT_EQ(boxes.shown.last(), (ShownBox{"提示信息", "数据打印成功！", false, "已保存为文件：\n" + printedFiles().first()}));
}
