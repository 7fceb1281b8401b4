/*
 * Edits the list of taxpayers, either whole or limited to one role, on top of FrequentListPage,
 * which is told its layout, key and texts by one FrequentList. Radio buttons switch the role
 * shown, an id is checked while it is being typed, and the overrides add the checks of a row and
 * of the database. The ids known to be stored are remembered, so that only new ones are looked up.
 */
#include "other/taxpayer_page.h"

#include "base/code_text.h"
#include "common/cell_checks.h"
#include "datawindows/other/other.h"
#include "windows/message_box.h"

static const FrequentList taxpayers = {
    .name = "nsrsbh",
    .subject = "纳税人",
    .layout = d_lomt_cyxxgl_nsrsbh,
    .kind = "0",
    .kindColumn = "nsrlx",
    .keyColumn = "nsrsbh",
    .repeated = "纳税识别号为：%1 重复！",
    .firstColumn = "nsrlx",
    .nameColumn = "nsrmc",
};

static const char idRule[] = "纳税人识别号只能是１５－２０位数字或字母！";

TaxpayerPage::TaxpayerPage(w_lomt_cyxxgl &window) : FrequentListPage(window, taxpayers)
{
    add(new QGroupBox("查询"), {2661, 124, 302, 448});
    // The kind is captured for the query and is also the key in m_kinds, by which a button is
    // found again when the selection has to be put back.
    const auto addKind = [this](const QString &kind, const QString &text, int y, const QString &tag) {
        QRadioButton *button = add(new QRadioButton(text), {2661, y, 302, 60}, tag);
        m_kinds.insert(kind, button);
        connect(button, &QRadioButton::clicked, this, [this, kind] { wf_nsrsbh_query(kind); });
    };
    addKind(m_list.kind, "全部", 216, "查询全部纳税人信息！");
    addKind("1", "收货人", 300, "查询纳税人为收货人信息！");
    addKind("2", "发货人", 384, "查询纳税人为发货人信息！");
    addKind("4", "多种身份", 468, "查询多种身份纳税人信息！");

    dw_win_datawindow->editChanged = [this](int row, const QString &column, const QString &text) {
        pageEdited();
        if (column == u"nsrsbh")
            idEdited(row, text);
    };
}

void TaxpayerPage::choose()
{
    // setChecked() emits no clicked signal, so this marks the button without starting a query.
    m_kinds[m_list.kind]->setChecked(true);
    FrequentListPage::choose();
}

void TaxpayerPage::wf_nsrsbh_query(const QString &kind)
{
    // When clicked arrives, the new button is already checked. If the user stays, the button of
    // the kind still shown is checked again, without a second question.
    if (m_window.mayLeavePage())
        showKind(kind);
    else
        m_kinds[shownKind()]->setChecked(true);
}

void TaxpayerPage::idEdited(int row, const QString &text)
{
    dw_win_datawindow->acceptText();
    if (f_isnsrsbh(text))
        return;
    tell("提示信息", idRule);
    dw_win_datawindow->store().setValue(row, u"nsrsbh", f_get_nsrsbh(text, 20));
}

bool TaxpayerPage::showsAllKinds() const
{
    return shownKind() == m_list.kind;
}

QString TaxpayerPage::kindOfNewRow() const
{
    // The "0" for all is no role, and checkRow() accepts only "1" to "4", so a new row begins as
    // "1" there.
    return showsAllKinds() ? "1" : shownKind();
}

bool TaxpayerPage::checkRow(int row)
{
    RecordStore &rows = dw_win_datawindow->store();
    const QString kind = rows.text(row, u"nsrlx");
    // The length is tested first, because contains() alone would also accept an empty text or a
    // run such as "12".
    if (kind.size() != 1 || !QStringView(u"1234").contains(kind))
        return refuse("请选择纳税人类型！", row, "nsrlx");
    if (!checkTaxpayerId(rows, row, u"nsrsbh"))
        return refuse(idRule, row, "nsrsbh");
    if (!trimCell(rows, row, u"nsrmc"))
        return refuse("纳税人名称不能为空！", row, "nsrmc");
    return true;
}

// While only one role is shown, a new id may already stand under another. Stored rows that nobody has touched
// are no business of this check: they would stop every later change.
bool TaxpayerPage::checkAgainstStored()
{
    if (showsAllKinds())
        return true;
    const RecordStore &rows = dw_win_datawindow->store();
    for (int row = 1; row <= rows.rowCount(); ++row) {
        const QString id = rows.text(row, u"nsrsbh");
        Values found;
        // With role "1" shown, an id that is stored under "2" is refused here; one stored under
        // "1" isn't found by this query.
        if (!m_storedIds.contains(id)
            && sqlca.selectRow("select NSRSBH from QTNSRSBH where NSRSBH = ? and NSRLX <> ?", {id, shownKind()}, {{}},
                               found) > 0)
            return refuse("纳税识别号为：" + id + " 在数据库中已经存在，请修改！", row, "nsrsbh");
    }
    return true;
}

void TaxpayerPage::rowsStored()
{
    // Built anew from the rows, so that ids which were changed or removed drop out.
    m_storedIds.clear();
    const RecordStore &rows = dw_win_datawindow->store();
    for (int row = 1; row <= rows.rowCount(); ++row)
        m_storedIds.insert(rows.text(row, u"nsrsbh"));
}
