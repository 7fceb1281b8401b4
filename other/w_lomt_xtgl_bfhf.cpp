#include "other/w_lomt_xtgl_bfhf.h"

#include "base/globals.h"
#include "common/f_write_log.h"
#include "common/query_outcome.h"
#include "other/chosen_folder.h"
#include "other/coloured.h"
#include "other/table_file.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QFileInfo>

PROGRAM_WINDOW(w_lomt_xtgl_bfhf, WindowKind::Sheet)

namespace {

const QColor darkRed(128, 0, 0);

void addTable(QListWidget *list, int entry)
{
    auto *item = new QListWidgetItem(gs_lomt_tablename_chinese.at(entry), list);
    item->setData(Qt::UserRole, entry);
}

// In the order of the list, not in that of the clicks.
QList<int> chosenTables(const QListWidget *list)
{
    QList<int> entries;
    for (int row = 0; row < list->count(); ++row) {
        if (list->item(row)->isSelected())
            entries.append(list->item(row)->data(Qt::UserRole).toInt());
    }
    return entries;
}

// Gives the number of files written, and says which ones can't be. -1 if the database failed.
int writeTables(const QList<int> &tables, const QString &folder, QString &failures)
{
    const BusyNotice notice;
    int written = 0;
    for (const int entry : tables) {
        const std::optional<QByteArray> rows = wholeTable(mainTable(entry));
        if (!rows)
            return -1;
        if (writeTableFile(folder, entry, *rows))
            ++written;
        else
            failures += "\n文件 " + tableFile(folder, entry) + " 无法写入！";
    }
    return written;
}

// Gives the number of files restored whole, and says what is wrong with the others.
int restoreTables(const QList<int> &tables, const QString &folder, QString &failures)
{
    const BusyNotice notice;
    int restored = 0;
    for (const int entry : tables) {
        QString failure;
        if (addReadableRows(folder, entry, failure))
            ++restored;
        else
            failures += '\n' + failure;
    }
    return restored;
}

QString outcome(const QString &work, int files, int done)
{
    if (done == files)
        return work + "成功！";
    return QString("共有 %1 文件需要%2，其中 %3 文件%2成功，%4 文件%2失败！").arg(files).arg(work).arg(done)
        .arg(files - done);
}

}

w_lomt_xtgl_bfhf::w_lomt_xtgl_bfhf() : Window("数据备份与恢复", 3351, 1800)
{
    coloured(darkRed, addGroupBox("备份", QRect(41, 20, 1610, 1520)));
    addCaption("备份路径：", QRect(85, 110, 290, 84));
    sle_backup = addEdit(QRect(375, 110, 910, 84), "请输入备份路径！");
    cb_backup_browse = addButton("浏览...", QRect(1310, 102, 297, 100), "浏览备份路径！");
    lb_backup = addList(QRect(85, 232, 1522, 1148), "请选择备份文件！");
    cb_backup = addButton("备份(&B)", QRect(1310, 1408, 297, 100), "备份文件！");

    coloured(darkRed, addGroupBox("恢复", QRect(1700, 20, 1610, 1520)));
    addCaption("恢复路径：", QRect(1744, 110, 290, 84));
    sle_restore = addEdit(QRect(2034, 110, 910, 84), "恢复路径！");
    sle_restore->setReadOnly(true);
    cb_restore_browse = addButton("浏览...", QRect(2969, 102, 297, 100), "浏览恢复路径！");
    lb_restore = addList(QRect(1744, 232, 1522, 1148), "请选择恢复文件！");
    cb_restore = addButton("恢复(&R)", QRect(2969, 1408, 297, 100), "恢复文件！");
    cb_exit = addButton("退出(&X)", QRect(2969, 1572, 297, 100), "退出数据备份与恢复！");
    setTabSequence({sle_backup, cb_backup_browse, cb_backup, sle_restore, cb_restore_browse, cb_restore, cb_exit});

    connect(cb_backup_browse, &QPushButton::clicked, this, &w_lomt_xtgl_bfhf::chooseBackupFolder);
    connect(cb_restore_browse, &QPushButton::clicked, this, &w_lomt_xtgl_bfhf::chooseRestoreFolder);
    connect(lb_backup, &QListWidget::itemSelectionChanged, this, [this] { cb_backup->setEnabled(true); });
    connect(lb_restore, &QListWidget::itemSelectionChanged, this, [this] { cb_restore->setEnabled(true); });
    connect(cb_backup, &QPushButton::clicked, this, &w_lomt_xtgl_bfhf::backup);
    connect(cb_restore, &QPushButton::clicked, this, &w_lomt_xtgl_bfhf::restore);
    connect(cb_exit, &QPushButton::clicked, this, [this] { close(); });
}

QListWidget *w_lomt_xtgl_bfhf::addList(const QRect &place, const QString &tag)
{
    auto *list = add(new QListWidget, place, tag);
    list->setSelectionMode(QAbstractItemView::ExtendedSelection);
    return list;
}

void w_lomt_xtgl_bfhf::open()
{
    moveToUsualPlace();
    sle_backup->setText(backupFolder("bfhf"));
    for (int entry = 1; entry <= gs_lomt_tablename_len; ++entry) {
        if (!gs_lomt_tablename_english.at(entry).isEmpty())
            addTable(lb_backup, entry);
    }
    cb_backup->setEnabled(false);
    cb_restore->setEnabled(false);
    sle_backup->setFocus();
}

void w_lomt_xtgl_bfhf::chooseBackupFolder()
{
    sle_backup->setFocus();
    const QString folder = pickFolder(this, "请选择备份路径");
    if (!folder.isNull())
        sle_backup->setText(folder);
}

void w_lomt_xtgl_bfhf::chooseRestoreFolder()
{
    sle_backup->setFocus();
    const QString folder = pickFolder(this, "请选择恢复路径");
    if (folder.isNull())
        return;
    lb_restore->clear();
    for (int entry = 1; entry <= gs_lomt_tablename_len; ++entry) {
        if (!gs_lomt_tablename_english.at(entry).isEmpty() && QFileInfo(tableFile(folder, entry)).isFile())
            addTable(lb_restore, entry);
    }
    cb_restore->setEnabled(false);
    sle_restore->setText(folder);
}

void w_lomt_xtgl_bfhf::backup()
{
    const QList<int> tables = chosenTables(lb_backup);
    if (tables.isEmpty() || !ask("提示信息", "是否备份？"))
        return;
    const QString folder = existingFolder(sle_backup->text(), "备份路径", "请选择备份路径！");
    if (folder.isNull()) {
        sle_backup->setFocus();
        return;
    }
    const QString today = folderOfToday(folder, "备份路径");
    if (today.isNull())
        return;

    QString failures;
    const int written = writeTables(tables, today, failures);
    if (written < 0) {
        tellReadFailure(sqlca.errorText());
        return;
    }
    tell("提示信息", outcome("备份", int(tables.size()), written) + failures);
    finish(lb_backup, cb_backup);
}

void w_lomt_xtgl_bfhf::restore()
{
    if (!ask("提示信息", "是否恢复？"))
        return;
    if (lb_restore->count() == 1)
        lb_restore->item(0)->setSelected(true);
    const QList<int> tables = chosenTables(lb_restore);
    if (tables.isEmpty()) {
        tell("提示信息", "请选择要恢复的文件！");
        return;
    }
    const QString folder = existingFolder(sle_restore->text(), "恢复路径", "请选择恢复路径！");
    if (folder.isNull()) {
        cb_restore->setEnabled(false);
        cb_restore_browse->setFocus();
        return;
    }

    QString failures;
    const int restored = restoreTables(tables, folder, failures);
    if (restored == tables.size())
        writeLog(Logged::Restored, windowTitle(), "", "数据恢复成功！");
    else
        writeLog(Logged::Failed, windowTitle(), "", "数据恢复失败！");
    tell("提示信息", outcome("恢复", int(tables.size()), restored) + failures);
    finish(lb_restore, cb_restore);
}

void w_lomt_xtgl_bfhf::finish(QListWidget *list, QPushButton *button)
{
    list->clearSelection();
    button->setEnabled(false);
    sle_backup->setFocus();
}
