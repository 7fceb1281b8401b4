#pragma once

// Print settings: margins in tenths of a millimetre, the paper as the printer's paper-size code (12 is B4).
struct str_print {
    int top = 0;
    int bottom = 0;
    int left = 0;
    int right = 0;
    double rowspacing = 0;
    int papersize = 0;
};
