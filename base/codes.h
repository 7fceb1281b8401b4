#pragma once

#include <QString>

// What the one-character codes of the database and of the invoice record mean.

// FPBZ
namespace invoice_kind {
inline const QString positive = "0";
inline const QString voided = "1";
inline const QString negative = "2";
}

// SPF: who receives the invoice.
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
