#include "issue/issuing_window.h"

#include "base/code_text.h"
#include "base/codes.h"
#include "base/enter_setting.h"
#include "base/globals.h"
#include "values/gbk.h"
#include "windows/message_box.h"

namespace {

bool isPartyId(const QString &column)
{
    return column == u"shrsbh" || column == u"fhrsbh";
}

}

void IssuingWindow::headerEdited(int row, const QString &column, const QString &text)
{
    if (!isPartyId(column))
        return;
    dw_main->acceptText();
    if (f_isnsrsbh(text))
        return;
    tell("提示信息", "纳税人识别号只能是１５－２０位数字或字母！");
    dw_main->store().setValue(row, column, f_get_nsrsbh(text, 20));
}

// The same taxpayer may be stored in several roles, under names that differ; the column's own role comes first.
void IssuingWindow::fillStoredName(int row, const QString &column, const QString &id)
{
    // Connecting anew to a server that is gone would take seconds for each key.
    if (!isPartyId(column) || !sqlca.isConnected())
        return;
    const bool consignee = column == u"shrsbh";
    const QString role = consignee ? party::consignee : party::consignor;
    QString name;
    sqlca.select("select NSRMC from QTNSRSBH where NSRSBH = ? and SKPBH = ? and NSRLX <> '5' "
                 "order by case when NSRLX = ? then 0 else 1 end, NSRLX",
                 {id.toUpper(), gs_skpbh, role}, {{ValueType::Text}}, [&name](Values &stored) {
                     name = stored.constFirst().text();
                     return trimBlanks(name).isEmpty();
                 });
    if (!trimBlanks(name).isEmpty())
        dw_main->store().setValue(row, consignee ? u"shr" : u"fhr", name);
}

bool IssuingWindow::headerEnter()
{
    if (m_kind.headerEnterIsChosen ? gs_isenter != setting::on : !enterMovesOn())
        return true;
    if (dw_main->currentColumnName() != m_kind.lastHeaderColumn)
        return false;
    focusAndSelect(dw_ysxm);
    return true;
}

void IssuingWindow::chooseRecipient(bool consignee)
{
    cbx_dk_s->setEnabled(consignee);
    cbx_dk_f->setEnabled(!consignee);
    cbx_dk_s->setChecked(consignee);
    cbx_dk_f->setChecked(!consignee);
}

// A recipient who deducts nothing may have no taxpayer id; the record needs one all the same.
void IssuingWindow::deductionClicked(const QCheckBox *box)
{
    const int row = dw_main->currentRow();
    if (row < 1 || box->isChecked())
        return;
    dw_main->acceptText();
    for (const QString column : {"fhrsbh", "shrsbh"}) {
        if (dw_main->store().text(row, column).isEmpty())
            dw_main->store().setValue(row, column, "000000000000000");
    }
}
