#pragma once

#include "fpmx/orders.h"
#include "values/decimal.h"

#include <QDateTime>

// Voids an invoice, or the next blank form, on the tax-control disk. All answers: Done, the disk holds the void;
// Failed, it doesn't; Unknown, it can't be asked. What isn't Done has been told to the user.
class InvoiceVoid {
public:
    [[nodiscard]] DeviceOutcome wf_skp_write_fpmx(const QString &as_fpdm, const QString &as_fphm,
                                                  const Decimal &ad_jehj, const QDateTime &adt_zfrq,
                                                  const QString &as_zfr);

    // While this is true no other void may be tried: it could hit the next form.
    bool isOutcomeUnknown() const { return !m_unsettled.isEmpty(); }
    // What became of that attempt. A failure isn't told, because an ordinary attempt follows.
    [[nodiscard]] DeviceOutcome lookAgain();

private:
    DeviceOutcome holdUnknownOutcome(const QString &record);

    QString m_unsettled;
};
