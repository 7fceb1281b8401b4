/*
 * Shows the invoices of the open w_lomt_qdgl as a printable report and prints them. open() does
 * the preparing: it takes over the rows, lets fillHead() read the head from row 1 and only then
 * lets nameRecipients() rewrite columns of the same store. Printing stays disabled until the
 * report is filled and f_printer_setup() has agreed.
 */
#include "other/w_lomt_qdgl_dyyl.h"

#include "base/code_text.h"
#include "base/codes.h"
#include "common/f_printer_setup.h"
#include "common/kind_legend.h"
#include "common/page_title.h"
#include "common/print_list.h"
#include "datawindows/other/other.h"
#include "other/w_lomt_qdgl.h"
#include "windows/busy_notice.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_qdgl_dyyl, WindowKind::Response)

w_lomt_qdgl_dyyl::w_lomt_qdgl_dyyl() : Window("Varnel统一发票清单打印预览", 3351, 1764)
{
    dw_show = addView(d_lomt_qdgl_dyyl, QRect(73, 44, 3205, 1460), "Varnel统一发票清单！");
    giveRoomTo(dw_show);
    add(new KindLegend(KindLegend::withoutVoided), QRect(73, 1532, 2400, 100));
    cb_print = addButton("打印[&P]", QRect(2592, 1532, 302, 100), "打印Varnel统一发票清单！");
    cb_back = addButton("返回[&B]", QRect(2976, 1532, 302, 100), "退出Varnel统一发票清单打印预览！");
    setTabSequence({cb_back, cb_print});
    connect(cb_print, &QPushButton::clicked, this, &w_lomt_qdgl_dyyl::print);
    connect(cb_back, &QPushButton::clicked, this, [this] { close(); });
}

void w_lomt_qdgl_dyyl::open()
{
    showAsPage(this);
    cb_back->setFocus();
    cb_print->setEnabled(false);
    const auto *list = dynamic_cast<w_lomt_qdgl *>(windows::find("w_lomt_qdgl"));
    const QDate month = QDate::fromString(parameter.left(10), Qt::ISODate);
    // Two ISO dates of ten characters make the 20 checked here; only the first is parsed, for the
    // month in the head. If anything is amiss, the window stays open and empty, with printing
    // disabled.
    if (parameter.size() != 20 || !month.isValid() || !list || list->invoices().rowCount() == 0)
        return;

    const BusyNotice notice;
    dw_show->setUpdatesEnabled(false);
    dw_show->store().addRowsOf(list->invoices());
    // Before nameRecipients(), which may put another party into cyrsbh and cyr of row 1, where the
    // head looks for the carrier.
    fillHead(month);
    nameRecipients();
    dw_show->setUpdatesEnabled(true);
    cb_print->setEnabled(f_printer_setup(dw_show, false));
}

// Carrier and tax office are those of the first invoice.
void w_lomt_qdgl_dyyl::fillHead(const QDate &month)
{
    const RecordStore &report = dw_show->store();
    // A long name goes on in a second line.
    const auto showName = [this](const QString &part, const QString &name) {
        const QString lines = f_get_string(name, 41);
        dw_show->setText(part, lines);
        // Moves only the bottom edge, by 44, so the first line stays where it was.
        if (lines.contains('\n'))
            dw_show->setPartPlace(part, dw_show->partPlace(part).adjusted(0, 0, 0, 44));
    };
    dw_show->setText("t_ssrq", month.toString("yyyy-MM"));
    dw_show->setText("t_sbrq", QDate::currentDate().toString("yyyy-MM-dd"));
    dw_show->setText("t_nsrsbh", report.text(1, u"cyrsbh"));
    showName("t_nsrmc", report.text(1, u"cyr"));
    dw_show->setText("t_zgswjg_dm", report.text(1, u"zgswjg_dm"));
    showName("t_zgswjg_mc", report.text(1, u"zgswjg_mc"));
}

// Consignee or consignor take the carrier's place in the row; with any other spf the carrier
// stays.
void w_lomt_qdgl_dyyl::nameRecipients()
{
    RecordStore &report = dw_show->store();
    for (int row = 1; row <= report.rowCount(); ++row) {
        const QString recipient = report.text(row, u"spf");
        if (recipient != party::consignee && recipient != party::consignor)
            continue;
        const bool isConsignee = recipient == party::consignee;
        report.setValue(row, u"cyrsbh", report.value(row, isConsignee ? u"shrsbh" : u"fhrsbh"));
        report.setValue(row, u"cyr", report.value(row, isConsignee ? u"shr" : u"fhr"));
    }
}

void w_lomt_qdgl_dyyl::print()
{
    printList(dw_show, "Varnel统一发票清单");
    cb_back->setFocus();
}
