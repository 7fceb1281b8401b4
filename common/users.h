#pragma once

#include <QString>

// What the table of users says now; the globals know only what it said at the login.

// Whether no user with another id has this name, or one that reads the same on an invoice. If one has, or the table
// can't tell, the user is told.
bool isNameFree(const QString &name, const QString &id);

// To be asked before each change of other users. If the one who is logged in has been demoted or deleted meanwhile, or
// the table can't tell, the user is told.
bool isStillAdministrator();
