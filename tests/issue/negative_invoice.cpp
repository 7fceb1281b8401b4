/*
 * Drives the negative-invoice window through its widgets and checks the outcome in the message
 * boxes, on the disk, in the database and on the drawn page. SetUp puts 00001001 (534.56) and
 * 00001002 (100.00) straight on the disk, so the database has no rows for them and the next blank
 * number is 00001003. A test then loads an original or names it by hand, changes figures and
 * clicks print. Faults, clock changes and disk swaps go through taxoffice and must be arranged
 * before the click that is to meet them. openForm rebinds the shared widget pointers, so what is
 * needed from one window has to be taken before the next is opened.
 */
#include "device/tax_control_disk.h"
#include "fpmx/orders.h"
#include "support/example_invoice.h"
#include "support/issuing.h"

#include <QComboBox>
#include <QImage>
#include <QPainter>

// A clerk reverses issued invoices with real keys, on real software disks and a real database.

namespace {

const QString code = "110000610001";

// The record's fields stand at fixed places.
QString with(QString record, const std::initializer_list<std::pair<int, QString>> &fields)
{
    // Each text overwrites just as many characters as it has, so the record keeps its length and
    // the later places stay right. {248, "00001002"} changes places 248 to 255 and nothing behind
    // them.
    for (const auto &[place, text] : fields)
        record.replace(place, text.size(), text);
    return record;
}

// Nothing but one fee of 100.00.
const QString feeInvoice = with(exampleText.first(1268) + exampleText.sliced(1396),
                                {{0, "20061102"}, {8, "000000002710000000002710"}, {92, "000000000000"},
                                 {176, "091500"}, {248, "00001002"}, {1008, "000000002710"}, {1264, "0001"},
                                 {1348, "000000002710"}});

class NegativeInvoice : public IssuingTest {
protected:
    void SetUp() override
    {
        IssuingTest::SetUp();
        // The two dates and the limit of 90 days work together: an original of 2006-10-20 can be
        // reversed up to 2007-01-18, well before the deadline. Tests that move the clock count on
        // this.
        beginWork({"--at", "2006-10-20 14:05:09", "--deadline", "2007-03-31", "--negative-days", "90"});
        QString taxControlCode;
        EXPECT_EQ(f_disk_skp_makeoutinvo(0, "1", exampleText, taxControlCode, true), DeviceOutcome::Done);
        taxoffice({"clock", "tax", "2006-11-02 09:15:00", "stop"});
        // Amounts stand in the record as twelve hexadecimal digits of hundredths: 2710 is 10000,
        // thus 100.00. The clock was moved first because this record carries the date 20061102 and
        // the time 091500.
        EXPECT_EQ(f_disk_skp_makeoutinvo(0, "1", feeInvoice, taxControlCode, true), DeviceOutcome::Done);
        // Zero keeps the warning about few remaining invoices quiet, so that tests can compare
        // complete lists of boxes. OneQueryComplainsOnce raises it to get that warning.
        gl_fpsyzs = 0;
        EXPECT_EQ(boxes.texts(), QStringList());
        openForm("w_lomt_fptp");
    }

    // Points form, codeBox and numberBox at the named window. Both kinds of window used with it
    // must have exactly two combo boxes; a failed ASSERT leaves this function but not its caller.
    void openForm(const QString &name)
    {
        form = IssuingControls(name);
        const auto named = form.window->findChildren<QComboBox *>();
        ASSERT_EQ(named.size(), 2);
        // The order of findChildren says nothing about the screen, so the boxes are told apart by
        // position: the left one takes the code, the right one the number.
        codeBox = named[0]->x() < named[1]->x() ? named[0] : named[1];
        numberBox = named[0] == codeBox ? named[1] : named[0];
    }

    // What the program said while the clerk answered all questions with the given answers.
    QString saidOn(QPushButton *button, const QList<bool> &answers = {true, true, true})
    {
        // Boxes of earlier clicks are dropped first, so the result belongs to this click alone.
        // Questions are part of it, in the order they came, which is why expected texts begin with
        // one.
        boxes.shown.clear();
        boxes.answers = answers;
        click(button);
        return boxes.texts().join('|');
    }

    // Enters code and number with keys and expects the query to raise no box besides its question.
    // An empty number types nothing and leaves what the number box has filled in by itself after
    // Tab, which is 00001001 in these tests.
    void load(const QString &number)
    {
        codeBox->setFocus();
        type(code);
        press({Qt::Key_Tab});
        type(number);
        EXPECT_EQ(saidOn(form.query), "是否查询？");
    }

    // Works on row 1 only. An empty text just moves the caret to the column, which tests use
    // before pressing single keys.
    void overtype(RecordView *view, const QString &column, const QString &text)
    {
        view->setFocus();
        view->setCurrent(1, column);
        type(text);
    }

    // Fills the columns that loading an original would otherwise have filled. Tests that name the
    // original by hand start with it.
    void typeParties()
    {
        overtype(form.main, "shrsbh", "110101000000002");
        overtype(form.main, "shr", "甲公司");
        overtype(form.main, "fhrsbh", "110101000000003");
        overtype(form.main, "fhr", "乙公司");
    }

    QStringList header(const QStringList &columns) const { return cells(form.main, columns); }
    // Rows count from 1. The result is flat, row by row: two rows with columns a and b give a1,
    // b1, a2, b2, so a surplus or missing row also breaks a comparison.
    static QStringList cells(const RecordView *view, const QStringList &columns)
    {
        QStringList texts;
        for (int row = 1; row <= view->store().rowCount(); ++row) {
            for (const QString &column : columns)
                texts << view->store().text(row, column);
        }
        return texts;
    }
    QString total() const { return form.main->store().text(1, u"hj"); }

    static QString readBack(const QString &number)
    {
        QString record;
        const QDate unused = QDate::currentDate();
        // The number is passed as both ends of a range, which narrows the reading to one invoice.
        // The dates are mere fillers for this kind of search.
        EXPECT_TRUE(f_disk_skp_readinvodetail(false, 0, unused, unused, code, number, number, record, true));
        return record;
    }

    // Gives the disk's two-digit state. The tests meet 10 for a number still blank, 00 for an
    // issued invoice and 01 for a negative one; two states are sometimes joined, so "0100" is a
    // negative invoice and then an ordinary one.
    static QString status(const QString &number)
    {
        QString status;
        f_disk_skp_getinvostatus(false, code, number, status, true);
        return status;
    }

    static QStringList stored(const QString &sql)
    {
        QStringList rows;
        // A negative result means that the statement failed, while 0 rows is a valid answer and
        // gives an empty list. Just the first column is kept, so queries join their columns with
        // ||.
        EXPECT_GE(sqlca.select(sql, {}, {{ValueType::Text}}, [&rows](Values &row) {
            rows << row.constFirst().text();
            return true;
        }), 0) << sql.toStdString();
        return rows;
    }

    // Texts and places of what would be printed, by name.
    static QMap<QString, DrawnText> page(const RecordView *image)
    {
        // The image is declared before the painter and so outlives it, as a QPainter needs its
        // device until it is destroyed.
        QImage paper(1500, 1200, QImage::Format_RGB32);
        QPainter painter(&paper);
        QMap<QString, DrawnText> drawn;
        // If two texts had the same name, the later would replace the earlier in the map.
        for (const DrawnText &text : image->drawPage(painter))
            drawn.insert(text.name, text);
        return drawn;
    }

    // One line per text with name, horizontal place and content. The map sorts by name, so two
    // pages can be compared whatever order they were drawn in; the vertical place isn't compared.
    static QStringList lines(const RecordView *image)
    {
        QStringList lines;
        for (const DrawnText &text : page(image))
            lines << QString("%1 %2 %3").arg(text.name).arg(text.place.x()).arg(text.text);
        return lines;
    }

    // What the reprint window prints for an invoice.
    QStringList reprinted(const QString &number)
    {
        // From here on form belongs to the reprint window. Callers therefore collect the lines of
        // the issuing window before they call this.
        openForm("w_lomt_fpbd");
        load(number);
        // Just the opening question differs from issuing. The replaced text ends in a question
        // mark, so the similar words in the request to insert the paper stay as they are.
        EXPECT_EQ(saidOn(form.next), issued.arg(number).replace("打印发票？", "补打发票？"));
        return lines(form.image);
    }

    // The boxes of a successful print, with %1 for the number. The opening question has seven
    // characters, so sliced(7) leaves a text that begins with the separator and can follow another
    // question.
    const QString issued = "是否打印发票？|准备打印发票，请把发票代码为：110000610001 和发票号码为：%1 的发票放入打印机中！|"
                           "发票打印成功！";

    IssuingControls form;
    QComboBox *codeBox = nullptr;
    QComboBox *numberBox = nullptr;
};

TEST_F(NegativeInvoice, ReversesALoadedInvoice)
{
    EXPECT_TRUE(codeBox->hasFocus());
    type(code);
    press({Qt::Key_Tab});
    // Leaving the code box fills in a number without any typing; load("") relies on this.
    EXPECT_EQ(numberBox->currentText(), "00001001");
    EXPECT_EQ(saidOn(form.query), "是否查询？");
    EXPECT_EQ(form.caret(), "打印[&P]");
    // A successful query empties both boxes; a refused one keeps them, as
    // SaysWhyAnInvoiceCantBeReversed checks.
    EXPECT_EQ(codeBox->currentText() + numberBox->currentText(), "");
    EXPECT_EQ(cells(form.transport, {"je"}), QStringList{"-500.00"});
    EXPECT_EQ(cells(form.fees, {"je"}), QStringList{"-34.56"});
    // The signs are turned on loading: -500.00 and -34.56 make -534.56. tpdm and tphm name the
    // original, while t_jdhm shows the number that the new invoice will get.
    EXPECT_EQ(header({"yfxj", "qtfyxj", "hj", "tpdm", "tphm"}),
              QStringList({"-500.00", "-34.56", "-534.56", code, "00001001"}));
    EXPECT_EQ(form.main->textOf("t_jdhm"), "00001003");

    EXPECT_EQ(saidOn(form.print), issued.arg("00001003"));
    EXPECT_EQ(form.caret(), "下一张[&N]");
    // Date, time, own number and the original's code and number are the sole differences from the
    // original's record. The amounts stay unsigned on the disk; the minus exists in the database
    // and on paper.
    const QString record = with(exampleText, {{0, "20061102"}, {176, "091500"}, {248, "00001003"},
                                              {256, code + "00001001"}});
    EXPECT_EQ(readBack("00001003").mid(8, 6), "033001");
    EXPECT_EQ(readBack("00001003").mid(14, record.size()), record);
    EXPECT_EQ(status("00001003") + status("00001001"), "0100");
    EXPECT_EQ(stored("select FPBZ || HJ || TPHM from BDQMRLXVDCNZK"), QStringList{"2-534.5600001001"});
    // The amount is negative but the quantity stays positive, since 12.5 times 0.4000 times
    // 100.000 gives 500 before the sign.
    EXPECT_EQ(stored("select SL_ZL || ' ' || JE from BDQMRLXVDCNZKYSXM"), QStringList{"12.5 -500"});
    EXPECT_EQ(stored("select JE from BDQMRLXVDCNZKQTXM"), QStringList{"-34.56"});
    EXPECT_EQ(stored("select RZ_CZ_LX from QTXTRZGL"), QStringList{"03"});

    const QMap<QString, DrawnText> drawn = page(form.image);
    EXPECT_EQ(drawn["hj_d"].text, "负数：伍佰叁拾肆元伍角陆分");
    EXPECT_EQ(drawn["hj_d"].place.x(), 549);
    EXPECT_EQ(drawn["hj_x"].text, "￥-534.56");
    EXPECT_EQ(drawn["ysxm"].text.section("\r\n\r\n", 1), "钢材                12.5000      0.4000   100.000    -500.00");
    EXPECT_EQ(drawn["qtxm"].text.section("\r\n\r\n", 1), "装卸费                       -34.56");
    // Taken before reprinted() switches form to the other window. The reprint has to give the same
    // texts at the same horizontal places.
    const QStringList printed = lines(form.image);
    EXPECT_EQ(reprinted("00001003"), printed);
}

TEST_F(NegativeInvoice, GoesOnWithTheNextInvoice)
{
    load("00001001");
    saidOn(form.print);
    // Loading right after a print, without the button for the next invoice, must start a new
    // invoice: it shows 00001004 and no tax-control code left over from 00001003.
    load("00001002");
    EXPECT_EQ(form.main->textOf("t_jdhm"), "00001004");
    EXPECT_EQ(header({"jdhm", "hj", "skm"}), QStringList({"00001004", "-100.00", ""}));
    EXPECT_FALSE(form.next->isEnabled());

    EXPECT_EQ(saidOn(form.print), issued.arg("00001004"));
    EXPECT_EQ(saidOn(form.next), "是开具下一张发票？");
    EXPECT_TRUE(codeBox->hasFocus());
    EXPECT_EQ(header({"jdhm", "hj", "tphm"}), QStringList({"00001005", "0.00", ""}));
    // No original is named at this point, so nothing limits the total and 5000 passes. The one box
    // counted is still the question about the next invoice.
    overtype(form.main, "hj", "5000");
    EXPECT_EQ(boxes.shown.size(), 1);
    press({Qt::Key_Tab});
    EXPECT_EQ(page(form.main)["hj"].text, "-5,000.00");
}

TEST_F(NegativeInvoice, ReversesTheFreightWithoutTheOnlyFee)
{
    load("00001001");
    boxes.answers = {true};
    // A double click removes the line once its question is answered with yes. Without the fee the
    // total falls from -534.56 to -500, and no fee row may be stored.
    doubleClick(form.fees, 1);
    EXPECT_EQ(saidOn(form.print), issued.arg("00001003"));
    EXPECT_EQ(stored("select HJ from BDQMRLXVDCNZK"), QStringList{"-500"});
    EXPECT_EQ(stored("select FYMC from BDQMRLXVDCNZKQTXM"), QStringList());
}

TEST_F(NegativeInvoice, TurnsWrongSignsWhileTheyAreTyped)
{
    load("00001001");
    overtype(form.transport, "sl_zl", "-5");
    // A quantity loses its minus and an amount gets one: 5 times 0.4 times 100 gives -200.00, and
    // with the fee of -34.56 the total is -234.56.
    EXPECT_EQ(cells(form.transport, {"sl_zl", "je"}), QStringList({"5.0000", "-200.00"}));
    EXPECT_EQ(total(), "-234.56");
    overtype(form.fees, "je", "4");
    EXPECT_EQ(total(), "-204.00");

    boxes.shown.clear();
    overtype(form.main, "hj", "6");
    EXPECT_EQ(total(), "-6.00");
    type("0");
    // The total is checked after each key. 6 and 60 lie below 534.56; the next zero makes 600, is
    // refused, and the total goes to the original's -534.56, not back to -60.00.
    EXPECT_EQ(total(), "-60.00");
    EXPECT_EQ(boxes.texts(), QStringList());
    type("0");
    EXPECT_EQ(boxes.texts(), QStringList{"金额合计不能大于原始发票总金额！"});
    EXPECT_EQ(total(), "-534.56");

    // Only without a product can the amount be typed.
    overtype(form.transport, "je", "12.3");
    // Quantity, price and distance still give a product of 200, so the typed 12.3 is dropped. A
    // quantity of 0 removes the product and frees the column.
    EXPECT_EQ(form.transport->editedText(), "-200.00");
    overtype(form.transport, "sl_zl", "0");
    overtype(form.transport, "je", "12.3");
    EXPECT_EQ(cells(form.transport, {"je"}), QStringList{"-12.30"});
}

TEST_F(NegativeInvoice, DigitsKeepTheirOrderWhenTheSignTurns)
{
    // "<" is the Left key.
    const std::pair<QString, QString> cases[] = {{".25", "-0.25"}, {".10", "-0.10"}, {".05", "-0.05"},
                                                 {"0.25", "-0.25"}, {"12.5", "-12.50"}, {"-.25", "-0.25"},
                                                 {".0<<12", "-12.00"}};
    // The same keys go to all three amount columns, as each has to turn the sign itself. Nothing
    // is loaded, so there is neither a product nor an original's total in the way.
    for (const auto &[view, column] : {std::pair(form.fees, "je"), {form.transport, "je"}, {form.main, "hj"}}) {
        for (const auto &[keys, amount] : cases) {
            overtype(view, column, {});
            // Keys go in singly because the minus appears in the middle of typing and must not
            // move the caret. In ".05" it can come no sooner than the 5; in ".0<<12" the caret
            // goes to the front, so the digits make 12.0.
            for (const QChar key : keys)
                key == u'<' ? press({Qt::Key_Left}) : type(key);
            EXPECT_EQ(cells(view, {column}), QStringList{amount}) << column << ' ' << keys.toStdString();
        }
    }
}

TEST_F(NegativeInvoice, AClearedAmountLeavesNoEmptyTotal)
{
    typeParties();
    overtype(form.main, "tpdm", code);
    overtype(form.main, "tphm", "00001001");
    overtype(form.fees, "je", "");
    press({Qt::Key_Delete});
    // Clearing the last amount leaves an empty total rather than 0.00, and printing must treat
    // that like zero and refuse.
    EXPECT_EQ(total(), "");
    EXPECT_EQ(saidOn(form.print), "是否打印发票？|金额合计不能为零或正数！");

    overtype(form.transport, "hwmc", "钢材");
    overtype(form.transport, "sl_zl", "12.5");
    overtype(form.transport, "dwyj", "0.4");
    overtype(form.transport, "jflc", "100");
    overtype(form.fees, "je", "0");
    press({Qt::Key_Backspace});
    EXPECT_EQ(total(), "");
    EXPECT_EQ(saidOn(form.print), issued.arg("00001003"));
    // The total on the screen was still empty, so printing had to work it out: 12.5 times 0.4
    // times 100 is 500.00, and C350 is 50000 hundredths. 14 characters precede the record, whose
    // total stands at place 8.
    EXPECT_EQ(readBack("00001003").mid(14 + 8, 12), "00000000C350");
}

TEST_F(NegativeInvoice, AWipedLineLeavesTrueSubtotalsAndTheTypedTotal)
{
    const struct {
        QString line;  // that is wiped: "only", or "second" after it has been added
        QString steps; // a: its amount is wiped, n: its name, t: 30 is typed as the total
        QString sums;
    } cases[] = {{"second", "ant", "-500 -34.56 -30"}, {"second", "atn", "-500 -34.56 -30"},
                 {"only", "ant", "-500 0 -30"},        {"second", "an", "-500 -34.56 -534.56"}};
    // Raised before use, so the first case expects 00001003 and each further one the next number.
    int number = 1002;
    for (const auto &[line, steps, sums] : cases) {
        SCOPED_TRACE(qPrintable(line + ' ' + steps));
        load("00001001");
        // Enter moves on from the amount of the first fee to a new line, then from its name to its
        // amount. Wiping that line must bring the fee subtotal back to -34.56.
        if (line == u"second") {
            overtype(form.fees, "je", "");
            press({Qt::Key_Enter});
            type("保险费");
            press({Qt::Key_Enter});
            type("7");
        }
        for (const QChar step : steps) {
            if (step == u't') {
                overtype(form.main, "hj", "30");
                continue;
            }
            form.fees->setFocus();
            // The last row is the added one for "second" and the loaded one for "only".
            form.fees->setCurrent(form.fees->store().rowCount(), step == u'a' ? "je" : "fymc");
            press({Qt::Key_Backspace});
        }
        const QString issuedAs = QString::number(++number).rightJustified(8, u'0');
        ASSERT_EQ(saidOn(form.print), issued.arg(issuedAs));
        EXPECT_EQ(stored("select YFXJ || ' ' || QTFYXJ || ' ' || HJ from BDQMRLXVDCNZK where JDHM = '" + issuedAs + "'"),
                  QStringList{sums});
        // Stored reversals count against the original. With the three of 30.00 still there, the
        // last case's 534.56 would be more than the remaining 444.56 and be refused.
        sqlca.execute("delete from BDQMRLXVDCNZK");
    }
}

TEST_F(NegativeInvoice, AfterARefusalTheRightFigureIsSimplyTyped)
{
    load("00001001");
    overtype(form.fees, "je", "0.005");
    press({Qt::Key_Enter});
    EXPECT_EQ(boxes.texts().last(), "金额不能为正数！");
    // Nothing is selected or deleted by the test: the first key after a refusal has to replace the
    // refused figure, otherwise the 5 would be added to it.
    type("5");
    EXPECT_EQ(cells(form.fees, {"je"}), QStringList{"-5.00"});

    overtype(form.main, "hj", "600");
    EXPECT_EQ(total(), "-534.56");
    type("60");
    EXPECT_EQ(total(), "-60.00");
}

TEST_F(NegativeInvoice, MeasuresAgainstTheInvoiceThatIsNamedNow)
{
    load("00001001");
    overtype(form.main, "tphm", "00001002");
    // The limit comes from the number in the form at printing, not from the loaded invoice: 534.56
    // is more than the 100.00 of 00001002.
    EXPECT_EQ(saidOn(form.print), "是否打印发票？|金额合计不能大于原始发票总金额！");
    EXPECT_EQ(form.caret(), "d_lomt_fptp_main 1 hj");

    // 00001001 was issued on 2006-10-20, so this is day 91 and too late, while 00001002 of
    // 2006-11-02 is at day 78 and can still be loaded. Day 90, tested below, is still allowed.
    taxoffice({"clock", "tax", "2007-01-19 09:15:00", "stop"});
    load("00001002");
    overtype(form.main, "tphm", "00001001");
    EXPECT_EQ(saidOn(form.print),
              "是否打印发票？|此张发票已经超过开负数发票限定天数，不能对此张发票开具负数发票！");
    EXPECT_FALSE(form.print->isEnabled());

    taxoffice({"clock", "tax", "2007-01-18 09:15:00", "stop"});
    load("00001002");
    overtype(form.main, "tphm", "00001001");
    EXPECT_EQ(saidOn(form.print), issued.arg("00001003"));
}

TEST_F(NegativeInvoice, AnUnreadableDayLimitIsAFailedRead)
{
    load("00001001");
    QString monitoring;
    ASSERT_TRUE(f_disk_public_readmanagedata(0, false, "01", monitoring, true));
    // A genuine answer is taken and four of its characters are blanked, so nothing but the day
    // limit is unreadable. Reversal must then stop instead of going on without a limit.
    taxoffice({"fail", "ReadManageData", "0", "--reply", monitoring.replace(86, 4, "    ")});
    EXPECT_EQ(saidOn(form.print), "是否打印发票？|操作税控盘或传输盘错误：日期有误！");
    EXPECT_EQ(form.caret(), "退出[&X]");
    EXPECT_EQ(status("00001003"), "10");
}

TEST_F(NegativeInvoice, AsksBeforeItReversesAnInvoiceOfAnotherDisk)
{
    typeParties();
    overtype(form.main, "hj", "500");
    overtype(form.main, "tpdm", "999999999999");
    overtype(form.main, "tphm", "00000001");
    const QString question = "是否打印发票？|发票代码为：999999999999  发票号码为：00000001  的发票不在本税控盘中，"
                             "是否对此张发票开具负数发票？";
    // Yes to printing and no to the other disk's invoice: nothing is issued and the caret goes to
    // the original's code.
    EXPECT_EQ(saidOn(form.print, {true, false}), question);
    EXPECT_EQ(form.caret(), "d_lomt_fptp_main 1 tpdm");
    EXPECT_EQ(status("00001003"), "10");

    EXPECT_EQ(saidOn(form.print), question + issued.arg("00001003").sliced(7));
    // Without freight or fee lines the record is its fixed part of 1268 characters, between the 14
    // in front and the tax-control code.
    EXPECT_EQ(readBack("00001003").size(), 14 + 1268 + exampleCode.size());
}

TEST_F(NegativeInvoice, AnotherDisksInvoiceThatTheDatabaseHoldsIsTakenBackOnlyOnce)
{
    // An original of 800 with 300 already taken back leaves 500, so 500.01 is refused below and
    // 500 goes through.
    for (const Values &invoice : {Values{"00000001", 800, "0", ""}, Values{"00000002", -300, "2", "00000001"}})
        ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, TPDM, JDHM, HJ, FPBZ, TPHM)"
                                " values ('999999999999', '999999999999', ?, ?, ?, ?)", invoice), 1);
    typeParties();
    overtype(form.main, "hj", "500.01");
    overtype(form.main, "tpdm", "999999999999");
    overtype(form.main, "tphm", "00000001");
    EXPECT_TRUE(saidOn(form.print).endsWith("金额合计不能大于原始发票总金额！"));
    EXPECT_EQ(status("00001003"), "10");

    overtype(form.main, "hj", "500");
    EXPECT_TRUE(saidOn(form.print).endsWith("发票打印成功！"));
}

TEST_F(NegativeInvoice, AnotherDisksInvoiceIsRefusedForWhatTheDatabaseKnowsOfIt)
{
    typeParties();
    overtype(form.main, "hj", "500");
    overtype(form.main, "tpdm", "999999999999");
    // Kind 1 is a voided invoice and 2 a negative one. The amount of 800 would cover the 500, so
    // the refusal can come from the kind alone.
    for (const auto &[number, kind, refusal] :
         {std::tuple("00000001", "1", "的发票已经作废，不能对此张发票开具负数发票！"),
          std::tuple("00000002", "2", "的发票已经是负数发票，不能对此张发票开具负数发票！")}) {
        ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, JDHM, HJ, FPBZ)"
                                " values ('999999999999', ?, 800, ?)", {number, kind}), 1);
        overtype(form.main, "tphm", number);
        EXPECT_TRUE(saidOn(form.print).endsWith(refusal)) << kind;
        EXPECT_EQ(form.caret(), "d_lomt_fptp_main 1 tpdm");
    }
    EXPECT_EQ(status("00001003"), "10");
}

TEST_F(NegativeInvoice, SaysWhyAnInvoiceCantBeReversed)
{
    load("00001001");
    saidOn(form.print);
    // Sets both boxes directly and cuts off the query's own question, leaving the complaint.
    const auto queried = [this](const QString &number) {
        codeBox->setEditText(code);
        numberBox->setEditText(number);
        return saidOn(form.query).section('|', 1);
    };
    const QString invoice = "发票代码为：110000610001  发票号码为：";
    EXPECT_EQ(queried("00001003"), invoice + "00001003  的发票已经是负数发票！");
    EXPECT_EQ(codeBox->currentText(), code);
    EXPECT_EQ(header({"jdhm", "hj", "tphm"}), QStringList({"00001004", "0.00", ""}));
    EXPECT_EQ(queried("00001004"), invoice + "00001004  的发票未开具！");
    EXPECT_EQ(queried("99999999"), invoice + "99999999  的发票不在本税控盘中！");
    // The disk reports success but hands over a text that is no record. This must be told as a
    // damaged invoice, unlike the details removed by "forget" below.
    taxoffice("fail ReadInvoDetail 0 --reply 123");
    EXPECT_EQ(queried("00001002"), "发票的发票代码：110000610001  发票号码：00001002  有问题！");
    taxoffice({"forget", code, "00001002"});
    EXPECT_EQ(queried("00001002"), "操作税控盘或传输盘错误：未找到对应的发票明细数据！");
    EXPECT_TRUE(form.print->isEnabled());
    EXPECT_TRUE(codeBox->hasFocus());
}

TEST_F(NegativeInvoice, OneQueryComplainsOnce)
{
    load("00001001");
    saidOn(form.print);
    // A threshold above the 97 forms left brings up the warning. It may come once, although the
    // query both prepares a new form and complains about the number.
    gl_fpsyzs = 1000;
    codeBox->setEditText(code);
    numberBox->setEditText("00001003");
    EXPECT_EQ(saidOn(form.query), "是否查询？|发票剩余张数为97张！|"
                                  "发票代码为：110000610001  发票号码为：00001003  的发票已经是负数发票！");
    EXPECT_TRUE(codeBox->hasFocus());
    EXPECT_EQ(header({"jdhm", "hj", "tphm"}), QStringList({"00001004", "0.00", ""}));

    taxoffice("plug tax 661500000777");
    EXPECT_EQ(saidOn(form.query), "是否查询？|税控盘被更换过，请重新启动本程序！");
    EXPECT_FALSE(form.print->isEnabled());
    EXPECT_TRUE(form.query->isEnabled());
}

TEST_F(NegativeInvoice, AnInvoiceNamedByHandMustBeReadable)
{
    typeParties();
    overtype(form.main, "hj", "500");
    overtype(form.main, "tpdm", code);
    overtype(form.main, "tphm", "00001001");
    // The database doesn't know this original, so its total can come from the disk alone. Three
    // lost answers in a row must stop the order before the disk is told to issue.
    taxoffice("fail ReadInvoDetail -2 --times 3");
    EXPECT_EQ(saidOn(form.print), "是否打印发票？|通讯错误！");
    EXPECT_EQ(form.caret(), "退出[&X]");
    EXPECT_EQ(status("00001003"), "10");
}

TEST_F(NegativeInvoice, WithoutABlankInvoiceNothingIsLoaded)
{
    const QString late = "当前日期已经超过开票终止日期，请到税务机关修改监控管理数据！";
    boxes.answers = {true};
    click(form.exit);
    // The disk's clock stands at 2006-11-02, so the deadline day itself already counts as too
    // late.
    taxoffice("set --deadline 2006-11-02");
    boxes.shown.clear();
    openForm("w_lomt_fptp");
    EXPECT_EQ(boxes.texts(), QStringList{late});
    EXPECT_TRUE(form.main->isEnabled());
    EXPECT_TRUE(codeBox->hasFocus());

    codeBox->setEditText(code);
    numberBox->setEditText("00001001");
    EXPECT_EQ(saidOn(form.query), "是否查询？|" + late);
    // Opening the window merely warned; the failed query locks the form, yet keeps the number so
    // that the clerk can ask again.
    EXPECT_FALSE(form.main->isEnabled());
    EXPECT_FALSE(form.print->isEnabled());
    EXPECT_EQ(numberBox->currentText(), "00001001");

    taxoffice("set --deadline 2007-03-31");
    load("");
    EXPECT_EQ(header({"jdhm", "hj"}), QStringList({"00001003", "-534.56"}));
}

TEST_F(NegativeInvoice, NoInvoiceIsLostWhenTheDisksAnswerIs)
{
    load("00001001");
    taxoffice("fail MakeoutInvo -2 --after --times 3");
    // The first reading, which checks the original, is let through; the next, by which the program
    // could learn what happened to its order, fails.
    taxoffice("fail ReadInvoDetail -2 --skip 1");
    EXPECT_EQ(saidOn(form.print).section('|', 1),
              "税控盘没有应答，不能确定此张发票是否已经开具！请检查税控盘，然后再次打印！");
    // While the outcome is unknown nothing that belongs to the order may change, so just repeating
    // the print is left.
    for (const QWidget *control : std::initializer_list<QWidget *>{form.query, codeBox, numberBox, form.main})
        EXPECT_FALSE(control->isEnabled());

    // The repetition asks nothing and finds the invoice already issued: 00001003 is negative and
    // 00001004 still blank, so no second one was made.
    EXPECT_EQ(saidOn(form.print), issued.arg("00001003").section('|', 1));
    EXPECT_TRUE(form.query->isEnabled());
    EXPECT_EQ(form.caret(), "下一张[&N]");
    EXPECT_EQ(status("00001003") + status("00001004"), "0110");
    EXPECT_EQ(stored("select JDHM from BDQMRLXVDCNZK"), QStringList{"00001003"});
    const QStringList printed = lines(form.image);
    EXPECT_EQ(reprinted("00001003"), printed);
}

TEST_F(NegativeInvoice, SavesAllTablesOrNone)
{
    // The trigger refuses the fee row, by which time a header may have been written. The header
    // must then vanish too, while the invoice stays issued on the disk and can be printed and
    // reprinted from there.
    sqlca.execute("create trigger refuse before insert on BDQMRLXVDCNZKQTXM begin select raise(abort, 'no'); end");
    load("00001001");
    EXPECT_EQ(saidOn(form.print), issued.arg("00001003").replace("？|", "？|数据保存到数据库过程中失败！|"));
    EXPECT_EQ(stored("select JDHM from BDQMRLXVDCNZK"), QStringList());
    EXPECT_EQ(status("00001003"), "01");
    const QStringList printed = lines(form.image);
    EXPECT_EQ(reprinted("00001003"), printed);
}

}
