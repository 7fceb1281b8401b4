#pragma once

#include <QString>

// What the short codes of the database, of the invoice record and of the disk mean.

// FPBZ
namespace invoice_kind {
inline const QString positive = "0";
inline const QString voided = "1";
inline const QString negative = "2";
}

// What the tax-control disk knows of a form. The first five also head its records.
namespace form_status {
inline const QString issued = "00";
inline const QString negative = "01";
inline const QString voidedBlank = "02";
inline const QString voided = "03";
inline const QString voidedNegative = "04";
inline const QString blank = "10";
inline const QString foreign = "11"; // not on this disk
inline const QString deleted = "12"; // issued, but its record is gone

inline bool isNegative(const QString &status) { return status == negative || status == voidedNegative; }
inline bool isVoided(const QString &status)
{
    return status == voidedBlank || status == voided || status == voidedNegative;
}
}

// SPF: who receives the invoice; NSRLX: as what a taxpayer is stored.
namespace party {
inline const QString consignee = "1";
inline const QString consignor = "2";
}

// DKBZ: whether the recipient deducts the tax.
namespace deduction {
inline const QString none = "0";
inline const QString byRecipient = "1";
}

// YH_LX
namespace user_type {
inline const QString administrator = "1";
inline const QString clerk = "2";
}

// ISENTER, TOOLTIP
namespace setting {
inline const QString off = "0";
inline const QString on = "1";
}
