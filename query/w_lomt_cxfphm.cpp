#include "query/w_lomt_cxfphm.h"

#include "datawindows/common/criteria.h"
#include "datawindows/query/query.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_lomt_cxfphm, WindowKind::Sheet)

w_lomt_cxfphm::w_lomt_cxfphm() : InvoiceQuery("发票号码查询", d_lomt_cxfphm)
{
    addCaption("请输入需要查询的发票信息：  发票代码：", {146, 32, 1203, 84});
    em_fpdm = addDigitsEdit({1349, 32, 448, 84}, "请输入发票代码，长度为０－１２位数字！", 12);
    addCaption("发票号码：", {1936, 32, 327, 84});
    em_fphm = addDigitsEdit({2263, 32, 402, 84}, "请输入发票号码，长度为０－８位数字！", 8);
    setCriteria({em_fpdm, em_fphm}, 2903);
}

std::optional<Values> w_lomt_cxfphm::arguments()
{
    return Values{containing(em_fpdm->text()), containing(em_fphm->text())};
}
