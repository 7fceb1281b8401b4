#pragma once

#include "datawindows/issue/invoice_form.h"

// The same form or grid, for looking at.
RecordLayout shownOnly(RecordLayout layout);
