#include "common/print_invoice_list.h"
#include "datawindows/common/common.h"
#include "datawindows/common/invoice_columns.h"
#include "records/record_view.h"

#include "support/print.h"

#include <gtest/gtest.h>

#include <QImage>
#include <QPainter>

// The recipient stands in one column, whichever party that is; the order is that of the list on the screen.
TEST(PrintInvoiceList, ShowsEachInvoiceWithItsRecipient)
{
    const RecordLayout columns = invoiceColumns(
        {.name = "found", .columns = "kprq jdhm hj shrsbh fhrsbh spf", .where = {}, .arguments = {}, .order = {}});
    RecordStore found(columns);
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
    EXPECT_TRUE(all.endsWith("1 2026-07-02 00000002 A 1,234.50 2 2026-07-01 00000001 D -1.00"
                             " 3 2026-07-01 00000003 F 0.00")) << all.toStdString();
}
