#pragma once

#include "records/record_store.h"

// The last look at a form before it is voided. Gives the first complaint, or the null text if there is none.
// On the way it removes outer blanks from names and puts codes into capitals; that stays whatever comes of it.

// The next blank form: it carries no amounts, and its drawer is its voider.
QString checkBlankForm(RecordStore &header, int row);

// An issued invoice. Its lines get the invoice's code and number.
QString checkIssuedInvoice(RecordStore &header, int row, RecordStore &transportItems, RecordStore &otherFees);
