#pragma once

#include "values/decimal.h"

#include <QDateTime>
#include <QString>

// What the tax-control disk tells about itself. Windows read it anew before every decision. After a failed read, which
// has been shown to the user, the values mean nothing.
class DiskReads {
protected:
    ~DiskReads() = default;

    QString is_fpdm;            // code and number of the next blank form
    QString is_fphm;
    QDateTime idt_skpdate;      // the disk's date at midnight, and its time
    QDateTime idt_skptime;
    QDateTime idt_kpzzrq;       // monitoring data: issuing deadline, limit, start of the reporting period
    Decimal id_dzfpkpjexe;
    QDateTime idt_sbsjqsrq;
    int il_tpxdts = 0;          // how many days an invoice can be reversed, 0 for ever; -1 if unreadable

    // False too if no blank form is left, which `noneLeft` says.
    bool wf_skp_read_fphm(const QString &noneLeft);
    // Without a valid deadline the read has failed.
    virtual bool wf_skp_read_jksj();
    bool wf_skp_read_time();
    // The deadline's day itself is too late already, which the user is told.
    bool isBeforeDeadline() const;
};
