#pragma once

#include <QString>

// The connection check without a box: empty if the disk answers, after reopening it if it doesn't. Else the one
// complaint, which names the disk that is at fault.
QString reachDisk(int type, bool check);
