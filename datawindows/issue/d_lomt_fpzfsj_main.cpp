/*
 * Builds an invoice form for looking at, whose last line also has room for who voided the invoice
 * and when. shownOnly runs first and withVoid then rearranges its result.
 */
#include "datawindows/issue/issue.h"
#include "datawindows/issue/shown_invoice.h"

namespace {

template <class Part> Part &part(QList<Part> &parts, const QString &name)
{
    // The name must be among the parts, as the result of the search is used without a test.
    return *std::find_if(parts.begin(), parts.end(), [&name](const Part &part) { return part.name == name; });
}

// The last line tells who voids the invoice, beside who issued it.
RecordLayout withVoid(RecordLayout layout)
{
    // Copied before the caption is removed and the column moved, since all three pairs take their
    // look and height from them.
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

}

const RecordLayout d_lomt_fpzfsj_main =
    withVoid(shownOnly(invoiceForm(QStringLiteral("d_lomt_fpzfsj_main"), belowInvoiceChooser)));
