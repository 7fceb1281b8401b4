#pragma once

class RecordView;

// Gives a view the print settings in force, before it prints. False if there is no printer; ab_tip says so to the user.
bool f_printer_setup(RecordView *dw_win, bool ab_tip);
