#include "datawindows/common/common.h"
#include "datawindows/other/other.h"

// The page of an issued invoice, with a mark that it is none.
static RecordLayout testPage()
{
    RecordLayout page = invoiceImageLayout("d_lomt_test_invoice");
    page.texts.append({.name = "t_test", .text = "测试", .place = {571, 2320, 400, 144},
                       .font = {.points = 20}, .align = Qt::AlignHCenter});
    return page;
}

const RecordLayout d_lomt_test_invoice = testPage();
