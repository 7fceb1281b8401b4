#pragma once

#include "records/record_layout.h"

// The form on which a clerk fills in an invoice, drawn like the paper one. The item grids, the recipient buttons and
// the deduction boxes are controls of their own that lie on it, at these places.
namespace invoice_form {

inline constexpr QSize size(3408, 1560);

inline constexpr QRect transportItems(126, 698, 1758, 578);
inline constexpr QRect otherFees(1992, 698, 888, 578);
inline constexpr QRect consigneeReceives(1110, 436, 280, 72);
inline constexpr QRect consigneeDeducts(1410, 436, 230, 72);
inline constexpr QRect consignorReceives(1110, 608, 280, 72);
inline constexpr QRect consignorDeducts(1410, 608, 230, 72);

}

RecordLayout invoiceForm(const QString &name);
// The form of an invoice that reverses another: the total can be typed, and so can the other's code and number.
RecordLayout reversalForm(const QString &name);
RecordLayout transportItemGrid(const QString &name);
// Here a line's amount can be typed as long as it has no freight to follow from.
RecordLayout reversedItemGrid(const QString &name);
RecordLayout otherFeeGrid(const QString &name);

// Quantity × price × distance of a transport item, not rounded.
Decimal freightOfLine(const RecordStore &store, int row);
