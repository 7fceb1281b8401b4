#pragma once

#include "issue/void_window.h"

// Voids the disk's next blank form, and after it the following ones.
class w_lomt_fpzfzz : public VoidWindow {
    Q_OBJECT

public:
    w_lomt_fpzfzz();

protected:
    void startForm() override;
    bool isLocked() const override { return VoidWindow::isLocked() && !cb_next->isEnabled(); }
    void restartForm() override;
    void state_stop() override;
    bool check_data() override;
    QString saveVoid() override;
    void offerNext() override;

private:
    QPushButton *cb_next;

    // Shows the next blank form, ready to be voided; false if there is none that may be.
    bool wf_lomtzfzz_add_row();
    // Puts the disk's values into the form, and asks whether it may be voided.
    DiskVerdict wf_lomtzfzz_get_skp_data();
    void setCells(const std::initializer_list<std::pair<const char *, Value>> &cells);
};
