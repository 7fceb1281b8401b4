#pragma once

#include "common/disk_invoices.h"

// Puts invoices of the tax-control disk in place of the database's own copies.
//
// The tables change as a whole or not at all. Before that, the disk's invoices and the database's are written to files,
// and a step in the settings file tells how far the restore has come, so that one which was interrupted can be finished
// without the disk. One that another program of the installation is still working on is waited for.
class InvoiceRestore {
public:
    // The headers of the disk's invoices are kept by the caller.
    explicit InvoiceRestore(RecordStore &dw_restore_main);

    // The step of a restore that was interrupted; 0 if there is none.
    static int wf_read_file_state();

    // What the database holds of the invoices that are meant. It comes before the disk is read: only so can a void
    // that the disk doesn't know be told from one that somebody makes meanwhile.
    bool wf_database_read_fpmx(const Values &criteria);
    // To be filled from the disk.
    InvoiceSet restored() { return {m_main, dw_restore_ysxm, dw_restore_qtxm}; }
    // Stores them. False: nothing has changed.
    bool run();

    // Finishes the restore that was interrupted at that step. One whose files are damaged is given up; one that failed
    // can be tried again.
    enum class Finish { Done, Damaged, Failed };
    Finish finish(int step);

    // The invoices that couldn't be stored; their headers are gone from the caller's list.
    const StoredInvoices &stored() const { return m_stored; }
    // Why it failed.
    QString errorText() const { return m_errorText; }

private:
    enum class Files { Disk, Database };

    InvoiceSet backup() { return {dw_backup_main, dw_backup_ysxm, dw_backup_qtxm}; }

    bool addOtherVoids();
    bool changeTables();
    void logRestore();
    bool clearUp();
    bool fail(const QString &text);

    bool wf_modify_file_state(int ai_no);
    bool wf_data_export(Files as_no, const InvoiceSet &invoices);
    bool wf_data_import(Files as_no, const InvoiceSet &invoices);
    void wf_delete_file();

    RecordStore &m_main;
    RecordStore dw_restore_ysxm, dw_restore_qtxm;
    RecordStore dw_backup_main, dw_backup_ysxm, dw_backup_qtxm;
    StoredInvoices m_stored;
    QString m_errorText;
};
