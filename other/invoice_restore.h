#pragma once

#include "common/criteria_window.h"
#include "common/disk_invoices.h"

#include <QSet>

#include <functional>

// Puts invoices of the tax-control disk in place of the database's own copies.
//
// The tables change as a whole or not at all. Before that, all that it takes is written to files, and a step in the
// settings file tells how far the restore has come, so that one which was interrupted can be finished without the disk.
class InvoiceRestore {
public:
    // The headers of the disk's invoices are kept by the caller.
    explicit InvoiceRestore(RecordStore &dw_restore_main);

    // To be filled from the disk.
    InvoiceSet restored() { return {m_main, dw_restore_ysxm, dw_restore_qtxm}; }

    // Stores the disk's invoices, and keeps those that the database has besides. False: nothing has changed.
    bool run(const InvoiceCriteria &wanted);

    // Finishes the restore that was interrupted at that step. False: it can be tried again.
    bool finish(int step);

    // Why it failed.
    QString errorText() const { return m_errorText; }

private:
    enum class Files { Disk, Database };

    InvoiceSet backup() { return {dw_backup_main, dw_backup_ysxm, dw_backup_qtxm}; }

    bool hasNoNameTwice(const RecordStore &lines, QStringView column);
    bool clearUp();

    bool wf_modify_file_state(int ai_no);
    bool wf_data_export(Files as_no, const InvoiceSet &invoices);
    bool wf_data_import(Files as_no, const InvoiceSet &invoices);
    void wf_delete_file();

    bool wf_database_read_fpmx(const InvoiceCriteria &wanted);
    bool addCopiesNotMeant();
    bool readKinds(const std::function<void(const QString &key, const Values &header)> &take);
    bool wf_database_delete_fpmx(const QSet<QString> &invoices);
    bool wf_save_data(const InvoiceSet &invoices, QSet<QString> &stored);
    bool replaceInvoices(const QSet<QString> &kept);
    bool findChanged(QSet<QString> &changed);
    void logRestore();
    bool fail(const QString &text);

    RecordStore &m_main;
    RecordStore dw_restore_ysxm, dw_restore_qtxm;
    RecordStore dw_backup_main, dw_backup_ysxm, dw_backup_qtxm;
    QString m_errorText;
};
