#pragma once

#include "records/record_layout.h"

// Which invoices of the database a restore is about, as a condition on their headers.
// Its values: first day, day behind the last one, code, first and last number, machine, consignee, consignor, carrier,
// tax office and drawer as patterns, then twice each the deduction flag and the kind, "9" for all.
QString meantByRestore();

// The lines of those invoices.
RecordLayout restoredLines(RecordLayout table);
