#pragma once

#include "common/search_window.h"
#include "other/invoice_restore.h"

// Brings invoices that the tax-control disk holds back into the database. Opened with the step of an interrupted
// restore, it finishes that and is never shown.
class w_lomt_xxjhgl_hfmxsj : public SearchWindow {
public:
    w_lomt_xxjhgl_hfmxsj();

    void open() override;

private:
    void start() override;
    bool finishInterrupted(int step);
    void wf_main_function(const InvoiceCriteria &wanted);
    bool wf_skp_read_fpmx(const InvoiceCriteria &wanted);

    InvoiceRestore m_restore;
};
