/*
 * Runs the complete application inside the test process and checks it from outside. run() calls
 * runApplication from the loaded library, which blocks in its event loop, while timers let a
 * scripted user type, click and trigger menu actions as soon as the login window has the focus.
 * When the script is done, the loop is ended with code 3, so 3 means that the program was still
 * running, while 0 or 1 is a result of its own. Checks read the recorded message boxes, the
 * program's globals and the database through sqlca, which the fixture disconnects before a run and
 * connects again after it.
 */
#include "base/globals.h"
#include "common/order_note.h"
#include "device/cipher.h"
#include "device/replies.h"
#include "fpmx/invoice_record.h"
#include "support/full_disk.h"
#include "support/disks.h"
#include "support/installation.h"
#include "support/print.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QAction>
#include <QApplication>
#include <QComboBox>
#include <QLibrary>
#include <QMainWindow>
#include <QMenuBar>
#include <QTest>
#include <QTimer>
#include <QToolBar>
#include <QToolButton>

#include <functional>

namespace {

// Stands for the window of another library.
QStringList restoreSteps;
class w_lomt_xxjhgl_hfmxsj : public Window {
public:
    // open() records the parameter it was opened with, so a test can tell from restoreSteps
    // whether the login opened this sheet and with which step.
    w_lomt_xxjhgl_hfmxsj() : Window("恢复明细数据", 1000, 800) {}
    void open() override { restoreSteps.append(parameter); }
    // With gb_exit false the sheet agrees to close without asking; with gb_exit true the answer
    // decides. AClerkLogsInWorksAndLeaves leaves this sheet open at the exit and counts the boxes,
    // so a question from here would show up there.
    bool closeQuery() override { return !gb_exit || ask("提示信息", "是否退出？"); }
};
PROGRAM_WINDOW(w_lomt_xxjhgl_hfmxsj, WindowKind::Sheet)

// Runs the whole program, with a user who begins once the login window is there.
class Program : public InstallationTest {
protected:
    // The connection is closed so that it is the program that has to open it. restoreSteps
    // outlives the fixture and would otherwise carry entries over from an earlier test.
    void SetUp() override
    {
        InstallationTest::SetUp();
        sqlca.disconnect();
        restoreSteps.clear();
    }

    // Returns the result of runApplication. The user is called from within the program's event
    // loop, so what the script does is handled by the running program, and the script may wait
    // with qWaitFor.
    int run(const std::function<void()> &user)
    {
        QLibrary library(qEnvironmentVariable("MOSK_LIBRARIES") + "/libmosklomt.so");
        // The resolved address has no type, so this signature has to match the exported function.
        const auto runApplication = reinterpret_cast<int (*)()>(library.resolve("runApplication"));
        EXPECT_TRUE(runApplication) << library.errorString().toStdString();
        // However the user fares, the run must end.
        QTimer stop;
        // 3 differs from the 0 and 1 that the tests expect from a program that ends by itself.
        stop.callOnTimeout([] { QCoreApplication::exit(3); });
        QTimer start;
        // Polls each millisecond. A login window without a focus widget isn't ready yet, because
        // keys typed then would have no receiver.
        start.callOnTimeout([&] {
            if (!windows::find("w_lomt_welcome") || !QApplication::focusWidget())
                return;
            // Stopped before the user begins: the script runs nested event loops, in which this
            // timer would fire again and start the script a second time.
            start.stop();
            user();
            // Repeats rather than firing once, so a loop that the program enters after the first
            // exit is ended as well.
            stop.start(0);
        });
        start.start(1);
        const int result = runApplication();
        // Tests query the database after the run, so the connection is needed again whatever the
        // program did with its own.
        EXPECT_TRUE(sqlca.connect());
        return result;
    }

    // The focus window is looked up for each key, since the key before may have opened or closed a
    // window.
    void press(int key) { QTest::keyClick(QGuiApplication::focusWindow(), Qt::Key(key)); }
    void type(const char *text)
    {
        for (const char *letter = text; *letter; letter++)
            QTest::keyClick(QGuiApplication::focusWindow(), *letter);
    }
    // The given texts, each followed by Enter.
    void enter(const QStringList &texts)
    {
        // Texts pass through Latin-1 and are typed as single characters, so they have to be plain
        // ASCII. An empty text gives just the Enter, which leaves a field as it is.
        for (const QString &text : texts) {
            type(text.toLatin1());
            press(Qt::Key_Return);
        }
    }
    void logIn(const char *user, const char *password)
    {
        // Enter after the password puts the focus on the confirming button, so the Return that
        // follows presses it. The wait covers the time until the main window is both visible and
        // active, as keys would go elsewhere before.
        enter({user, password});
        press(Qt::Key_Return);
        EXPECT_TRUE(QTest::qWaitFor([&] { return frame() && QApplication::activeWindow() == frame(); }));
    }

    // Types the texts into the window that opens next, and leaves it.
    void fill(const QStringList &texts)
    {
        // Has to be called before the click that opens the window, because that click returns only
        // once the modal window has closed. The timer then fires inside the window's own loop. The
        // texts are captured by value, since fill() has long returned by then.
        QTimer::singleShot(0, qApp, [this, texts] {
            // The second condition is needed because two null pointers would also be equal.
            EXPECT_TRUE(QTest::qWaitFor([] { return QApplication::activeModalWidget() == QApplication::activeWindow()
                                                 && QApplication::activeModalWidget(); }));
            enter(texts);
            press(Qt::Key_Return);
            // A refused entry leaves the window open, and the click that opened it would then
            // never return. After an accepted entry there may be nothing left to close.
            if (QWidget *window = QApplication::activeModalWidget())
                window->close();
        });
    }

    static QMainWindow *frame()
    {
        // Null until the login has succeeded, and again once the main window is hidden or gone;
        // tests use that to tell whether somebody got in.
        for (QWidget *window : QApplication::topLevelWidgets()) {
            if (window->objectName() == "w_lomt_main" && window->isVisible())
                return qobject_cast<QMainWindow *>(window);
        }
        return nullptr;
    }
    static QPushButton *button(const QString &text)
    {
        // Takes the first button in any top-level window whose text matches exactly, including the
        // mnemonic, as in "删除[&D]". Visibility isn't considered.
        for (const QWidget *window : QApplication::topLevelWidgets()) {
            for (QPushButton *button : window->findChildren<QPushButton *>()) {
                if (button->text() == text)
                    return button;
            }
        }
        ADD_FAILURE() << "no button " << text.toStdString();
        return nullptr;
    }
    static void trigger(const char16_t *item)
    {
        // Finds the action by its object name, not by its text. The main window must be there, so
        // this comes after a login.
        frame()->findChild<QAction *>(QString::fromUtf16(item))->trigger();
    }

    static int count(const QString &condition)
    {
        // The condition is whatever follows "from": a table name, with or without a where clause.
        // Without a row the result is -1, which no real count can equal, so the caller's
        // comparison fails too.
        Values row;
        EXPECT_EQ(sqlca.selectRow("select count(*) from " + condition, {}, {{ValueType::Number}}, row), 1)
            << condition.toStdString();
        return row.isEmpty() ? -1 : int(row[0].number().toInteger());
    }

    // Lives as long as the test, so the boxes of several runs add up in shown until the test
    // clears it. Entries in answers reply to the questions that follow.
    MessageBoxRecorder boxes;
};

QStringList buttonsOf(const QToolBar *toolBar)
{
    // Separators are kept as "|", so a comparison covers the grouping and the order of the
    // buttons, not just their names. Hidden actions are left out.
    QStringList texts;
    for (const QAction *action : toolBar->actions()) {
        if (action->isVisible())
            texts.append(action->isSeparator() ? "|" : action->text());
    }
    return texts;
}

QStringList visibleTexts(const QWidget *menu)
{
    QStringList texts;
    for (const QAction *action : menu->actions()) {
        if (action->isVisible())
            texts.append(action->isSeparator() ? "-" : action->text());
    }
    return texts;
}

}

TEST_F(Program, WithoutItsDatabaseTellsOnceAndEnds)
{
    // run() isn't used here, because no login window may appear for a user to begin in, and the
    // connection it makes afterwards would fail.
    const QString database = installation::path("mosk.db");
    // The damages build on each other and aren't repaired: first the database is moved away, then
    // opening for writing leaves an empty file in its place, and last the settings name another
    // data source.
    const std::function<void()> damages[] = {
        [&] { QFile::rename(database, database + ".away"); },
        [&] { QFile(database).open(QIODevice::WriteOnly); },
        [&] { IniFile(installation::path("ini/mosk.ini")).write("mosk", "DataBase", "nowhere"); },
    };
    for (const auto &damage : damages) {
        damage();
        boxes.shown.clear();
        QLibrary library(qEnvironmentVariable("MOSK_LIBRARIES") + "/libmosklomt.so");
        EXPECT_EQ(reinterpret_cast<int (*)()>(library.resolve("runApplication"))(), 1);
        ASSERT_EQ(boxes.shown.size(), 1);
        EXPECT_EQ(boxes.shown[0].title, QString("出错信息"));
        EXPECT_TRUE(boxes.shown[0].text.startsWith("不能连接数据库：")) << boxes.shown[0].text.toStdString();
        // The prefix has 8 characters, so a text longer than 10 must go on with at least three
        // more: the reason has to be given.
        EXPECT_GT(boxes.shown[0].text.size(), 10);
        EXPECT_TRUE(QApplication::topLevelWidgets().isEmpty());
    }
}

TEST_F(Program, ACopyThatCantBeWrittenOpensNoBooks)
{
    // As it came from the original, whose database is there.
    IniFile source(installation::path("ini/odbc.ini"));
    // Written while the disk still takes data. The settings now lead to a database outside this
    // test's copy, and the program must not go on with that one when it can't rewrite the file.
    ASSERT_TRUE(source.write(data_source::defaultName, {{"Database", MADE_INSTALLATION "/mosk.db"},
                                                        {"Driver32", MADE_INSTALLATION "\\odbcdriver.dll"}}));
    {
        // The full disk lasts for this block only, so it covers the run and nothing else. Ending
        // with 1 before the login means that the user never begins.
        const FullDisk full;
        EXPECT_EQ(run([] { ADD_FAILURE() << "the login is offered"; }), 1);
    }
    ASSERT_EQ(boxes.shown.size(), 1);
    EXPECT_TRUE(boxes.shown[0].text.contains(installation::path("ini/odbc.ini")));
}

TEST_F(Program, TellsAtTheStartThatNothingCanBeWritten)
{
    {
        // Unlike in the test before, the settings are in order here, so a full disk costs one
        // warning and the program goes on to the login, hence 3.
        const FullDisk full;
        EXPECT_EQ(run([] {}), 3);
    }
    EXPECT_EQ(boxes.texts(), QStringList("安装目录 " + installation::folder() + " 无法写入！"));
}

TEST_F(Program, AClerkLogsInWorksAndLeaves)
{
    sqlca.connect();
    // An entry with number 57 shows that the log goes on from the highest one: the login becomes
    // 58 and the exit 59.
    sqlca.execute("insert into QTXTRZGL (RZ_JSQ) values (57)");
    sqlca.disconnect();
    const int result = run([this] {
        // Blanks around the id are dropped and its letters become capitals.
        enter({"  clerk "});
        EXPECT_EQ(QApplication::activeWindow()->findChildren<QLineEdit *>().at(1)->text(), QString("CLERK"));
        EXPECT_TRUE(button("确定")->isEnabled());
        enter({"clerk"});
        // logIn() relies on this focus when it presses Return a third time.
        EXPECT_EQ(QApplication::focusWidget(), button("确定"));
        press(Qt::Key_Return);
        EXPECT_TRUE(QTest::qWaitFor([&] { return QApplication::activeWindow() == frame(); }));
        EXPECT_FALSE(windows::find("w_lomt_welcome"));

        EXPECT_EQ(visibleTexts(frame()->menuBar()),
                  QStringList({"发票开具", "发票查询", "发票统计", "常用信息管理", "窗口", "帮助"}));
        EXPECT_EQ(buttonsOf(frame()->findChild<QToolBar *>()),
                  QStringList({"发票开具", "发票作废", "负票开具", "发票补打", "|", "打印设置", "|", "号码查询",
                               "日期查询", "开票人查询", "组合查询", "|", "日期统计", "|", "常用信息", "|", "工具条",
                               "帮助", "|", "退出"}));
        EXPECT_EQ(visibleTexts(frame()->findChild<QAction *>("m_发票查询")->menu()).last(), QString("监控数据查询"));
        EXPECT_EQ(gs_skpbh, QString("661100000001"));
        EXPECT_EQ(count("QTXTRZGL where RZ_JSQ = 58 and RZ_CZ_LX = '01' and RZ_YH_ID = 'CLERK'"), 1);

        // Opens the sheet defined above, whose own question must not appear when the program ends.
        trigger(u"m_恢复明细数据");
        // The first try to leave is refused: the main window stays, gb_exit is still true, and the
        // log still holds just the entries 57 and 58.
        boxes.answers = {false};
        frame()->close();
        EXPECT_TRUE(frame() && gb_exit);
        EXPECT_EQ(count("QTXTRZGL"), 2);

        boxes.answers = {true};
        trigger(u"m_退出");
    });
    EXPECT_EQ(result, 0);
    // The open sheet has gone without a question of its own.
    EXPECT_EQ(boxes.texts(), QStringList({"是否退出本系统？", "是否退出本系统？"}));
    EXPECT_EQ(count("QTXTRZGL where RZ_JSQ = 59 and RZ_CZ_LX = '02'"), 1);
    EXPECT_EQ(count("QTXTRZGL"), 3);
}

TEST_F(Program, TheFourthRefusalEndsTheRun)
{
    const int result = run([this] {
        // Two ways to miss the password "clerk": a capital letter here, a trailing blank below.
        // Unlike the id, the password is taken exactly as typed.
        enter({"clerk", "Clerk"});
        press(Qt::Key_Return);
        for (int i = 0; i < 2; i++) {
            enter({"clerk", "clerk "});
            press(Qt::Key_Return);
        }
        // Refusing a change of the password doesn't count.
        button("更改")->click();
        EXPECT_EQ(boxes.shown.size(), 4);
        // The fourth refusal ends the program with 0 and shows no box of its own, so the list
        // below holds three refusals and the one from the change of the password.
        enter({"clerk", ""});
        press(Qt::Key_Return);
    });
    EXPECT_EQ(result, 0);
    const QString refusal = "用户名和用户口令不正确，请重新输入！";
    EXPECT_EQ(boxes.texts(),
              QStringList({refusal, refusal, refusal, "您的用户名或口令不正确,无权修改口令！"}));
    EXPECT_EQ(count("QTXTRZGL"), 0);
}

TEST_F(Program, UnknownUsersAndTypesStayOutside)
{
    sqlca.connect();
    // A type that is neither '1' nor '2' keeps a user out even with the right password, and with
    // the same message as a wrong one.
    sqlca.execute("update QTYHXX set YH_LX = '3' where YH_ID = 'CLERK'");
    sqlca.disconnect();
    run([this] {
        enter({"nobody"});
        EXPECT_FALSE(button("确定")->isEnabled());
        EXPECT_FALSE(button("更改")->isEnabled());
        // Goes back from the password to the id, where the next texts have to begin.
        press(Qt::Key_Up);
        enter({"clerk", "clerk"});
        press(Qt::Key_Return);
        EXPECT_FALSE(frame());
    });
    EXPECT_EQ(boxes.texts(), QStringList("用户名和用户口令不正确，请重新输入！"));
}

TEST_F(Program, TheUsualKeysNeverEndTheRunAtTheLogin)
{
    const struct {
        const char *id;
        // Renames the user table while the id is looked up, so that the query fails although the
        // connection stands.
        bool databaseFails;
    } cases[] = {{"clerc", false}, {"", false}, {"clerk", true}};
    for (const auto &attempt : cases) {
        const int result = run([&] {
            const auto *id = qobject_cast<QLineEdit *>(QApplication::focusWidget());
            if (attempt.databaseFails)
                sqlca.execute("alter table QTYHXX rename to AWAY");
            enter({attempt.id, "clerk"});
            if (attempt.databaseFails)
                sqlca.execute("alter table AWAY rename to QTYHXX");
            // After both Enters the caret must be back in the id with its text selected, so that
            // the next typing replaces it. A failing ASSERT leaves just this lambda; run() still
            // ends the program.
            ASSERT_TRUE(id->hasFocus()) << attempt.id;
            EXPECT_EQ(id->selectedText(), QString(attempt.id).toUpper());
            press(Qt::Key_Escape);
            ASSERT_TRUE(windows::find("w_lomt_welcome"));

            enter({"clerk", "clerk"});
            // Escape gives up the change of the password and leads back to the id, from where an
            // ordinary login must still work.
            button("更改")->click();
            press(Qt::Key_Escape);
            ASSERT_TRUE(id->hasFocus());
            logIn("clerk", "clerk");
        });
        EXPECT_EQ(result, 3) << attempt.id;
    }
}

TEST_F(Program, ThePictureIsPaintedBeforeTheDatabaseIsAsked)
{
    struct Watcher : QObject {
        bool eventFilter(QObject *receiver, QEvent *event) override
        {
            // The statement can fail here only as long as there is no connection, which shows that
            // the picture came first. Once wasFirst is true, the short circuit keeps the statement
            // from being run again.
            if (event->type() == QEvent::Paint && receiver->objectName() == "w_splash")
                wasFirst = wasFirst || sqlca.execute("delete from QTXTRZGL") < 0;
            // False lets the event go on to its receiver, so the watching changes nothing.
            return false;
        }
        bool wasFirst = false;
    } watcher;
    qApp->installEventFilter(&watcher);
    run([] { EXPECT_FALSE(windows::find("w_splash")); });
    EXPECT_TRUE(watcher.wasFirst);
}

TEST_F(Program, ADatabaseErrorIsNoWrongPassword)
{
    run([this] {
        enter({"clerk", "clerk"});
        sqlca.execute("alter table QTYHXX rename to AWAY");
        // Five failures are one more than the refusals that end a run, so errors of the database
        // must not be counted as wrong passwords.
        for (int i = 0; i < 5; i++)
            button("确定")->click();
        sqlca.execute("alter table AWAY rename to QTYHXX");
        EXPECT_EQ(boxes.shown.size(), 5);
        EXPECT_TRUE(boxes.shown.last().text.startsWith("用户数据库出错！"));
        // A stored password that can't be deciphered is reported as an error under a title of its
        // own, and nobody gets in.
        sqlca.execute("update QTYHXX set YH_KL = 'no cipher text' where YH_ID = 'CLERK'");
        button("确定")->click();
        EXPECT_FALSE(frame());
        EXPECT_EQ(boxes.shown.last().title, QString("错误信息"));
        EXPECT_EQ(boxes.shown.size(), 6);
    });
}

TEST_F(Program, AUserChangesThePassword)
{
    run([this] {
        enter({"clerk", "clerk"});
        button("更改")->click();
        EXPECT_FALSE(button("更改")->isEnabled());
        // The new password is typed twice. While the button stays disabled, the login is still
        // waiting for a new pair.
        enter({"new1", "new2"});
        press(Qt::Key_Return);
        EXPECT_EQ(boxes.texts(), QStringList("两次新口令输入不一致！"));
        EXPECT_FALSE(button("更改")->isEnabled());

        const QString key = installation::path("ini/password.key");
        // Without the key the new password can't be enciphered. Nobody may be let in with a
        // password that wasn't saved, and the box has to name the missing file.
        EXPECT_TRUE(QFile::rename(key, key + ".away"));
        enter({"new1", "new1"});
        press(Qt::Key_Return);
        EXPECT_EQ(boxes.texts().last(), "新口令无法保存！");
        EXPECT_TRUE(boxes.shown.last().note.contains("找不到口令密钥 " + key));
        EXPECT_FALSE(frame());
        EXPECT_TRUE(QFile::rename(key + ".away", key));
        enter({"new1", "new1"});
        press(Qt::Key_Return);
        EXPECT_TRUE(QTest::qWaitFor([&] { return frame(); }));
        EXPECT_EQ(gs_yh_kl, QString("new1"));
    });
    Values row;
    sqlca.selectRow("select YH_KL from QTYHXX where YH_ID = 'CLERK'", {}, {{ValueType::Text}}, row);
    QString stored = row[0].text();
    // The column must not hold the plain text. f_cipher_des deciphers in place, so the same
    // variable is compared again afterwards.
    EXPECT_FALSE(stored.contains("new1"));
    EXPECT_TRUE(f_cipher_des(stored));
    EXPECT_EQ(stored, QString("new1"));
}

TEST_F(Program, TheLoginWarnsOfANearIssuingDeadline)
{
    // Five days before 20 July make the current day 15 July. A deadline on the 21st is six days
    // away and gives no warning; an unplugged disk gives none either and doesn't stop the login.
    const struct {
        const char *disk;
        QStringList shown;
    } cases[] = {
        {"set --deadline 2026-07-21", {}},
        {"set --deadline 2026-07-20", {"现在离开票终止时间2026年07月20日还有5天！"}},
        {"unplug tax", {}},
    };
    for (const auto &[disk, shown] : cases) {
        taxoffice(disk);
        boxes.shown.clear();
        run([&] {
            logIn("clerk", "clerk");
            EXPECT_EQ(boxes.texts(), shown) << disk;
        });
    }
}

TEST_F(Program, AnInterruptedRestoreGoesOnForAdministratorsOnly)
{
    IniFile(installation::path("ini/mosk.ini")).write("tool_conf", "Restore", "3");
    // The clerk's login must neither open the sheet nor use up the setting, because the
    // administrator's run needs to find it still there.
    run([this] { logIn("clerk", "clerk"); });
    EXPECT_EQ(restoreSteps, QStringList());
    run([this] {
        logIn("admin", "admin");
        EXPECT_EQ(windows::activeSheet(), windows::find("w_lomt_xxjhgl_hfmxsj"));
    });
    EXPECT_EQ(restoreSteps, QStringList("3"));
}

TEST_F(Program, AnOrderThatOnlyTheDiskKnowsOfIsSettledAtTheLogin)
{
    SegmentList forms;
    run([&] {
        logIn("clerk", "clerk");
        forms = readSegmentList(true, true).value();
        // Voids the next blank invoice on the disk behind the database's back: the note of the
        // order is written first, then the disk does the work, and no one records the result.
        const InvoiceRecord record
            = makeVoidRecord(forms.nextCode, forms.nextNumber, 0, readDiskClock(true, true).value(), "开票员");
        EXPECT_TRUE(writeNote(givenNow({OrderKind::BlankVoid, record.jddm, record.jdhm, record.text})));
        EXPECT_EQ(f_disk_skp_blankoutinvo(record.text, true), DeviceOutcome::Done);
        frame()->close();
        // Taken out of the list, so that the comparison below sees just the box of the second
        // login.
        EXPECT_TRUE(boxes.shown.takeLast().note.contains("下次登录"));
    });
    run([this] { logIn("admin", "admin"); });
    EXPECT_EQ(boxes.texts(),
              QStringList{invoiceName(forms.nextCode, forms.nextNumber) + "的发票已经作废，并已保存到数据库！"});
    EXPECT_EQ(count("BDQMRLXVDCNZK where FPBZ = '1'"), 1);
    // The administrator's login settles the order, but the log names the clerk who gave it.
    EXPECT_EQ(count("QTXTRZGL where RZ_CZ_LX = '04' and RZ_YH_ID = 'CLERK'"), 1);
}

TEST_F(Program, MissingSettingsHaveTheirDefaults)
{
    QFile file(installation::path("ini/mosk.ini"));
    // Opening for writing empties the file, so PAPERSIZE is the one value that comes from it; the
    // other values checked below are defaults.
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write("[prn_conf]\nPAPERSIZE=9\n");
    file.close();
    run([] {
        EXPECT_EQ(gs_prnset.top, 96);
        EXPECT_EQ(gs_prnset.bottom, 96);
        EXPECT_EQ(gs_prnset.left, 110);
        EXPECT_EQ(gs_prnset.right, 110);
        EXPECT_EQ(gs_prnset.rowspacing, 1.2);
        EXPECT_EQ(gs_prnset.papersize, 9);
        EXPECT_EQ(gs_tooltip, QString("1"));
        EXPECT_EQ(gs_lomt_pagename_english[37], QString("w_lomt_fpbd"));
        EXPECT_EQ(gs_lomt_pagename_english[39], QString("w_lomt_cxfpnsrsbh"));
        EXPECT_EQ(gs_lomt_pagename_chinese[50], QString("Varnel统一发票开票软件主界面"));
        EXPECT_EQ(gs_lomt_tablename_english[6], QString("QTXMLB"));
    });
}

TEST_F(Program, UsersAreManagedWithoutLockingEverybodyOut)
{
    run([&] {
        logIn("admin", "admin");
        trigger(u"m_用户管理");
        boxes.answers = QList<bool>(10, true);
        // The only administrator, and the one who is logged in.
        button("更改类型[&T]")->click();
        button("删除[&D]")->click();
        EXPECT_EQ(boxes.texts(), QStringList({"必须至少保留一个管理员！", "不能删除当前登录的用户！"}));
        boxes.shown.clear();

        // Id, name, type (Enter moves on), password, password again.
        for (const QStringList &refused : {QStringList{" ", "a", "", "x", "x"}, {"clerk ", "a", "", "x", "x"},
                                           {"b", "", "", "x", "x"}, {"b", "a", "", "x", "y"},
                                           {"b", "a", "", "", ""}}) {
            fill(refused);
            button("增加[&A]")->click();
        }
        // One box for each refused row, in the same order. A blank id counts as empty, and "clerk
        // " is the existing CLERK once it is trimmed and in capitals.
        EXPECT_EQ(boxes.texts(), QStringList({"用户ＩＤ不能为空！", "用户ＩＤ已经存在！", "用户名称不能为空！",
                                              "两次口令输入不一致！", "口令不能为空！"}));
        // The id becomes LI and the name of 22 digits is cut to 20. The type is passed over with
        // Enter and stays '2'.
        fill({" li ", "0123456789012345678901", "", "123456789", "123456789"});
        button("增加[&A]")->click();
        EXPECT_EQ(count("QTYHXX where YH_ID = 'LI' and YH_MC = '01234567890123456789' and YH_LX = '2'"
                        " and ISENTER = '1' and FPSYZS = 10 and BSSYTS = 5"), 1);

        // The new user is the current one.
        fill({"", ""});
        button("重置口令[&R]")->click();
        EXPECT_EQ(boxes.texts().last(), "口令不能为空！");
        // The id is new, but the name equals the shortened one of LI.
        fill({"b", "01234567890123456789", "", "x", "x"});
        button("增加[&A]")->click();
        EXPECT_EQ(boxes.texts().last(), "用户名称已经存在！");
        fill({"new", "new"});
        button("重置口令[&R]")->click();
        button("更改类型[&T]")->click();
        EXPECT_EQ(count("QTYHXX where YH_ID = 'LI' and YH_LX = '1'"), 1);
        // Makes the deletion fail inside the database, so that the box must pass on the reason and
        // the log must get a "09" entry.
        sqlca.execute("create trigger KEPT before delete on QTYHXX begin select raise(abort, 'kept'); end");
        button("删除[&D]")->click();
        EXPECT_TRUE(boxes.texts().last().startsWith("用户信息保存失败！"));
        EXPECT_TRUE(boxes.texts().last().contains("kept"));
        sqlca.execute("drop trigger KEPT");
        button("删除[&D]")->click();
        EXPECT_EQ(count("QTYHXX"), 2);
        QStringList log;
        sqlca.select("select RZ_CZ_LX, RZ_CZ_JG from QTXTRZGL where RZ_CZ_BM = 'QTYHXX' order by RZ_JSQ", {}, {{}, {}},
                     [&](Values &row) {
                         log.append(row[0].text() + ' ' + row[1].text());
                         return true;
                     });
        // The failed deletion is logged between the successful changes, while entries that were
        // refused beforehand leave no trace.
        EXPECT_EQ(log, QStringList({"05 增加开票员LI成功！", "05 重置用户LI的口令成功！", "05 用户LI改为管理员成功！",
                                    "09 删除用户LI失败！", "05 删除用户LI成功！"}));

        // With the arrow keys from the administrator to the clerk.
        frame()->activateWindow();
        // Keys go to the focus window, so the main window must be active before the arrow keys are
        // pressed.
        EXPECT_TRUE(QTest::qWaitFor([] { return QApplication::activeWindow() == frame(); }));
        windows::find("w_xtgl_yhxx")->findChild<RecordView *>()->setFocus();
        press(Qt::Key_Home);
        press(Qt::Key_Down);
        button("删除[&D]")->click();
        EXPECT_EQ(count("QTYHXX where YH_ID = 'ADMIN'"), 1);
        EXPECT_EQ(count("QTYHXX"), 1);
    });
}

TEST_F(Program, AnAdministratorWhoIsNoLongerOneChangesNoUser)
{
    run([&] {
        logIn("admin", "admin");
        // Has to come before the window is opened, so that its list starts with two
        // administrators.
        sqlca.execute("insert into QTYHXX (YH_ID, YH_MC, YH_LX) values ('BOSS', 'boss', '1')");
        trigger(u"m_用户管理");
        boxes.answers = QList<bool>(10, true);

        // The list still shows two administrators.
        sqlca.execute("update QTYHXX set YH_LX = '2' where YH_ID = 'BOSS'");
        button("更改类型[&T]")->click();
        EXPECT_EQ(boxes.texts(), QStringList("必须至少保留一个管理员！"));
        sqlca.execute("update QTYHXX set YH_LX = '1' where YH_ID = 'BOSS'");
        // The number of administrators is taken from the database, not from the list: the same
        // click is refused while BOSS is demoted and works as soon as he is one again.
        button("更改类型[&T]")->click();
        EXPECT_TRUE(boxes.shown.last().note.contains("下次登录"));
        EXPECT_EQ(count("QTYHXX where YH_ID = 'ADMIN' and YH_LX = '2'"), 1);

        auto *users = windows::find("w_xtgl_yhxx")->findChild<RecordView *>();
        users->setCurrent(users->store().find(u"yh_id", "BOSS"));
        // ADMIN is first an ordinary user and then gone from the table. In both rounds the four
        // changes are refused, which gives the 8 log entries checked at the end.
        for (const bool isDeleted : {false, true}) {
            if (isDeleted)
                sqlca.execute("delete from QTYHXX where YH_ID = 'ADMIN'");
            boxes.shown.clear();
            fill({"li", "li", "", "x", "x"});
            button("增加[&A]")->click();
            // Waits for the window of the first button in the loop, which asks for the new
            // password twice.
            fill({"x", "x"});
            for (const char *change : {"重置口令[&R]", "更改类型[&T]", "删除[&D]"})
                button(change)->click();
            // Counts one text instead of comparing the whole list, so questions that are asked on
            // the way don't matter.
            EXPECT_EQ(boxes.texts().count("您已经不是管理员，无权更改用户！"), 4);
        }
    });
    EXPECT_EQ(count("QTYHXX where YH_ID = 'BOSS' and YH_LX = '1' and YH_KL is null"), 1);
    EXPECT_EQ(count("QTYHXX"), 2);
    EXPECT_EQ(count("QTXTRZGL where RZ_CZ_LX = '09' and RZ_YH_ID = 'ADMIN' and RZ_CZ_BM = 'QTYHXX'"), 8);
}
