#include "datawindows/common/common.h"
#include "datawindows/query/query.h"

namespace {

// Unlike the page for the pre-printed form, this one brings the form's frame and labels with it, and a stamp.
RecordLayout wholePage()
{
    RecordLayout page = invoiceImageLayout("d_lomt_cxfp_invoice");
    page.onBlankPaper = true;
    for (TextLayout &text : page.texts)
        text.visible = true;
    for (LineLayout &line : page.lines)
        line.visible = true;
    page.texts.append({.name = "t_show", .text = "作废", .place = QRect(1294, 368, 293, 144),
                       .font = {.family = "华文中宋", .points = 20, .bold = true, .color = QColor(128, 0, 0)},
                       .align = Qt::AlignHCenter});
    return page;
}

}

const RecordLayout d_lomt_cxfp_invoice = wholePage();
