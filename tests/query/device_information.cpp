/*
 * Checks the windows that show what the disk holds. A test first gives the disk a state or a
 * failure through taxoffice, then opens a window by name and compares its text with what that
 * state should give. open() keeps the window for TearDown and returns its record view, from which
 * row() and summary() read.
 */
#include "records/record_view.h"
#include "support/disks.h"
#include "windows/window_book.h"

#include <QLibrary>

namespace {

class DeviceInformation : public DiskTest {
protected:
    void SetUp() override
    {
        DiskTest::SetUp();
        gi_connect_number = 3;
        // Static, so later tests find the library already loaded. A failed load is fatal, and
        // GoogleTest then skips the test body.
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfpcx.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
    }

    void TearDown() override
    {
        // The QPointer turns null once the window is destroyed, so a test may close its window
        // itself.
        if (window)
            window->close();
    }

    const RecordView &open(const QString &name)
    {
        // The window must contain a RecordView, and the returned reference lasts only as long as
        // that view.
        window = windows::open(name);
        return *window->findChild<RecordView *>();
    }

    static QStringList row(const RecordView &view, int row)
    {
        QStringList texts;
        for (const ColumnLayout &column : view.store().layout().columns)
            texts += view.store().text(row, column.name);
        return texts;
    }

    static QStringList summary(const RecordView &view)
    {
        return {view.textOf("t_wkfpdm"), view.textOf("t_wkfphm"), view.textOf("t_syfpzs"), view.textOf("t_fpds")};
    }

    QPointer<Window> window;
};

TEST_F(DeviceInformation, ListsTheSegmentsOfBlankForms)
{
    taxoffice("sell 110000610002 00000501 16 --direct --purchaser 采购员乙丙丁戊己庚辛 --purchased 2006-10-19");
    const RecordView &view = open("w_lomt_cxfpdxx");
    // 116 is the 100 forms of the first segment plus the 16 just sold; 2 is the number of
    // segments.
    EXPECT_EQ(summary(view), QStringList({"110000610001", "00001001", "116", "2"}));
    ASSERT_EQ(view.store().rowCount(), 2);
    EXPECT_EQ(row(view, 1),
              QStringList({"1", "2006-10-01", "采购员甲", "110000610001", "00001001", "100", "100"}));
    EXPECT_EQ(row(view, 2),
              QStringList({"2", "2006-10-19", "采购员乙丙丁戊己庚辛", "110000610002", "00000501", "16", "16"}));
}

TEST_F(DeviceInformation, SaysThatTheFormsAreUsedUp)
{
    // Pads the name with spaces on the right to 40 characters, so that the fields behind it in the
    // reply keep their positions. Of the two counts at the end, "0010" is expected as 16, so they
    // are hexadecimal.
    const QString name = QString("%1").arg("BCD7", -40);
    taxoffice({"fail", "QueryInvoSection", "0", "--reply",
               "110000610001000010010000000001" "20061001" + name + "110000610001" "00001001" "0010" "0000"});
    const RecordView &view = open("w_lomt_cxfpdxx");
    EXPECT_EQ(summary(view), QStringList({"发票已用完", "发票已用完", "0", "1"}));
    EXPECT_EQ(row(view, 1), QStringList({"1", "2006-10-01", "甲", "110000610001", "00001001", "16", "0"}));
}

TEST_F(DeviceInformation, ShowsTheMonitoringData)
{
    // Amounts are padded on the left to the widest of the three: 8 characters with 1,000.00, 16
    // with 9,999,999,999.99. The second case leaves out the period, functions, tax kind and
    // negative days, and expects the same values as the first.
    const struct {
        const char *values;
        QStringList shown;
    } cases[] = {
        {"--deadline 2006-12-31 --single-limit 1000 --positive-limit 0.10 --negative-limit 0 --detail-flag 1 --key A "
         "--period-start 2006-10-01 --period-end 2006-10-31 --type 2 --functions 15 --check-used 0 --tax-kind 257 "
         "--negative-days 30 --issuing-kind 0",
         {"2006-12-31", "1,000.00", "    0.10", "    0.00", "2006-10-01", "2006-10-31", "Varnel统一发票", "不验旧",
          "30 天", "自开", "报送明细，税控码密钥标识符为：A", "15", "257"}},
        {"--deadline 2007-01-31 --single-limit 10 --positive-limit 9999999999.99 --negative-limit 123456.70 "
         "--detail-flag 0 --key 5 --type 3 --check-used 2 --issuing-kind 1",
         {"2007-01-31", "           10.00", "9,999,999,999.99", "      123,456.70", "2006-10-01", "2006-10-31",
          "Varnel统一发票（代开）", "验旧", "30 天", "代开", "不报送明细，税控码密钥标识符为：5", "15", "257"}},
    };
    for (const auto &[values, shown] : cases) {
        // The text is split at single spaces, so no value may contain one, and literals that
        // continue on the next line must end in one.
        taxoffice((QString("set ") + values).split(' '));
        // Opened again while it is open, it shows what the disk holds now.
        const RecordView &view = open("w_lomt_cxjksj");
        ASSERT_EQ(view.store().rowCount(), 1);
        EXPECT_EQ(row(view, 1), shown);
    }
}

TEST_F(DeviceInformation, ShowsWhomTheDiskIsRegisteredFor)
{
    const QString longName(40, u'名');
    taxoffice({"set", "--unit-name", longName, "--office-code", "123456789", "--remark", "其他"});
    const RecordView &view = open("w_lomt_cxyhjbxx");
    EXPECT_EQ(row(view, 1), QStringList({"661100000001", "110101000000001", longName, "1101010000000016", "123456789",
                                         "示例税务局", "2006-10-01  08:00:00", "其他"}));
}

// Nothing half read is shown, and whatever the disk answers, the user is told.
TEST_F(DeviceInformation, StaysEmptyAfterAFailedRead)
{
    // The segment list stays without rows, while the other two windows keep one blank row. Even a
    // failure set up with --times 3 has to end in a single message.
    const struct {
        const char *window;
        const char *failure;
        int rows;
    } cases[] = {
        {"w_lomt_cxfpdxx", "fail QueryInvoSection -5", 0},
        {"w_lomt_cxfpdxx", "fail QueryInvoSection -2 --times 3", 0},
        {"w_lomt_cxjksj", "fail ReadManageData -2 --times 3", 1},
        {"w_lomt_cxyhjbxx", "fail ReadManageData -5 --skip 1", 1},
    };
    for (const auto &[name, failure, rows] : cases) {
        boxes.shown.clear();
        taxoffice(failure);
        const RecordView &view = open(name);
        EXPECT_EQ(view.store().rowCount(), rows) << failure;
        EXPECT_EQ(row(view, 1).join(""), "") << failure;
        EXPECT_EQ(boxes.shown.size(), 1) << failure;
        // Two cases in a row use the same window, so it is closed to make the next one open
        // afresh.
        window->close();
    }
}

}
