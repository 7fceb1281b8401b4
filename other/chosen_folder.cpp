#include "other/chosen_folder.h"

#include "base/globals.h"
#include "values/gbk.h"
#include "windows/message_box.h"

#include <QDate>
#include <QDir>
#include <QFileDialog>

QString pickFolder(QWidget *window, const QString &title)
{
    const QString folder = QFileDialog::getExistingDirectory(window, title, gs_sysdir);
    return trimBlanks(folder).isEmpty() ? QString() : folder;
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
    if (QFileInfo(path).isDir() || QDir().mkdir(path))
        return path;
    tell("提示信息", "创建路径 " + path + " 失败，请手工创建" + kind + "！");
    return {};
}

QString backupFolder(const QString &name)
{
    const QString path = gs_sysdir + "/backup/" + name;
    QDir().mkpath(path);
    return path;
}
