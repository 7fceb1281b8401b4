#pragma once

#include "issue/noted_order.h"
#include "values/decimal.h"

// Voids an invoice, or with a total of 0 the next blank form, on the tax-control disk.
class InvoiceVoid : public NotedOrder {
public:
    [[nodiscard]] DeviceOutcome wf_skp_write_fpmx(const QString &as_fpdm, const QString &as_fphm,
                                                  const Decimal &ad_jehj, const QDateTime &adt_zfrq,
                                                  const QString &as_zfr);
};
