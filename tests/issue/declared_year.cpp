#include "fpmx/fpmx.h"
#include "support/issuing.h"

#include <QComboBox>

// A small company's year in the real windows: what the tax office gets is compared with the company's own books.

namespace {

const QString code = "110000610001";

// Number, kind and total of each invoice.
using Books = QStringList;

class DeclaredYear : public IssuingTest {
protected:
    void SetUp() override
    {
        IssuingTest::SetUp();
        beginWork({"--at", "2007-01-02 09:00:00", "--count", "200"});
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfpqt.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
    }

    static void setDay(QDate day)
    {
        for (const char *disk : {"tax", "transfer"})
            taxoffice({"clock", disk, day.toString("yyyy-MM-dd 09:00:00"), "stop"});
    }

    // Says Yes to all that the button asks, leaves the window and gives the last box.
    QString finish(Window *window, const QString &buttonText)
    {
        push(window, buttonText);
        const QString last = boxes.texts().value(boxes.shown.size() - 1);
        boxes.answers = {true};
        EXPECT_TRUE(window->close());
        return last;
    }

    void push(Window *window, const QString &buttonText)
    {
        boxes.shown.clear();
        boxes.answers = {true, true};
        for (QPushButton *button : window->findChildren<QPushButton *>()) {
            if (button->text().startsWith(buttonText))
                click(button);
        }
    }

    QString issue()
    {
        const IssuingControls form("w_lomt_fpkj");
        const std::initializer_list<std::pair<QStringView, const char *>> header = {
            {u"shrsbh", "110102000000002"}, {u"shr", "甲公司"}, {u"fhrsbh", "110103000000003"}, {u"fhr", "乙公司"}};
        for (const auto &[column, text] : header)
            form.main->store().setValue(1, column, text);
        number = form.main->store().text(1, u"jdhm");
        form.fees->setFocus();
        type("装卸费");
        press({Qt::Key_Tab});
        type(number.right(3));
        return finish(form.window, "打印");
    }

    // Loads the invoice into the window and pushes its button, unless the query has an objection.
    QString act(const char *name, const QString &invoice, const QString &buttonText)
    {
        Window *window = windows::open(name);
        for (QComboBox *box : window->findChildren<QComboBox *>())
            box->setEditText(tagOf(box).contains("发票代码") ? code : invoice);
        push(window, "查询");
        return finish(window, boxes.shown.size() > 1 ? "查询" : buttonText);
    }
    QString voidInvoice(const QString &invoice) { return act("w_lomt_fpzfsj", invoice, "作废"); }
    QString reverse(const QString &invoice) { return act("w_lomt_fptp", invoice, "打印"); }
    QString exchange(const QString &buttonText) { return finish(windows::open("w_lomt_xxjhgl_hzbg"), buttonText); }

    // What lies on the transfer disk for the office.
    static Books declaration()
    {
        QProcess sqlite;
        sqlite.start("sqlite3", {qEnvironmentVariable("MOSK_DISKS") + "/disks.db",
                                 "select text from block where kind = 'declaration' and number > 0"});
        sqlite.waitForFinished();
        Books books;
        for (QString records = QString(sqlite.readAllStandardOutput()).remove('\n'); !records.isEmpty();) {
            const int length = 14 + 2 * records.mid(8, 4).toInt(nullptr, 16);
            QString status;
            str_lomt_fpmx_field_data invoice;
            EXPECT_TRUE(f_skp_parse_fpmx(records.left(length), status, invoice));
            const str_lomt_fpmx_field_main &main = invoice.str_lomt_fpmx_main;
            books << main.jdhm + ' ' + main.fpbz + ' ' + main.hj.toString(2);
            records.remove(0, length);
        }
        return books;
    }

    static Books ownBooks(QDate before)
    {
        Books books;
        sqlca.select("select JDHM, FPBZ, HJ from BDQMRLXVDCNZK where KPRQ < ? order by JDHM", {before.startOfDay()},
                     {{}, {}, {ValueType::Number, 2}}, [&books](Values &row) {
                         books << row[0].text() + ' ' + row[1].text() + ' ' + row[2].number().toString(2);
                         return true;
                     });
        return books;
    }

    QString number; // of the form that issue() was offered last
};

TEST_F(DeclaredYear, EachInvoiceIsDeclaredOnceAndInItsFinalState)
{
    const QString printed = "发票打印成功！", voided = "发票作废成功！";
    Books declared;
    const auto report = [&] { EXPECT_EQ(exchange("报送"), "报送数据成功！"); };
    const auto writeBack = [&] {
        declared += declaration();
        EXPECT_EQ(exchange("反写监控"), "反写监控管理数据成功！");
    };

    for (QDate month(2007, 1, 1); month.year() == 2007; month = month.addMonths(1)) {
        SCOPED_TRACE(month.month());
        setDay(month.addDays(9));
        ASSERT_EQ(issue(), printed);
        const QString early = number;

        // Every third month is also reported in its middle, when its invoices could still be voided.
        if (month.month() % 3 == 0) {
            setDay(month.addDays(14));
            report();
            EXPECT_EQ(voidInvoice(early), "操作税控盘或传输盘错误：此发票已报税不能作废！");
            setDay(month.addDays(13));
            EXPECT_EQ(issue(), "操作税控盘或传输盘错误：日期有误！");
            setDay(month.addDays(14));
            ASSERT_EQ(issue(), printed);
            writeBack();
            EXPECT_EQ(voidInvoice(number), voided);
        } else {
            ASSERT_EQ(issue(), printed);
            EXPECT_EQ(voidInvoice(number), voided);
        }

        setDay(month.addMonths(1).addDays(-1));
        EXPECT_EQ(finish(windows::open("w_lomt_fpzfzz"), "作废"), voided);

        // The reversal belongs to the next declaration, also when this one is made twice.
        setDay(month.addMonths(1));
        report();
        EXPECT_EQ(reverse(early), printed);
        if (month.month() % 2 == 0)
            report();
        writeBack();
    }

    // Four forms a month, but for the last reversal.
    EXPECT_EQ(declared.size(), 47);
    EXPECT_EQ(declared, ownBooks(QDate(2008, 1, 1)));
}

}
