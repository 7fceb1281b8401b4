/*
 * Decodes the record of one invoice into its fields and reads invoices from the disk into stores
 * in three ways: by number, as a month list and as a restore with filters. issueAllKinds() first
 * puts five forms on the disk, which the tests then expect as rows with certain kinds and signs. A
 * reading adds its rows to those already in the stores, so a test that counts afresh calls reset()
 * before. Faults planted through taxoffice() show how a day that can't be read differs from a day
 * without invoices.
 */
#include "fpmx/orders.h"
#include "fpmx/fpmx.h"
#include "support/disks.h"
#include "support/example_invoice.h"
#include "support/invoice_stores.h"

namespace {

const QString code = "110000610001";
const QDate today(2006, 10, 20);

Decimal number(const char *text)
{
    return Decimal::parse(QString(text));
}

class RecordTest : public DiskTest {
protected:
    // Puts in the form number at 248 and at 256 the code and number of the invoice that a negative
    // one refers to, 12 + 8 characters; twenty zeros stand for none. Both replacements keep the
    // length, so the fields behind them stay in place.
    static QString textOf(const QString &number, const QString &origin = QString(20, '0'))
    {
        return QString(exampleText).replace(248, 8, number).replace(256, 20, origin);
    }

    // 1001 stays issued, 1002 is negative, 1003 voided, 1004 voided negative, 1005 a voided blank form.
    void issueAllKinds()
    {
        QString skm;
        ASSERT_EQ(f_disk_skp_makeoutinvo(0, "0", textOf("00001001"), skm, true), DeviceOutcome::Done);
        // A negative invoice is issued with 1 as the first argument. This one and 1004 both refer
        // to 1001.
        ASSERT_EQ(f_disk_skp_makeoutinvo(1, "0", textOf("00001002", code + "00001001"), skm, true),
                  DeviceOutcome::Done);
        ASSERT_EQ(f_disk_skp_makeoutinvo(0, "0", textOf("00001003"), skm, true), DeviceOutcome::Done);
        ASSERT_EQ(f_disk_skp_makeoutinvo(1, "0", textOf("00001004", code + "00001001"), skm, true),
                  DeviceOutcome::Done);
        for (const QString &text : {invoiceVoid, invoiceVoid, formVoid}) {
            // voided counts 0, 1, 2 and so gives 00001003, 00001004 and 00001005. The number is
            // the last eight characters of a void text, which is why those are cut off first.
            const QString number = QString::number(1003 + voided++).rightJustified(8, '0');
            ASSERT_EQ(f_disk_skp_blankoutinvo(text.chopped(8) + number, true), DeviceOutcome::Done);
        }
    }

    // Reads a single day, from the given form number upwards. The other filters stay empty and so
    // exclude nothing.
    bool restore(const QString &dkbz, const QString &kinds, const QString &number = "00001001", const QString &kpr = "")
    {
        return f_skp_read_fpmx_demand(false, today, today, "", number, "99999999", "", "", "", "", "", kpr, dkbz, kinds,
                                      true, stores.main, stores.items, stores.fees);
    }

    // How many forms issueAllKinds() has voided. It isn't set back, so a second call in one test
    // would go on at 00001006.
    int voided = 0;
    InvoiceStores stores;
    QString status;
    str_lomt_fpmx_field_data invoice;
    // Refers into invoice and so shows what the latest parse left there. It must stay declared
    // behind invoice, because members are set up in the order of their declaration.
    const str_lomt_fpmx_field_main &main = invoice.str_lomt_fpmx_main;
};

TEST_F(RecordTest, theExampleIsDecoded)
{
    ASSERT_TRUE(f_skp_parse_fpmx(exampleRecord, status, invoice));
    EXPECT_EQ(status, "00");
    EXPECT_EQ(main.fpbz, "0");
    // The sum of yfxj and qtfyxj: 500 + 34.56.
    EXPECT_EQ(main.hj, number("534.56"));
    EXPECT_EQ(main.flje1, number("534.56"));
    EXPECT_EQ(main.yfxj, 500);
    EXPECT_EQ(main.qtfyxj, number("34.56"));
    EXPECT_EQ(main.zgswjg_dm, "11101010000");
    EXPECT_EQ(main.spf_nsrsbh, "110102000000002");
    EXPECT_EQ(main.kpsj, QDateTime(today, QTime(14, 5, 9)));
    // An invoice that isn't void has an invalid date here, and the stores then hold null for it.
    EXPECT_FALSE(main.zfrq.isValid());
    EXPECT_EQ(main.jddm + main.jdhm, "11000061000100001001");
    EXPECT_EQ(main.tpdm + main.tphm, "");
    EXPECT_EQ(main.jqbh, "661100000001");
    EXPECT_EQ(main.shr + main.shrsbh, "甲公司110102000000002");
    EXPECT_EQ(main.kpr, "开票员甲");
    EXPECT_EQ(main.spf + main.dkbz, "11");
    EXPECT_EQ(main.skm, exampleCode);
    ASSERT_EQ(main.ysxm_number, 1);
    ASSERT_EQ(main.qtxm_number, 1);
    // Lines are counted from 1, so with ysxm_number 1 the only item is at index 1.
    const str_lomt_fpmx_field_ysxm &item = invoice.str_lomt_fpmx_ysxm[1];
    EXPECT_EQ(item.hwmc, "钢材");
    // The amount follows from the three values: 12.5 x 0.4 x 100 = 500.
    EXPECT_EQ(item.sl_zl, number("12.5"));
    EXPECT_EQ(item.dwyj, number("0.4"));
    EXPECT_EQ(item.jflc, 100);
    EXPECT_EQ(item.je, 500);
    EXPECT_EQ(invoice.str_lomt_fpmx_qtxm[1].fymc, "装卸费");
    EXPECT_EQ(invoice.str_lomt_fpmx_qtxm[1].je, number("34.56"));
}

TEST_F(RecordTest, whatIsNoRecordChangesNothing)
{
    const QString tooManyLines = QString(exampleRecord).replace(14 + 1264, 2, "0B");
    // The length must fit exactly: one blank more or one character less is refused, as are 13
    // characters, which don't even fill the 14 ahead of the text. The others keep the right length
    // and spoil one place each.
    for (const QString &text : {QString(), exampleRecord.left(13), exampleRecord + ' ', exampleRecord.chopped(1),
                                QString(exampleRecord).replace(12, 2, "05"), tooManyLines,
                                QString(exampleRecord).replace(14 + 19, 1, "?"),
                                QString(exampleRecord).replace(14 + 290, 1, "?")}) {
        // Set anew for each text, so that a parse which fills some fields before it gives up would
        // be noticed.
        status = "old";
        invoice.str_lomt_fpmx_main.shr = "old";
        EXPECT_FALSE(f_skp_parse_fpmx(text, status, invoice));
        EXPECT_EQ(status + main.shr, "oldold");
    }
}

TEST_F(RecordTest, oneInvoiceIsReadByItsNumber)
{
    issueAllKinds();
    const auto read = [&](const QString &number) {
        return f_skp_read_fpmx_code(false, code, number, stores.main, stores.items, stores.fees, true);
    };
    EXPECT_TRUE(read("00001001"));
    EXPECT_EQ(stores.main.rowCount(), 1);
    EXPECT_EQ(stores.main.number(1, u"hj"), number("534.56"));
    // A field without content goes into the store as null, not as an empty text.
    EXPECT_TRUE(stores.main.value(1, u"tpdm").isNull());
    EXPECT_TRUE(stores.main.value(1, u"zfrq").isNull());
    EXPECT_EQ(stores.items.text(1, u"jdhm") + stores.items.text(1, u"hwmc"), "00001001钢材");
    EXPECT_EQ(stores.fees.number(1, u"no"), 1);

    // The row of the first reading is still there, so the voided blank form becomes row 2. It has
    // no code and no item lines, which leaves the items at one row.
    EXPECT_TRUE(read("00001005"));
    EXPECT_EQ(stores.main.text(2, u"fpbz") + stores.main.text(2, u"cyr"), "1示例运输公司");
    EXPECT_EQ(stores.main.text(2, u"shrsbh"), "     ");
    EXPECT_EQ(stores.main.text(2, u"jqbh") + stores.main.text(2, u"kpr"), "661100000001开票员甲");
    EXPECT_EQ(stores.main.dateTime(2, u"kpsj"), QDateTime(today, QTime(14, 5, 9)));
    EXPECT_TRUE(stores.main.value(2, u"skm").isNull());
    EXPECT_EQ(stores.items.rowCount(), 1);

    // A number of seven digits is refused without a message. A well-formed number that the disk
    // doesn't have is refused with one.
    EXPECT_FALSE(read("0001001"));
    EXPECT_EQ(boxes.texts(), QStringList());
    EXPECT_FALSE(read("00001006"));
    EXPECT_EQ(boxes.texts(), QStringList{"操作税控盘或传输盘错误：未找到对应的发票明细数据！"});
}

TEST_F(RecordTest, theMonthListLeavesVoidedInvoicesOut)
{
    issueAllKinds();
    const QDate first(2006, 10, 1), last(2006, 10, 31);
    EXPECT_TRUE(f_skp_read_fpmx_date(false, first, last, "", stores.main));
    // Of the five forms 1003 to 1005 are void, so just 1001 and the negative 1002 remain.
    ASSERT_EQ(stores.main.rowCount(), 2);
    EXPECT_EQ(stores.main.number(1, u"hj"), number("534.56"));
    EXPECT_EQ(stores.main.number(2, u"hj"), number("-534.56"));
    EXPECT_EQ(stores.main.text(2, u"fpbz") + stores.main.text(2, u"tphm"), "200001001");

    stores.main.reset();
    // A filter that matches nothing and a range that runs backwards are no errors: both calls
    // succeed and add no rows.
    EXPECT_TRUE(f_skp_read_fpmx_date(false, first, last, "0", stores.main));
    EXPECT_TRUE(f_skp_read_fpmx_date(false, last, first, "", stores.main));
    EXPECT_EQ(stores.main.rowCount(), 0);
    EXPECT_EQ(boxes.texts(), QStringList());
}

TEST_F(RecordTest, aRestoreFindsEveryKindWithItsSigns)
{
    issueAllKinds();
    EXPECT_TRUE(restore("", "111"));
    ASSERT_EQ(stores.main.rowCount(), 5);
    QStringList kinds, totals;
    for (int row = 1; row <= 5; ++row) {
        kinds += stores.main.text(row, u"fpbz");
        totals += stores.main.number(row, u"hj").toString(2);
    }
    // The rows come in the order of the form numbers. A voided form has kind 1 whether it was
    // positive, negative or blank before; the sign of its total still tells them apart.
    EXPECT_EQ(kinds, (QStringList{"0", "2", "1", "1", "1"}));
    EXPECT_EQ(totals, (QStringList{"534.56", "-534.56", "534.56", "-534.56", "0.00"}));
    EXPECT_EQ(stores.main.text(4, u"tpdm") + stores.main.text(4, u"tphm"), code + "00001001");
    EXPECT_EQ(stores.main.dateTime(4, u"zfsj"), QDateTime(today, QTime(14, 5, 9)));
    // The blank form brings no item, so five forms give four lines. In a negative invoice the
    // amount is below zero while the quantity stays positive.
    EXPECT_EQ(stores.items.rowCount(), 4);
    EXPECT_EQ(stores.items.number(4, u"je"), -500);
    EXPECT_EQ(stores.items.number(4, u"sl_zl"), number("12.5"));

    // The place of the 1 in kinds is the fpbz value: 100 finds the one issued, 010 the three
    // voided and 001 the one negative form. 111 finds them all, but 110 is expected to find none.
    // The blank form is missing under dkbz "1", hence four rows. For kpr a part of the name is
    // enough, and a leading blank doesn't matter.
    const struct {
        QString dkbz, kinds, from, kpr;
        int rows;
    } cases[] = {{"", "100", "00001001", "", 1}, {"", "010", "00001001", "", 3},  {"", "001", "00001001", "", 1},
                 {"", "110", "00001001", "", 0}, {"", "111", "00001004", "", 2},  {"1", "111", "00001001", "", 4},
                 {"0", "111", "00001001", "", 0}, {"", "111", "00001001", " 票员", 5}, {"", "111", "00001001", "乙", 0}};
    for (const auto &[dkbz, kinds, from, kpr, rows] : cases) {
        stores.main.reset();
        EXPECT_TRUE(restore(dkbz, kinds, from, kpr));
        EXPECT_EQ(stores.main.rowCount(), rows) << (dkbz + kinds + from + kpr).toStdString();
    }
    // Filters of a wrong form are refused without a message: an unknown dkbz, two digits instead
    // of three in kinds, a number of seven digits.
    EXPECT_FALSE(restore("9", "111"));
    EXPECT_FALSE(restore("", "11"));
    EXPECT_FALSE(restore("", "111", "0001001"));
    EXPECT_EQ(boxes.texts(), QStringList());
}

// A list or a restore that lacks days must not look complete.
TEST_F(RecordTest, aDayThatCannotBeReadEndsTheReadingAndIsNamed)
{
    issueAllKinds();
    const struct {
        QStringList fault;
        QString reason;
    } cases[] = {
        {{"-2", "--times", "3"}, "通讯错误！"},
        {{"-1", "--code", "09C002"}, "操作税控盘或传输盘错误：数据未完全读取！"},
        {{"0", "--reply", exampleRecord.chopped(1)}, "发票明细数据有误！"},
        {{"0", "--reply", exampleRecord.left(200)}, "发票明细数据有误！"},
        {{"0", "--reply", exampleRecord.left(14)}, "发票明细数据有误！"},
        {{"0", "--reply", QString(exampleRecord).replace(8, 4, "0000")}, "发票明细数据有误！"},
    };
    for (const auto &[fault, reason] : cases) {
        boxes.shown.clear();
        taxoffice(QStringList{"fail", "ReadInvoDetail"} + fault);
        EXPECT_FALSE(restore("", "111"));
        // The first reading has used up the fault, so it is planted again for the second. Each of
        // the two tells its failure once, with the day in it.
        taxoffice(QStringList{"fail", "ReadInvoDetail"} + fault);
        EXPECT_FALSE(f_skp_read_fpmx_date(false, today, today, "", stores.main));
        const QString text = "读取2006年10月20日的发票明细失败！" + reason;
        EXPECT_EQ(boxes.texts(), (QStringList{text, text}));
    }
    // None of the failed readings has left a row behind.
    EXPECT_EQ(stores.main.rowCount(), 0);

    boxes.shown.clear();
    // A day without invoices may be told in two ways, as an error code or as 14 characters with
    // nothing after them. Neither may stop the restore.
    for (const char *emptyDay : {"-1 --code 09D105", "0 --reply 00000001000000"}) {
        taxoffice((QString("fail ReadInvoDetail ") + emptyDay).split(' '));
        EXPECT_TRUE(restore("", "111")) << emptyDay;
    }
    EXPECT_EQ(boxes.texts(), QStringList());
}

}
