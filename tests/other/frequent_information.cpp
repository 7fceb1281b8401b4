/*
 * Drives the window w_lomt_cyxxgl with keys and clicks, then reads the tables, the log and the
 * globals to see what arrived there. Each test hands use() a page and a function, which a timer
 * runs inside the window because opening it blocks. Page 0 is the clerk's own record, locked until
 * modifyUser() has given the right password. Pages 1 to 3 are lists whose changes stay in the view
 * until they are saved. Answers go into boxes before the click that asks, and told() takes the
 * texts out afterwards, so a forgotten told() leaves old texts for the next expectation.
 */
#include "device/cipher.h"
#include "support/issuing.h"

#include <QTabWidget>
#include <QTimer>

// A clerk keeps the own record, the taxpayers and the item names with real keys, on a real database.

namespace {

const QString saved = "数据保存成功！";
const QString saving = "是否保存？";
const QString leaving = "数据已经改动，是否关闭？";

class FrequentInformation : public InstallationTest {
protected:
    void SetUp() override
    {
        InstallationTest::SetUp();
        // Static, so the library is loaded once and stays for the tests that follow in the same
        // process.
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfpqt.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
        // Emptied first, so that the check below proves that opening the disk filled it. The
        // expectations also pick their rows by this number.
        gs_skpbh.clear();
        f_disk_public_opendisk(0, false);
        ASSERT_NE(gs_skpbh, "");
        // These globals take the place of a login. gs_yh_kl holds the password in plain text,
        // while QTYHXX holds it encrypted.
        gs_yh_id = "CLERK";
        gs_yh_mc = "开票员";
        gs_yh_kl = "clerk";
        gs_yh_lx = "2";
        gs_isenter = "1";
        gb_exit = true;
    }

    // Opens the window on a page, counted from 0, lets the clerk work with it and closes it.
    void use(int page, const std::function<void()> &clerk)
    {
        // Queued before the window opens, since open() comes back only after the window has
        // closed. That is also why the function may capture by reference.
        QTimer::singleShot(0, [&] {
            window = windows::find("w_lomt_cyxxgl");
            QApplication::setActiveWindow(window);
            window->findChild<QTabWidget *>()->setCurrentIndex(page);
            // An ASSERT that fails in here leaves only the clerk's function, so the window is
            // still closed and the test ends instead of hanging.
            clerk();
            // While gb_exit is true, closing with unsaved changes asks first, and an unanswered
            // question would keep the window open. Turned off here, because some tests end with
            // changes left over.
            gb_exit = false;
            window->close();
            gb_exit = true;
        });
        windows::open("w_lomt_cyxxgl");
    }

    template <class Control> Control *find(const char *name) const { return window->findChild<Control *>(name); }
    QPushButton *button(const char *name) const { return find<QPushButton>(name); }
    RecordView *view(const char *name) const { return find<RecordView>(name); }
    int page() const { return window->findChild<QTabWidget *>()->currentIndex(); }
    QString count(const char *name) const { return find<QGroupBox>(name)->title(); }

    // What the clerk types when asked for the password, one entry after the other.
    void modifyUser(const QStringList &entries)
    {
        QTimer::singleShot(0, [&entries] {
            Window *check = windows::find("w_lomt_cyxxgl_yhxx");
            QApplication::setActiveWindow(check);
            for (const QString &entry : entries) {
                // The window goes away after the right password or after three wrong ones, so
                // entries left over are not typed into anything else.
                if (!check->isVisible())
                    return;
                // A refused entry has to leave the cursor in a line edit, or the next one would be
                // typed into nothing.
                EXPECT_TRUE(qobject_cast<QLineEdit *>(check->focusWidget()));
                type(entry);
                press({Qt::Key_Return, Qt::Key_Return});
            }
        });
        click(button("cb_yhxx_modify"));
        QApplication::setActiveWindow(window);
    }

    // The texts of the boxes since the last call.
    QStringList told()
    {
        const QStringList texts = boxes.texts();
        boxes.shown.clear();
        return texts;
    }

    // Gives one string for each row, its cells joined by a space, so a row compares as "张三 20 2
    // 1". The number of columns has to fit the select.
    static QStringList rows(const QString &select, int columns)
    {
        QStringList lines;
        sqlca.select(select, {}, QList<ResultColumn>(columns, ResultColumn{}), [&lines](Values &row) {
            QStringList cells;
            for (const Value &cell : row)
                cells.append(cell.text());
            lines.append(cells.join(' '));
            return true;
        });
        return lines;
    }
    static QStringList log() { return rows("select RZ_CZ_LX, RZ_CZ_BM, RZ_CZ_JG from QTXTRZGL order by RZ_JSQ", 3); }
    static QString storedPassword()
    {
        // value(0) gives an empty text when there is no such row, which fails the next check
        // instead of reading past the end. The decryption then works in place on the same string.
        QString password = rows("select YH_KL from QTYHXX where YH_ID = 'CLERK'", 1).value(0);
        EXPECT_NE(password, "");
        EXPECT_TRUE(f_cipher_des(password));
        return password;
    }

    Window *window = nullptr;
    // A question without a prepared answer counts as refused. Tests use this to see that a
    // deletion, a page change or a close does not go through.
    MessageBoxRecorder boxes;
};

TEST_F(FrequentInformation, UserChangesTheOwnRecordAfterProvingIdentity)
{
    use(0, [this] {
        RecordView *user = view("dw_yhxx");
        EXPECT_EQ(gs_windowname, "常用信息管理");
        EXPECT_TRUE(gb_response);
        // Three wrong entries end the attempt and the record stays locked. The last two show that
        // case and a trailing space count. The next call starts afresh and may still fail once
        // before it succeeds.
        modifyUser({"x", "CLERK", "clerk "});
        EXPECT_FALSE(windows::find("w_lomt_cyxxgl_yhxx"));
        EXPECT_FALSE(user->isEnabled());
        modifyUser({"clerk1", "clerk"});
        ASSERT_TRUE(user->isEnabled());
        EXPECT_FALSE(button("cb_yhxx_save")->isEnabled());

        type("张三");
        press({Qt::Key_Return});
        // Nine digits are typed but the password takes eight, so 12345678 is what the table and
        // gs_yh_kl hold after the save.
        type("123456789");
        press({Qt::Key_Return, Qt::Key_Return});
        type("20");
        boxes.answers = {true};
        click(button("cb_yhxx_save"));
        EXPECT_EQ(told(), QStringList({saving, saved}));
        EXPECT_FALSE(button("cb_yhxx_save")->isEnabled());
        EXPECT_EQ(storedPassword(), "12345678");
        EXPECT_EQ(gs_yh_kl, "12345678");
        EXPECT_EQ(gs_yh_mc, "张三");
        EXPECT_EQ(gl_fpsyzs, 20);
        EXPECT_EQ(rows("select YH_MC, FPSYZS, YH_LX, ISENTER from QTYHXX where YH_ID = 'CLERK'", 4),
                  QStringList{"张三 20 2 1"});
        // A changed name gets a log line of its own, before the one for the save as a whole.
        EXPECT_EQ(log(), QStringList({"05 QTYHXX 用户名称由开票员改为张三！", "05 QTYHXX 用户信息更改成功！"}));
    });
    EXPECT_FALSE(gb_response);
    EXPECT_EQ(gs_windowname, "");
    EXPECT_EQ(told(), QStringList());
}

// The login has taken the same keys.
TEST_F(FrequentInformation, APasswordThatWasTypedTooLongStillProvesIdentity)
{
    gs_yh_kl = "12345678";
    use(0, [this] {
        // Only the first eight keys count, so 123456789 matches 12345678. The two further entries
        // are there for a failure: they use up the three tries, so the test would fail and not
        // wait forever.
        modifyUser({"123456789", "x", "x"});
        EXPECT_TRUE(view("dw_yhxx")->isEnabled());
    });
}

TEST_F(FrequentInformation, SavingTheNameLeavesAPasswordAloneThatWasSetMeanwhile)
{
    use(0, [this] {
        modifyUser({"clerk"});
        // The window has read the record with the password clerk when another one is stored behind
        // its back. A save that wrote back the whole record, and not just the changed name, would
        // undo that.
        QString other = "other";
        ASSERT_TRUE(f_cipher_enc(other));
        ASSERT_EQ(sqlca.execute("update QTYHXX set YH_KL = ? where YH_ID = 'CLERK'", {other}), 1);
        type("李四");
        boxes.answers = {true};
        click(button("cb_yhxx_save"));
        EXPECT_EQ(told(), QStringList({saving, saved}));
        EXPECT_EQ(storedPassword(), "other");
    });
}

TEST_F(FrequentInformation, UserRecordIsCheckedBeforeItIsSaved)
{
    const struct {
        const char16_t *column;
        const char *value;
        const char *complaint;
    } cases[] = {{u"yh_mc", "  ", "用户名称不能为空！"},
                 {u"yh_mc", "管理员", "用户名称已经存在！"},
                 {u"yh_mc", "管 理员　", "用户名称已经存在！"},
                 {u"yh_mc", "ＬＩ　ｎａ", "用户名称已经存在！"},
                 {u"yh_lx", "3", "用户类型不能为空！"},
                 {u"isenter", "", "选择是否用回车键代替Tab键！"},
                 {u"fpsyzs", "0", "发票剩余张数为１－９９的数！"},
                 {u"bssyts", "", "报税剩余天数为１－９９的数！"}};
    ASSERT_EQ(sqlca.execute("insert into QTYHXX (YH_ID, YH_MC) values ('LI', 'Li Na')"), 1);
    use(0, [&] {
        modifyUser({"clerk"});
        // Save is off until something has changed, so a valid name is typed before the cases put
        // their values straight into the store.
        type("李");
        RecordView *user = view("dw_yhxx");
        for (const auto &[column, value, complaint] : cases) {
            const Value before = user->store().value(1, QStringView(column));
            user->store().setValue(1, QStringView(column), value);
            boxes.answers = {true};
            click(button("cb_yhxx_save"));
            EXPECT_EQ(told(), QStringList({saving, complaint}));
            // Put back after each case, otherwise an earlier fault would be complained of again
            // and hide the next one.
            user->store().setValue(1, QStringView(column), before);
        }
        // A save that is refused by the checks leaves no log line, unlike one that fails in the
        // database.
        EXPECT_EQ(log(), QStringList());
    });
}

// Earlier versions and restores let two users have one name.
TEST_F(FrequentInformation, TypingReplacesARefusedNumberAndBeginsInTheNameAgain)
{
    use(0, [this] {
        const auto save = [this] {
            boxes.answers = {true};
            // The button's own click() does not move the focus, so the cursor stays where the
            // typing or the refusal left it.
            button("cb_yhxx_save")->click();
            return told().last();
        };
        modifyUser({"clerk"});
        press({Qt::Key_Return, Qt::Key_Return, Qt::Key_Return});
        type("0");
        EXPECT_EQ(save(), "发票剩余张数为１－９９的数！");
        // Typed with no key before it: the refusal has to leave the cursor in the number, ready to
        // be replaced. 99 is the highest value allowed.
        type("99");
        // Moves the cursor away from the number, so that after the page change below it has to be
        // brought back to the name. If it were not, 张三 would end up in another field; the password
        // is checked for that at the end.
        press({Qt::Key_Up, Qt::Key_Up});
        EXPECT_EQ(save(), saved);
        EXPECT_EQ(gl_fpsyzs, 99);

        for (const int other : {1, 0})
            window->findChild<QTabWidget *>()->setCurrentIndex(other);
        modifyUser({"clerk"});
        type("张三");
        EXPECT_EQ(save(), saved);
        EXPECT_EQ(gs_yh_mc, "张三");
        EXPECT_EQ(storedPassword(), "clerk");
    });
}

// The name is compared with those of other users only when it has been changed. Here just the
// password changes, so the same name under OTHER does not matter and the log has no line about a
// name.
TEST_F(FrequentInformation, ANamesakeKeepsNobodyFromChangingThePassword)
{
    ASSERT_EQ(sqlca.execute("insert into QTYHXX (YH_ID, YH_MC) values ('OTHER', '开票员')"), 1);
    use(0, [this] {
        modifyUser({"clerk"});
        press({Qt::Key_Return});
        type("new");
        boxes.answers = {true};
        click(button("cb_yhxx_save"));
        EXPECT_EQ(storedPassword(), "new");
        EXPECT_EQ(log(), QStringList{"05 QTYHXX 用户信息更改成功！"});
    });
}

TEST_F(FrequentInformation, AFailedSaveIsLoggedAndItsChangesStillWait)
{
    use(0, [this] {
        modifyUser({"clerk"});
        type("李四");
        // Makes the database itself refuse the update after all checks have passed. Creating the
        // trigger changes no row, hence the 0. The log is another table and can still be written.
        ASSERT_EQ(sqlca.execute("create trigger refuse before update on QTYHXX begin select raise(abort, 'no'); end"),
                  0);
        boxes.answers = {true};
        click(button("cb_yhxx_save"));
        EXPECT_EQ(told(), QStringList({saving, "保存数据失败！"}));
        EXPECT_EQ(log(), QStringList{"09 QTYHXX 用户信息更改失败！"});
        EXPECT_EQ(gs_yh_mc, "开票员");
        EXPECT_TRUE(button("cb_yhxx_save")->isEnabled());

        // No answer is prepared, so the page change is refused: the tab goes back to 0 and the
        // typed name is kept. The close below asks its own question and is refused the same way.
        window->findChild<QTabWidget *>()->setCurrentIndex(1);
        EXPECT_EQ(told(), QStringList{leaving});
        EXPECT_EQ(page(), 0);
        EXPECT_EQ(view("dw_yhxx")->store().text(1, u"yh_mc"), "李四");
        window->close();
        EXPECT_EQ(told(), QStringList{"数据已经改动，是否退出？"});
        EXPECT_TRUE(window->isVisible());
        boxes.answers = {true};
        window->findChild<QTabWidget *>()->setCurrentIndex(1);
        EXPECT_EQ(page(), 1);
        // Drops the question about leaving, so that the next check shows that coming back asks
        // nothing. The changes were given up, and the name is the stored one again.
        boxes.shown.clear();
        window->findChild<QTabWidget *>()->setCurrentIndex(0);
        EXPECT_EQ(told(), QStringList());
        EXPECT_EQ(view("dw_yhxx")->store().text(1, u"yh_mc"), "开票员");
    });
}

TEST_F(FrequentInformation, TaxpayersAreTypedCheckedAndSaved)
{
    use(1, [this] {
        RecordView *list = view("dw_nsrsbh");
        EXPECT_EQ(count("gb_nsrsbh"), "数量：5");
        click(button("cb_nsrsbh_add"));
        press({Qt::Key_Tab});
        // The hyphen is refused as it is typed, but 12345 stays. The eleven characters typed next
        // complete it to sixteen, and the small a is stored as a capital.
        type("12345-");
        EXPECT_EQ(told(), QStringList{"纳税人识别号只能是１５－２０位数字或字母！"});
        type("6789012345a");
        press({Qt::Key_Return});
        // Enter after the last name wants to go on with the next row, so this one is checked.
        press({Qt::Key_Return});
        EXPECT_EQ(told(), QStringList{"纳税人名称不能为空！"});
        type(" 新客户 ");
        press({Qt::Key_Return});
        EXPECT_EQ(told(), QStringList());
        // Five stored rows, the one from the button and the one that Enter began after the last
        // name.
        EXPECT_EQ(count("gb_nsrsbh"), "数量：7");
        EXPECT_EQ(list->currentRow(), 7);
        type("2");
        press({Qt::Key_Return, Qt::Key_Tab});
        // Fourteen characters are one too few. On this page the checks come before the question
        // whether to save, so the complaint stands alone, while the user page asks first.
        type("12345678901234");
        click(button("cb_nsrsbh_save"));
        EXPECT_EQ(told(), QStringList{"纳税人识别号只能是１５－２０位数字或字母！"});
        // Typing replaces the refused number. It now equals the one in row 6, which has the other
        // type 1, so numbers must be unique across the types in the list.
        type("123456789012345A");
        press({Qt::Key_Tab});
        type("别的客户");
        click(button("cb_nsrsbh_save"));
        EXPECT_EQ(told(), QStringList{"纳税识别号为：123456789012345A 重复！"});
        EXPECT_EQ(list->currentRow(), 7);
        type("98765432101234567890");
        boxes.answers = {true};
        click(button("cb_nsrsbh_save"));
        EXPECT_EQ(told(), QStringList({saving, saved}));
        EXPECT_EQ(log(), QStringList{"05 QTNSRSBH 纳税人信息更改成功！"});
        EXPECT_EQ(rows("select NSRLX, NSRSBH, NSRMC from QTNSRSBH where NSRMC like '%客户%' and SKPBH = '" + gs_skpbh
                           + "' order by NSRLX", 3),
                  QStringList({"1 123456789012345A 新客户", "2 98765432101234567890 别的客户"}));
    });
}

TEST_F(FrequentInformation, OneRoleIsShownAndNewIdsMustNotStandUnderAnother)
{
    // On another disk, and under a role that no list shows.
    for (const char *row : {"'2', '210202000000021', '甲', 'other'", "'5', '230103000000035', '乙', 'other'"})
        ASSERT_EQ(sqlca.execute(QString("insert into QTNSRSBH values (%1)").arg(row)), 1);
    use(1, [this] {
        const auto roles = window->findChildren<QRadioButton *>();
        const auto choose = [&](const QString &role) {
            for (QRadioButton *button : roles) {
                if (button->text() == role)
                    click(button);
            }
        };
        // Still five, so neither inserted row is counted. The three roles chosen in this test make
        // up that sum: 1 and 2 and 2.
        EXPECT_EQ(count("gb_nsrsbh"), "数量：5");
        choose("多种身份");
        EXPECT_EQ(count("gb_nsrsbh"), "数量：1");
        choose("收货人");
        EXPECT_EQ(count("gb_nsrsbh"), "数量：2");

        // The rows above are as they were stored, so only the new one is looked for.
        click(button("cb_nsrsbh_add"));
        EXPECT_EQ(told(), QStringList());
        press({Qt::Key_Tab});
        type("110105000000048");
        press({Qt::Key_Tab});
        type("北京");
        click(button("cb_nsrsbh_save"));
        // The number is not in the list on view, so the search in the database is what finds it. A
        // double within the list gives a different text.
        EXPECT_EQ(told(), QStringList{"纳税识别号为：110105000000048 在数据库中已经存在，请修改！"});

        // Refused for want of an answer: the radio button has to go back to 收货人, and the new row
        // stays, two stored and one added. With a yes, the row is given up and Save is off again.
        choose("发货人");
        EXPECT_EQ(told(), QStringList{leaving});
        EXPECT_EQ(count("gb_nsrsbh"), "数量：3");
        EXPECT_TRUE(std::any_of(roles.begin(), roles.end(), [](const QRadioButton *button) {
            return button->text() == u"收货人" && button->isChecked();
        }));
        boxes.answers = {true};
        choose("发货人");
        EXPECT_EQ(count("gb_nsrsbh"), "数量：2");
        EXPECT_FALSE(button("cb_nsrsbh_save")->isEnabled());
    });
}

TEST_F(FrequentInformation, ItemNamesCanTakeOverEachOthersPlaces)
{
    use(2, [this] {
        RecordStore &names = view("dw_ysxm")->store();
        ASSERT_EQ(names.rowCount(), 4);
        const QString first = names.text(1, u"xmmc");
        const QString second = names.text(2, u"xmmc");
        // Row 1 now has the name of row 2. Adding a row checks the list first, so it is refused
        // and the cursor goes to row 2, where the other name is typed.
        type(second);
        click(button("cb_ysxm_add"));
        EXPECT_EQ(told(), QStringList{"运输项目名称为：" + second + "  重复！"});
        EXPECT_EQ(view("dw_ysxm")->currentRow(), 2);
        type(first);
        click(button("cb_ysxm_add"));
        // By now rows 1 and 2 have exchanged their names. The save has to store both, although
        // each name still stands in the table for the other row.
        click(button("cb_ysxm_save"));
        EXPECT_EQ(told(), QStringList{"运输项目名称不能为空！"});
        // A space and nine characters are typed; the space is dropped and the first seven
        // characters are stored.
        type(" 一二三四五六七八九");
        boxes.answers = {true};
        click(button("cb_ysxm_save"));
        EXPECT_EQ(told(), QStringList({saving, saved}));
        const QString stored = "select XMMC from QTXMLB where XMFL = '011' and SKPBH = '" + gs_skpbh + "'";
        EXPECT_EQ(rows(stored, 1).size(), 5);
        EXPECT_TRUE(rows(stored, 1).contains("一二三四五六七"));
        // Both kinds of names share this table, told apart by XMFL. Saving the list of 011 must
        // leave the three rows of 012 alone.
        EXPECT_EQ(rows("select XMFL, count(*) from QTXMLB group by XMFL order by XMFL", 2),
                  QStringList({"011 5", "012 3"}));
    });
}

TEST_F(FrequentInformation, RowsAreSelectedAndDeletedTogether)
{
    use(3, [this] {
        RecordView *list = view("dw_qtxm");
        QPushButton *select = button("cb_qtxm_select");
        ASSERT_EQ(list->store().rowCount(), 3);
        const QString middle = list->store().text(2, u"xmmc");

        // With nothing selected, the current row is selected and asked about. It stays selected
        // after the refusal, so the button now offers to cancel the selection.
        click(button("cb_qtxm_del"));
        EXPECT_EQ(told(), QStringList{"是否删除当前记录？"});
        EXPECT_TRUE(list->isSelected(1));
        EXPECT_EQ(select->text(), "取消[&C]");
        click(select);
        EXPECT_EQ(select->text(), "全选[&A]");

        boxes.answers = {true};
        doubleClick(list, 2);
        EXPECT_EQ(told(), QStringList{"是否删除当前记录？"});
        // Rows are counted from 1, so 0 means not found.
        EXPECT_EQ(list->store().find(u"xmmc", middle), 0);
        EXPECT_EQ(count("gb_qtxm"), "数量：2");

        click(select);
        // The first answer is for the deletion, the second is kept for the question that the save
        // below asks.
        boxes.answers = {true, true};
        click(button("cb_qtxm_del"));
        EXPECT_EQ(told(), QStringList{"是否删除所选记录？"});
        EXPECT_EQ(count("gb_qtxm"), "数量：0");
        EXPECT_FALSE(select->isEnabled());
        // Deleted from the view only; the table keeps its three rows until the save.
        EXPECT_EQ(rows("select XMMC from QTXMLB where XMFL = '012'", 1).size(), 3);
        click(button("cb_qtxm_save"));
        EXPECT_EQ(rows("select XMMC from QTXMLB where XMFL = '012'", 1).size(), 0);
        EXPECT_EQ(log(), QStringList{"05 QTXMLB 其他项目信息更改成功！"});
    });
}

TEST_F(FrequentInformation, WithoutADiskNothingIsAddedAndALateOneBringsItsList)
{
    taxoffice("unplug tax");
    // SetUp has already filled the number, so it is emptied again to make the window start without
    // a disk.
    gs_skpbh.clear();
    use(2, [this] {
        EXPECT_EQ(count("gb_ysxm"), "数量：0");
        click(button("cb_ysxm_add"));
        EXPECT_EQ(told(), QStringList{"没有连接税控盘，无法读取税控盘中信息,不能增加数据！"});
        EXPECT_EQ(count("gb_ysxm"), "数量：0");
        taxoffice("plug tax");
        click(button("cb_ysxm_add"));
        EXPECT_EQ(told(), QStringList());
        // The four stored names, read once the disk is there, and the new row.
        EXPECT_EQ(count("gb_ysxm"), "数量：5");
    });
}

TEST_F(FrequentInformation, NothingIsAddedToAListThatWasNotRead)
{
    taxoffice("unplug tax");
    gs_skpbh.clear();
    use(2, [this] {
        click(button("cb_ysxm_add"));
        told();
        taxoffice("plug tax");
        ASSERT_EQ(sqlca.execute("alter table QTXMLB rename to AWAY"), 0);
        // Tried twice, because a failed read must not pass for an empty list. If it did, the
        // second click would add a row to a list whose stored names are not shown.
        for (int attempt = 1; attempt <= 2; ++attempt) {
            click(button("cb_ysxm_add"));
            EXPECT_TRUE(told().join('|').startsWith("读取数据失败！"));
            EXPECT_EQ(view("dw_ysxm")->store().rowCount(), 0);
        }
        ASSERT_EQ(sqlca.execute("alter table AWAY rename to QTXMLB"), 0);
        click(button("cb_ysxm_add"));
        EXPECT_EQ(count("gb_ysxm"), "数量：5");
    });
}

TEST_F(FrequentInformation, AListThatCannotBeReadSaysSo)
{
    ASSERT_EQ(sqlca.execute("drop table QTXMLB"), 0);
    use(2, [this] {
        const QStringList texts = told();
        ASSERT_EQ(texts.size(), 1);
        EXPECT_TRUE(texts[0].startsWith("读取数据失败！"));
        // The fixed part of the text has seven characters, so more than ten means that a reason
        // follows it.
        EXPECT_GT(texts[0].size(), 10);
        EXPECT_EQ(count("gb_ysxm"), "数量：0");
    });
}

}
