/*
 * Describes two lists that share one layout and differ in kind, names and texts, and supplies
 * their page, whose own check is that a name isn't empty.
 */
#include "other/item_name_page.h"

#include "common/cell_checks.h"
#include "datawindows/other/other.h"

static FrequentList itemNames(const QString &name, const QString &subject, const QString &kind)
{
    return {
        .name = name,
        .subject = subject,
        .layout = d_lomt_cyxxgl_xmlb,
        .kind = kind,
        .kindColumn = "xmfl",
        .keyColumn = "xmmc",
        .repeated = subject + "名称为：%1  重复！",
        .firstColumn = "xmmc",
        .nameColumn = "xmmc",
    };
}

// The pages hold their list by reference, so these objects must outlive them.
const FrequentList transportItemNames = itemNames("ysxm", "运输项目", "011");
const FrequentList otherFeeNames = itemNames("qtxm", "其他项目", "012");

ItemNamePage::ItemNamePage(w_lomt_cyxxgl &window, const FrequentList &list) : FrequentListPage(window, list)
{
    addSaveHint();
}

bool ItemNamePage::checkRow(int row)
{
    // refuse() runs only when trimCell() gives false, and its own false then becomes the result.
    return trimCell(dw_win_datawindow->store(), row, m_list.keyColumn)
        || refuse(m_list.subject + "名称不能为空！", row, m_list.keyColumn);
}
