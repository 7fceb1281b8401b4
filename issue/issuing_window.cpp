/*
 * Builds the issuing form and takes it through its life: noted orders are settled, the printer is
 * checked, the disk's next blank invoice is laid out, the clerk types, and print leads to
 * issueInvoice. A form that can't be laid out ends in wf_lomtkj_state_stop. The enabled buttons
 * double as the window's state: Print while an invoice is being filled in or its outcome is
 * unknown, Next once it has been issued, neither while the form is locked. openedAgain relies on
 * this to decide whether to start afresh.
 */
#include "issue/issuing_window.h"

#include "base/codes.h"
#include "base/globals.h"
#include "common/f_printer_setup.h"
#include "common/form_button.h"
#include "common/invoice_image.h"
#include "common/order_settling.h"
#include "datawindows/common/common.h"
#include "device/tax_control_disk.h"
#include "issue/disk_invoice.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"

// The two grids are initialized after the views and buttons, because they keep pointers to them:
// Enter leads from the transport lines to dw_qtxm and from there to cb_print.
IssuingWindow::IssuingWindow(const InvoiceKind &kind)
    : Window(kind.title, kind.places.windowWidth, kind.places.windowHeight())
    , m_kind(kind)
    , dw_main(addView(kind.main, kind.places.form(), "请输入Varnel统一发票内容！"))
    , dw_ysxm(addView(kind.ysxm, kind.places.onForm(invoice_form::transportItems), "双击删除当前记录！"))
    , dw_qtxm(addView(kind.qtxm, kind.places.onForm(invoice_form::otherFees), "双击删除当前记录！"))
    , dw_print(addView(d_lomt_fpkj_invoice, QRect(1280, 1248, 686, 400)))
    , cb_print(addButton("打印[&P]", kind.places.button(2), "打印Varnel统一发票！"))
    , cb_next(addButton("下一张[&N]", kind.places.button(1), "开具下一张Varnel统一发票！"))
    , cb_exit(addButton("退出[&X]", kind.places.button(0), "退出Varnel统一发票开具！"))
    , rb_spr_s(addRadioButton("受票方", kind.places.onForm(invoice_form::consigneeReceives), "收货人为发票受票方！"))
    , rb_spr_f(addRadioButton("受票方", kind.places.onForm(invoice_form::consignorReceives), "发货人为发票受票方！"))
    , cbx_dk_s(addCheckBox("抵扣", kind.places.onForm(invoice_form::consigneeDeducts), "收货人为发票抵扣方！"))
    , cbx_dk_f(addCheckBox("抵扣", kind.places.onForm(invoice_form::consignorDeducts), "发货人为发票抵扣方！"))
    , m_transportItems{dw_ysxm, "hwmc", "货物名称",
                       {{"sl_zl", "数量（重量）"}, {"dwyj", "单位运价"}, {"jflc", "计费里程"}},
                       "yfxj", "运输项目金额不正确！", dw_qtxm}
    , m_otherFees{dw_qtxm, "fymc", "费用名称", {}, "qtfyxj", "其他项目金额不正确！", cb_print}
{
    // The grids and the choice buttons lie on the form's area, so the form goes to the bottom of
    // the stack.
    dw_main->lower();
    dw_print->hide();
    for (QAbstractButton *button : std::initializer_list<QAbstractButton *>{rb_spr_s, rb_spr_f, cbx_dk_s, cbx_dk_f})
        blendIntoForm(button);
    setTabSequence({dw_main, dw_ysxm, dw_qtxm, cb_print, cb_next, cb_exit});

    // Accepting inside the change lets a stored name or an amount appear while its id or number is being typed.
    dw_main->editChanged = [this](int row, const QString &column, const QString &text) {
        headerEdited(row, column, text);
    };
    dw_main->itemChanged = [this](int row, const QString &column, const QString &text) {
        fillStoredName(row, column, text);
    };
    dw_main->enterKey = [this] { return headerEnter(); };
    connectGrid(m_transportItems);
    connectGrid(m_otherFees);

    // clicked is not emitted by setChecked, so the defaults that wf_lomtkj_add_row sets don't run
    // these handlers.
    connect(rb_spr_s, &QRadioButton::clicked, this, [this] { chooseRecipient(true); });
    connect(rb_spr_f, &QRadioButton::clicked, this, [this] { chooseRecipient(false); });
    connect(cbx_dk_s, &QCheckBox::clicked, this, [this] { deductionClicked(cbx_dk_s); });
    connect(cbx_dk_f, &QCheckBox::clicked, this, [this] { deductionClicked(cbx_dk_f); });
    connect(cb_print, &QPushButton::clicked, this, &IssuingWindow::print);
    connect(cb_next, &QPushButton::clicked, this, [this] {
        // A No leaves the issued invoice on show; a Yes without a usable next form locks the
        // window.
        if (ask("提示信息", m_kind.nextQuestion) && !wf_lomtkj_add_row())
            wf_lomtkj_state_stop();
    });
    connect(cb_exit, &QPushButton::clicked, this, [this] { close(); });
}

void IssuingWindow::open()
{
    settleNotedOrders();
    prepareForm();
}

void IssuingWindow::openedAgain()
{
    // The form must keep an invoice that may have been issued; Print is the way to settle it.
    if (m_order.isOutcomeUnknown())
        return;
    settleNotedOrders();
    // An invoice being typed has Print enabled and an issued one has Next, so both survive a
    // return to the window.
    const bool isLocked = !cb_print->isEnabled() && !cb_next->isEnabled();
    if (isLocked)
        prepareForm();
}

void IssuingWindow::prepareForm()
{
    // Without a printer the locked form still gets its lists and a header row. openedAgain can
    // lead here repeatedly, hence the look at the row count before another row is inserted.
    if (!f_printer_setup(dw_print, true)) {
        wf_lomtkj_get_child_data();
        if (dw_main->store().rowCount() == 0)
            dw_main->insertRow();
        wf_lomtkj_state_stop();
        return;
    }
    startForm();
}

void IssuingWindow::startForm()
{
    if (!wf_lomtkj_add_row())
        wf_lomtkj_state_stop();
}

bool IssuingWindow::closeQuery()
{
    // With gb_exit false the window closes without a question.
    return !gb_exit || ask("提示信息", "是否退出？", m_order.leavingWarning());
}

bool IssuingWindow::wf_lomtkj_add_row()
{
    // Open edits are accepted while their rows still exist; the reset then drops them together.
    for (RecordView *view : {dw_main, dw_ysxm, dw_qtxm})
        view->acceptText();

    for (RecordView *view : {dw_main, dw_ysxm, dw_qtxm})
        view->store().reset();
    // Cleared first, because wf_lomtkj_get_skp_data sets them after a successful read; otherwise
    // the previous number would stay on show when the read fails.
    dw_main->setText("t_jddm", {});
    dw_main->setText("t_jdhm", {});
    const int row = dw_main->insertRow();
    cb_exit->setFocus();

    f_skp_prompt_message(m_kind.readsSegments, true, false);
    // There is no total yet, so false leaves out the check against the limit.
    const DiskVerdict verdict = wf_lomtkj_get_skp_data(false, 0);
    // The lists belong to the disk, which may have been away until now.
    wf_lomtkj_get_child_data();
    // The form is half laid out at this point, and the caller has to lock it.
    if (verdict != DiskVerdict::Suits)
        return false;

    fillOwnColumns(row);
    for (const QString column : {"yfxj", "qtfyxj", "hj"})
        dw_main->store().setValue(row, column, 0);

    // The recipient is set before setEntriesEnabled, which goes by it: here cbx_dk_s becomes
    // usable and cbx_dk_f does not.
    rb_spr_s->setChecked(true);
    cbx_dk_s->setChecked(true);
    cbx_dk_f->setChecked(false);
    setEntriesEnabled(true);
    cb_print->setEnabled(true);
    cb_next->setEnabled(false);

    // addItemRow writes is_fpdm and is_fphm into the row, so the disk must have been read before.
    for (const ItemGrid *grid : {&m_transportItems, &m_otherFees})
        addItemRow(*grid);
    wf_lomtkj_state_normal(dw_main, row, "shrsbh");
    return true;
}

void IssuingWindow::fillOwnColumns(int row)
{
    const std::initializer_list<std::pair<const char *, Value>> values = {
        {"jddm", is_fpdm}, {"jdhm", is_fphm}, {"kprq", idt_skpdate}, {"kpsj", idt_skptime}, {"kpr", gs_yh_mc},
        {"fpbz", m_kind.fpbz}};
    for (const auto &[column, value] : values)
        dw_main->store().setValue(row, QString(column), value);
    fillCarrier(dw_main->store(), row);
}

void IssuingWindow::wf_lomtkj_state_stop()
{
    setEntriesEnabled(false);
    cb_print->setEnabled(false);
    cb_next->setEnabled(false);
    cb_exit->setFocus();
}

void IssuingWindow::wf_lomtkj_state_normal(RecordView *dw_win_show, int al_row, const QString &as_field)
{
    if (al_row > 0)
        dw_win_show->setCurrent(al_row, as_field);
    dw_win_show->setFocus();
}

void IssuingWindow::setEntriesEnabled(bool enabled)
{
    for (QWidget *control : std::initializer_list<QWidget *>{dw_main, dw_ysxm, dw_qtxm, rb_spr_s, rb_spr_f})
        control->setEnabled(enabled);
    // Only the recipient can be the deduction party.
    cbx_dk_s->setEnabled(enabled && rb_spr_s->isChecked());
    cbx_dk_f->setEnabled(enabled && rb_spr_f->isChecked());
}

void IssuingWindow::wf_lomtkj_get_child_data()
{
    const BusyNotice busy(BusyNotice::Input::Kept);
    // A locked database would keep the clerk waiting once for each list.
    int rows = 0;
    const auto load = [&rows](RecordView *view, const QString &column, const QString &kind, const QString &missing) {
        RecordStore *list = view->list(column);
        if (!list) {
            tell("提示信息", missing);
            return;
        }
        // A negative result ends the querying: if the first list gives -1, rows stays -1, and the
        // other three are neither read nor given an empty line.
        if (rows >= 0)
            rows = list->retrieve({kind, gs_skpbh});
        // An empty line, so that the list opens at all.
        if (rows == 0)
            list->insertRow();
    };
    load(dw_main, "shrsbh", party::consignee, "纳税人识别号数据库出错！");
    load(dw_main, "fhrsbh", party::consignor, "纳税人识别号数据库出错！");
    load(dw_ysxm, "hwmc", "011", "项目列表数据库出错！");
    load(dw_qtxm, "fymc", "012", "项目列表数据库出错！");
}

void IssuingWindow::print()
{
    if (m_order.isOutcomeUnknown() && !settleUnknownOutcome())
        return;
    if (!ask("提示信息", "是否打印发票？"))
        return;

    for (RecordView *view : {dw_main, dw_ysxm, dw_qtxm})
        view->acceptText();
    // A blank last line left by Enter must not reach the validation as a line of the invoice.
    dropUnusedRow(m_transportItems);
    dropUnusedRow(m_otherFees);
    if (!rb_spr_s->isChecked() && !rb_spr_f->isChecked()) {
        tell("提示信息", "请选择受票方！");
        return;
    }
    const bool consignee = rb_spr_s->isChecked();
    // The box of the chosen recipient decides: with rb_spr_f checked, a mark in cbx_dk_s counts
    // for nothing.
    const bool deducts = (consignee ? cbx_dk_s : cbx_dk_f)->isChecked();
    const int row = dw_main->currentRow();
    // Stored before issueInvoice, which takes dkbz from the header for the call to the disk.
    dw_main->store().setValue(row, u"spf", consignee ? party::consignee : party::consignor);
    dw_main->store().setValue(row, u"dkbz", deducts ? deduction::byRecipient : deduction::none);

    // The printer is looked for before the disk issues, because afterwards the invoice exists
    // whether it can be printed or not.
    if (!wf_lomtkj_check_data() || !f_printer_setup(dw_print, true))
        return;
    // Filled here to find out what would be cut off; keepIssuedInvoice fills it again when the
    // tax-control code is known. invoiceRows uses the line counts of the validation, which
    // therefore has to come first.
    fillInvoiceImage(*dw_print, invoiceRows());
    const QString warning = cutOffWarning(*dw_print);
    // The question may stand for long, and others work meanwhile, so everything is checked anew after it.
    if (warning.isEmpty() || (askToPrintCutOff(warning) && hasPrinter(true) && wf_lomtkj_check_data()))
        issueInvoice();
}
