#pragma once

// The example invoice on the sample disk, and what belongs to it.

#include "../support/example_texts.h"

#include <string>

const std::string exampleRecord = example::record;

const std::string exampleText = exampleRecord.substr(14, 1488);
const std::string exampleCode = exampleRecord.substr(1502);

const std::string segmentsBefore =
    "11000061000100001001000000640120061001B2C9B9BAD4B1BCD7202020202020202020202020110000610001000010"
    "0100640064";

const std::string segmentsAfter =
    "11000061000100001002000000630120061001B2C9B9BAD4B1BCD7202020202020202020202020110000610001000010"
    "0100640063";

const std::string invoiceVoid = example::invoiceVoid;
const std::string formVoid = example::formVoid;

const std::string voidedForm =
    "000000020080022006102000000000000000000000000000000000000000000000000000000000000000000000000000"
    "0000000000000000000000011101010000110101000000001                         110101000000001     14"
    "350020061020143500BFAAC6B1D4B1BCD720202020202020202020202011000061000100001002";

const std::string monitoringBlock =
    "000100200612310000000F4240000005F5E100000005F5E1001A2006100120061031020000000000000000005A00";

const std::string basicBlock =
    "000200661100000001110101000000001     20061001080000";
