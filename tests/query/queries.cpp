/*
 * Runs the query windows against a database with a few known invoices and checks which of them
 * come up. SetUp inserts the invoices, and open() stores the window's views in list and form, so
 * it has to come before the helpers that use them. In the plain windows query() types the criteria
 * and presses the button; in the combined ones set() and choose() fill the form and search()
 * clicks. Both end in found(), which gives "23" for 00000102 and 00000103.
 */
#include "base/globals.h"
#include "support/issuing.h"

#include <QDir>

// A clerk looks for invoices, with real keys in a real database.

namespace {

class QueryTest : public InstallationTest {
protected:
    void SetUp() override
    {
        InstallationTest::SetUp();
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfpcx.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
        // Globals outlive a test, so they are reset each time. "1" lets Enter move on to the next
        // field; the blank ones keep the combined form from starting with criteria of its own.
        gs_isenter = "1";
        gs_skpbh = gs_dkdw_dm = gs_zgswjg_dm = gs_yh_mc = "";
        room.resize(1600, 1000);
        room.show();
        windows::setFrame(&room, &room);

        // The times sit on the edges of days: 00000101 is the last second of 30 June, 00000102 the
        // first of 1 July, 00000103 the last of 2 July, 00000104 the first of 3 July. A bound that
        // is off by a second thus changes a result. 00000105 has a void date but null for both
        // persons.
        add("00000101", "2026-06-30 23:59:59", {"0", "1", "张三"}, {"A1", "B1"});
        add("00000102", "2026-07-01 00:00:00", {"0", "0", "张三丰"}, {"A2", "B1"});
        add("00000103", "2026-07-02 23:59:59", {"1", "0", "李四"}, {"A2", "A1"}, "2026-07-31 08:00:00", "王五");
        add("00000104", "2026-07-03 00:00:00", {"2", "1", "%"}, {"A3", "B3"});
        add("00000105", "2026-07-03 00:00:00", {"1", "0", {}}, {" ", " "}, "2026-08-01 00:00:00", {});
    }

    void TearDown() override
    {
        for (Window *sheet : windows::sheets())
            sheet->close();
        // The frame points to room, a member that is destroyed with the fixture after TearDown, so
        // it is given up here.
        windows::setFrame(nullptr, nullptr);
        InstallationTest::TearDown();
    }

    struct Kind {
        QString fpbz, dkbz;
        Value kpr;
    };
    struct Parties {
        QString shrsbh, fhrsbh;
    };

    static Value moment(const QString &text) { return QDateTime::fromString(text, "yyyy-MM-dd HH:mm:ss"); }

    static void add(const QString &jdhm, const QString &kprq, const Kind &kind, const Parties &parties,
                    const QString &zfrq = {}, const Value &zfr = {})
    {
        // The bound values follow the column list, where DKBZ comes before FPBZ, the reverse of
        // their order in Kind. An empty zfrq is stored as null. A failed insert returns from add()
        // only, but the test counts as failed.
        ASSERT_EQ(sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, JDHM, JQBH, KPRQ, SHRSBH, FHRSBH, CYRSBH, ZGSWJG_DM,"
                                " HJ, KPR, SPF, DKBZ, FPBZ, ZFRQ, ZFR)"
                                " values (?, ?, '661', ?, ?, ?, 'C1', '110', 1234.5, ?, '1', ?, ?, ?, ?)",
                                {"440106720001", jdhm, moment(kprq), parties.shrsbh, parties.fhrsbh, kind.kpr,
                                 kind.dkbz, kind.fpbz, zfrq.isEmpty() ? Value() : moment(zfrq), zfr}), 1)
            << sqlca.errorText().toStdString();
    }

    void open(const QString &name)
    {
        window = windows::open(name);
        ASSERT_TRUE(window);
        // The helpers send keys to QApplication::focusWidget(), which needs an active window.
        QApplication::setActiveWindow(window->window());
        for (RecordView *view : window->findChildren<RecordView *>())
            (view->store().layout().style == RecordStyle::Grid ? list : form) = view;
    }

    // Their last digits.
    QString found() const
    {
        // One digit stands for one invoice, so the invoices in a test need different last digits.
        // The order of the rows counts too.
        QString numbers;
        for (int row = 1; row <= list->store().rowCount(); ++row)
            numbers += list->store().text(row, u"jdhm").right(1);
        return numbers;
    }

    QPushButton *button(const QString &text) const
    {
        for (QPushButton *button : window->findChildren<QPushButton *>()) {
            if (button->text().startsWith(text))
                return button;
        }
        return nullptr;
    }

    // Fills the criteria from the first on, each left by Enter, and presses the button that follows them.
    QString query(const QStringList &criteria)
    {
        // Typing starts in whatever has the focus, so that must be the first criterion. Delete
        // empties a field only if its text is selected. An empty string leaves the criterion
        // blank.
        for (const QString &text : criteria) {
            QTest::keyClick(QApplication::focusWidget(), Qt::Key_Delete);
            type(text);
            press({Qt::Key_Enter});
        }
        EXPECT_EQ(QApplication::focusWidget(), button("查询"));
        press({Qt::Key_Enter});
        return found();
    }

    QString lastBox() const { return boxes.shown.isEmpty() ? QString() : boxes.shown.last().text; }

    Window *window = nullptr;
    RecordView *list = nullptr;
    RecordView *form = nullptr;
    QMdiArea room;
    MessageBoxRecorder boxes;
};

TEST_F(QueryTest, CodeAndNumberAreFoundByAnyPart)
{
    open("w_lomt_cxfphm");
    EXPECT_EQ(found(), "");
    EXPECT_EQ(query({"", ""}), "12345");
    EXPECT_EQ(query({"672", "0103"}), "3");
    EXPECT_TRUE(boxes.shown.isEmpty());
    // Letters don't get in.
    EXPECT_EQ(query({"6x7", "y"}), "12345");
    EXPECT_EQ(query({"999", "0103"}), "");
    EXPECT_EQ(boxes.texts(), QStringList{"没有找到符合条件的数据！"});
    EXPECT_EQ(qobject_cast<QLineEdit *>(QApplication::focusWidget())->selectedText(), "999");
}

TEST_F(QueryTest, IssueDatesIncludeBothDaysWhole)
{
    open("w_lomt_cxfpkjrq");
    const QDate today = QDate::currentDate();
    const auto edits = window->findChildren<QLineEdit *>(QString(), Qt::FindDirectChildrenOnly);
    EXPECT_EQ(dateIn(edits.first()), QDate(today.year(), today.month(), 1));
    EXPECT_EQ(dateIn(edits.last()), today);

    EXPECT_EQ(query({"20260701", "20260702"}), "23");
    // The dates are reversed, so no search runs and "23" is still the result of the query before.
    EXPECT_EQ(query({"20260702", "20260701"}), "23");
    EXPECT_EQ(lastBox(), "开具起始日期不应该大于开具终止日期！");
    press({Qt::Key_Down, Qt::Key_Up});
    query({"20260701", "20260230"});
    EXPECT_EQ(lastBox(), "请正确填写开具终止日期！");
    EXPECT_EQ(QApplication::focusWidget(), edits.last());
    press({Qt::Key_Up});
    query({"", "20260730"});
    EXPECT_EQ(lastBox(), "请正确填写开具起始日期！");
}

TEST_F(QueryTest, VoidedInvoicesAreFoundByTheDayAndThePersonOfTheVoid)
{
    open("w_lomt_cxfpzfrq");
    EXPECT_EQ(query({"20260701", "20260731"}), "3");
    EXPECT_EQ(query({"20260731", "20260801"}), "35");
    open("w_lomt_cxfpzfr");
    // An empty name does not find 00000105, which is voided but has null for the person.
    EXPECT_EQ(query({""}), "3");
    EXPECT_EQ(query({" 五 "}), "3");
    EXPECT_EQ(query({"张三"}), "");
}

TEST_F(QueryTest, DrawersAreFoundByAnyPartOfTheirName)
{
    open("w_lomt_cxfpkpr");
    EXPECT_EQ(query({"  "}), "1234");
    EXPECT_EQ(query({" 三 "}), "12");
    EXPECT_EQ(window->findChild<QLineEdit *>(QString(), Qt::FindDirectChildrenOnly)->text(), "三");
}

TEST_F(QueryTest, PercentAndUnderscoreAreTheOnlyWildcards)
{
    add("00000106", "2026-07-03 00:00:00", {"0", "0", "赵!\\六"}, {"A1", "B1"});
    open("w_lomt_cxfpkpr");
    // "张_丰" fits only 张三丰 and "张%" also 张三, while "!" and the backslash have to match themselves.
    // The first entry spells out std::pair so that the braces after it can take that type.
    for (const auto &[name, invoices] : {std::pair{"张_丰", "2"}, {"张%", "12"}, {"!", "6"}, {"!\\六", "6"}})
        EXPECT_EQ(query({name}), invoices) << name;
}

TEST_F(QueryTest, AFailedQueryLeavesNoOldRows)
{
    open("w_lomt_cxfpkpr");
    EXPECT_EQ(query({"三"}), "12");
    // Without the column the next query fails, and found() must then be empty instead of repeating
    // "12".
    ASSERT_EQ(sqlca.execute("alter table BDQMRLXVDCNZK rename column KPR to GONE"), 0);
    EXPECT_EQ(query({"三"}), "");
    EXPECT_EQ(boxes.shown.last().title, "出错信息");
}

class CombinedQueryTest : public QueryTest {
protected:
    // Bypasses the keyboard, so the value reaches the search as given: "a2 " is only then expected
    // to become "A2".
    void set(const QString &column, const Value &value) { form->store().setValue(1, column, value); }

    QString search()
    {
        click(button("查询"));
        return found();
    }

    void choose(const QString &group, const QString &text)
    {
        // Caption and tag must both match. If no button fits, nothing is clicked, and only the
        // next expected result shows it.
        for (QRadioButton *choice : window->findChildren<QRadioButton *>()) {
            if (choice->text() == text && tagOf(choice).contains(group))
                click(choice);
        }
    }

    QString count() const
    {
        for (const QLabel *label : window->findChildren<QLabel *>()) {
            if (tagOf(label) == "查询结果条数！")
                return label->text();
        }
        return {};
    }
};

TEST_F(CombinedQueryTest, BeginsWithThisMonthAndTheOwnMachine)
{
    gs_skpbh = "661";
    gs_dkdw_dm = "C1";
    gs_yh_mc = "张三";
    open("w_lomt_cxfpcomplex");
    const QDate today = QDate::currentDate();
    EXPECT_EQ(form->store().dateTime(1, u"kprq").date(), QDate(today.year(), today.month(), 1));
    EXPECT_EQ(form->store().dateTime(1, u"kpsj").date(), today);
    EXPECT_EQ(form->store().text(1, u"jqbh"), "661");
    EXPECT_EQ(form->store().text(1, u"cyrsbh"), "C1");
    EXPECT_EQ(form->store().text(1, u"kpr"), "张三");
    EXPECT_EQ(count(), "0");
    EXPECT_FALSE(button("打印")->isEnabled());

    set("kprq", Value());
    set("kpsj", Value());
    // Emptying the dates makes the result independent of the day the test runs. The drawer 张三 is
    // matched as a part, so 张三丰 is found too. The search itself fills blank bounds with the widest
    // range, as checked below.
    EXPECT_EQ(search(), "12");
    EXPECT_EQ(count(), "2");
    EXPECT_TRUE(button("打印")->isEnabled());
    EXPECT_EQ(form->store().text(1, u"kprq"), "1950-01-01 00:00:00");
    EXPECT_EQ(form->store().text(1, u"kpsj"), "2999-12-31 00:00:00");
    EXPECT_EQ(form->store().text(1, u"jdhm"), "00000001");
    EXPECT_EQ(form->store().text(1, u"skm"), "99999999");
}

TEST_F(CombinedQueryTest, EachCriterionNarrowsTheResult)
{
    open("w_lomt_cxfpcomplex");
    set("kprq", QDate(2026, 7, 1));
    set("kpsj", QDate(2026, 7, 3));
    EXPECT_EQ(search(), "234");
    set("shrsbh", "a2 ");
    EXPECT_EQ(search(), "23");
    EXPECT_EQ(form->store().text(1, u"shrsbh"), "A2");
    set("fhrsbh", "a1");
    EXPECT_EQ(search(), "3");
    set("shrsbh", "");
    set("fhrsbh", "");
    choose("抵扣方", "无抵扣方");
    // The criteria add up from here: this choice keeps the invoices with dkbz "0", the void choice
    // then leaves only 00000103, and a first number of 00000104 excludes that one as well.
    EXPECT_EQ(search(), "23");
    choose("发票", "作废发票");
    EXPECT_EQ(search(), "3");
    set("jdhm", "00000104");
    EXPECT_EQ(search(), "");
    EXPECT_EQ(lastBox(), "没有找到符合条件的数据！");
    EXPECT_EQ(count(), "0");
    EXPECT_FALSE(button("打印")->isEnabled());
}

TEST_F(CombinedQueryTest, TheFirstFaultIsToldAndLeavesTheResult)
{
    struct Case {
        QString column;
        Value value;
        QString message;
    };
    // Faults pile up, and the list runs against the order of the checks: each new fault must be
    // the one told although the earlier ones remain. A new case therefore belongs where its check
    // comes. The drawer "-" has no message, but a search with it would find nothing, so an
    // unchanged "1234" shows that none ran. 3000-01-01 is later than the 2999-12-31 that the first
    // search fills in.
    const QList<Case> cases = {
        {"kpr", "-", {}},
        {"zgswjg_dm", "11a", "主管税务机关代码只能是数字！"},
        {"cyrsbh", "C-1", "纳税人识别号只能是数字或字母！"},
        {"fhrsbh", "B-1", "纳税人识别号只能是数字或字母！"},
        {"shrsbh", "A-1", "纳税人识别号只能是数字或字母！"},
        {"jqbh", "1234567890123", "机器编号只能是数字！"},
        {"skm", "1234567", "发票终止号码长度为８位数字！"},
        {"jdhm", "1234567", "发票起始号码长度为８位数字！"},
        {"jddm", "1234567890123", "发票代码只能是数字！"},
        {"kprq", QDate(3000, 1, 1), "开票起始日期晚于开票终止日期！"},
    };
    open("w_lomt_cxfpcomplex");
    set("kprq", Value());
    set("kpsj", Value());
    EXPECT_EQ(search(), "1234");
    for (const Case &fault : cases) {
        set(fault.column, fault.value);
        if (fault.message.isEmpty())
            continue;
        EXPECT_EQ(search(), "1234");
        EXPECT_EQ(boxes.shown.last().title, "错误信息");
        EXPECT_EQ(lastBox(), fault.message);
        EXPECT_EQ(form->currentColumnName(), fault.column);
    }
}

TEST_F(CombinedQueryTest, ADayThatDoesNotExistIsNotSearchedFor)
{
    open("w_lomt_cxfpcomplex");
    // Typed instead of set, because a QDate cannot hold 30 February; the day exists only as text
    // in the editor, where it has to stay after the message.
    type("20260230");
    search();
    EXPECT_EQ(boxes.texts(), QStringList{"请正确填写开票起始日期！"});
    EXPECT_EQ(form->editedText(), "2026-02-30");
}

TEST_F(CombinedQueryTest, ATaxpayerIsFoundInEitherRole)
{
    open("w_lomt_cxfpnsrsbh");
    set("kprq", Value());
    set("kpsj", Value());
    set("shrsbh", "a1");
    // 00000101 has A1 as shrsbh, 00000103 has it as fhrsbh.
    EXPECT_EQ(search(), "13");
    set("shrsbh", "");
    EXPECT_EQ(search(), "1234");
}

TEST_F(CombinedQueryTest, EnterLeadsThroughTheFormToTheButtonOnlyIfWanted)
{
    open("w_lomt_cxfpnsrsbh");
    for (int field = 0; field < 10; ++field)
        press({Qt::Key_Enter});
    EXPECT_EQ(QApplication::focusWidget(), button("查询"));
    // Changed while the window is open, so the setting must take effect without opening it again.
    gs_isenter = "0";
    form->setFocus();
    form->setCurrent(1, "kpr");
    press({Qt::Key_Enter});
    EXPECT_EQ(form->currentColumnName(), "kpr");
    EXPECT_NE(QApplication::focusWidget(), button("查询"));
}

TEST_F(CombinedQueryTest, AFieldOffersWhatTheInvoicesHold)
{
    open("w_lomt_cxfpcomplex");
    form->setCurrent(1, "shrsbh");
    press({Qt::Key_F4, Qt::Key_Down, Qt::Key_Enter});
    ASSERT_TRUE(form->list("shrsbh"));
    // A1, A2 and A3: the A2 of two invoices is offered once, and the blank of 00000105 is left
    // out.
    EXPECT_EQ(form->list("shrsbh")->rowCount(), 3);
    EXPECT_EQ(form->store().text(1, u"shrsbh").left(1), "A");
}

TEST_F(CombinedQueryTest, TheFoundInvoicesArePrintedIfThatIsWanted)
{
    const QDir folder(installation::path("print"));
    open("w_lomt_cxfpcomplex");
    set("kprq", Value());
    set("kpsj", Value());
    search();
    // The answers are used in turn: the first click is declined and must leave no file, the second
    // is accepted. The search before is needed because the print button is disabled without a
    // result.
    boxes.answers = {false, true};
    click(button("打印"));
    EXPECT_TRUE(folder.entryList(QDir::Files).isEmpty());
    EXPECT_EQ(lastBox(), "是否打印？");
    click(button("打印"));
    EXPECT_EQ(folder.entryList(QDir::Files).size(), 1);
    EXPECT_EQ(lastBox(), "数据打印成功！");
}

}
