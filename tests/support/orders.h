#pragma once

#include "support/issuing.h"

#include <QComboBox>

// The four orders that a clerk gives to the tax-control disk, each up to its last click.

enum class Deed { Issue, Reversal, Void, BlankVoid };

inline const QString sampleCode = "110000610001";

inline QPushButton *buttonOf(const Window *window, const QString &text)
{
    for (QPushButton *button : window->findChildren<QPushButton *>()) {
        if (button->text().startsWith(text))
            return button;
    }
    return nullptr;
}

inline const char *windowOf(Deed deed)
{
    constexpr const char *names[] = {"w_lomt_fpkj", "w_lomt_fptp", "w_lomt_fpzfsj", "w_lomt_fpzfzz"};
    return names[int(deed)];
}

// Query asks a question, which has to be answered with Yes.
inline void loadInvoice(const Window *window, const QString &number)
{
    for (QComboBox *box : window->findChildren<QComboBox *>())
        box->setEditText(tagOf(box).contains("发票代码") ? sampleCode : number);
    click(buttonOf(window, "查询"));
}

// Opens the window and fills it: with a shipment of 100.00, or with the invoice to reverse or void. Gives the button.
inline QPushButton *prepareOrder(Deed deed, const QString &invoice)
{
    const Window *window = windows::open(windowOf(deed));
    if (deed == Deed::Reversal || deed == Deed::Void)
        loadInvoice(window, invoice);
    if (deed == Deed::Issue) {
        const IssuingControls form(windowOf(deed));
        const std::initializer_list<std::pair<QStringView, const char *>> parties = {
            {u"shr", "甲公司"}, {u"shrsbh", "110101000000002"}, {u"fhr", "乙公司"}, {u"fhrsbh", "110101000000003"}};
        for (const auto &[column, value] : parties)
            form.main->store().setValue(1, column, value);
        form.fees->store().setValue(1, u"fymc", u"装卸费");
        form.fees->store().setValue(1, u"je", 100);
    }
    return buttonOf(window, deed == Deed::Issue || deed == Deed::Reversal ? "打印" : "作废");
}
