#pragma once

#include "datawindows/common/invoice_form.h"

// Where the invoice form lies in its window, and what lies on and beside it.
struct InvoicePlaces {
    static constexpr int margin = 28;
    static constexpr int buttonWidth = 310;
    static constexpr int windowWidth = invoice_form::size.width() + buttonWidth + 3 * margin;
    static constexpr QRect chooser = {margin, 16, invoice_form::size.width(), 88};

    int formTop;

    int windowHeight() const { return formTop + invoice_form::size.height() + 116; }
    QRect form() const { return {{margin, formTop}, invoice_form::size}; }
    QRect onForm(const QRect &place) const { return place.translated(margin, formTop); }
    // They stand beside the form's foot, counted from the last one up.
    QRect button(int fromBelow) const
    {
        return {form().right() + margin, form().bottom() - 95 - 128 * fromBelow, buttonWidth, 96};
    }
};

inline constexpr InvoicePlaces wholeWindow = {24};
inline constexpr InvoicePlaces belowChooser = {120};
