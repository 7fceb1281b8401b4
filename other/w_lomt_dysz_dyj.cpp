/*
 * Offers the printers in a list and hands the selected one to choosePrinter(). Each item carries
 * the printer's real name as its data, so that the built-in one can be shown with a description
 * instead.
 */
#include "other/w_lomt_dysz_dyj.h"

#include "printing/printer.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QComboBox>

PROGRAM_WINDOW(w_lomt_dysz_dyj, WindowKind::Response)

w_lomt_dysz_dyj::w_lomt_dysz_dyj() : Window("打印机设置", 1700, 640)
{
    addCaption("打印机：", {80, 110, 300, 92}, Qt::AlignLeft);
    ddlb_printer = add(new QComboBox, {380, 110, 1240, 92}, "请选择打印机！");
    auto *cb_ok = addButton("确 定", {880, 360, 350, 100}, "使用所选打印机！");
    auto *cb_cancel = addButton("取 消", {1270, 360, 350, 100}, "不改变打印机！");
    connect(cb_ok, &QPushButton::clicked, this, &w_lomt_dysz_dyj::take);
    connect(cb_cancel, &QPushButton::clicked, this, &Window::close);
}

void w_lomt_dysz_dyj::open()
{
    const PrinterChoice choice = printersToChoose();
    for (const QString &name : choice.names)
        ddlb_printer->addItem(name == builtInPrinter ? "PDF文件（保存到安装目录的print文件夹）" : name, name);
    // If the printer in force isn't in the list, findData() gives -1 and nothing is selected. The
    // name in take() is then empty, and the window closes without a change.
    ddlb_printer->setCurrentIndex(ddlb_printer->findData(choice.inForce));
    ddlb_printer->setFocus();
}

void w_lomt_dysz_dyj::take()
{
    const QString name = ddlb_printer->currentData().toString();
    if (!name.isEmpty() && !choosePrinter(name))
        tell("出错信息", "打印设置无法保存，只在本次运行中有效！");
    close();
}
