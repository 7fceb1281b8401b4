#include "issue/shown_invoice_window.h"

#include "common/globals.h"
#include "issue/form_button.h"
#include "windows/message_box.h"

#include <QButtonGroup>

namespace {

struct Places {
    int formTop, formHeight, gridTop, gridHeight, consigneeTop, consignorTop;
};

constexpr Places wholeWindow = {16, 1640, 736, 640, 484, 660};
constexpr Places belowChooser = {112, 1544, 772, 612, 540, 692};

Places placesOf(const ShownInvoiceKind &kind)
{
    return kind.chooserCaption.isEmpty() ? wholeWindow : belowChooser;
}

}

ShownInvoiceWindow::ShownInvoiceWindow(const ShownInvoiceKind &kind)
    : Window(kind.title, 3351, 1800)
{
    const Places places = placesOf(kind);
    dw_main = addView(kind.main, QRect(14, places.formTop, 3022, places.formHeight), "请输入Varnel统一发票内容！");
    dw_ysxm = addView(kind.ysxm, QRect(128, places.gridTop, 1472, places.gridHeight));
    dw_qtxm = addView(kind.qtxm, QRect(1682, places.gridTop, 809, places.gridHeight));
    cb_exit = addButton("退出[&X]", QRect(3054, 1504, 256, 92), kind.exitTag);
    rb_spr_s = addRadioButton("受票方", QRect(1056, places.consigneeTop, 256, 52));
    rb_spr_f = addRadioButton("受票方", QRect(1056, places.consignorTop, 256, 52));
    cbx_dk_s = addCheckBox("抵扣", QRect(1312, places.consigneeTop, 210, 52));
    cbx_dk_f = addCheckBox("抵扣", QRect(1312, places.consignorTop, 210, 52));

    // They only show the invoice, which may have no recipient at all.
    auto *independent = new QButtonGroup(this);
    independent->setExclusive(false);
    for (QAbstractButton *button : std::initializer_list<QAbstractButton *>{rb_spr_s, rb_spr_f, cbx_dk_s, cbx_dk_f}) {
        independent->addButton(button);
        drawOnForm(button);
        button->setEnabled(false);
    }
    for (RecordView *view : {dw_main, dw_ysxm, dw_qtxm})
        view->setEnabled(false);
    dw_main->lower();

    if (!kind.chooserCaption.isEmpty())
        m_chooser = add(new InvoiceChooser(kind.chooserCaption), QRect(73, 12, 2958, 92));
    connect(cb_exit, &QPushButton::clicked, this, [this] { close(); });
}

bool ShownInvoiceWindow::closeQuery()
{
    return !gb_exit || ask("提示信息", "是否退出？");
}

void ShownInvoiceWindow::openChooser(QPushButton *action)
{
    setTabSequence({m_chooser->ddlb_fpdm, m_chooser->ddlb_fphm, m_chooser->cb_query, action, cb_exit});
    connect(m_chooser, &InvoiceChooser::chosen, this, [this, action](const QString &code, const QString &number) {
        showBlankInvoice();
        const bool loaded = wf_skp_read_fpmx(code, number);
        if (loaded)
            m_chooser->clear();
        action->setEnabled(loaded);
        (loaded ? static_cast<QWidget *>(action) : m_chooser->ddlb_fpdm)->setFocus();
    });

    moveToUsualPlace();
    m_chooser->fphmxx_initialize();
    m_chooser->clear();
    showBlankInvoice();
    action->setEnabled(false);
    m_chooser->ddlb_fpdm->setFocus();
}

void ShownInvoiceWindow::showBlankInvoice()
{
    for (RecordView *view : {dw_main, dw_ysxm, dw_qtxm})
        view->store().reset();
    dw_main->insertRow();
    showNumber({}, {});
    showRecipient({}, {});
}

void ShownInvoiceWindow::showNumber(const QString &code, const QString &number)
{
    dw_main->setText("t_jddm", code);
    dw_main->setText("t_jdhm", number);
}

bool ShownInvoiceWindow::showDiskInvoice(const QString &code, const QString &number, const StatusRefusals &refusals)
{
    if (!readDiskInvoice(code, number, refusals, dw_main->store(), dw_ysxm->store(), dw_qtxm->store()))
        return false;
    showNumber(code, number);
    const RecordStore &header = dw_main->store();
    showRecipient(header.text(headerRow, u"spf"), header.text(headerRow, u"dkbz"));
    return true;
}

void ShownInvoiceWindow::showRecipient(const QString &spf, const QString &dkbz)
{
    rb_spr_s->setChecked(spf == u"1");
    rb_spr_f->setChecked(spf == u"2");
    cbx_dk_s->setChecked(spf == u"1" && dkbz == u"1");
    cbx_dk_f->setChecked(spf == u"2" && dkbz == u"1");
}
