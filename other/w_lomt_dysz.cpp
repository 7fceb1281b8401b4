/*
 * Edits the print margins that are in force for this run and keeps them in the settings file for
 * the next. The boxes are filled from gs_prnset and written back to it by apply(), which two of
 * the buttons share; cancelling just closes, and the defaults come from gs_pdef. A hidden view is
 * filled with a sample invoice and printed as a test page.
 */
#include "other/w_lomt_dysz.h"

#include "base/globals.h"
#include "common/f_printer_setup.h"
#include "common/invoice_image.h"
#include "common/page_title.h"
#include "datawindows/other/other.h"
#include "other/margin_box.h"
#include "settings/ini_file.h"
#include "settings/installation.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>

PROGRAM_WINDOW(w_lomt_dysz, WindowKind::Response)

using Setting = std::pair<QString, QString>;

// The settings are in force already; this keeps them for the next run.
static void store(const QList<Setting> &settings)
{
    // A failed write is only reported: the values in memory stay as they are.
    if (!IniFile(installation::settingsFile()).write("prn_conf", settings))
        tell("出错信息", "打印设置无法保存，只在本次运行中有效！");
}

// The row spacing has no box in this window, but it is stored along with the margins, so restoring
// the defaults resets it in the file, too.
static QList<Setting> marginsOf(const str_print &print)
{
    return {{"TOP", QString::number(print.top)}, {"BOTTOM", QString::number(print.bottom)},
            {"LEFT", QString::number(print.left)}, {"RIGHT", QString::number(print.right)},
            {"ROWSPACING", QString::number(print.rowspacing)}};
}

w_lomt_dysz::w_lomt_dysz() : Window("打印边界设置", 2200, 800)
{
    em_top = addMargin("上边界：", {60, 90}, "请输入纸张上边界值！");
    em_bottom = addMargin("下边界：", {60, 230}, "请输入纸张下边界值！");
    em_left = addMargin("左边界：", {1110, 90}, "请输入纸张左边界值！");
    em_right = addMargin("右边界：", {1110, 230}, "请输入纸张右边界值！");
    addCaption("单位：0.1毫米", {60, 370, 900, 80}, Qt::AlignLeft);

    // Each call moves x on by 350, so the six buttons begin at 60, 410, 760, 1110, 1460 and 1810.
    // The last ends at 2140, within the window's 2200.
    int x = 60;
    const auto addCommand = [&](const QString &text, const QString &tag) {
        QPushButton *button = addButton(text, {x, 540, 330, 100}, tag);
        x += 350;
        return button;
    };
    cb_print = addCommand("打印测试", "发票打印测试！");
    auto *cb_default = addCommand("缺省设置", "恢复打印发票缺省设置数值！");
    auto *cb_setup = addCommand("其它设置", "打印机其它设置！");
    auto *cb_ok = addCommand("确 定", "保存修改值退出！");
    auto *cb_cancel = addCommand("取 消", "不保存修改值退出！");
    auto *cb_app = addCommand("应 用", "保存修改值！");
    // This view is never seen; it only carries the test page to the printer.
    dw_print = addView(d_lomt_test_invoice, {});
    dw_print->hide();

    connect(cb_print, &QPushButton::clicked, this, &w_lomt_dysz::printTest);
    connect(cb_default, &QPushButton::clicked, this, &w_lomt_dysz::applyDefaults);
    connect(cb_setup, &QPushButton::clicked, this, [] { windows::open("w_lomt_dysz_dyj"); });
    connect(cb_app, &QPushButton::clicked, this, &w_lomt_dysz::apply);
    connect(cb_cancel, &QPushButton::clicked, this, &Window::close);
    // Closes even if the settings couldn't be stored, since they are in force by then.
    connect(cb_ok, &QPushButton::clicked, this, [this] {
        apply();
        close();
    });
}

QSpinBox *w_lomt_dysz::addMargin(const QString &caption, const QPoint &corner, const QString &tag)
{
    // The caption takes 300 units and the box follows directly: for a corner at 60 the box reaches
    // from 360 to 740.
    addCaption(caption, QRect(corner, QSize(300, 92)), Qt::AlignLeft);
    return add(new MarginBox, QRect(corner + QPoint(300, 0), QSize(380, 92)), tag);
}

void w_lomt_dysz::open()
{
    // The test button depends on whether the printer could be set up. printTest() sets it up
    // again, as another one may have been chosen in the meantime.
    cb_print->setEnabled(f_printer_setup(dw_print, false));
    showMargins();
    em_top->setFocus();
    showAsPage(this);
}

bool w_lomt_dysz::keyDown(int key)
{
    const bool steps = key == Qt::Key_Up || key == Qt::Key_Down;
    // Up and down are kept from Window::keyDown() while a spin box has the focus, because there
    // they step its value.
    return !(steps && qobject_cast<QSpinBox *>(QApplication::focusWidget())) && Window::keyDown(key);
}

void w_lomt_dysz::showMargins()
{
    em_top->setValue(gs_prnset.top);
    em_bottom->setValue(gs_prnset.bottom);
    em_left->setValue(gs_prnset.left);
    em_right->setValue(gs_prnset.right);
}

void w_lomt_dysz::apply()
{
    gs_prnset.top = em_top->value();
    gs_prnset.bottom = em_bottom->value();
    gs_prnset.left = em_left->value();
    gs_prnset.right = em_right->value();
    store(marginsOf(gs_prnset));
}

// The default paper is only stored: what is in the printer now stays in force for this run.
void w_lomt_dysz::applyDefaults()
{
    // The assignment below replaces the whole structure, so the paper in force has to be saved
    // before and put back after. If 1 is in force and 2 is the default, gs_prnset keeps 1 and the
    // file gets 2.
    const int paper = gs_prnset.papersize;
    gs_prnset = gs_pdef;
    gs_prnset.papersize = paper;
    store(marginsOf(gs_pdef) + QList<Setting>{{"PAPERSIZE", QString::number(gs_pdef.papersize)}});
    showMargins();
}

void w_lomt_dysz::printTest()
{
    // Doesn't call apply(), so numbers that were typed but not applied aren't in gs_prnset yet.
    // The question comes first: whoever declines leaves the printer setup untouched.
    if (!ask("提示信息", "是否打印测试？") || !f_printer_setup(dw_print, true))
        return;
    wf_lomtfpmx_write_data();
    const PrintOutcome outcome = dw_print->print();
    // Trimming removes the blank line between the two parts if one of them is empty.
    const QString note = outcome.note + "\n\n" + cutOffWarning(*dw_print);
    tell("提示信息", outcome ? "发票测试打印成功！" : "发票测试打印失败！", note.trimmed());
}

void w_lomt_dysz::wf_lomtfpmx_write_data()
{
    const QString taxpayer(18, '0');
    // Inserts a row but writes to row 1, so it suits a store that is still empty and is used once
    // for each of the three.
    const auto fill = [](RecordStore &store, const std::initializer_list<std::pair<QString, QString>> &cells) {
        store.insertRow();
        for (const auto &[column, text] : cells)
            store.setValue(1, column, text);
    };
    RecordStore main(d_lomt_xxjhgl_hfmxsj_main), transport(d_lomt_xxjhgl_hfmxsj_ysxm), fees(d_lomt_xxjhgl_hfmxsj_qtxm);
    fill(main, {{"jddm", QString(12, '0')}, {"jdhm", QString(8, '0')}, {"jqbh", QString(12, '0')},
                {"shr", "收货人名称"}, {"shrsbh", taxpayer}, {"fhr", "发货人名称"}, {"fhrsbh", taxpayer},
                {"cyr", "承运人名称"}, {"cyrsbh", taxpayer}, {"zgswjg_mc", "主管税务机关"},
                {"zgswjg_dm", QString(9, '0')}, {"bz", "备注"}, {"kpr", "开票人"}, {"hj", "0"}});
    // fill() takes only texts, so the date is set by itself.
    main.setValue(1, u"kprq", QDateTime::currentDateTime());
    fill(transport, {{"hwmc", "运输项目名称"}});
    fill(fees, {{"fymc", "其他项目名称"}});
    fillInvoiceImage(*dw_print, {main, 1, transport, 1, fees, 1});
    dw_print->printSettings().documentName = "打印测试";
}
