#pragma once

#include "windows/window.h"

#include <QListWidget>

// Writes main tables into files of a backup folder, and adds to the tables what such files have and they lack.
class w_lomt_xtgl_bfhf : public Window {
public:
    w_lomt_xtgl_bfhf();

    void open() override;

private:
    QLineEdit *sle_backup;
    QPushButton *cb_backup_browse;
    QListWidget *lb_backup; // its items, and those of the other list, know their table's entry
    QPushButton *cb_backup;
    QLineEdit *sle_restore;
    QPushButton *cb_restore_browse;
    QListWidget *lb_restore;
    QPushButton *cb_restore;
    QPushButton *cb_exit;

    QListWidget *addList(const QRect &place, const QString &tag);
    void chooseBackupFolder();
    void chooseRestoreFolder();
    void backup();
    void restore();
    void finish(QListWidget *list, QPushButton *button);
};
