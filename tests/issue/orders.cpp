/*
 * Checks that issuing, reversing, voiding and voiding blank survive lost answers, crashes, swapped
 * disks and locked databases without being done or saved twice. An order leaves a note before it
 * goes to the disk; saidAtLogin, or opening a window, settles the notes that are left by comparing
 * them with the disk and the database. Orders has the shared helpers, and EachOrder runs its tests
 * once for each row of DeedFacts. There begin() must come first, as it records the number, row and
 * pages that expectDoneOnce and expectNotDone compare with. A second process, other_clerk, plays
 * the program that dies or works at the same time.
 */
#include "support/orders.h"

#include "common/order_note.h"
#include "common/order_settling.h"
#include "device/replies.h"
#include "support/full_disk.h"

#include <QDir>

// Whatever the disk answers and whenever the program ends, an order is carried out once, saved once, and told as it is.

namespace {

const QString unsaved = "数据保存到数据库过程中失败！";
const QString tooMuch = "金额合计不能大于原始发票总金额！";

QString named(const QString &numbers, const QString &rest)
{
    // numbers may hold several numbers joined by "、". An empty rest leaves the two spaces at the
    // end, which comparisons with named(number, "") include.
    return "发票代码为：" + sampleCode + "  发票号码为：" + numbers + "  " + rest;
}

class Orders : public IssuingTest {
protected:
    void SetUp() override
    {
        IssuingTest::SetUp();
        // 500 numbers are plenty for the longest test: with reversals it makes 46 rounds, each
        // using one number for the original and one for the reversal, 92 together.
        beginWork({"--at", "2006-10-20 14:05:09", "--code", sampleCode, "--count", "500"});
    }

    // Answers yes to up to nine questions and returns the other boxes. Questions are also removed
    // from boxes.shown, so shown[0] is afterwards the first message; tests about a question itself
    // use click() instead.
    QStringList saidDuring(const std::function<void()> &work)
    {
        boxes.shown.clear();
        boxes.answers = QList<bool>(9, true);
        work();
        boxes.shown.removeIf([](const ShownBox &box) { return box.question; });
        return boxes.texts();
    }
    QStringList saidOn(QPushButton *button) { return saidDuring([button] { click(button); }); }
    QStringList saidOnOpening(Deed deed) { return saidDuring([deed] { windows::open(windowOf(deed)); }); }
    // Does what a login does with notes left behind. An empty result means that there was nothing
    // to tell, which many tests use as proof that no order is pending.
    QStringList saidAtLogin() { return saidDuring([] { settleNotedOrders(OtherDisks::Told); }); }

    QPushButton *prepare(Deed deed, const QString &invoice = {})
    {
        closeWindows();
        QPushButton *button = nullptr;
        // Preparing must be silent. As opening a window settles old notes, a test that expects
        // such a message calls prepareOrder itself.
        EXPECT_EQ(saidDuring([&] { button = prepareOrder(deed, invoice); }), QStringList());
        return button;
    }
    void closeWindows()
    {
        saidDuring([] { std::ranges::for_each(windows::sheets(), &Window::close); });
    }
    QString issue()
    {
        // Read before the order, because afterwards the disk already names the following number.
        const QString number = nextNumber();
        EXPECT_EQ(saidOn(prepare(Deed::Issue)).last(), "发票打印成功！");
        return number;
    }

    static QString nextNumber() { return readSegmentList(true, false).value().nextNumber; }
    // Two digits: 10 for a number still blank; the states after each order stand in the DeedFacts
    // table.
    static QString onDisk(const QString &number) { return readFormStatus(true, sampleCode, number, false).value(); }
    static QStringList rows(const QString &sql, const Values &arguments = {})
    {
        QStringList texts;
        EXPECT_GE(sqlca.select(sql, arguments, {{}}, [&texts](Values &row) {
            texts << row[0].text();
            return true;
        }), 0);
        return texts;
    }
    // Kind, length of the tax-control code, and number of lines.
    static QString stored(const QString &number)
    {
        // Without coalesce a missing code would turn the joined text into null. No row gives an
        // empty string, and a number saved twice shows up as two parts with "|" between them.
        return rows("select FPBZ || ' ' || length(coalesce(SKM, '')) || ' ' || (select count(*) from BDQMRLXVDCNZKQTXM"
                    " where JDHM = ?) from BDQMRLXVDCNZK where JDHM = ?", {number, number}).join('|');
    }
    // Since the last call.
    static QStringList takeLog()
    {
        const QStringList lines = rows("select RZ_YH_ID || ' ' || RZ_CZ_LX || ' ' || RZ_CZ_JG from QTXTRZGL"
                                       " order by RZ_JSQ");
        // Emptying the table makes each call report just what was logged since the one before, so
        // calling it twice for one check would lose lines.
        sqlca.execute("delete from QTXTRZGL");
        return lines;
    }
    static qsizetype pages() { return QDir(installation::path("print")).entryList({"*.pdf"}).size(); }
};

// What tells the four orders apart: the disk operation to disturb and the state, row and log line
// that a completed order leaves.
struct DeedFacts {
    Deed deed;
    const char *name;
    QString operation;
    // Reversal looks three times, the others once. muteLookUp lets so many answers through, and a
    // wrong number would disturb the checks instead of the look-up after the order.
    int statusLooks; // in the checks before the order
    QString status;
    QString stored;
    QString logLine;

    bool prints() const { return deed == Deed::Issue || deed == Deed::Reversal; }
    QString verb() const { return prints() ? "开具" : "作废"; }
    // GoogleTest takes the printed name as the end of the test's name through
    // PrintToStringParamName, so it may hold nothing but letters, digits and underscores.
    friend void PrintTo(const DeedFacts &facts, std::ostream *stream) { *stream << facts.name; }
};

class EachOrder : public Orders, public testing::WithParamInterface<DeedFacts> {
protected:
    // Chooses what the next order is about.
    void begin()
    {
        // A reversal or void needs an issued invoice. The old one is used up once the last order
        // went through, which shows in the state of form, so loops get a fresh one just when they
        // need it.
        if (facts.deed == Deed::Reversal || facts.deed == Deed::Void) {
            // One that an order has left as it was serves again.
            if (invoice.isEmpty() || onDisk(form) == facts.status)
                invoice = issue();
        }
        closeWindows();
        nextBefore = nextNumber();
        // A void changes the invoice itself; the other three use up the next number. Both are read
        // after issue(), which moves the number on and prints a page.
        form = facts.deed == Deed::Void ? invoice : nextBefore;
        storedBefore = stored(form);
        pagesBefore = pages();
        // Drops the log lines of the preparation, so that later just those of the order are seen.
        takeLog();
    }

    // The boxes of an order that went through, without questions.
    // IsLeftToItsProgramAsLongAsThatLives also uses them as the places at which the other program
    // is stopped.
    QStringList success() const
    {
        if (!facts.prints())
            return {"发票作废成功！"};
        return {"准备打印发票，请把发票代码为：" + sampleCode + " 和发票号码为：" + form + " 的发票放入打印机中！",
                "发票打印成功！"};
    }
    QStringList unknown() const
    {
        return {"税控盘没有应答，不能确定此张发票是否已经" + facts.verb() + "！请检查税控盘，然后再次"
                + (facts.prints() ? "打印！" : "作废！")};
    }
    QStringList settled() const { return {named(form, "的发票已经" + facts.verb() + "，并已保存到数据库！")}; }

    void muteLookUp() const
    {
        // Three failures in a row are needed, since a single lost answer is made good by asking
        // again. The skipped looks are the ones made before the order.
        taxoffice({"fail", "GetInvoStatus", "-2", "--skip", QString::number(facts.statusLooks), "--times", "3"});
    }
    // Carried out, but nobody knows.
    QPushButton *giveUnanswered()
    {
        QPushButton *button = prepare(facts.deed, invoice);
        // The disk does its work and then reports -5, so the error alone can't show whether the
        // order was carried out. With the look-up silenced too, it stays open and its note
        // remains.
        taxoffice({"fail", facts.operation, "-5", "--after"});
        muteLookUp();
        EXPECT_EQ(saidOn(button), unknown());
        return button;
    }

    void expectDoneOnce(const QString &user, bool printed)
    {
        EXPECT_EQ(onDisk(form), facts.status);
        // The comparison adds 1 for all but the void: a blank void uses up a number too, while
        // voiding an issued invoice uses none.
        EXPECT_EQ(nextNumber().toInt(), nextBefore.toInt() + (facts.deed != Deed::Void));
        EXPECT_EQ(stored(form), facts.stored);
        // Exactly one line, under the clerk who gave the order, even if somebody else settled it.
        // The log is emptied by this.
        EXPECT_EQ(takeLog(), QStringList{user + ' ' + facts.logLine});
        EXPECT_EQ(pages(), pagesBefore + (printed && facts.prints()));
        // A silent login shows that the note is gone as well.
        EXPECT_EQ(saidAtLogin(), QStringList());
    }
    void expectNotDone()
    {
        EXPECT_NE(onDisk(form), facts.status);
        // The row is compared with the one from begin(), not with nothing, because a void's
        // invoice is already stored before the order.
        EXPECT_EQ(stored(form), storedBefore);
        EXPECT_EQ(takeLog(), QStringList());
    }

    void startOtherClerk(QProcess &clerk, const QString &staysAt) const
    {
        // The last argument is the text of the box at which the process stops; it then writes
        // something and waits for a line. "-" is given where the disk fault ends it.
        clerk.start(QCoreApplication::applicationDirPath() + "/other_clerk",
                    {QString::number(int(facts.deed)), invoice, staysAt});
    }

    const DeedFacts &facts = GetParam();
    QString invoice; // to be reversed or voided
    QString form;    // that the order changes
    QString nextBefore;
    QString storedBefore;
    qsizetype pagesBefore = 0;
};

// 144 is the length of the tax-control code and the last digit of stored counts fee lines; a blank
// void has neither. The empty prefix gives test names such as
// EachOrder.IsNotGivenWithoutItsNote/Issue.
INSTANTIATE_TEST_SUITE_P(
    , EachOrder,
    testing::Values(
        DeedFacts{Deed::Issue, "Issue", "MakeoutInvo", 1, "00", "0 144 1", "03 Varnel统一发票开具成功！"},
        DeedFacts{Deed::Reversal, "Reversal", "MakeoutInvo", 3, "01", "2 144 1", "03 Varnel统一发票开具成功！"},
        DeedFacts{Deed::Void, "Void", "BlankoutInvo", 1, "03", "1 144 1", "04 Varnel统一发票数据作废成功！"},
        DeedFacts{Deed::BlankVoid, "BlankVoid", "BlankoutInvo", 1, "02", "1 0 0", "04 Varnel统一发票纸张作废成功！"}),
    testing::PrintToStringParamName());

TEST_P(EachOrder, IsCarriedOutOnceWhateverTheDiskAnswers)
{
    const struct {
        QString status;
        QString told;
        // Set for answers that by themselves say that the order was not carried out. The others
        // leave it open and need a look at the disk's state.
        bool isRefusal = false;
    } answers[] = {
        {"-1 --code 09D111", "操作税控盘或传输盘错误：存储介质已满，不能增加新的数据！", true},
        {"-3", "参数错误！", true},
        {"-1 --code 09E102", "操作税控盘或传输盘错误：命令执行超时！"},
        {"-1 --code 09E103", "盘操作错误！错误代码为：09E103:09E103 ！"},
        {"-1 --code 040000", "硬件错误！读写大容量存储介质时发生错误！"},
        {"-1 --code 050000", "非法请求！命令有错或不支持！"},
        {"-1 --code 09D203", "操作税控盘或传输盘错误：级联操作错误！"},
        {"-1 --code 07ABCD", "盘操作错误！错误代码为：07ABCD ！"},
        {"-2 --times 3", "通讯错误！"},
        {"-5", "盘时钟芯片掉电！"},
        {"7", "盘操作异常(7)！"},
        {"0 --times 3 --reply " + QString(143, 'A'), "通讯错误！"},
    };
    for (const auto &[status, told, isRefusal] : answers) {
        // A garbled reply is tried with the printing orders, which get a tax-control code back.
        // Its 143 characters are one short of the 144 that are expected.
        if (status.startsWith('0') && !facts.prints())
            continue;
        // after means that the disk did the work before it answered wrongly, mute that the look-up
        // afterwards gets no answer either.
        for (const auto &[after, mute] : {std::pair(false, false), {false, true}, {true, false}, {true, true}}) {
            // A disk that does what it has refused, and then keeps silent, can't be seen through.
            if (isRefusal && after && mute)
                continue;
            const QString fault = "fail " + facts.operation + ' ' + status + (after ? " --after" : "");
            SCOPED_TRACE(fault.toStdString() + (mute ? ", and no answer to the look-up" : ""));
            begin();
            QPushButton *button = prepare(facts.deed, invoice);
            taxoffice(fault.split(' '));
            if (mute)
                muteLookUp();

            // If neither the answer nor the look-up tells, the outcome is unknown. If the disk did
            // nothing and this can be known, the error is told and the note is gone. In the
            // remaining case, done and visible, there is no extra click: the look-up turns the
            // error into success at once.
            if (mute && !isRefusal) {
                ASSERT_EQ(saidOn(button), unknown());
            } else if (!after) {
                ASSERT_EQ(saidOn(button), QStringList{told});
                expectNotDone();
                EXPECT_TRUE(orderNotes().isEmpty());
            }
            // For most combinations this is the second click. It has to end in success whether the
            // disk did the work the first time or not, and expectDoneOnce shows that it wasn't
            // done again.
            ASSERT_EQ(saidOn(button), success());
            expectDoneOnce("CLERK", true);
        }
    }
}

TEST_P(EachOrder, IsRepeatedWithoutAWordAfterOneLostAnswer)
{
    for (const char *when : {"", " --after"}) {
        begin();
        QPushButton *button = prepare(facts.deed, invoice);
        // The lost answer is tried before and after the disk has done the work. In the second case
        // a blind repetition would use up another number or be refused.
        taxoffice(("fail " + facts.operation + " -2" + when).split(' '));
        EXPECT_EQ(saidOn(button), success()) << when;
        expectDoneOnce("CLERK", true);
    }
}

TEST_P(EachOrder, ARefusalOfTheRepetitionSaysNothingOfTheFirstAttempt)
{
    begin();
    QPushButton *button = prepare(facts.deed, invoice);
    taxoffice({"fail", facts.operation, "-2", "--after"});
    // The faults are met in this order: the first attempt works but its answer is lost, and the
    // repetition is refused. The refusal may well be due to the first attempt, so it must not be
    // told as a failure.
    taxoffice({"fail", facts.operation, "-1", "--code", "09D108"});
    muteLookUp();
    EXPECT_EQ(saidOn(button), unknown());
    EXPECT_EQ(saidOn(button), success());
    expectDoneOnce("CLERK", true);
}

TEST_P(EachOrder, IsFoundAgainAfterTheProgramDiedAtTheDisk)
{
    for (const bool after : {false, true}) {
        begin();
        // This fault ends the calling program at the disk, either before or after the work is
        // done. Its note is then all that is left of the order.
        taxoffice(("fail " + facts.operation + " kill" + (after ? " --after" : "")).split(' '));
        QProcess clerk;
        startOtherClerk(clerk, "-");
        ASSERT_TRUE(clerk.waitForFinished(120000));
        // Makes sure that the process really died at the fault and didn't end by itself, which
        // would leave nothing to find.
        ASSERT_EQ(clerk.exitStatus(), QProcess::CrashExit);
        if (after) {
            // The one who opens the window settles it, but the log names OTHER. The paper was
            // never printed, so for printing orders the note points to the reprint.
            EXPECT_EQ(saidOnOpening(facts.deed), settled());
            EXPECT_EQ(boxes.shown.value(0).note.contains("发票补打"), facts.prints());
            expectDoneOnce("OTHER", false);
        } else {
            EXPECT_EQ(saidAtLogin(), QStringList{named(form, "的发票上次没有" + facts.verb() + "成功！")});
            expectNotDone();
        }
    }
}

TEST_P(EachOrder, ThatHadNoEffectIsToldUntilAClerkHasHeardOfIt)
{
    begin();
    taxoffice({"fail", facts.operation, "kill"});
    QProcess clerk;
    startOtherClerk(clerk, "-");
    ASSERT_TRUE(clerk.waitForFinished(120000));
    const QStringList told = {named(form, "的发票上次没有" + facts.verb() + "成功！")};
    // With "1" the message is given but the note stays for a clerk; with "2" it is given once more
    // and then dropped. An order without effect raises no warning about unsettled orders.
    gs_yh_lx = "1";
    EXPECT_EQ(saidAtLogin(), told);
    EXPECT_EQ(boxes.shown[0].note, "如果仍然需要，请重新" + facts.verb() + "。\n开票员登录时将再次提示。");
    EXPECT_EQ(unsettledOrdersWarning(), "");

    gs_yh_lx = "2";
    EXPECT_EQ(saidAtLogin(), told);
    EXPECT_EQ(boxes.shown[0].note, "如果仍然需要，请重新" + facts.verb() + "。");
    EXPECT_EQ(saidAtLogin(), QStringList());
}

TEST_P(EachOrder, IsLeftToItsProgramAsLongAsThatLives)
{
    for (qsizetype step = 0; step < success().size(); ++step) {
        begin();
        const QString box = success().at(step);
        QProcess clerk;
        startOtherClerk(clerk, box);
        ASSERT_TRUE(clerk.waitForReadyRead(120000));
        // The note belongs to a living process, so the login must neither settle nor mention it.
        // Otherwise two programs could save the same invoice.
        EXPECT_EQ(saidAtLogin(), QStringList());
        clerk.kill();
        ASSERT_TRUE(clerk.waitForFinished());
        // At the last box everything is saved and printed, so killing the program leaves nothing
        // to tell. At the request for paper the disk has already issued the invoice but no page
        // exists, so the login saves it.
        const bool wasFinished = box == success().last();
        EXPECT_EQ(saidAtLogin(), wasFinished ? QStringList() : settled());
        expectDoneOnce("OTHER", wasFinished);
    }
}

TEST_P(EachOrder, WaitsForItsOwnDiskAfterTheWindowWasLeft)
{
    begin();
    giveUnanswered();
    boxes.answers = {true};
    windows::close(windowOf(facts.deed));
    // Leaving is allowed while the outcome is open, but the question says so, and the note takes
    // over from the window.
    EXPECT_TRUE(boxes.shown.last().note.startsWith("还不能确定此张发票是否已经" + facts.verb()));
    EXPECT_FALSE(unsettledOrdersWarning().isEmpty());

    taxoffice("unplug tax");
    EXPECT_EQ(saidAtLogin(), QStringList{named(form, "的发票不能确定是否已经" + facts.verb() + "，税控盘没有应答！")});

    // On this one the same number is still blank.
    const QString serial = std::exchange(gs_skpbh, QString());
    // The other disk has the same code and number range, so its blank number looks like an order
    // without effect. The note has to be matched with its own disk; gs_skpbh is emptied before
    // each change of disk.
    taxoffice({"plug", "tax", "661500000777", "--code", sampleCode});
    EXPECT_EQ(saidAtLogin(), QStringList{named(form, "的发票不在本税控盘中，不能确定上次的开具或作废是否已经完成！")});
    // Opening a window stays silent about an order of an absent disk, and the login leaves its row
    // as it was.
    EXPECT_EQ(saidOnOpening(Deed::Void), QStringList());
    EXPECT_EQ(stored(form), storedBefore);

    gs_skpbh.clear();
    taxoffice({"plug", "tax", serial});
    EXPECT_EQ(saidAtLogin(), settled());
    expectDoneOnce("CLERK", false);
    EXPECT_EQ(unsettledOrdersWarning(), "");
}

TEST_P(EachOrder, IsSettledBeforeTheFormOpensIfTheDiskAnswersAfterTheBox)
{
    begin();
    QPushButton *button = prepare(facts.deed, invoice);
    // Without --after the disk did nothing, but the silenced look-up hides that, so closing the
    // window leaves an open note.
    taxoffice({"fail", facts.operation, "-5"});
    muteLookUp();
    ASSERT_EQ(saidOn(button), unknown());
    closeWindows();

    // Not there for the first look, and back for the next.
    taxoffice("fail GetCurStatus -2");
    taxoffice("fail OpenDisk -2");
    EXPECT_EQ(saidOnOpening(facts.deed),
              QStringList({named(form, "的发票不能确定是否已经" + facts.verb() + "，税控盘没有应答！"),
                           named(form, "的发票上次没有" + facts.verb() + "成功！")}));
    EXPECT_EQ(saidOn(prepare(facts.deed, invoice)), success());
    expectDoneOnce("CLERK", true);
}

TEST_P(EachOrder, NamesASwappedDiskWhileItsOutcomeIsUnknown)
{
    begin();
    QPushButton *button = giveUnanswered();
    taxoffice({"plug", "tax", "661500000777", "--code", sampleCode});
    // The new disk can't tell what the old one did, so the outcome stays unknown, and the box's
    // note gives the swap as the reason.
    EXPECT_EQ(saidOn(button), unknown());
    EXPECT_EQ(boxes.shown.last().note, "税控盘被更换过，请重新启动本程序！");
}

TEST_P(EachOrder, CanBeSettledWhileItsWindowWaits)
{
    begin();
    QPushButton *button = giveUnanswered();
    // The order's own window leaves its order alone, since it is still waiting for a repetition
    // there; opening another window settles it.
    EXPECT_EQ(saidOnOpening(facts.deed), QStringList());
    EXPECT_EQ(saidOnOpening(facts.deed == Deed::Void ? Deed::Issue : Deed::Void), settled());
    boxes.answers = {false};
    windows::close(windowOf(facts.deed));
    // Once settled, closing asks the plain question without the warning. The answer no keeps the
    // window, whose button must still finish the work without saving or logging twice.
    EXPECT_EQ(boxes.shown.last(), (ShownBox{"提示信息", "是否退出？", true}));
    EXPECT_EQ(saidOn(button), success());
    expectDoneOnce("CLERK", true);
}

TEST_P(EachOrder, IsNotGivenWithoutItsNote)
{
    begin();
    QPushButton *button = prepare(facts.deed, invoice);
    {
        // The note can't be written as long as full exists. It has to be on file before the disk
        // gets the order, because after a crash nothing else would tell of it.
        const FullDisk full;
        EXPECT_EQ(saidOn(button), QStringList{"无法写入文件，没有" + facts.verb() + "此张发票！"});
    }
    expectNotDone();
    EXPECT_EQ(saidOn(button), success());
    expectDoneOnce("CLERK", true);
}

TEST_P(EachOrder, IsSavedAndLoggedOnceALockedDatabaseIsFree)
{
    begin();
    QPushButton *button = prepare(facts.deed, invoice);
    {
        Transaction other;
        other.settings = sqlca.settings;
        ASSERT_TRUE(other.connect());
        // The uncommitted update holds the write lock until lock is destroyed at the end of the
        // block. The row count proves that something was written, without which the database might
        // not be locked.
        UnitOfWork lock(other);
        ASSERT_GT(other.execute("update QTYHXX set ISENTER = '0'"), 0);
        EXPECT_EQ(saidOn(button), QStringList{unsaved} + success());
        EXPECT_EQ(saidAtLogin(), QStringList{named(form, "的发票已经" + facts.verb() + "，但还不能保存到数据库！")});
    }
    EXPECT_EQ(saidAtLogin(), settled());
    EXPECT_EQ(stored(form), facts.stored);
    // The failed attempt is logged as well, as type 09 with the word for success replaced: "03
    // …成功！" becomes "09 …失败！". These two lines are why expectDoneOnce doesn't fit.
    EXPECT_EQ(takeLog(), QStringList({"CLERK 09" + facts.logLine.mid(2).replace("成功", "失败"),
                                      "CLERK " + facts.logLine}));
    EXPECT_EQ(saidAtLogin(), QStringList());
}

TEST_F(Orders, ANegativeFormThatOpenedWithoutItsDiskSettlesBeforeItTakesANumber)
{
    const QString invoice = issue();
    taxoffice("fail MakeoutInvo kill");
    QProcess::execute(QCoreApplication::applicationDirPath() + "/other_clerk", {"0", "", "-"});
    taxoffice("unplug tax");
    saidOnOpening(Deed::Reversal);
    taxoffice("plug tax");
    // The window opened without a disk, so the note could not be settled then. Loading takes up
    // the number 00001002 and therefore has to settle first.
    EXPECT_EQ(saidDuring([&] { loadInvoice(windows::find("w_lomt_fptp"), invoice); }),
              QStringList{named("00001002", "的发票上次没有开具成功！")});
    EXPECT_TRUE(orderNotes().isEmpty());
}

TEST_F(Orders, ANumberThatWentToAnotherShipmentIsNotTakenForTheNotedOne)
{
    const struct {
        Deed deed;
        QString operation;
        QString told;
    } failures[] = {{Deed::Issue, "MakeoutInvo", "的发票上次没有开具成功！"},
                    {Deed::BlankVoid, "BlankoutInvo", "的发票上次没有作废成功！"}};
    for (const auto &[deed, operation, told] : failures) {
        const QString number = nextNumber();
        // Prepared before the other program dies, since opening the window later would settle the
        // note. Both thus aim at the same number, and this one gets it.
        QPushButton *print = prepare(Deed::Issue);
        taxoffice({"fail", operation, "kill"});
        QProcess::execute(QCoreApplication::applicationDirPath() + "/other_clerk",
                          {QString::number(int(deed)), "", "-"});
        EXPECT_EQ(saidOn(print).last(), "发票打印成功！");
        // The number is now issued, which could be mistaken for success of the noted order. The
        // message must say that the order failed and that the other invoice isn't affected.
        EXPECT_EQ(saidAtLogin(), QStringList{named(number, told)});
        EXPECT_TRUE(boxes.shown[0].note.startsWith("此号码后来已用于另一张发票，那张发票不受影响。"));
        EXPECT_FALSE(boxes.shown[0].note.contains("作废"));
        EXPECT_EQ(takeLog().size(), 1);
    }
}

TEST_F(Orders, AnInvoiceThatMayNotBeOnPaperIsToldUntilAClerkHasHeardOfIt)
{
    taxoffice("fail MakeoutInvo kill --after");
    QProcess::execute(QCoreApplication::applicationDirPath() + "/other_clerk", {"0", "", "-"});
    const QStringList told = {named("00001001", "的发票已经开具，并已保存到数据库！")};
    gs_yh_lx = "1";
    EXPECT_NE(unsettledOrdersWarning(), "");
    EXPECT_EQ(saidAtLogin(), told);
    // Saved by the first login, so nothing is unsettled any more. The message is still repeated
    // for the clerk, who may have to print the paper, but the log keeps one line.
    EXPECT_EQ(unsettledOrdersWarning(), "");

    gs_yh_lx = "2";
    EXPECT_EQ(saidAtLogin(), told);
    EXPECT_EQ(saidAtLogin(), QStringList());
    EXPECT_EQ(takeLog().size(), 1);
}

TEST_F(Orders, AFormThatWasVoidedBlankMeanwhileWasNotIssued)
{
    QPushButton *voidIt = prepare(Deed::BlankVoid);
    taxoffice("fail MakeoutInvo kill");
    QProcess::execute(QCoreApplication::applicationDirPath() + "/other_clerk", {"0", "", "-"});
    EXPECT_EQ(saidOn(voidIt).last(), "发票作废成功！");
    // The number is no longer blank on the disk, but it was voided, not issued. Looking merely for
    // "not blank" would report the issue as done.
    EXPECT_EQ(saidAtLogin(), QStringList{named("00001001", "的发票上次没有开具成功！")});
}

TEST_F(Orders, InvoicesThatWereNotSavedAreToldTogether)
{
    QPushButton *print = prepare(Deed::Issue);
    // The trigger refuses each header row, so the invoices exist on the disk while their notes
    // pile up.
    sqlca.execute("create trigger REFUSE before insert on BDQMRLXVDCNZK begin select raise(abort, 'no'); end");
    for (int invoice = 0; invoice < 3; ++invoice) {
        EXPECT_EQ(saidOn(print).first(), unsaved);
        saidOn(buttonOf(windows::find("w_lomt_fpkj"), "下一张"));
        prepareOrder(Deed::Issue, {});
    }
    QPushButton *zf = nullptr;
    // prepareOrder is called directly because a message is expected. Three pending invoices make
    // one box, with the numbers joined.
    EXPECT_EQ(saidDuring([&] { zf = prepareOrder(Deed::Void, "00001002"); }),
              QStringList{named("00001001、00001002、00001003", "的发票已经开具，但还不能保存到数据库！")});
    EXPECT_EQ(saidOn(zf), QStringList({unsaved, "发票作废成功！"}));

    sqlca.execute("drop trigger REFUSE");
    // The voided invoice gets its own message, and the other two share one although their numbers
    // aren't adjacent. The second row must be stored as voided straight away.
    EXPECT_EQ(saidAtLogin(), QStringList({named("00001001、00001003", "的发票已经开具，并已保存到数据库！"),
                                          named("00001002", "的发票已经作废，并已保存到数据库！")}));
    EXPECT_EQ(rows("select FPBZ from BDQMRLXVDCNZK order by JDHM"), QStringList({"0", "1", "0"}));
    EXPECT_TRUE(orderNotes().isEmpty());
}

TEST_F(Orders, WhatCanNeverBeSavedIsToldOnce)
{
    // Either the disk no longer has the details to save, or the database has another invoice under
    // the number. Trying again can't help in these cases, so the note goes after one message.
    const std::pair<std::function<void(const QString &)>, QString> obstacles[] = {
        {[](const QString &number) { taxoffice({"forget", sampleCode, number}); },
         "的发票明细数据已被删除，不能保存到数据库！"},
        {[](const QString &number) {
             sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, JDHM, SKM) values (?, ?, 'OLD')", {sampleCode, number});
         },
         "的发票与数据库不符，不能保存到数据库！"}};
    for (const auto &[obstruct, told] : obstacles) {
        const QString number = nextNumber();
        taxoffice("fail MakeoutInvo kill --after");
        QProcess::execute(QCoreApplication::applicationDirPath() + "/other_clerk", {"0", "", "-"});
        obstruct(number);
        EXPECT_EQ(saidAtLogin(), QStringList{named(number, told)});
        EXPECT_EQ(takeLog(), QStringList{"OTHER 09 Varnel统一发票开具失败！"});
        EXPECT_EQ(saidAtLogin(), QStringList());
    }
    // The foreign row is left untouched, and neither of the two invoices was added.
    EXPECT_EQ(rows("select SKM from BDQMRLXVDCNZK"), QStringList{"OLD"});
}

TEST_F(Orders, ANumberThatTheDatabaseHoldsIsNotUsedAgain)
{
    const QString invoice = issue();
    for (const Deed deed : {Deed::Issue, Deed::Reversal, Deed::BlankVoid}) {
        const QStringList refusal = {named("00001002", "的发票在数据库中已经存在，税控盘与数据库不符，不能")
                                     + (deed == Deed::BlankVoid ? "作废" : "开具") + "此张发票！"};
        QPushButton *button = prepare(deed, invoice);
        // Inserted after the window was prepared, so the click itself has to notice it. The
        // opening below must notice it as well.
        sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, JDHM) values (?, '00001002')", {sampleCode});
        EXPECT_EQ(saidOn(button), refusal);
        EXPECT_FALSE(button->isEnabled());
        EXPECT_EQ(saidOnOpening(deed), refusal);
        // The refusal has to come before the order reaches the disk, whose number stays blank.
        EXPECT_EQ(onDisk("00001002"), "10");
        sqlca.execute("delete from BDQMRLXVDCNZK where JDHM = '00001002'");
    }
}

TEST_F(Orders, ALockedFormIsPreparedAnewWhenItIsChosenAgain)
{
    const QString invoice = issue();
    for (const Deed deed : {Deed::Issue, Deed::Reversal, Deed::Void, Deed::BlankVoid}) {
        QPushButton *button = prepare(deed, invoice);
        const RecordStore &header = IssuingControls(windowOf(deed)).main->store();
        // One that isn't locked keeps what is in it.
        EXPECT_EQ(header.text(1, u"shr"), deed == Deed::BlankVoid ? "" : "甲公司");
        // The clock stands on this very day, which already counts as too late; the click is
        // refused and locks the form.
        taxoffice("set --deadline 2006-10-20");
        EXPECT_EQ(saidOn(button).size(), 1);
        EXPECT_FALSE(button->isEnabled());

        taxoffice("set --deadline 2006-12-31");
        EXPECT_EQ(saidOnOpening(deed), QStringList());
        EXPECT_EQ(header.text(1, u"shr"), "");
        // A void starts without an invoice, so its button stays off until one is loaded; the other
        // forms are ready at once. The window is the same one, so button and header remain usable.
        EXPECT_EQ(button->isEnabled(), deed != Deed::Void);
    }
}

TEST_F(Orders, WhatIsTypedWhileTheFormIsPreparedArrives)
{
    saidOn(prepare(Deed::Issue));
    const IssuingControls form("w_lomt_fpkj");
    // Posted, not sent: the key waits in the queue while click() prepares the form, and
    // processEvents delivers it. It must land in the new form instead of being lost to a moved
    // focus. Qt deletes a posted event itself.
    QApplication::postEvent(room.windowHandle(), new QKeyEvent(QEvent::KeyPress, Qt::Key_7, {}, "7"));
    boxes.answers = {true};
    form.next->click();
    QApplication::processEvents();
    EXPECT_EQ(form.main->editedText(), "7");
}

TEST_F(Orders, OneLostStatusCostsNeitherTheNegativeFormNorTheInvoiceToReprint)
{
    const QString invoice = issue();
    const IssuingControls negative("w_lomt_fptp");
    taxoffice("fail GetInvoStatus -2 --times 3");
    EXPECT_EQ(saidDuring([&] { loadInvoice(negative.window, invoice); }), QStringList{"通讯错误！"});
    // Losing the status of the original is no reason to lock the form: it keeps its number and
    // another try is possible.
    EXPECT_TRUE(negative.main->isEnabled() && negative.print->isEnabled());
    EXPECT_EQ(negative.main->textOf("t_jdhm"), "00001002");

    const Window *reprint = windows::open("w_lomt_fpbd");
    saidDuring([&] { loadInvoice(reprint, invoice); });
    taxoffice("fail GetInvoStatus -2 --times 3");
    EXPECT_EQ(saidOn(buttonOf(reprint, "补打")), QStringList{"通讯错误！"});
    // The same button works again without loading anew; value(1) is the box after the request for
    // paper.
    EXPECT_EQ(saidOn(buttonOf(reprint, "补打")).value(1), "发票打印成功！");
}

TEST_F(Orders, AnInvoiceThatThePrinterWouldCutIsAskedAboutFirst)
{
    const QString invoice = issue();
    for (const Deed deed : {Deed::Issue, Deed::Reversal, Deed::Void}) {
        QPushButton *button = prepare(deed, invoice);
        // In place of the void, which prints nothing.
        if (deed == Deed::Void) {
            const Window *reprint = windows::open("w_lomt_fpbd");
            saidDuring([&] { loadInvoice(reprint, invoice); });
            button = buttonOf(reprint, "补打");
        }
        const auto before = std::pair(nextNumber(), pages());
        // Only the tax-control code goes beyond upright A4, by a millimetre.
        gs_prnset = {96, 96, 140, 110, 1.2, 9};
        // Yes to the order and no to the cut page. The refusal must come before anything is done,
        // so number, pages and notes are as before, and the next click can go through.
        boxes.answers = {true, false};
        click(button);
        EXPECT_EQ(boxes.shown.last().text, "是否仍然打印发票？");
        EXPECT_TRUE(boxes.shown.last().note.contains("PAPERSIZE"));
        EXPECT_EQ(std::pair(nextNumber(), pages()), before);
        EXPECT_TRUE(orderNotes().isEmpty());
        EXPECT_EQ(saidOn(button).last(), "发票打印成功！");
    }

    // With this margin the page fits, so a single yes is enough and the question about cutting
    // doesn't appear.
    gs_prnset.left = 110;
    QPushButton *print = prepare(Deed::Issue);
    boxes.answers = {true};
    click(print);
    EXPECT_EQ(boxes.shown.last().text, "发票打印成功！");
}

TEST_F(Orders, AllValidReversalsTogetherTakeBackAtMostTheWhole)
{
    const QString invoice = issue();
    const auto reverse = [&](const QString &total, const char *fault = nullptr) {
        QPushButton *print = prepare(Deed::Reversal, invoice);
        // The total is set in the store, past the checks made while typing, so the refusal comes
        // from printing itself. A fault is armed after loading and so meets that check.
        IssuingControls("w_lomt_fptp").main->store().setValue(1, u"hj", Decimal::parse(total));
        if (fault)
            taxoffice(fault);
        return saidOn(print).last();
    };
    EXPECT_EQ(reverse("-60.10"), "发票打印成功！");
    // 60.10 of 100.00 is taken back, which leaves 39.90: 39.91 is refused and 39.90 goes through,
    // after which not even 0.01 is left. A lost reading of the details doesn't loosen the limit.
    EXPECT_EQ(reverse("-39.91"), tooMuch);
    EXPECT_EQ(boxes.shown.last().note, "原始发票总金额为 100.00，其中已经开具负数发票 60.10。");
    EXPECT_EQ(reverse("-39.91", "fail ReadInvoDetail -2 --times 3"), tooMuch);
    EXPECT_EQ(reverse("-39.90"), "发票打印成功！");
    EXPECT_EQ(reverse("-0.01"), tooMuch);

    // Voids the reversal of 60.10, whose amount becomes free again, while the one of 39.90 still
    // counts.
    saidOn(prepare(Deed::Void, "00001002"));
    EXPECT_EQ(reverse("-60.11"), tooMuch);
    EXPECT_EQ(reverse("-60.10"), "发票打印成功！");
}

TEST_F(Orders, WhatSomebodyElseReversesDuringTheQuestionAboutACutInvoiceCountsToo)
{
    const QString invoice = issue();
    QProcess clerk;
    clerk.start(QCoreApplication::applicationDirPath() + "/other_clerk",
                {QString::number(int(Deed::Reversal)), invoice, "是否仍然打印发票？"});
    ASSERT_TRUE(clerk.waitForReadyRead(120000));
    EXPECT_EQ(saidOn(prepare(Deed::Reversal, invoice)).last(), "发票打印成功！");
    // The other process has passed its first checks and waits at its question, while the whole
    // invoice is reversed in between. The line lets it go on, and it must check again before it
    // orders: one negative row, and 00001003 still blank.
    clerk.write("\n");
    ASSERT_TRUE(clerk.waitForFinished(120000));
    EXPECT_EQ(clerk.exitCode(), 0);
    EXPECT_EQ(rows("select HJ from BDQMRLXVDCNZK where FPBZ = '2'").size(), 1);
    EXPECT_EQ(nextNumber(), "00001003");
}

TEST_F(Orders, TheQuestionBeforeAVoidNamesTheInvoiceAndAValidReversal)
{
    const auto noteBeforeVoid = [this](const QString &number) {
        QPushButton *button = prepare(Deed::Void, number);
        // Without a prepared yes the void isn't carried out, so the question is the one box and
        // the invoice can be used again below.
        boxes.answers.clear();
        click(button);
        EXPECT_EQ(boxes.texts(), QStringList{"是否作废此张发票？"});
        return boxes.shown.last().note;
    };
    const QString reversed = issue(), untouched = issue();
    saidOn(prepare(Deed::Reversal, reversed));
    const QString note = noteBeforeVoid(reversed);
    EXPECT_TRUE(note.startsWith(named(reversed, "")) && note.contains(named("00001003", ""))) << note.toStdString();
    EXPECT_EQ(noteBeforeVoid(untouched), named(untouched, ""));
    saidOn(prepare(Deed::Void, "00001003"));
    // A voided reversal is no longer named, since it takes nothing back any more.
    EXPECT_EQ(noteBeforeVoid(reversed), named(reversed, ""));
}

TEST_F(Orders, AReversalThatWasNotSavedCountsToo)
{
    const QString invoice = issue();
    QPushButton *print = prepare(Deed::Reversal, invoice);
    sqlca.execute("create trigger REFUSE before insert on BDQMRLXVDCNZK begin select raise(abort, 'no'); end");
    EXPECT_EQ(saidOn(print).first(), unsaved);
    saidDuring([&] { loadInvoice(windows::find("w_lomt_fptp"), invoice); });
    // The database doesn't know of the reversal yet, so the sum there would be too small. As long
    // as its note is open, a further one has to be refused.
    EXPECT_EQ(saidOn(print).last(), "原始发票还有一张负数发票没有处理完毕，现在不能再对它开具负数发票！");

    sqlca.execute("drop trigger REFUSE");
    // The click first settles the pending reversal and then counts it: the whole is taken back
    // already, so nothing remains.
    EXPECT_EQ(saidOn(print), QStringList({named("00001002", "的发票已经开具，并已保存到数据库！"), tooMuch}));

    // Without the table the sum can't be read. That must stop the order, not count as zero, so
    // 00001003 stays blank.
    sqlca.execute("alter table BDQMRLXVDCNZK rename to AWAY");
    EXPECT_TRUE(saidOn(print).last().startsWith("读取数据失败！"));
    EXPECT_EQ(onDisk("00001003"), "10");
}

}
