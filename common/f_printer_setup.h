#pragma once

class RecordView;

// ab_tip tells the user if there is none.
bool hasPrinter(bool ab_tip);

// Gives a view the print settings in force, before it prints. False if there is no printer.
bool f_printer_setup(RecordView *dw_win, bool ab_tip);
