#include "datawindows/common/shown_invoice.h"

#include <algorithm>

namespace {

template <class Part> Part &part(QList<Part> &parts, const QString &name)
{
    return *std::find_if(parts.begin(), parts.end(), [&name](const Part &part) { return part.name == name; });
}

}

RecordLayout shownOnly(RecordLayout layout)
{
    for (ColumnLayout &column : layout.columns) {
        column.tabOrder = 0;
        column.tag.clear();
        column.list = nullptr;
        if (column.edit == EditStyle::List)
            column.edit = EditStyle::Plain;
        if (layout.style == RecordStyle::Form && column.type == ValueType::Number)
            column.format = column.mask;
    }
    return layout;
}

RecordLayout withVoid(RecordLayout layout)
{
    const TextLayout drawerCaption = part(layout.texts, "kpr_t");
    const ColumnLayout drawer = part(layout.columns, "kpr");
    const auto place = [&](const QString &column, const QString &text, int x, int width) {
        TextLayout caption = drawerCaption;
        caption.name = column + "_t";
        caption.text = text;
        caption.place.moveLeft(x);
        layout.texts.append(caption);

        ColumnLayout &value = part(layout.columns, column);
        value.visible = true;
        value.place = QRect(caption.place.right() + 9, drawer.place.y(), width, drawer.place.height());
        value.align = drawer.align;
    };
    layout.texts.removeIf([](const TextLayout &text) { return text.name == u"kpr_t"; });
    place("kpr", "开票人：", 36, 600);
    place("zfrq", "作废日期：", 1010, 400);
    place("zfr", "作废人：", 1944, 700);
    part(layout.columns, "zfrq").format = "yyyy-mm-dd";
    return layout;
}

RecordLayout withStamp(RecordLayout layout)
{
    layout.texts.append({.name = "t_show", .text = "作废", .place = QRect(1840, 24, 280, 84),
                         .font = {.family = "华文中宋", .points = 14, .bold = true, .color = QColor(176, 0, 0)},
                         .align = Qt::AlignHCenter | Qt::AlignVCenter});
    return layout;
}
