/*
 * Declares one window with two halves, export and import: each has its own folder edit and
 * buttons, and the two dates belong to the export alone.
 */
#pragma once

#include "windows/window.h"

// Hands invoices over to other installations in files, and takes in theirs.
class w_lomt_xtgl_sjhb : public Window {
public:
    w_lomt_xtgl_sjhb();

    void open() override;

private:
    QLineEdit *em_qsrq;
    QLineEdit *em_zzrq;
    QLineEdit *sle_backup;
    QPushButton *cb_backup_browse;
    QPushButton *cb_backup;
    QLineEdit *sle_restore;
    QPushButton *cb_restore_browse;
    QPushButton *cb_restore;
    QPushButton *cb_exit;

    void addExport();
    void addImport();
    // Puts the picked folder into edit; start is where the dialog begins.
    void chooseFolder(QLineEdit *edit, const QString &title, const QString &start);
    bool checkPeriod();
    void exportInvoices();
    void importInvoices();
};
