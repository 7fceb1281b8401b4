#pragma once

#include <QString>

// The orders that change an invoice form on the tax-control disk, and what became of them.

// Unknown: the disk's answer doesn't tell whether it has carried out the order, and it can't be asked either.
// The invoice may be issued (or void) already, so the user has to be told to look before trying again.
enum class DeviceOutcome { Done, Failed, Unknown };

// Issues an invoice: type 0 positive, 1 negative; the record goes without header and tax-control code, which comes
// back in `as_skm`.
[[nodiscard]] DeviceOutcome f_disk_skp_makeoutinvo(int ai_fplx, const QString &as_dkbz, const QString &as_fpmx,
                                                   QString &as_skm, bool ab_tip);
// Asks the disk, without a word, what became of such an order: done if it holds exactly this invoice, failed if the
// form is still blank or another invoice's.
[[nodiscard]] DeviceOutcome findIssued(const QString &as_fpmx, QString &as_skm);

// Voids an issued invoice or the next blank form.
[[nodiscard]] DeviceOutcome f_disk_skp_blankoutinvo(const QString &as_fpmx, bool ab_tip);
// Asks the disk once, without a word, what became of such an order: done if it holds exactly this void.
[[nodiscard]] DeviceOutcome findVoid(const QString &as_fpmx);
