#pragma once

#include <QString>

class QLineEdit;
class QWidget;

// Folders that the user chooses for files that leave the program or come into it. A kind is what the messages call
// the folder, "备份路径".

// Lets the user pick one, and change none; null if none was picked.
QString pickFolder(QWidget *window, const QString &title, const QString &start);

// From now on a path that is too long for this edit is drawn narrower.
void showWholePath(QLineEdit *edit);

// A typed folder, without the blanks around it. If there is none, the user is told (an empty text: `isEmpty`) and the
// result is null.
QString existingFolder(const QString &typed, const QString &kind, const QString &isEmpty);

// Its subfolder for the files of today, created if it is missing; null after telling that it can't be.
QString folderOfToday(const QString &folder, const QString &kind);

// A folder of the installation's own backups, created if it is missing, and closed to others.
QString backupFolder(const QString &name);

// What stands below the text of a success that has left files behind.
QString whereFilesLie(const QString &folder);
