#pragma once

#include "records/record_layout.h"

// The rows of one of the invoice tables that belong to the invoices issued from one day on and before another, in the
// order of the invoices.
RecordLayout exchangedHeaders(const RecordLayout &table);
RecordLayout exchangedLines(const RecordLayout &table);
