#include "base/globals.h"
#include "records/record_view.h"
#include "support/full_disk.h"
#include "support/installation.h"
#include "support/print.h"
#include "support/printed_file.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

#include <QApplication>
#include <QDir>
#include <QImage>
#include <QLibrary>
#include <QPainter>
#include <QTimer>

#include <functional>

namespace {

constexpr char windowName[] = "w_lomt_cxfpmx";

class InvoiceDetail : public InstallationTest {
protected:
    void SetUp() override
    {
        InstallationTest::SetUp();
        static QLibrary feature(QCoreApplication::applicationDirPath() + "/../lib/libmosklomtfpcx.so");
        ASSERT_TRUE(feature.load()) << feature.errorString().toStdString();
        gs_prnset = {96, 96, 110, 110, 1.2, 12};

        addInvoice("00000001", "0", "2", "1", "12850.50");
        addInvoice("00000002", "1", "1", "0", "12850.50");
        addInvoice("00000003", "1", "", "", "0");
        addInvoice("00000004", "2", "1", "1", "-12850.50");
        // The later line comes first by name and by key.
        run("insert into BDQMRLXVDCNZKYSXM values ('110000610001','00000001','A',1,1,1,1,2)");
        run("insert into BDQMRLXVDCNZKYSXM values ('110000610001','00000001','B',10,12.5,100,12500,1)");
        run("insert into BDQMRLXVDCNZKQTXM values ('110000610001','00000001','C',350.50,1)");
    }

    static void run(const QString &sql) { ASSERT_GE(sqlca.execute(sql), 0) << sqlca.errorText().toStdString(); }

    static void addInvoice(const QString &number, const QString &fpbz, const QString &spf, const QString &dkbz,
                           const QString &total)
    {
        run(QString("insert into BDQMRLXVDCNZK (JDDM, JDHM, KPRQ, SHR, SHRSBH, FHR, FHRSBH, YFXJ, HJ, KPR, SPF, DKBZ,"
                    " FPBZ, ZFRQ, ZFR, TPDM, TPHM) values ('110000610001', '%1', '2026-07-01 00:00:00', '甲公司', 'S',"
                    " '乙公司', 'F', %2, %2, '开票员甲', '%3', '%4', '%5', '2026-07-02 00:00:00', '作废员', '110000610000',"
                    " '00000099')").arg(number, total, spf, dkbz, fpbz));
    }

    // Opens the window as a list does, and looks at it before it closes.
    void open(const QString &parameter, const std::function<void()> &look)
    {
        QTimer::singleShot(0, qApp, [this, &look] {
            window = windows::find(windowName);
            views.clear();
            for (RecordView *view : window->findChildren<RecordView *>())
                views.insert(view->store().layout().name.section('_', 2, 3), view);
            look();
            window->close();
        });
        windows::open(windowName, parameter);
        EXPECT_FALSE(gb_response);
        EXPECT_EQ(gs_windowname, "");
    }

    // "受票方 1": the buttons that are on, from top to bottom.
    QStringList marks() const
    {
        QStringList marks;
        for (const QAbstractButton *button : window->findChildren<QAbstractButton *>()) {
            if (button->isChecked())
                marks += button->text() + (button->y() < window->height() / 3 ? " 1" : " 2");
        }
        marks.sort();
        return marks;
    }

    QPushButton *button(const QString &text) const
    {
        for (QPushButton *button : window->findChildren<QPushButton *>()) {
            if (button->text().startsWith(text))
                return button;
        }
        return nullptr;
    }

    static QHash<QString, QString> drawn(const RecordView &view)
    {
        QImage paper(1500, 1200, QImage::Format_RGB32);
        QPainter painter(&paper);
        QHash<QString, QString> texts;
        for (const DrawnText &text : view.drawPage(painter))
            texts.insert(text.name, text.text);
        return texts;
    }

    MessageBoxRecorder boxes;
    Window *window = nullptr;
    QHash<QString, RecordView *> views;
};

TEST_F(InvoiceDetail, ShowsEachKindOfInvoiceOnItsForm)
{
    const struct {
        const char *parameter;
        QStringList marks;
        const char *stamp;
        const char *voider;
        const char *reversed;
        const char *total;
    } cases[] = {
        {"111000061000100000001", {"受票方 2", "抵扣 2"}, "", "", "", "12,850.50"},
        {"211000061000100000002", {"受票方 1"}, "作废", "作废员", "", "12,850.50"},
        {"311000061000100000003", {}, "作废", "", "", "0.00"},
        {"411000061000100000004", {"受票方 1", "抵扣 1"}, "", "", "00000099", "-12,850.50"},
        // Lists that are older than the void.
        {"111000061000100000002", {"受票方 1"}, "作废", "作废员", "", "12,850.50"},
        {"411000061000100000002", {"受票方 1"}, "作废", "作废员", "", "12,850.50"},
    };
    for (const auto &expected : cases) {
        open(expected.parameter, [&] {
            EXPECT_TRUE(gb_response);
            EXPECT_EQ(gs_windowname, "Varnel统一发票明细");
            EXPECT_EQ(marks(), expected.marks) << expected.parameter;
            const QHash<QString, QString> form = drawn(*views["cxfpmx_main"]);
            EXPECT_EQ(form["t_jdhm"], QString(expected.parameter).right(8));
            EXPECT_EQ(form["t_show"], expected.stamp) << expected.parameter;
            EXPECT_EQ(form["zfr"], expected.voider) << expected.parameter;
            EXPECT_EQ(form["tphm"], expected.reversed) << expected.parameter;
            EXPECT_EQ(form["hj"], expected.total) << expected.parameter;
            EXPECT_EQ(form["kpr"], "开票员甲") << expected.parameter;
            EXPECT_TRUE(button("打印")->isEnabled());
            EXPECT_EQ(window->focusWidget(), button("返回"));
        });
    }
    EXPECT_TRUE(boxes.shown.isEmpty());
}

TEST_F(InvoiceDetail, PrintsTheWholeFormWithAStamp)
{
    const QDir folder(installation::path("print"));
    boxes.answers = {false, true, true, true};
    open("111000061000100000001", [&] {
        button("打印")->click();
        EXPECT_TRUE(folder.entryList(QDir::Files).isEmpty());
        button("打印")->click();
        EXPECT_EQ(folder.entryList(QDir::Files).size(), 1);
        {
            const FullDisk full;
            button("打印")->click();
        }
        const QHash<QString, QString> page = drawn(*views["cxfp_invoice"]);
        EXPECT_EQ(page["t_show"], "补打");
        EXPECT_EQ(page["t_1"], "Varnel统一发票");
        EXPECT_EQ(page["shrsbh"] + ' ' + page["fhrsbh"], "S +F");
        EXPECT_EQ(page["ysxm"].section("\r\n\r\n", 1),
                  "B                   10.0000     12.5000   100.000   12500.00\r\n\r\n"
                  "A                    1.0000      1.0000     1.000       1.00");
        EXPECT_TRUE(page["qtxm"].endsWith("350.50"));
    });
    EXPECT_EQ(boxes.texts(),
              QStringList({"是否打印？", "是否打印？", "数据打印成功！", "是否打印？", "数据打印失败！"}));

    open("211000061000100000002", [&] {
        button("打印")->click();
        EXPECT_EQ(drawn(*views["cxfp_invoice"])["t_show"], "作废");
    });
}

TEST_F(InvoiceDetail, PrintsNothingThatItCouldNotRead)
{
    const auto expectEmpty = [&](int rows) {
        return [this, rows] {
            EXPECT_EQ(views["cxfpmx_main"]->store().rowCount(), rows);
            EXPECT_EQ(views["cxfpmx_main"]->store().text(1, u"shr"), "");
            EXPECT_EQ(views["cxfpmx_main"]->textOf("t_jdhm"), "");
            EXPECT_EQ(views["cxfpmx_ysxm"]->store().rowCount(), 0);
            EXPECT_FALSE(button("打印")->isEnabled());
        };
    };
    open("11000061000100000001", expectEmpty(0));
    open("111000061000100000077", expectEmpty(1));
    EXPECT_TRUE(boxes.shown.isEmpty());

    run("drop table BDQMRLXVDCNZKQTXM");
    open("111000061000100000001", expectEmpty(1));
    ASSERT_EQ(boxes.shown.size(), 1);
    EXPECT_EQ(boxes.shown[0].title, "出错信息");
    EXPECT_TRUE(boxes.shown[0].text.startsWith("读取数据失败！"));
    EXPECT_GT(boxes.shown[0].text.size(), 10);
}

TEST_F(InvoiceDetail, TheCopyShrinksToTheRoomBetweenTheMargins)
{
    gs_prnset.papersize = 9;
    boxes.answers = {true};
    open("111000061000100000001", [&] { button("打印")->click(); });
    const PrintedFile file(printedFiles().value(0));
    EXPECT_NEAR(file.paper.width(), 210, 0.5);
    EXPECT_NEAR(file.placeOfAll().right(), 210 - 11 - 5, 5);
}

TEST_F(InvoiceDetail, ShowsTheInvoiceWithoutAPrinter)
{
    qputenv("MOSK_PRINTER", "none");
    open("111000061000100000001", [&] {
        EXPECT_EQ(views["cxfpmx_main"]->store().text(1, u"shr"), "甲公司");
        EXPECT_FALSE(button("打印")->isEnabled());
    });
    qputenv("MOSK_PRINTER", "pdf");
    EXPECT_TRUE(boxes.shown.isEmpty());
}

}
