/*
 * Adds up one taxpayer's invoices by the part the taxpayer plays in them. The database rows go
 * into the private store dw_fpje, not into the visible list; fillResult then has addRole walk them
 * once for each role and write one line of sums into the list. As found returns dw_fpje, the
 * outcome told to the user is that of the database query and not of the lines made here.
 */
#include "stats/w_lomt_tjfpnsrsbh.h"

#include "base/code_text.h"
#include "base/globals.h"
#include "datawindows/stats/stats.h"
#include "windows/busy_notice.h"
#include "windows/window_book.h"

#include <algorithm>

PROGRAM_WINDOW(w_lomt_tjfpnsrsbh, WindowKind::Sheet)

w_lomt_tjfpnsrsbh::w_lomt_tjfpnsrsbh()
    : StatisticsWindow("纳税人识别号统计", d_lomt_tjfptj_nsrsbh, d_lomt_tjfpfpnsrsbh), dw_fpje(d_lomt_tjfpje_nsrsbh)
{
    // The clerk's name behind it is rarely changed.
    dw_query->enterKey = [this, usual = dw_query->enterKey] {
        if (usual() || dw_query->currentColumnName() != "zgswjg_dm")
            return usual();
        cb_stat->setFocus();
        return true;
    };
}

QString w_lomt_tjfpnsrsbh::faultOf(QStringView column, const QString &text) const
{
    // Lengths of 15 and 20 are both accepted. For cyrsbh the length is not checked here, and a
    // text that passes still goes through the base class's check.
    if (column == u"shrsbh" && (!f_isnsrsbh(text) || text.size() < 15 || text.size() > 20))
        return "收发方纳税人识别号只能是１５－２０位数字或字母！";
    if (column == u"cyrsbh" && !f_isnsrsbh(text))
        return "承运人纳税人识别号只能是数字或字母！";
    return StatisticsWindow::faultOf(column, text);
}

// The id is compared as a whole, where a query would find it anywhere.
Values w_lomt_tjfpnsrsbh::exactCriteria() const
{
    Values values = criteria(dw_fpje.layout());
    for (int i = 0; i < values.size(); ++i) {
        // The criteria stand in the order of the layout's arguments, so the argument's name tells
        // which value to replace.
        if (dw_fpje.layout().arguments.at(i).name == "as_nsrsbh")
            values[i] = taxpayer();
    }
    return values;
}

QString w_lomt_tjfpnsrsbh::taxpayer() const
{
    return dw_query->store().text(1, u"shrsbh");
}

bool w_lomt_tjfpnsrsbh::fillResult()
{
    const BusyNotice notice;
    // addRole appends lines, so without this a second run would add its three below the old ones.
    dw_show->store().reset();
    // Zero rows and a negative result both count as nothing found.
    const bool isFound = dw_fpje.retrieve(exactCriteria()) > 0;
    for (const QString note : {"t_2", "t_3", "t_4", "t_5"})
        dw_show->setPartVisible(note, isFound);
    if (isFound) {
        addRole("收货人", {"shrsbh"});
        addRole("发货人", {"fhrsbh"});
        addRole("收＋发", {"shrsbh", "fhrsbh"});
    }
    return isFound;
}

void w_lomt_tjfpnsrsbh::addRole(const QString &role, const QStringList &parties)
{
    Decimal count(0), freight(0), fees(0), total(0);
    for (int row = 1; row <= dw_fpje.rowCount(); ++row) {
        const auto isTaxpayer = [&](const QString &party) { return dw_fpje.text(row, party) == taxpayer(); };
        // A row counts once even if the taxpayer is both parties. If it stands for 2 invoices,
        // each of the three lines gets 2, so the last line can be less than the sum of the first
        // two.
        if (std::ranges::none_of(parties, isTaxpayer))
            continue;
        count += dw_fpje.number(row, u"sl_zl");
        freight += dw_fpje.number(row, u"yfxj");
        fees += dw_fpje.number(row, u"qtfyxj");
        total += dw_fpje.number(row, u"hj");
    }
    RecordStore &result = dw_show->store();
    const int row = dw_show->insertRow();
    // The result's columns are filled without regard to their names: hwmc takes the taxpayer's id,
    // jddm the role, dwyj the freight and jflc the other fees. A role without invoices still gets
    // its line, with zeros.
    const std::initializer_list<std::pair<QString, Value>> cells = {
        {"hwmc", taxpayer()}, {"jddm", role}, {"sl_zl", count}, {"dwyj", freight}, {"jflc", fees}, {"je", total}};
    for (const auto &[column, value] : cells)
        result.setValue(row, column, value);
}
