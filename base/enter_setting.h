#pragma once

#include "base/codes.h"
#include "base/globals.h"

// Whether Enter moves on like Tab in the forms and grids of invoices and criteria. Users without the setting want it.
inline bool enterMovesOn()
{
    return gs_isenter.isEmpty() || gs_isenter == setting::on;
}
