#pragma once

#include "database/transaction.h"

// The way from an installation to its database: the ODBC data source in ini/odbc.ini and the connection's
// settings in ini/mosk.ini. Start-up and set-up both go it before they connect.
namespace data_source {

// The data source of a settings file that names none.
inline const QString defaultName = "mosklomt1.1";

// Names the installation's own odbc.ini to the driver manager and creates the data source there if it is missing.
// What stands there already is kept, except for the driver file that is written at every start, and the path of the
// installation's own database after the installation was moved or copied. False if the file can't be written.
bool prepare();

// Section "mosk" of the settings file; a missing key gives one blank.
Transaction::Settings settings();

}
