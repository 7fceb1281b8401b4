/*
 * Fills the three stores with one complete invoice whose figures agree, as input for code that
 * takes InvoiceRows. The constructor writes the header, one item and one fee; a test may add more
 * lines or change values before it calls rows(). The header's sums don't follow such additions.
 */
#pragma once

#include "fpmx/invoice_rows.h"
#include "support/invoice_stores.h"

// 煤炭 for 12500.00 and 装卸费 for 350.50, as the issuing window holds them before the disk has issued the invoice.
struct SampleInvoice : InvoiceStores {
    SampleInvoice()
    {
        const std::initializer_list<std::pair<const char *, Value>> header = {
            {"jddm", u"211000610001"}, {"jdhm", u"00000101"}, {"jqbh", u"661000000001"},
            {"kprq", QDate(2006, 10, 20)}, {"kpsj", QDateTime(QDate(2006, 10, 20), QTime(14, 5, 9))},
            {"shr", u"甲公司"}, {"shrsbh", u"110101000000002"}, {"fhr", u"乙公司"}, {"fhrsbh", u"110101000000003"},
            {"cyr", u"测试运输公司"}, {"cyrsbh", u"110000000000001"}, {"zgswjg_mc", u"测试税务局"},
            {"zgswjg_dm", u"110105000"}, {"yfxj", number(u"12500.00")}, {"qtfyxj", number(u"350.50")},
            {"hj", number(u"12850.50")}, {"kpr", u"开票员甲"}, {"spf", u"1"}, {"dkbz", u"1"}};
        // Rows count from 1, and the row must exist before values can be set in it.
        main.insertRow();
        for (const auto &[column, value] : header)
            main.setValue(1, QString(column), value);
        // 10 * 12.5 * 100 = 12500.00, and with the fee of 350.50 that makes the header's 12850.50.
        addItem("煤炭", u"10", u"12.5", u"100", u"12500.00");
        addFee("装卸费", u"350.50");
    }

    void addItem(const QString &name, QStringView quantity, QStringView price, QStringView distance, QStringView amount)
    {
        const int row = items.insertRow();
        items.setValue(row, u"hwmc", name);
        items.setValue(row, u"sl_zl", number(quantity));
        items.setValue(row, u"dwyj", number(price));
        items.setValue(row, u"jflc", number(distance));
        items.setValue(row, u"je", number(amount));
    }

    void addFee(const QString &name, QStringView amount)
    {
        const int row = fees.insertRow();
        fees.setValue(row, u"fymc", name);
        fees.setValue(row, u"je", number(amount));
    }

    // The row counts are taken at the moment of the call, so call it after the last line has been
    // added.
    InvoiceRows rows() const { return {main, 1, items, items.rowCount(), fees, fees.rowCount()}; }

private:
    static Value number(QStringView text) { return Decimal::parse(text); }
};
