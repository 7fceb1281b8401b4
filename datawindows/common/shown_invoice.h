#pragma once

#include "datawindows/common/invoice_form.h"

// The same form or grid, for looking at.
RecordLayout shownOnly(RecordLayout layout);
// The form whose last line tells who voided the invoice and when, beside who issued it.
RecordLayout withVoid(RecordLayout layout);
// The form of an invoice that is void already.
RecordLayout withStamp(RecordLayout layout);
