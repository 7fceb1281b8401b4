#include "query/w_lomt_cxfpmx.h"

#include "base/codes.h"
#include "common/f_printer_setup.h"
#include "common/invoice_image.h"
#include "common/page_title.h"
#include "common/print_list.h"
#include "common/query_outcome.h"
#include "datawindows/query/query.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxfpmx, WindowKind::Response)

// The page names list it under this name too.
static const windows::Entry secondName("w_lomt_xxjhgl_hfmxsj_cxfpmx", WindowKind::Response,
                                       []() -> Window * { return new w_lomt_cxfpmx; });

static const RecordLayout &formOf(QChar kind)
{
    switch (kind.unicode()) {
    case '2':
        return d_lomt_cxfpmx_main_2;
    case '3':
        return d_lomt_cxfpmx_main_3;
    case '4':
        return d_lomt_cxfpmx_main_4;
    default:
        return d_lomt_cxfpmx_main_1;
    }
}

w_lomt_cxfpmx::w_lomt_cxfpmx()
    : InvoiceWindow("Varnel统一发票明细", {d_lomt_cxfpmx_main_1, d_lomt_cxfpmx_ysxm, d_lomt_cxfpmx_qtxm}, wholeWindow)
    , dw_print(addView(d_lomt_cxfp_invoice, QRect(2414, 480, 841, 448)))
    , cb_back(addButton("返回[&B]", m_places.button(0), "退出Varnel统一发票明细！"))
    , cb_print(addButton("打印[&P]", m_places.button(1), "打印Varnel统一发票！"))
{
    dw_print->hide();
    setTabSequence({cb_back, cb_print});
    connect(cb_back, &QPushButton::clicked, this, [this] { close(); });
    connect(cb_print, &QPushButton::clicked, this, &w_lomt_cxfpmx::print);
}

void w_lomt_cxfpmx::open()
{
    showAsPage(this);
    cb_back->setFocus();
    cb_print->setEnabled(false);
    if (parameter.size() != 21)
        return;

    const QChar form = parameter.front();
    const QString code = parameter.mid(1, 12), number = parameter.right(8);
    dw_main->setLayoutObject(formOf(form));
    bool isRead = readInvoice(code, number);
    // The list may be older than the void.
    if (isRead && isVoided() && (form == u'1' || form == u'4')) {
        dw_main->setLayoutObject(d_lomt_cxfpmx_main_2);
        isRead = readInvoice(code, number);
    }
    if (isRead)
        cb_print->setEnabled(f_printer_setup(dw_print, false));
    else
        showBlankInvoice();
}

bool w_lomt_cxfpmx::readInvoice(const QString &code, const QString &number)
{
    if (!readRows(dw_main, code, number) || dw_main->store().rowCount() != 1 || !readRows(dw_ysxm, code, number)
        || !readRows(dw_qtxm, code, number))
        return false;
    showNumber(code, number);
    showRecipient();
    dw_print->setText("t_show", isVoided() ? "作废" : "补打");
    return true;
}

bool w_lomt_cxfpmx::isVoided() const
{
    return dw_main->store().text(headerRow, u"fpbz") == invoice_kind::voided;
}

bool w_lomt_cxfpmx::readRows(RecordView *view, const QString &code, const QString &number)
{
    if (view->store().retrieve({code, number}) >= 0)
        return true;
    tellReadFailure(view->store().errorText());
    return false;
}

void w_lomt_cxfpmx::print()
{
    if (!ask("提示信息", "是否打印？"))
        return;
    fillInvoiceImage(*dw_print, invoiceRows());
    if (f_printer_setup(dw_print, true))
        tellDataPrinted(dw_print->print());
}
