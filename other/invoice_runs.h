#pragma once

#include <QStringList>

// Names invoices, given as "code number", in a box: a line for each run of numbers, "110000610001 00000129－00000300",
// and no more lines than the box can show.
QString invoiceRuns(QStringList invoices);
