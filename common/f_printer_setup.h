#pragma once

class RecordView;

// With ab_tip: whether the printer in force takes jobs now; if not, the user is told why. Without it only the lack of
// any printer counts, so that no button goes grey for a reason that the user could mend and can't see.
bool hasPrinter(bool ab_tip);

// Gives a view the print settings in force, before it prints. False if there is no printer.
bool f_printer_setup(RecordView *dw_win, bool ab_tip);
