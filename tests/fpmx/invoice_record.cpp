/*
 * Builds the text record of an invoice from form rows and checks it, whole and field by field.
 * Each test changes rows of a sample invoice, and the record is made anew from them whenever a
 * field is asked for. A value that doesn't fit is reported by the name of its field in misfit,
 * which is empty for a good record.
 */
#include "fpmx/invoice_record.h"

#include "fpmx/str_lomt_fpmx.h"
#include "support/print.h"
#include "support/sample_invoice.h"

namespace {

// Fields have fixed widths and follow one another without separators, so a change of one width
// shifts all that come after it. Names are written as hex digits, two for each byte, and filled up
// with 20.
const QString sampleRecord =
    "20061020000000139BBA000000139BBA0000000000000000000000000000000000000000000000000000000000000000001312D0"
    "200110105000110000000000001     110101000000002     110000000000001     14050900000000000000202020202020"
    "20202020202020202020202020202110006100010000010100000000000000000000661000000001BCD7B9ABCBBE202020202020"
    "20202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020"
    "202020202020202020202020202020203131303130313030303030303030322020202020D2D2B9ABCBBE20202020202020202020"
    "20202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020"
    "2020202020202020202020203131303130313030303030303030332020202020B2E2CAD4D4CBCAE4B9ABCBBE2020202020202020"
    "20202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020"
    "2020202020202020B2E2CAD4CBB0CEF1BED620202020202020202020202020202020202020202020202020202020202020202020"
    "2020202020202020202020202020202020202020202020202020202020202020202020200000000088EA20202020202020202020"
    "20202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020202020"
    "2020202020202020202020202020202020202020202020202020202020202020202020202020BFAAC6B1D4B1BCD7202020202020"
    "20202020202001010101C3BACCBF2020202020202020202020202020202020202020202020202020202020202020202020200000"
    "000186A000000001E8480000000186A00000001312D0D7B0D0B6B7D1202020202020202020202020202020202020202020202020"
    "202020202020202020200000000088EA";

class InvoiceRecordTest : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
    }

    // Positions count from 1, while mid() counts from 0.
    QString field(int first, int length) const { return makeInvoiceRecord(invoice.rows()).text.mid(first - 1, length); }
    QString misfit() const { return makeInvoiceRecord(invoice.rows()).misfit; }

    SampleInvoice invoice;
};

TEST_F(InvoiceRecordTest, IsTheTextThatTheDiskTakes)
{
    const InvoiceRecord record = makeInvoiceRecord(invoice.rows());
    EXPECT_EQ(record.text, sampleRecord);
    EXPECT_EQ(record.misfit, QString());
    EXPECT_EQ(record.jddm, "211000610001");
    EXPECT_EQ(record.jdhm, "00000101");
}

TEST_F(InvoiceRecordTest, NormalisesWhatTheFormHolds)
{
    invoice.main.setValue(1, u"spf", u"2");
    invoice.main.setValue(1, u"fhrsbh", u" 11010100000000a ");
    invoice.main.setValue(1, u"hj", Decimal::parse(u"-1234.50"));
    invoice.main.setValue(1, u"qtfyxj", Value());
    invoice.main.setValue(1, u"dkbz", Value());
    // The minus sign is dropped: 1234.50 becomes 123450 hundredths, which is 1E23A. The sign
    // survives only in spf, written as 02 further on; the missing dkbz follows it as 09, and a
    // missing amount is all zeros.
    EXPECT_EQ(field(9, 12), "00000001E23A");
    EXPECT_EQ(field(137, 20), "11010100000000A     ");
    EXPECT_EQ(field(1009, 12), "000000000000");
    EXPECT_EQ(field(1261, 4), "0209");

    const struct {
        const char *code;
        const char *written;
    } offices[] = {{"11010500000", "011010500000"}, {"0011010500", "100011010500"}, {"12", "900000000012"}};
    // The code is filled with zeros to 11 digits, and a digit in front says how many were added:
    // "12" needs nine, hence 9, nine zeros and 12. A one-digit code would need ten, which no
    // single digit can tell, so it doesn't fit.
    for (const auto &office : offices) {
        invoice.main.setValue(1, u"zgswjg_dm", QString(office.code));
        EXPECT_EQ(field(105, 12), office.written);
    }
}

TEST_F(InvoiceRecordTest, NamesTheFieldThatDoesNotFit)
{
    const struct {
        const char *column;
        QString value;
        const char *field;
    } cases[] = {{"zgswjg_dm", "1", "主管税务机关代码"},
                 {"zgswjg_dm", "110105000001", "主管税务机关代码"},
                 {"cyrsbh", QString(21, '1'), "承运人纳税人识别号"},
                 {"kpr", "开票员甲开票员甲开票员", "开票人"},
                 {"shr", "한", "收货人"},
                 {"hj", "9999999999999.99", "合计"}};
    for (const auto &c : cases) {
        const Value before = invoice.main.value(1, QString(c.column));
        invoice.main.setValue(1, QString(c.column), c.value);
        EXPECT_EQ(misfit(), c.field);
        // The old value goes back so that the next case has only its own field at fault.
        invoice.main.setValue(1, QString(c.column), before);
    }

    invoice.addItem("钢材", u"1", u"99999999999.9999", u"1", u"1");
    EXPECT_EQ(misfit(), "运输项目第2行的单位运价");
    while (invoice.items.rowCount() < 7)
        invoice.addItem("钢材", u"1", u"1", u"1", u"1");
    // The second row's price is still too large, yet the list as a whole is named: too many rows
    // are reported before any single value.
    EXPECT_EQ(misfit(), "运输项目");
}

}
