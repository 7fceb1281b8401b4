#include "other/chosen_folder.h"

#include "base/globals.h"
#include "records/layout_units.h"
#include "values/gbk.h"
#include "windows/look.h"
#include "windows/message_box.h"

#include <QDate>
#include <QDir>
#include <QFileDialog>
#include <QLineEdit>
#include <QSplitter>

// A folder has nothing to show but its name, and the toolkit's further columns have no Chinese headings.
static void showNamesOnly(QFileDialog &dialog)
{
    dialog.setViewMode(QFileDialog::List);
    for (const char *name : {"listModeButton", "detailModeButton", "newFolderButton", "fileTypeLabel", "fileTypeCombo"})
        if (QWidget *control = dialog.findChild<QWidget *>(name))
            control->hide();
    dialog.resize(units::toPixelsX(2700), units::toPixelsY(1300));
    if (auto *splitter = dialog.findChild<QSplitter *>())
        splitter->setSizes({dialog.width() / 5, dialog.width() * 4 / 5});
}

QString pickFolder(QWidget *window, const QString &title, const QString &start)
{
    QFileDialog dialog(window, title, start);
    // The desktop's own dialogs offer to delete and rename whatever they are told.
    dialog.setOptions(QFileDialog::DontUseNativeDialog | QFileDialog::ShowDirsOnly | QFileDialog::ReadOnly);
    dialog.setFileMode(QFileDialog::Directory);
    showNamesOnly(dialog);
    const QString folder = dialog.exec() == QDialog::Accepted ? dialog.selectedFiles().value(0) : QString();
    return trimBlanks(folder).isEmpty() ? QString() : folder;
}

void showWholePath(QLineEdit *edit)
{
    QObject::connect(edit, &QLineEdit::textChanged, edit,
                     [edit](const QString &path) { edit->setFont(look::fontToFit({path}, edit->width())); });
}

QString existingFolder(const QString &typed, const QString &kind, const QString &isEmpty)
{
    const QString folder = trimBlanks(typed);
    if (folder.isEmpty()) {
        tell("提示信息", isEmpty);
        return {};
    }
    // Where the program was started from is no place that the user knows.
    const QString path = QDir(gs_sysdir).filePath(folder);
    if (QFileInfo(path).isDir())
        return path;
    tell("提示信息", "路径 " + folder + " 不存在，请选择正确的" + kind + "！");
    return {};
}

QString folderOfToday(const QString &folder, const QString &kind)
{
    const QString path = folder + '/' + QDate::currentDate().toString("yyyyMMdd");
    // Nobody has chosen where a link of that name leads.
    const QFileInfo found(path);
    if (!found.isSymLink() && (found.isDir() || QDir().mkdir(path)))
        return path;
    tell("提示信息", "创建路径 " + path + " 失败，请手工创建" + kind + "！");
    return {};
}

QString backupFolder(const QString &name)
{
    const QDir backups(gs_sysdir + "/backup");
    QDir().mkpath(backups.filePath(name));
    QFile::setPermissions(backups.path(), QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    return backups.filePath(name);
}

QString whereFilesLie(const QString &folder)
{
    return "文件保存在：\n" + QDir::cleanPath(folder);
}
