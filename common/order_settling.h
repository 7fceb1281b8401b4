#pragma once

#include <QString>

// Asks the disk about each noted order that no running program is busy with, brings the database up to the answer, and
// tells the user. A note that can't be settled yet stays, which is told too; so does one that leaves something to a
// clerk, until a clerk has heard of it. Notes of another disk than the one in use may stay for long, so only the login
// reminds of them.
enum class OtherDisks { Told, Untold };
void settleNotedOrders(OtherDisks otherDisks = OtherDisks::Untold);

// To stand below a question that ends the work; empty if there is nothing to settle.
QString unsettledOrdersWarning();
