/*
 * Exports the invoices of a period as files into a folder of the day, and imports such files from
 * a folder. exportInvoices() checks the period and asks before replacing files of the same day,
 * has the tables written, sets leftover files aside and only then reports. importInvoices()
 * collects the invoice files that the folder has and passes them to addMissingRows() in one call,
 * whose result tellImport() turns into a log entry and a box. Both work from the same list of
 * tables, invoiceTables.
 */
#include "other/w_lomt_xtgl_sjhb.h"

#include "base/globals.h"
#include "common/day_after.h"
#include "common/f_write_log.h"
#include "common/period.h"
#include "common/query_outcome.h"
#include "other/chosen_folder.h"
#include "other/missing_rows.h"
#include "other/table_file.h"
#include "settings/whole_file.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QFileInfo>

PROGRAM_WINDOW(w_lomt_xtgl_sjhb, WindowKind::Sheet)

namespace {

QList<int> invoiceTablesIn(const QString &folder)
{
    // A copy, from which the entries without a file are struck; the shared list stays whole.
    QList<int> tables = invoiceTables;
    tables.removeIf([&folder](int entry) { return !QFileInfo(tableFile(folder, entry)).isFile(); });
    return tables;
}

// The files of a backup have the same names, and lie in such a folder, too.
bool mayReplaceInvoicesIn(const QString &folder)
{
    // With no invoice file there, the result is true without asking.
    return invoiceTablesIn(folder).isEmpty()
        || ask("提示信息", "路径 " + folder + " 下已有今天的发票数据，是否替换？",
               "如果那是备份，替换以后就不能再用它恢复。请为导出选择其他路径。");
}

// An import takes whatever lies there for one set.
void setFormerTablesAside(WrittenTables &written, const QString &folder)
{
    // After a failed write, or when no invoice fell into the period, the former files stay as they
    // are.
    if (!written.failedFile.isEmpty() || written.rows.value(headerTable) == 0)
        return;
    // Tables without rows got no new file, so one of an earlier export today would be left lying
    // beside the new ones and be imported with them. A file that cannot be set aside counts as a
    // failed write, which tellExport() then reports.
    for (const int entry : written.rows.keys(0)) {
        if (!setAside(tableFile(folder, entry)))
            written.failedFile = tableFile(folder, entry);
    }
}

void tellExport(const WrittenTables &written, const QString &folder)
{
    const int invoices = written.rows.value(headerTable);
    const QString count = QString("共导出 %1 张发票，").arg(invoices);
    if (!written.failedFile.isEmpty())
        tell("出错信息", "数据导出失败！\n文件 " + written.failedFile + " 无法写入！");
    else
        tell("提示信息", "数据导出完毕！", count + (invoices > 0 ? whereFilesLie(folder) : "没有写入文件。"));
}

void tellImport(const AddedRows &added, const QString &page)
{
    // isStored covers the whole import: if it is false, no invoice was added, so no counts are
    // given.
    if (!added.isStored) {
        writeLog(Logged::Failed, page, "", "数据导入失败！");
        tell("出错信息", "数据导入失败！\n" + added.failures.values().join('\n'), "没有导入任何发票。");
        return;
    }
    QString count = QString("共导入 %1 张发票。").arg(added.newInvoices);
    if (added.knownInvoices > 0)
        count += QString("另有 %1 张已经存在。").arg(added.knownInvoices);
    if (added.incompleteInvoices.isEmpty()) {
        writeLog(Logged::Imported, page, "", "数据导入成功！");
        tell("提示信息", "数据导入完毕！", count);
        return;
    }
    // Incomplete invoices do not make the import a failure: it is logged as Imported, with a text
    // that mentions them.
    const QString text = "数据导入" + incompleteText(added.incompleteInvoices);
    writeLog(Logged::Imported, page, "", text);
    tell("提示信息", text, count + "\n\n" + incompleteNote(added.incompleteInvoices));
}

}

w_lomt_xtgl_sjhb::w_lomt_xtgl_sjhb() : Window("交换发票数据", 3351, 1340)
{
    addExport();
    addImport();
    showWholePath(sle_backup);
    showWholePath(sle_restore);
    cb_exit = addButton("退出(&X)", QRect(2938, 1080, 302, 100), "退出交换发票数据！");
    connect(cb_exit, &QPushButton::clicked, this, [this] { close(); });
}

void w_lomt_xtgl_sjhb::addExport()
{
    addGroupBox("合并数据导出：", QRect(110, 60, 3130, 500));
    addCaption("导出数据所属时间段：", QRect(110, 180, 720, 84), Qt::AlignLeft);
    addCaption("起始日期：", QRect(850, 180, 300, 84), Qt::AlignLeft);
    em_qsrq = addDateEdit(QRect(1150, 180, 411, 84), "请输入导出数据的起始日期！");
    addCaption("终止日期：", QRect(1680, 180, 300, 84), Qt::AlignLeft);
    em_zzrq = addDateEdit(QRect(1980, 180, 411, 84), "请输入导出数据的终止日期！");
    addCaption("选择存放导出文件的路径：", QRect(110, 316, 720, 84), Qt::AlignLeft);
    sle_backup = addEdit(QRect(850, 316, 2056, 84), "请输入存放导出文件的路径！");
    cb_backup_browse = addButton("浏览...", QRect(2938, 308, 302, 100), "浏览导出路径！");
    cb_backup = addButton("导出(&O)", QRect(2938, 444, 302, 100), "导出数据！");
    connect(cb_backup_browse, &QPushButton::clicked, this,
            [this] { chooseFolder(sle_backup, "请选择导出路径", gs_sysdir); });
    connect(cb_backup, &QPushButton::clicked, this, &w_lomt_xtgl_sjhb::exportInvoices);
}

void w_lomt_xtgl_sjhb::addImport()
{
    addGroupBox("合并数据导入：", QRect(110, 620, 3130, 360));
    addCaption("选择要导入文件所在路径：", QRect(110, 740, 720, 84), Qt::AlignLeft);
    sle_restore = addEdit(QRect(850, 740, 2056, 84), "导入文件所在路径！ ");
    sle_restore->setReadOnly(true);
    cb_restore_browse = addButton("浏览...", QRect(2938, 732, 302, 100), "浏览导入路径！");
    cb_restore = addButton("导入(&I)", QRect(2938, 868, 302, 100), "导入数据！");
    // The start folder is worked out at the click, not when the window is built.
    connect(cb_restore_browse, &QPushButton::clicked, this,
            [this] { chooseFolder(sle_restore, "请选择导入路径", backupFolder("sjhb")); });
    connect(cb_restore, &QPushButton::clicked, this, &w_lomt_xtgl_sjhb::importInvoices);
}

void w_lomt_xtgl_sjhb::open()
{
    setUsualPeriod(em_qsrq, em_zzrq);
    sle_backup->setText(backupFolder("sjhb"));
    em_qsrq->setFocus();
}

void w_lomt_xtgl_sjhb::chooseFolder(QLineEdit *edit, const QString &title, const QString &start)
{
    em_qsrq->setFocus();
    const QString folder = pickFolder(this, title, start);
    // A cancelled dialog gives null and leaves the former path.
    if (!folder.isNull())
        edit->setText(folder);
}

bool w_lomt_xtgl_sjhb::checkPeriod()
{
    // Gives false so that each check can tell, move the focus and leave in one statement.
    const auto refuse = [](QLineEdit *edit, const QString &text) {
        tell("错误信息", text);
        focusAndSelect(edit);
        return false;
    };
    if (!dateIn(em_qsrq).isValid())
        return refuse(em_qsrq, "请输入正确的起始日期！");
    if (!dateIn(em_zzrq).isValid())
        return refuse(em_zzrq, "请输入正确的终止日期！");
    // Equal dates pass, for a period of one day.
    if (dateIn(em_qsrq) > dateIn(em_zzrq))
        return refuse(em_qsrq, "起始日期不应该大于终止日期！请输入正确的起始日期！");
    return true;
}

void w_lomt_xtgl_sjhb::exportInvoices()
{
    if (!ask("提示信息", "是否导出？") || !checkPeriod())
        return;
    const QString folder = existingFolder(sle_backup->text(), "导出路径", "请选择导出路径！");
    if (folder.isNull()) {
        sle_backup->setFocus();
        return;
    }
    const QString today = folderOfToday(folder, "导出路径");
    if (today.isNull() || !mayReplaceInvoicesIn(today))
        return;

    // The end goes in as the day after the last one: 2026-07-01 to 2026-07-31 is passed as
    // 2026-07-01 and 2026-08-01, so that invoices with a time on the last day still fall in.
    if (auto written = writeTableFiles(today, invoiceTables, {dateIn(em_qsrq), dayAfter(dateIn(em_zzrq))})) {
        setFormerTablesAside(*written, today);
        tellExport(*written, today);
    } else {
        tellReadFailure(sqlca.errorText());
    }
    em_qsrq->setFocus();
}

void w_lomt_xtgl_sjhb::importInvoices()
{
    if (!ask("提示信息", "是否导入？"))
        return;
    const QString folder = existingFolder(sle_restore->text(), "导入路径", "请选择导入路径！");
    if (folder.isNull()) {
        cb_restore_browse->setFocus();
        return;
    }
    QList<int> tables = invoiceTablesIn(folder);
    // Asked before the empty files are dropped, so this message is only for a folder without any
    // invoice file.
    if (tables.isEmpty()) {
        tell("提示信息", "选择的目录下没有可导入的文件！");
        cb_restore_browse->setFocus();
        return;
    }

    // An empty file counts as a missing one: what it should have held is named afterwards.
    tables.removeIf([&folder](int entry) { return QFileInfo(tableFile(folder, entry)).size() == 0; });
    // KeepsAllOut, where restoring a backup passes KeepsItselfOut: the import is reported as
    // stored in whole or not at all.
    tellImport(addMissingRows(folder, tables, Damage::KeepsAllOut), windowTitle());
    em_qsrq->setFocus();
}
