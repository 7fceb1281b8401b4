/*
 * Backs up chosen tables into a folder of the day and brings back rows from such files. Both lists
 * hold table entries, which chosenTables() collects: backup() hands them to writeTableFiles() and
 * reports through tellBackup(), while restore() hands them to restoreTables(), which adds what is
 * missing unit by unit. After either of these, finish() clears the selection and disables the
 * button until something is selected again. The list for restoring is filled from the folder
 * picked last.
 */
#include "other/w_lomt_xtgl_bfhf.h"

#include "base/codes.h"
#include "base/globals.h"
#include "base/user_limits.h"
#include "common/f_write_log.h"
#include "common/query_outcome.h"
#include "common/users.h"
#include "other/chosen_folder.h"
#include "other/missing_rows.h"
#include "other/table_file.h"
#include "values/gbk.h"
#include "windows/busy_notice.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QFileInfo>

PROGRAM_WINDOW(w_lomt_xtgl_bfhf, WindowKind::Sheet)

namespace {

// Given as parent, the list takes the item in and owns it. The entry travels as user data, so
// chosenTables() needs no lookup by caption.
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

// With 5 files of which 3 are done, the text speaks of 5 files, 3 successes and 2 failures; %2 is
// the name of the work and is filled in at three places.
QString outcome(const QString &work, int files, int done)
{
    if (done == files)
        return work + "成功！";
    return QString("共有 %1 文件需要%2，其中 %3 文件%2成功，%4 文件%2失败！").arg(files).arg(work).arg(done)
        .arg(files - done);
}

void tellBackup(const WrittenTables &written, const QString &folder)
{
    QStringList empty;
    for (const int entry : written.rows.keys(0))
        empty.append(gs_lomt_tablename_chinese.at(entry));
    const int files = int(written.rows.size());
    if (!written.failedFile.isEmpty()) {
        // The files are written together or not at all, so only the tables without rows, which
        // need none, count as done: with 5 tables, 2 of them empty, the box says 2 succeeded and 3
        // failed.
        tell("提示信息", outcome("备份", files, int(empty.size())) + "\n文件 " + written.failedFile + " 无法写入！",
             "一次备份的各个文件只能一起写入。");
        return;
    }
    QStringList note;
    if (empty.size() < files)
        note.append(whereFilesLie(folder));
    if (!empty.isEmpty())
        note.append("以下各表没有数据，没有写入文件：\n" + empty.join('\n'));
    tell("提示信息", outcome("备份", files, files), note.join("\n\n"));
}

// Anybody who could write to the backup can have added one. Gives what the box says about them.
QString logNewUsers(const QList<Values> &users, const QString &page)
{
    // Every new user goes to the log, but the box names at most 20, administrators first: of 25
    // with 2 administrators it shows both and 18 others, then the total of 25.
    constexpr int named = 20;
    QStringList administrators, others;
    for (const Values &user : users) {
        const bool isAdministrator = user.at(3).text() == user_type::administrator;
        const bool isClerk = user.at(3).text() == user_type::clerk;
        // The texts come from the backup file: they are cut to the longest lengths for id and
        // name, and simplified() folds line breaks and runs of blanks, so each user stays on one
        // line.
        const QString who = QString("%1%2（%3）").arg(isAdministrator ? "管理员" : isClerk ? "开票员" : "不能登录的用户",
                                                    gbk::left(user.at(0).text(), longestUserId),
                                                    gbk::left(user.at(1).text(), longestUserName)).simplified();
        writeLog(Logged::Changed, page, "QTYHXX", "恢复时增加" + who + "！");
        (isAdministrator ? administrators : others).append(who);
    }
    return "增加了以下用户：\n" + (administrators + others).mid(0, named).join("、")
        + (users.size() > named ? QString("等 %1 个，详见系统日志。").arg(users.size()) : QString());
}

// Invoices come back with their lines or not at all; each other table stands alone.
QList<QList<int>> unitsOfWork(const QList<int> &tables)
{
    // Counts on the invoice tables standing first, as an invoice table joins whatever unit is
    // last. If 1, 2 and 3 are invoice tables, the choice 1, 2, 3, 7, 9 gives the units {1, 2, 3},
    // {7} and {9}.
    QList<QList<int>> units;
    for (const int entry : tables) {
        if (units.isEmpty() || !invoiceTables.contains(entry))
            units.append(QList<int>());
        units.last().append(entry);
    }
    return units;
}

void restoreTables(const QList<int> &tables, const QString &folder, const QString &page)
{
    QStringList failures, incomplete, note;
    {
        const BusyNotice notice;
        for (const QList<int> &unit : unitsOfWork(tables)) {
            // One call for each unit: a unit that fails adds its texts to failures, and the next
            // ones are still tried.
            const AddedRows added = addMissingRows(folder, unit, Damage::KeepsItselfOut);
            failures += added.failures.values();
            incomplete += added.incompleteInvoices;
            if (!added.newUsers.isEmpty())
                note.append(logNewUsers(added.newUsers, page));
        }
    }
    if (!incomplete.isEmpty())
        note.prepend(incompleteNote(incomplete));

    QString text = incomplete.isEmpty() ? "恢复成功！" : "恢复" + incompleteText(incomplete);
    if (failures.isEmpty()) {
        writeLog(Logged::Restored, page, "", "数据" + text);
    } else {
        writeLog(Logged::Failed, page, "", "数据恢复失败！");
        // Each text in failures counts as one failed table. Incomplete invoices no longer show in
        // this text, but their note, put first above, still does.
        text = outcome("恢复", int(tables.size()), int(tables.size() - failures.size())) + '\n' + failures.join('\n');
    }
    tell("提示信息", text, note.join("\n\n"));
}

}

w_lomt_xtgl_bfhf::w_lomt_xtgl_bfhf() : Window("数据备份与恢复", 3351, 1800)
{
    addGroupBox("备份", QRect(85, 30, 1500, 1510));
    addCaption("备份路径：", QRect(85, 120, 290, 84), Qt::AlignLeft);
    sle_backup = addEdit(QRect(85, 232, 1500, 84), "请输入备份路径！");
    cb_backup_browse = addButton("浏览...", QRect(1288, 112, 297, 100), "浏览备份路径！");
    lb_backup = addList(QRect(85, 344, 1500, 1036), "请选择备份文件！");
    cb_backup = addButton("备份(&B)", QRect(1288, 1408, 297, 100), "备份文件！");

    addGroupBox("恢复", QRect(1766, 30, 1500, 1510));
    addCaption("恢复路径：", QRect(1766, 120, 290, 84), Qt::AlignLeft);
    sle_restore = addEdit(QRect(1766, 232, 1500, 84), "恢复路径！");
    // Only chooseRestoreFolder() sets this path, and it fills the list from the same folder, so
    // that path and list agree.
    sle_restore->setReadOnly(true);
    cb_restore_browse = addButton("浏览...", QRect(2969, 112, 297, 100), "浏览恢复路径！");
    lb_restore = addList(QRect(1766, 344, 1500, 1036), "请选择恢复文件！");
    cb_restore = addButton("恢复(&R)", QRect(2969, 1408, 297, 100), "恢复文件！");
    cb_exit = addButton("退出(&X)", QRect(2969, 1572, 297, 100), "退出数据备份与恢复！");
    setTabSequence({sle_backup, cb_backup_browse, cb_backup, sle_restore, cb_restore_browse, cb_restore, cb_exit});
    showWholePath(sle_backup);
    showWholePath(sle_restore);

    connect(cb_backup_browse, &QPushButton::clicked, this, &w_lomt_xtgl_bfhf::chooseBackupFolder);
    connect(cb_restore_browse, &QPushButton::clicked, this, &w_lomt_xtgl_bfhf::chooseRestoreFolder);
    // Also fires when a selection is cleared, so a button may be enabled with nothing selected;
    // backup() and restore() check for that.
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
    sle_backup->setText(backupFolder("bfhf"));
    // Entries count from 1 up to and including the length; those without an English name are left
    // out.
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
    const QString folder = pickFolder(this, "请选择备份路径", gs_sysdir);
    if (!folder.isNull())
        sle_backup->setText(folder);
}

void w_lomt_xtgl_bfhf::chooseRestoreFolder()
{
    sle_backup->setFocus();
    const QString folder = pickFolder(this, "请选择恢复路径", backupFolder("bfhf"));
    // Null means that the dialog was cancelled: list and path stay as they were.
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

    const std::optional<WrittenTables> written = writeTableFiles(today, tables);
    // Nothing here means that the database could not be read; a file that could not be written
    // comes back in failedFile instead. The selection is kept for another try.
    if (!written) {
        tellReadFailure(sqlca.errorText());
        return;
    }
    tellBackup(*written, today);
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
    // Checked before anything is restored: if the user table is among the chosen ones and the
    // check fails, the other tables are not restored either.
    if (tables.contains(userTable) && !isStillAdministrator()) {
        writeLog(Logged::Failed, windowTitle(), "", "数据恢复失败！");
        return;
    }

    restoreTables(tables, folder, windowTitle());
    finish(lb_restore, cb_restore);
}

void w_lomt_xtgl_bfhf::finish(QListWidget *list, QPushButton *button)
{
    // In this order, because clearing a selection sends itemSelectionChanged, whose handler
    // enables the button.
    list->clearSelection();
    button->setEnabled(false);
    sle_backup->setFocus();
}
