/*
 * Drives the invoice window with simulated keys and clicks and compares caret, stores, totals and
 * message boxes with what a clerk should see. The fixture prepares a disk with ten blank invoices
 * and a table of four known parties, but leaves the opening to each test, because several first
 * change the disk, the printer or a setting that matters on opening. Answers to questions must be
 * put into boxes before the click that asks them. The boxes shown pile up until a test clears
 * them, so some expectations look at the last text and others at the whole list.
 */
#include "support/issuing.h"

// A clerk fills in an invoice with real keys, on real software disks and a real database.

namespace {

// The two numbers differ in their last digit alone, so the first fourteen digits fit either party
// and the fifteenth decides.
const QString consignee = "110101000000002";
const QString consignor = "110101000000003";

class IssuingForm : public IssuingTest {
protected:
    void SetUp() override
    {
        IssuingTest::SetUp();
        // The date lies before the deadline so that the window opens for work. The single limit of
        // 2000.00 is exceeded on purpose in the test of refusals.
        beginWork({"--at", "2007-03-15 09:30:00", "--serial", "661500000123", "--code", "440106720001", "--first",
                   "00001001", "--count", "10", "--deadline", "2007-04-01", "--single-limit", "2000.00"});
        // The first value is the kind of party, which decides the field that offers it: fhrsbh
        // finds 甲公司 of kind 4 and 乙公司 of kind 2, shrsbh finds 丙公司 of kind 1. Each of the two lists
        // comes to two rows out of these four. The rows are stored under gs_skpbh.
        for (const QStringList &party : {QStringList{"4", consignee, "甲公司"}, {"2", consignor, "乙公司"},
                                         {"1", "11010100000000X", "丙公司"}, {"5", "110101000000009", "丁公司"}})
            sqlca.execute("insert into QTNSRSBH (NSRLX, NSRSBH, NSRMC, SKPBH) values (?, ?, ?, ?)",
                          {party[0], party[1], party[2], gs_skpbh});
    }

    void openForm()
    {
        form = IssuingControls("w_lomt_fpkj");
    }

    // Expects the caret in shrsbh, where it stands after opening. The first Enter goes to the
    // name, which the stored party has filled, and the second passes on to fhrsbh.
    void typeParties()
    {
        type(consignee);
        press({Qt::Key_Enter, Qt::Key_Enter});
        type(consignor);
    }

    // A whole line, ending in its amount.
    void typeLine(const QStringList &cells)
    {
        // An empty cell is just an Enter, which keeps what the field holds. A freight line of four
        // texts ends on the computed amount, and a fifth, empty cell leaves that amount and adds
        // the next line.
        for (const QString &cell : cells) {
            type(cell);
            press({Qt::Key_Enter});
        }
    }

    // Freight subtotal, fee subtotal and their sum, in this order.
    QStringList totals() const
    {
        return {form.main->store().text(1, u"yfxj"), form.main->store().text(1, u"qtfyxj"),
                form.main->store().text(1, u"hj")};
    }

    IssuingControls form;
};

TEST_F(IssuingForm, OpensWithTheDisksNextInvoice)
{
    openForm();
    EXPECT_EQ(boxes.texts(), QStringList{"发票剩余张数为10张！"});
    const RecordStore &header = form.main->store();
    EXPECT_EQ(form.main->textOf("t_jddm"), "440106720001");
    EXPECT_EQ(form.main->textOf("t_jdhm"), "00001001");
    EXPECT_EQ(header.text(1, u"jddm"), "440106720001");
    EXPECT_EQ(header.text(1, u"jdhm"), "00001001");
    // The date is kept without the time of day: 09:30 on the disk's clock becomes midnight.
    EXPECT_EQ(header.dateTime(1, u"kprq"), QDateTime(QDate(2007, 3, 15), QTime(0, 0)));
    EXPECT_EQ(header.text(1, u"jqbh"), "661500000123");
    EXPECT_EQ(totals(), QStringList({"0.00", "0.00", "0.00"}));
    EXPECT_TRUE(form.consigneeReceives->isChecked());
    EXPECT_TRUE(form.consigneeDeducts->isChecked());
    EXPECT_FALSE(form.consignorDeducts->isEnabled());
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_main 1 shrsbh");
    EXPECT_EQ(form.transport->store().rowCount(), 1);
    EXPECT_EQ(form.fees->store().rowCount(), 1);
    EXPECT_FALSE(form.next->isEnabled());
}

TEST_F(IssuingForm, OnDeadlineDayOnlyExitWorks)
{
    // The same day as the disk's clock, so the deadline day itself already counts as too late.
    taxoffice("set --deadline 2007-03-15");
    openForm();
    EXPECT_EQ(boxes.texts().last(), "当前日期已经超过开票终止日期，请到税务机关修改监控管理数据！");
    for (const QWidget *control : std::initializer_list<QWidget *>{
             form.main, form.transport, form.fees, form.consigneeReceives, form.consignorReceives,
             form.consigneeDeducts, form.consignorDeducts, form.print, form.next})
        EXPECT_FALSE(control->isEnabled());
    EXPECT_TRUE(form.exit->isEnabled());
    EXPECT_TRUE(form.exit->hasFocus());
}

TEST_F(IssuingForm, ADiskThatComesAfterTheLoginBringsItsParties)
{
    // The negative form opens without a blank invoice, too.
    for (const auto &[window, deadline] : {std::pair("w_lomt_fpkj", "2007-04-01"), {"w_lomt_fptp", "2007-03-15"}}) {
        // The second window gets the deadline that bars w_lomt_fpkj in the test above, and must be
        // usable nevertheless.
        taxoffice({"set", "--deadline", deadline});
        taxoffice("unplug tax");
        // Opening the disk while it is unplugged and with gs_skpbh empty gives the state of a
        // login without a disk. The party lists can then be filled only if the window finds the
        // disk itself.
        gs_skpbh.clear();
        f_disk_public_opendisk(0, false);
        taxoffice("plug tax");
        form = IssuingControls(window);
        EXPECT_TRUE(form.main->isEnabled()) << window;
        EXPECT_EQ(form.main->list("shrsbh")->rowCount(), 2) << window;
    }
}

TEST_F(IssuingForm, WithoutAPrinterTheFormStaysEmptyAndOnlyExitWorks)
{
    qputenv("MOSK_PRINTER", "none");
    openForm();
    // The environment belongs to the whole process, so it is put back as soon as the window has
    // looked at it.
    qputenv("MOSK_PRINTER", "pdf");
    // The header keeps one empty row and its party lists, while the other two grids have no row at
    // all.
    EXPECT_EQ(form.main->store().rowCount(), 1);
    EXPECT_EQ(form.main->store().text(1, u"jddm"), "");
    EXPECT_EQ(form.main->list("shrsbh")->rowCount(), 2);
    EXPECT_EQ(form.transport->store().rowCount() + form.fees->store().rowCount(), 0);
    EXPECT_FALSE(form.main->isEnabled());
    EXPECT_FALSE(form.print->isEnabled());
    EXPECT_TRUE(form.exit->hasFocus());
}

TEST_F(IssuingForm, AnUnreadableDeadlineIsAFailedReadAndNoFreePass)
{
    QString monitoring;
    ASSERT_TRUE(f_disk_public_readmanagedata(0, true, "01", monitoring, true));
    // Takes the disk's real reply and replaces eight characters from position 6 by a date with
    // month 13 and day 99. The rest stays valid, so the refusal is due to the date.
    taxoffice({"fail", "ReadManageData", "0", "--reply", monitoring.replace(6, 8, "20071399")});
    openForm();
    EXPECT_EQ(boxes.shown.size(), 2);
    EXPECT_FALSE(form.main->isEnabled());
    EXPECT_TRUE(form.exit->hasFocus());
}

TEST_F(IssuingForm, ADiskThatIsGoneLeavesTheInvoiceOnTheForm)
{
    openForm();
    type("11010100000000x");
    press({Qt::Key_Enter, Qt::Key_Enter});
    type(consignor);
    form.transport->setFocus();
    typeLine({"钢材", "1", "1", "10"});
    // Pulled out after the form is filled, so the failure comes with the click on print.
    taxoffice("unplug tax");
    boxes.shown.clear();
    boxes.answers = {true};
    click(form.print);
    EXPECT_EQ(boxes.shown.size(), 2) << boxes.texts().join('|').toStdString();
    // The focus goes to exit, but the fields stay enabled with their contents. After the disk is
    // plugged in again the same form is printed without typing anything anew.
    EXPECT_TRUE(form.exit->hasFocus());
    EXPECT_TRUE(form.main->isEnabled());

    taxoffice("plug tax");
    boxes.shown.clear();
    boxes.answers = {true};
    click(form.print);
    EXPECT_EQ(boxes.texts().last(), "发票打印成功！");
    EXPECT_EQ(form.main->store().text(1, u"shrsbh"), "11010100000000X");
}

TEST_F(IssuingForm, AmountsFollowEachKey)
{
    openForm();
    form.transport->setFocus();
    type("钢材");
    press({Qt::Key_Enter});
    type("12.5");
    press({Qt::Key_Enter});
    type("0.45");
    press({Qt::Key_Enter});
    QStringList amounts;
    // The amount is worked out at each digit, not on leaving the field: 12.5 x 0.45 x 3 is 16.875
    // and becomes 16.88, with 32 it is 180.00 and with 320 it is 1800.00.
    for (const QString digit : {"3", "2", "0"}) {
        type(digit);
        amounts << form.transport->store().text(1, u"je");
        EXPECT_EQ(totals(), QStringList({amounts.last(), "0.00", amounts.last()}));
    }
    EXPECT_EQ(amounts, QStringList({"16.88", "180.00", "1800.00"}));

    press({Qt::Key_Enter, Qt::Key_Enter});
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_ysxm 2 hwmc");
    typeLine({"煤炭", "3.333", "1.5"});
    type("100.5");
    // 3.333 x 1.5 x 100.5 is 502.44975, rounded once at the end.
    EXPECT_EQ(form.transport->store().text(2, u"je"), "502.45");

    form.fees->setFocus();
    typeLine({"装卸费"});
    type("97.55");
    // 1800.00 and 502.45 make the freight of 2302.45, and the fee of 97.55 brings it to 2400.00.
    EXPECT_EQ(totals(), QStringList({"2302.45", "97.55", "2400.00"}));
}

TEST_F(IssuingForm, TheComputedAmountHoldsTheCaretButTakesNoKeys)
{
    openForm();
    form.transport->setFocus();
    typeLine({"钢材", "12.5", "1", "100"});
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_ysxm 1 je");
    type("7");
    // The amount is a stop for the caret, so that Enter can go on from it to a new line, but
    // neither digits nor deleting keys may change it.
    press({Qt::Key_Backspace, Qt::Key_Delete});
    EXPECT_EQ(form.transport->editedText(), "1250.00");
    press({Qt::Key_Enter});
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_ysxm 2 hwmc");
    EXPECT_EQ(totals(), QStringList({"1250.00", "0.00", "1250.00"}));
}

TEST_F(IssuingForm, TypedNumbersKeepTheirTextAndLoseTheirSign)
{
    openForm();
    form.transport->setFocus();
    typeLine({"钢材"});
    type("-1");
    // The minus sign is dropped while typing.
    EXPECT_EQ(form.transport->store().text(1, u"sl_zl"), "1.0000");
    type("2.");
    // The editor keeps the trailing point, though the store holds a number. If the stored value
    // were written back into the editor at each key, the point would be lost and the 5 would land
    // in the wrong place.
    EXPECT_EQ(form.transport->editedText(), "12.");
    type("5");
    EXPECT_EQ(form.transport->store().text(1, u"sl_zl"), "12.5000");
    press({Qt::Key_Enter});
    type("1000");
    press({Qt::Key_Enter});
    type("1000");
    // 12.5 x 1000 x 1000 is 12,500,000, so the amount falls back to zero instead of being cut off.
    EXPECT_EQ(form.transport->store().text(1, u"je"), "0.00"); // ten million and more
    press({Qt::Key_Enter});
    type("7");
    EXPECT_EQ(form.transport->store().text(1, u"je"), "0.00");
}

TEST_F(IssuingForm, PrintRefusesWhatIsWrongAndLeavesTheFormEditable)
{
    openForm();
    boxes.answers = {true, true, true, true};
    const auto refusal = [this] {
        boxes.shown.clear();
        click(form.print);
        // Leaves out the first box, the question whether to print, which comes before the checks.
        return boxes.texts().mid(1).join('|');
    };
    EXPECT_EQ(refusal(), "收货人名称不能为空！");
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_main 1 shr");

    // The refusal has put the caret on the name, and typeParties has to start one field higher.
    press({Qt::Key_Up});
    typeParties();
    form.transport->setFocus();
    typeLine({"钢材", "12.5", "0.45", "320", ""});
    typeLine({"煤炭", "3.333", "1.5", "100.5"});
    form.fees->setFocus();
    typeLine({"装卸费"});
    type("97.55");
    // 1800.00 + 502.45 + 97.55 is 2400.00, against the limit of 2000.00 set in the fixture.
    EXPECT_EQ(refusal(), "当前开具的发票金额 2,400.00 大于单张发票开票金额限额 2,000.00 ！");
    EXPECT_TRUE(form.transport->hasFocus());
    EXPECT_TRUE(form.transport->isEnabled());
    EXPECT_TRUE(form.print->isEnabled());

    boxes.shown.clear();
    boxes.answers = {false, true};
    doubleClick(form.transport, 2);
    EXPECT_EQ(form.transport->store().rowCount(), 2);
    doubleClick(form.transport, 2);
    EXPECT_EQ(boxes.texts(), QStringList({"是否删除所选记录？", "是否删除所选记录？"}));
    EXPECT_EQ(form.transport->store().rowCount(), 1);
    EXPECT_EQ(totals(), QStringList({"1800.00", "97.55", "1897.55"}));

    // The only line is emptied, and about an empty one there is nothing to ask.
    boxes.answers = {true};
    doubleClick(form.transport, 1);
    EXPECT_EQ(totals(), QStringList({"0.00", "97.55", "97.55"}));
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_ysxm 1 hwmc");
    doubleClick(form.transport, 1);
    EXPECT_EQ(boxes.shown.size(), 3);
}

TEST_F(IssuingForm, ARowThatEnterAddedVanishesIfNothingIsEntered)
{
    openForm();
    typeParties();
    form.transport->setFocus();
    typeLine({"钢材", "1", "1", "10", ""});
    type("煤");
    form.fees->setFocus();
    // A single character is enough to keep the added line when the focus leaves the grid.
    ASSERT_EQ(form.transport->store().rowCount(), 2);
    form.transport->setFocus();
    // Empties the name again and walks to the last field. Leaving the line from there is what
    // removes it.
    press({Qt::Key_End, Qt::Key_Backspace, Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Tab});
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_ysxm 2 je");
    press({Qt::Key_Tab});
    EXPECT_EQ(form.transport->store().rowCount(), 1);

    // The button's shortcut leaves the caret where it is.
    typeLine({"装卸费", "5"});
    boxes.answers = {false, true};
    form.print->click();
    // The Enter after the 5 has added this second, empty fee line. Declining the print leaves it
    // in place, while printing takes it away, so one line remains.
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_qtxm 2 fymc");
    form.print->click();
    EXPECT_EQ(boxes.texts().last(), "发票打印成功！");
    EXPECT_EQ(form.fees->store().rowCount(), 1);
}

TEST_F(IssuingForm, EnterChecksTheLinesBeforeItAddsOne)
{
    openForm();
    form.transport->setFocus();
    typeLine({"钢材", "1", "1", "10", ""});
    typeLine({" 钢材 ", "1", "1", "10", ""});
    EXPECT_EQ(boxes.texts().last(), "货物名称为：钢材 重复！");
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_ysxm 2 hwmc");
    // Typing replaces the offending name, and the empty cells pass over the figures that are
    // already there.
    typeLine({"煤炭", "", "", "", ""});
    for (const QString name : {"粮食", "木材", "水泥"})
        typeLine({name, "1", "1", "10", ""});
    EXPECT_EQ(boxes.texts().last(), "记录最多为５条，不能再继续增加！");
    EXPECT_EQ(form.transport->store().rowCount(), 5);
    EXPECT_EQ(form.transport->store().text(5, u"no"), "5");
    // With five lines the last Enter cannot add another, so it leads on to the fees.
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_qtxm 1 fymc");

    boxes.shown.clear();
    // The first Enter passes the empty name, the second tries to leave the line and is stopped.
    press({Qt::Key_Enter, Qt::Key_Enter});
    EXPECT_EQ(boxes.texts(), QStringList{"费用名称不能为空！"});
    typeLine({"装卸费", ""});
    EXPECT_EQ(boxes.texts().last(), "金额不能为空！");
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_qtxm 1 je");
}

TEST_F(IssuingForm, StoredPartiesFillTheirNames)
{
    openForm();
    EXPECT_EQ(form.main->list("shrsbh")->rowCount(), 2);
    EXPECT_EQ(form.main->list("fhrsbh")->rowCount(), 2);
    type("11010100000000x");
    EXPECT_EQ(form.main->store().text(1, u"shr"), "丙公司");
    press({Qt::Key_Tab, Qt::Key_Tab});
    // Fourteen digits fit no stored party, so the name stays empty until the last digit completes
    // the number.
    type(consignee.left(14));
    EXPECT_EQ(form.main->store().text(1, u"fhr"), "");
    type("2");
    EXPECT_EQ(form.main->store().text(1, u"fhr"), "甲公司");
    type("-");
    EXPECT_EQ(boxes.texts().last(), "纳税人识别号只能是１５－２０位数字或字母！");
    // A refused character leaves both the editor and the store as they were before the key.
    EXPECT_EQ(form.main->editedText(), consignee);
    EXPECT_EQ(form.main->store().text(1, u"fhrsbh"), consignee);
}

TEST_F(IssuingForm, TypingDoesNotLookForADatabaseThatIsKnownToBeLost)
{
    openForm();
    // A wrong database name makes the connection fail. The right one is put back at once, so from
    // here on a new attempt would succeed, and a missing connection after typing shows that none
    // was made.
    const QString source = std::exchange(sqlca.settings.database, "nowhere");
    ASSERT_FALSE(sqlca.connect());
    sqlca.settings.database = source;
    type(consignee);
    EXPECT_FALSE(sqlca.isConnected());

    // Running a statement does connect again, and from then on the names are found as before.
    ASSERT_GE(sqlca.execute("delete from QTXTRZGL"), 0);
    press({Qt::Key_Tab, Qt::Key_Tab});
    type(consignor);
    EXPECT_EQ(form.main->store().text(1, u"fhr"), "乙公司");
}

TEST_F(IssuingForm, EveryFieldIsReachedInOrder)
{
    openForm();
    const QStringList order = {"main 1 shrsbh", "main 1 shr", "main 1 fhrsbh", "main 1 fhr", "main 1 bz",
                               "ysxm 1 hwmc", "ysxm 1 sl_zl", "ysxm 1 dwyj", "ysxm 1 jflc", "ysxm 1 je",
                               "qtxm 1 fymc", "qtxm 1 je", "打印[&P]", "退出[&X]"};
    // Notes the place before each key. One walk has as many steps as there are places, so it ends
    // where it began and the next key can start from the same field.
    const auto walk = [&](int key) {
        QStringList places;
        for (int step = 0; step < order.size(); ++step) {
            places << form.caret().remove("d_lomt_fpkj_");
            press({key});
        }
        return places;
    };
    EXPECT_EQ(walk(Qt::Key_Tab), order);
    EXPECT_EQ(walk(Qt::Key_Down), order);
    EXPECT_EQ(walk(Qt::Key_PageDown), order);
    // Going back from the first field leads to the exit button, so the first place is followed by
    // the others in reverse.
    QStringList backwards = {order.first()};
    for (int place = order.size() - 1; place > 0; --place)
        backwards << order[place];
    EXPECT_EQ(walk(Qt::Key_Up), backwards);
    EXPECT_EQ(walk(Qt::Key_Backtab), backwards);
}

TEST_F(IssuingForm, EnterMovesOnOnlyForThoseWhoWantIt)
{
    gs_isenter = "0";
    openForm();
    press({Qt::Key_Enter});
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_main 1 shrsbh");
    form.transport->setFocus();
    press({Qt::Key_Enter});
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_ysxm 1 hwmc");
    // An empty setting is not the same as "0": Enter moves on in the freight grid, though the
    // caret of the header stays where it is.
    gs_isenter = "";
    press({Qt::Key_Enter});
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_ysxm 1 sl_zl");
    form.main->setFocus();
    press({Qt::Key_Enter});
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_main 1 shrsbh");
}

TEST_F(IssuingForm, NamesAreTypedOnlyAsLongAsPaperHasRoom)
{
    for (const QString window : {"w_lomt_fpkj", "w_lomt_fptp"}) {
        form = IssuingControls(window);
        for (const auto &[grid, column] : {std::pair(form.transport, u"hwmc"), std::pair(form.fees, u"fymc")}) {
            grid->setFocus();
            // Eighteen characters are typed and fourteen are kept, in both grids of both windows.
            type("钢材ABCDEFGHIJKLMNOP");
            press({Qt::Key_Tab});
            EXPECT_EQ(grid->store().text(1, column), "钢材ABCDEFGHIJKL") << window.toStdString();
            // The limit belongs to typing. A value set by the program is stored at full length.
            grid->store().setValue(1, column, "钢材ABCDEFGHIJKLMNOP");
            EXPECT_EQ(grid->store().text(1, column), "钢材ABCDEFGHIJKLMNOP");
        }
    }
}

TEST_F(IssuingForm, RecipientAndDeductionHoldTogether)
{
    openForm();
    type(consignee);
    // Changing the recipient moves the deduction along with it: the consignee's box is cleared and
    // locked, the consignor's is ticked.
    click(form.consignorReceives);
    EXPECT_FALSE(form.consigneeDeducts->isChecked());
    EXPECT_FALSE(form.consigneeDeducts->isEnabled());
    EXPECT_TRUE(form.consignorDeducts->isChecked());
    EXPECT_EQ(form.main->store().text(1, u"fhrsbh"), "");
    click(form.consignorDeducts);
    // Giving up the deduction fills the empty number of the consignor with fifteen zeros and
    // leaves the consignee's number alone.
    EXPECT_EQ(form.main->store().text(1, u"fhrsbh"), "000000000000000");
    EXPECT_EQ(form.main->store().text(1, u"shrsbh"), consignee);
    EXPECT_EQ(form.caret(), "d_lomt_fpkj_main 1 shrsbh");
}

TEST_F(IssuingForm, ClosingAsksWhileTheProgramRuns)
{
    openForm();
    boxes.shown.clear();
    click(form.exit);
    EXPECT_EQ(boxes.texts(), QStringList{"是否退出？"});
    // No answer was prepared, and the question without one does not close the window.
    EXPECT_TRUE(windows::find("w_lomt_fpkj"));
    boxes.answers = {true};
    click(form.exit);
    EXPECT_FALSE(windows::find("w_lomt_fpkj"));
}

}
