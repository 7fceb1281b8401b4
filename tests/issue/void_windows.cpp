#include "device/tax_control_disk.h"
#include "fpmx/fpmx.h"
#include "fpmx/orders.h"
#include "support/example_invoice.h"
#include "support/invoice_stores.h"
#include "support/issuing.h"

#include <QComboBox>
#include <QLineEdit>
#include <QPainter>

// A clerk voids and reprints invoices with real keys, on real software disks and a real database.

namespace {

const QString code = "110000610001";
const QString voided = "发票作废成功！";
const QString unsaved = "数据保存到数据库过程中失败！";
const QString declared = "此张发票数据已经报送税务机关，现在不能作废此张发票！";

// A window that shows an invoice, its controls found as a clerk finds them.
struct Sheet {
    explicit Sheet(const char *name) : window(windows::open(name))
    {
        for (RecordView *view : window->findChildren<RecordView *>()) {
            if (view->store().layout().name.endsWith("_main"))
                main = view;
            if (view->store().layout().name == u"d_lomt_fpkj_invoice")
                image = view;
        }
    }

    QPushButton *button(const QString &text) const
    {
        for (QPushButton *button : window->findChildren<QPushButton *>()) {
            if (button->text().startsWith(text))
                return button;
        }
        return nullptr;
    }
    QComboBox *box(int digits) const
    {
        for (QComboBox *box : window->findChildren<QComboBox *>()) {
            if (tagOf(box).contains(digits == 12 ? "１２位数字" : "８位数字"))
                return box;
        }
        return nullptr;
    }
    QString shownNumber() const { return main->textOf("t_jddm") + main->textOf("t_jdhm"); }
    QString focus() const
    {
        const auto *button = qobject_cast<QPushButton *>(QApplication::focusWidget());
        return button ? button->text().left(button->text().indexOf('[')) : QString();
    }

    Window *window;
    RecordView *main = nullptr;
    RecordView *image = nullptr;
};

class VoidWindows : public IssuingTest {
protected:
    void SetUp() override
    {
        IssuingTest::SetUp();
        beginWork({"--at", "2006-10-20 14:05:09"});
        issue("00001001");
        setClock("2006-10-20 14:35:00");
    }

    // As the issuing window does it; gives the texts on the printed page.
    QList<DrawnText> issue(const QString &number)
    {
        IssuingControls form("w_lomt_fpkj");
        const std::initializer_list<std::pair<QStringView, const char *>> header = {
            {u"shrsbh", "110102000000002"}, {u"shr", "甲公司"}, {u"fhrsbh", "110103000000003"}, {u"fhr", "乙公司"}};
        for (const auto &[column, text] : header)
            form.main->store().setValue(1, column, text);
        form.transport->setFocus();
        for (const QString cell : {"钢材", "12.5", "0.4", "100"}) {
            type(cell);
            press({Qt::Key_Tab});
        }
        form.fees->setFocus();
        type("装卸费");
        press({Qt::Key_Tab});
        type("34.56");
        boxes.answers = {true, true};
        click(form.print);
        EXPECT_EQ(boxes.texts().last(), "发票打印成功！");
        EXPECT_EQ(form.main->store().text(1, u"jdhm"), number);
        const QList<DrawnText> page = drawn(form.image);
        click(form.exit);
        boxes.shown.clear();
        return page;
    }

    static QList<DrawnText> drawn(RecordView *image)
    {
        QImage paper(2400, 2400, QImage::Format_Mono);
        QPainter painter(&paper);
        return image->drawPage(painter);
    }

    static void setClock(const QString &time) { taxoffice({"clock", "tax", time, "stop"}); }

    static QString status(const QString &number)
    {
        QString status;
        f_disk_skp_getinvostatus(true, code, number, status, true);
        return status;
    }

    static int count(const QString &table, const QString &number)
    {
        Values row;
        sqlca.selectRow("select count(*) from " + table + " where JDHM = ?", {number}, {{ValueType::Number}}, row);
        return int(row.value(0).number().toInteger());
    }
    static QList<int> rowsOf(const QString &number)
    {
        return {count("BDQMRLXVDCNZK", number), count("BDQMRLXVDCNZKYSXM", number),
                count("BDQMRLXVDCNZKQTXM", number)};
    }

    static Value stored(const QString &number, const QString &column, ValueType type = ValueType::Text)
    {
        Values row;
        const QString select = QString("select %1 from BDQMRLXVDCNZK where JDHM = ?").arg(column);
        EXPECT_EQ(sqlca.selectRow(select, {number}, {{type, 2}}, row), 1);
        return row.value(0);
    }

    // Operation, table and result of the lines about voids.
    static QStringList log()
    {
        QStringList lines;
        sqlca.select("select RZ_CZ_LX, RZ_CZ_BM, RZ_CZ_JG from QTXTRZGL where RZ_CZ_YM = ? order by RZ_JSQ", {"Varnel统一发票作废"},
                     {{}, {}, {}}, [&lines](Values &row) {
                         lines.append(row[0].text() + ' ' + row[1].text() + ' ' + row[2].text());
                         return true;
                     });
        return lines;
    }

    // Presses the button and gives the boxes that followed.
    QStringList run(QPushButton *button, const QList<bool> &answers = {true})
    {
        boxes.answers = answers;
        boxes.shown.clear();
        click(button);
        return boxes.texts().mid(1);
    }
    QStringList query(const Sheet &sheet, const QString &number)
    {
        sheet.box(12)->setEditText(code);
        sheet.box(8)->setEditText(number);
        return run(sheet.button("查询"));
    }
};

TEST_F(VoidWindows, BlankFormsAreVoidedOneAfterAnother)
{
    Sheet sheet("w_lomt_fpzfzz");
    EXPECT_EQ(boxes.texts(), QStringList());
    EXPECT_EQ(sheet.shownNumber(), code + "00001002");
    for (const QString column : {"yfxj", "qtfyxj", "hj"})
        EXPECT_EQ(sheet.main->store().text(1, column), "0.00");
    EXPECT_EQ(sheet.focus(), "作废");

    boxes.answers = {true};
    press({Qt::Key_Enter});
    EXPECT_EQ(boxes.texts(), QStringList({"是否作废此张发票？", voided}));
    EXPECT_EQ(findVoid(formVoid), DeviceOutcome::Done);
    EXPECT_EQ(rowsOf("00001002"), QList<int>({1, 0, 0}));
    EXPECT_EQ(log(), QStringList{"04 BDQMRLXVDCNZK Varnel统一发票纸张作废成功！"});

    InvoiceStores disk;
    ASSERT_TRUE(f_skp_read_fpmx_code(true, code, "00001002", disk.main, disk.items, disk.fees, true));
    EXPECT_EQ(disk.main.text(1, u"zfsj"), "2006-10-20 14:35:00");
    EXPECT_EQ(disk.main.text(1, u"shrsbh"), "     ");
    for (const ColumnLayout &column : disk.mainLayout.columns) {
        const Value value = stored("00001002", column.name, column.type);
        EXPECT_EQ(value.isNumber() ? value.number() == disk.main.number(1, column.name)
                                   : value == disk.main.value(1, column.name), true)
            << column.name.toStdString() << ": " << value.text().toStdString() << " instead of "
            << disk.main.text(1, column.name).toStdString();
    }

    EXPECT_EQ(sheet.focus(), "下一张");
    EXPECT_FALSE(sheet.button("作废")->isEnabled());
    boxes.answers = {true};
    press({Qt::Key_Enter});
    EXPECT_EQ(sheet.shownNumber(), code + "00001003");
    EXPECT_TRUE(taxoffice("status").contains("98"));

    // The issuing window takes the form that stands here.
    issue("00001003");
    EXPECT_EQ(run(sheet.button("作废")),
              QStringList{"发票代码为：110000610001  发票号码为：00001003  的发票已被使用，没有作废任何发票！"
                          "现在显示的是税控盘中的下一张空白发票。"});
    EXPECT_EQ(sheet.shownNumber(), code + "00001004");
    EXPECT_EQ(status("00001004"), "10");
    EXPECT_EQ(run(sheet.button("作废")), QStringList{voided});
    EXPECT_EQ(status("00001004"), "02");
    EXPECT_EQ(status("00001003"), "00");
}

TEST_F(VoidWindows, AnIssuedInvoiceIsVoidedByKeyboardAlone)
{
    const Value issued = stored("00001001", "KPSJ", ValueType::DateTime);
    Sheet sheet("w_lomt_fpzfsj");
    boxes.answers = {true};
    type(code);
    press({Qt::Key_Enter});
    type("00001001");
    press({Qt::Key_Enter, Qt::Key_Enter});
    EXPECT_EQ(boxes.texts(), QStringList{"是否查询？"});
    EXPECT_EQ(sheet.shownNumber(), code + "00001001");
    EXPECT_EQ(sheet.main->store().text(1, u"zfr"), "开票员甲");
    EXPECT_EQ(sheet.box(12)->currentText() + sheet.box(8)->currentText(), "");
    EXPECT_EQ(sheet.focus(), "作废");

    boxes.shown.clear();
    boxes.answers = {true};
    press({Qt::Key_Enter});
    EXPECT_EQ(boxes.texts(), QStringList({"是否作废此张发票？", voided}));
    EXPECT_EQ(findVoid(invoiceVoid), DeviceOutcome::Done);
    EXPECT_EQ(stored("00001001", "FPBZ").text(), "1");
    EXPECT_EQ(stored("00001001", "ZFRQ", ValueType::DateTime).text(), "2006-10-20 00:00:00");
    EXPECT_EQ(stored("00001001", "ZFSJ", ValueType::DateTime).text(), "2006-10-20 14:35:00");
    EXPECT_EQ(stored("00001001", "ZFR").text(), "开票员甲");
    EXPECT_EQ(stored("00001001", "KPSJ", ValueType::DateTime), issued);
    EXPECT_EQ(rowsOf("00001001"), QList<int>({1, 1, 1}));
    EXPECT_EQ(log(), QStringList{"04 BDQMRLXVDCNZK Varnel统一发票数据作废成功！"});
    EXPECT_FALSE(sheet.button("作废")->isEnabled());

    EXPECT_EQ(query(sheet, "00001001"), QStringList{"发票代码为：110000610001  发票号码为：00001001  "
                                                    "的发票已经作废，不能对此张发票再次作废！"});
    EXPECT_EQ(sheet.shownNumber(), "");
    EXPECT_EQ(sheet.box(8)->currentText(), "00001001");
}

TEST_F(VoidWindows, ANumberIsTypedOverTheOneThatWasPicked)
{
    Sheet sheet("w_lomt_fpzfsj");
    // Who types what a list holds goes on to the next box all the same.
    sheet.box(8)->setFocus();
    type("00001234");
    sheet.box(12)->setFocus();
    type(code);
    press({Qt::Key_Enter});
    type("00001002");
    EXPECT_EQ(sheet.box(12)->currentText() + sheet.box(8)->currentText(), code + "00001002");

    for (const auto &[digits, typed] : {std::pair(12, "110000610002"), {8, "00009999"}}) {
        QComboBox *box = sheet.box(digits);
        ASSERT_GT(box->count(), 0);
        for (const bool isClicked : {false, true}) {
            box->setFocus();
            box->showPopup();
            press({Qt::Key_Down, Qt::Key_Return});
            EXPECT_EQ(box->currentText().size(), digits);
            if (isClicked)
                QTest::mouseClick(box->lineEdit(), Qt::LeftButton, {}, QPoint(30, 8));
            type(typed);
            EXPECT_EQ(box->currentText(), typed);
        }
    }
}

TEST_F(VoidWindows, AnInvoiceMissingFromTheDatabaseIsStoredWholeOrNotAtAll)
{
    const QString header = "BDQMRLXVDCNZK";
    const QString fees = "BDQMRLXVDCNZKQTXM";
    const auto loseRows = [&] {
        for (const QString &table : {header, QString("BDQMRLXVDCNZKYSXM"), fees})
            ASSERT_GE(sqlca.execute("delete from " + table), 0);
    };
    const auto voidInvoice = [this](const QString &number) {
        Sheet sheet("w_lomt_fpzfsj");
        EXPECT_EQ(query(sheet, number), QStringList());
        const QStringList shown = run(sheet.button("作废"));
        EXPECT_FALSE(sheet.button("作废")->isEnabled());
        return shown;
    };

    loseRows();
    EXPECT_EQ(voidInvoice("00001001"), QStringList{voided});
    EXPECT_EQ(rowsOf("00001001"), QList<int>({1, 1, 1}));
    EXPECT_EQ(stored("00001001", "FPBZ").text(), "1");

    issue("00001002");
    loseRows();
    sqlca.execute("insert into " + fees + " (JDDM, JDHM, FYMC) values (?, ?, ?)", {code, "00001002", "装卸费"});
    EXPECT_EQ(voidInvoice("00001002"), QStringList({unsaved, voided}));
    EXPECT_EQ(rowsOf("00001002"), QList<int>({0, 0, 1}));
    EXPECT_EQ(log().last(), "09 BDQMRLXVDCNZKQTXM Varnel统一发票数据作废失败！");

    // The next window that opens makes up for it.
    issue("00001003");
    EXPECT_EQ(rowsOf("00001002"), QList<int>({1, 1, 1}));
    EXPECT_EQ(log().last(), "04 BDQMRLXVDCNZK Varnel统一发票数据作废成功！");
    loseRows();
    // A constraint that is only tested by the commit.
    sqlca.execute("pragma foreign_keys = on");
    sqlca.execute("create table LATE (A integer references NONE (A) deferrable initially deferred)");
    sqlca.execute("create table NONE (A integer primary key)");
    sqlca.execute("create trigger LATE_HEADER after insert on " + header + " begin insert into LATE values (1); end");
    EXPECT_EQ(voidInvoice("00001003"), QStringList({unsaved, voided}));
    EXPECT_EQ(rowsOf("00001003"), QList<int>({0, 0, 0}));
    EXPECT_EQ(log().last(), "09 BDQMRLXVDCNZK Varnel统一发票数据作废失败！");
    EXPECT_EQ(status("00001003"), "03");
    EXPECT_EQ(log().size(), 4);
    EXPECT_TRUE(sqlca.autoCommit());
}

TEST_F(VoidWindows, DatesDecideWhetherAnInvoiceCanBeVoided)
{
    const QString unreadable = "操作税控盘或传输盘错误：日期有误！";
    const struct {
        QString clock;
        QString office;
        QStringList shown;
    } cases[] = {
        {"2006-10-20 14:35:00", "set --declared 2006-10-20", {declared}},
        {"2006-10-20 14:35:00", "set --declared 2006-10-19", {}},
        {"2006-10-20 14:35:00", "set --period-start 2006-10-21", {declared}},
        {"2006-10-20 14:35:00", "set --period-start 2006-10-20", {}},
        {"2006-11-01 00:00:00", "set --deadline 2006-12-31", {"非当月开具的发票不能作废！"}},
        {"2006-10-20 00:00:00", "set --deadline 2006-10-20",
         {"当前日期已经超过开票终止日期，请到税务机关修改监控管理数据！"}},
        {"2006-10-20 23:59:59", "set --deadline 2006-10-21", {}},
    };
    Sheet sheet("w_lomt_fpzfsj");
    for (const auto &[clock, office, shown] : cases) {
        setClock(clock);
        taxoffice(office.split(' '));
        EXPECT_EQ(query(sheet, "00001001"), shown) << office.toStdString();
        EXPECT_EQ(sheet.button("作废")->isEnabled(), shown.isEmpty());
    }

    QString monitoring;
    ASSERT_TRUE(f_disk_public_readmanagedata(0, true, "01", monitoring, true));
    for (const int place : {6, 52}) {
        taxoffice({"fail", "ReadManageData", "0", "--reply", QString(monitoring).replace(place, 8, "20061399")});
        EXPECT_EQ(query(sheet, "00001001"), QStringList{unreadable}) << place;
        EXPECT_FALSE(sheet.button("作废")->isEnabled());
    }
}

TEST_F(VoidWindows, ABlankFormIsVoidedOnceEvenIfAnswersAreLost)
{
    Sheet sheet("w_lomt_fpzfzz");
    QPushButton *zf = sheet.button("作废");
    QPushButton *next = sheet.button("下一张");
    for (const QString times : {"1", "3"}) {
        taxoffice({"fail", "BlankoutInvo", "-2", "--after", "--times", times});
        EXPECT_EQ(run(zf), QStringList{voided});
        run(next);
    }
    EXPECT_EQ(sheet.shownNumber(), code + "00001004");
    EXPECT_EQ(log().size(), 2);

    taxoffice("fail BlankoutInvo -2 --after --times 3");
    taxoffice("fail ReadInvoDetail -2");
    taxoffice({"fail", "ReadInvoDetail", "0", "--reply", ""});
    const QString unknown = "税控盘没有应答，不能确定此张发票是否已经作废！请检查税控盘，然后再次作废！";
    EXPECT_EQ(run(zf), QStringList{unknown});
    EXPECT_EQ(boxes.shown.last().title, "错误信息");
    EXPECT_EQ(rowsOf("00001004"), QList<int>({0, 0, 0}));
    EXPECT_TRUE(zf->isEnabled());
    EXPECT_FALSE(next->isEnabled());
    EXPECT_EQ(run(zf), QStringList{unknown});

    setClock("2006-10-20 15:00:00");
    EXPECT_EQ(run(zf), QStringList{voided});
    EXPECT_EQ(stored("00001004", "ZFSJ", ValueType::DateTime).text(), "2006-10-20 14:35:00");
    EXPECT_EQ(status("00001005"), "10");
    EXPECT_EQ(log().size(), 3);
}

TEST_F(VoidWindows, NothingElseCanBeChosenWhileAVoidIsUnknown)
{
    Sheet sheet("w_lomt_fpzfsj");
    EXPECT_EQ(query(sheet, "00001001"), QStringList());
    taxoffice("fail BlankoutInvo -2 --times 3");
    taxoffice("fail GetInvoStatus -2 --skip 1 --times 3");
    EXPECT_EQ(run(sheet.button("作废")).size(), 1);
    EXPECT_FALSE(sheet.button("查询")->isEnabled());
    EXPECT_TRUE(sheet.button("作废")->isEnabled());
    EXPECT_TRUE(sheet.button("退出")->isEnabled());

    // The disk hasn't voided it, so the usual checks come first.
    taxoffice("set --declared 2006-10-20");
    EXPECT_EQ(run(sheet.button("作废")), QStringList{declared});
    EXPECT_TRUE(sheet.button("查询")->isEnabled());
    EXPECT_FALSE(sheet.button("作废")->isEnabled());
    EXPECT_EQ(status("00001001"), "00");
}

TEST_F(VoidWindows, AnInvoiceIsPrintedAgainAsItWas)
{
    const QList<DrawnText> first = issue("00001002");
    const QString disk = taxoffice("status");
    Sheet sheet("w_lomt_fpbd");
    EXPECT_EQ(query(sheet, "00001002"), QStringList());
    EXPECT_EQ(sheet.focus(), "补打");
    boxes.shown.clear();
    boxes.answers = {true};
    press({Qt::Key_Enter});
    EXPECT_EQ(boxes.texts(), QStringList({"是否补打发票？",
                                          "准备打印发票，请把发票代码为：110000610001 和发票号码为：00001002 "
                                          "的发票放入打印机中！",
                                          "发票打印成功！"}));
    const QList<DrawnText> again = drawn(sheet.image);
    ASSERT_EQ(again.size(), first.size());
    ASSERT_GT(again.size(), 20);
    for (qsizetype part = 0; part < first.size(); ++part) {
        EXPECT_EQ(again[part].text, first[part].text) << first[part].name.toStdString();
        EXPECT_EQ(again[part].place, first[part].place) << first[part].name.toStdString();
    }
    EXPECT_EQ(taxoffice("status"), disk);
    EXPECT_EQ(log(), QStringList());

    boxes.shown.clear();
    press({Qt::Key_Enter});
    EXPECT_EQ(boxes.texts(), QStringList{"是否退出？"});

    EXPECT_EQ(query(sheet, "0001002"), QStringList{"发票号码位数固定为８位！"});
    EXPECT_TRUE(sheet.button("补打")->isEnabled());
    EXPECT_EQ(run(sheet.button("补打")).last(), "发票打印成功！");

    Sheet other("w_lomt_fpzfsj");
    EXPECT_EQ(query(other, "00001002"), QStringList());
    EXPECT_EQ(run(other.button("作废")), QStringList{voided});
    const QString refusal = "发票代码为：110000610001  发票号码为：00001002  的发票已经作废，不能对此张发票进行补打！";
    EXPECT_EQ(run(sheet.button("补打")), QStringList{refusal});
    EXPECT_FALSE(sheet.button("补打")->isEnabled());
    EXPECT_EQ(sheet.shownNumber(), "");
    EXPECT_EQ(query(sheet, "00001002"), QStringList{refusal});
}

TEST_F(VoidWindows, ARecordThatMakesNoSenseIsSaidToBeFaulty)
{
    for (const auto &[window, action, refusal] :
         {std::tuple("w_lomt_fpzfsj", "作废", "有问题，不能作废此张发票！"),
          std::tuple("w_lomt_fpbd", "补打", "有问题，不能补打此张发票！")}) {
        Sheet sheet(window);
        taxoffice("fail ReadInvoDetail 0 --reply 123");
        EXPECT_EQ(query(sheet, "00001001"),
                  QStringList{QString("发票的发票代码：110000610001  发票号码：00001001  ") + refusal});
        EXPECT_EQ(sheet.shownNumber(), "");
        EXPECT_FALSE(sheet.button(action)->isEnabled());
        EXPECT_EQ(QApplication::focusWidget(), sheet.box(12));

        // Lost answers say nothing about the invoice.
        taxoffice("fail ReadInvoDetail -2 --times 3");
        EXPECT_EQ(query(sheet, "00001001"), QStringList{"通讯错误！"});
    }
}

TEST_F(VoidWindows, TheSegmentsAreOfferedFromTheStart)
{
    for (const char *window : {"w_lomt_fpzfsj", "w_lomt_fpbd"}) {
        gl_fpds = 0;
        Sheet sheet(window);
        EXPECT_EQ(sheet.box(12)->itemText(0) + sheet.box(8)->itemText(0), code + "00001001") << window;
    }
    EXPECT_EQ(boxes.texts(), QStringList());
}

TEST_F(VoidWindows, CodeAndNumberCompleteEachOther)
{
    gl_fpds = 3;
    gs_fpdm = {"", "220000000002", code, "220000000002"};
    gs_fphm = {"", "00005001", "00001001", "00001001"};
    Sheet sheet("w_lomt_fpzfsj");
    QComboBox *codes = sheet.box(12);
    QComboBox *numbers = sheet.box(8);
    ASSERT_EQ(codes->count(), 2);
    EXPECT_EQ(codes->itemText(0), code);
    EXPECT_EQ(numbers->itemText(0), "00001001");

    type("220000000002");
    press({Qt::Key_Tab});
    EXPECT_EQ(numbers->currentText(), "00005001");
    type("00001001");
    EXPECT_EQ(numbers->currentText(), "00001001");
    codes->setEditText("");
    press({Qt::Key_Tab});
    EXPECT_EQ(codes->currentText(), code);

    // The shortcut leaves the caret where it is.
    numbers->setFocus();
    numbers->setEditText("");
    boxes.answers = {false};
    sheet.button("查询")->click();
    EXPECT_EQ(numbers->currentText(), "00001001");
    numbers->setEditText("0000100");
    EXPECT_EQ(run(sheet.button("查询")), QStringList{"发票号码位数固定为８位！"});
    EXPECT_EQ(QApplication::focusWidget(), numbers);
    gl_fpds = 0;
}

}
