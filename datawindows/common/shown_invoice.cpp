/*
 * Turns the layouts for filling in an invoice into ones for looking at it. Each function takes a
 * layout by value and returns the changed copy, so they can be chained and the argument stays as
 * it was.
 */
#include "datawindows/common/shown_invoice.h"

#include "base/invoice_colors.h"

#include <algorithm>

RecordLayout shownOnly(RecordLayout layout)
{
    for (ColumnLayout &column : layout.columns) {
        column.tabOrder = 0;
        column.tag.clear();
        column.list = nullptr;
        if (column.edit == EditStyle::List)
            column.edit = EditStyle::Plain;
        if (column.type == ValueType::Number)
            column.format = column.mask;
    }
    return layout;
}

RecordLayout withVoid(RecordLayout layout)
{
    // Copies, because the caption is removed below and the column itself is moved. The form must
    // have a text named kpr_t.
    const TextLayout drawerCaption = *std::ranges::find(layout.texts, QString("kpr_t"), &TextLayout::name);
    const ColumnLayout drawer = layout.column(u"kpr");
    const auto place = [&](const QString &column, const QString &text, int x, int width) {
        TextLayout caption = drawerCaption;
        caption.name = column + "_t";
        caption.text = text;
        caption.place.moveLeft(x);
        layout.texts.append(caption);

        ColumnLayout &value = layout.column(column);
        // right() is the last unit inside the caption, so 21 leaves a gap of 20: from 40, a
        // caption of 340 has its right at 379 and the value starts at 400.
        value.place = QRect(caption.place.right() + 21, drawer.place.y(), width, drawer.place.height());
        value.align = drawer.align;
    };
    // Has to come before the calls of place, the first of which adds a new kpr_t.
    layout.texts.removeIf([](const TextLayout &text) { return text.name == u"kpr_t"; });
    place("kpr", "开票人：", 40, 600);
    place("zfrq", "作废日期：", 1040, 400);
    place("zfr", "作废人：", 1906, 700);
    layout.column(u"zfrq").format = "yyyy-mm-dd";
    return layout;
}

RecordLayout withStamp(RecordLayout layout)
{
    layout.texts.append({.name = "t_show", .text = "作废", .place = QRect(2200, 20, 280, 100),
                         .font = {.family = "华文中宋", .points = 14, .bold = true, .color = colors::voided.mark},
                         .align = Qt::AlignHCenter | Qt::AlignVCenter});
    return layout;
}
