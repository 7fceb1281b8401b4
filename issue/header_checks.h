#pragma once

#include "records/record_store.h"

// What an invoice's header has to hold, whether it is about to be issued or voided. Checking removes outer blanks
// from names and puts ids into capitals; that stays whatever comes of it.

struct HeaderCheck {
    QStringView column;
    bool (*holds)(RecordStore &header, int row, QStringView column);
    const char *complaint;
};

using HeaderChecks = QList<HeaderCheck>;

// The first check that doesn't hold; null if all do.
const HeaderCheck *firstFailed(const HeaderChecks &checks, RecordStore &header, int row);

namespace header_checks {
extern const HeaderChecks fromDisk;  // date, time, code, number, machine
extern const HeaderChecks parties;   // consignee and consignor
extern const HeaderChecks carrier;   // and its tax office
extern const HeaderChecks drawer;
extern const HeaderChecks recipient;
extern const HeaderChecks taxControlCode;
extern const HeaderChecks noAmounts; // of a blank form
extern const HeaderChecks someTotal;
extern const HeaderChecks voiding;   // kind, date, time, voider
}

inline constexpr char wrongKind[] = "发票标志错误！";
// Follows a complaint about what the program filled in, which the clerk can't mend.
inline constexpr char startAgain[] = "请重新进入本页面！";
