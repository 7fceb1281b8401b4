#pragma once

#include <QStringView>

class RecordStore;

// Checks of typed cells. What passes is stored in its clean form, what doesn't stays as it was typed.

// Without blanks at both ends. False if nothing but blanks is there.
bool trimCell(RecordStore &store, int row, QStringView column);

// A taxpayer id of 15 to 20 digits or letters, in capitals.
bool checkTaxpayerId(RecordStore &store, int row, QStringView column);
