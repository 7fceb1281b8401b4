#include "records/printer.h"
#include "records/record_view.h"
#include "settings/installation.h"
#include "support/full_disk.h"
#include "support/print.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QPainter>
#include <QProcess>
#include <QRegularExpression>

namespace {

constexpr int dotsPerInch = 720;
constexpr double dotsAcross = dotsPerInch / (96 * 32 / 7.0); // for a layout unit
constexpr double dotsDown = dotsPerInch / 384.0;

FontLook song(double points)
{
    return {.points = points};
}

RecordLayout page()
{
    RecordLayout layout{.name = "page", .detailHeight = 2616};
    layout.columns = {
        {.name = "bz", .place = QRect(1000, 400, 400, 104), .font = song(10)},
        {.name = "je", .type = ValueType::Number, .places = 2, .place = QRect(100, 2000, 400, 76),
         .format = "#,##0.00"},
    };
    layout.texts = {
        {.name = "shown", .text = "文字", .place = QRect(571, 404, 500, 76),
         .font = {.family = "Courier New", .points = 12}},
        {.name = "hidden", .text = "标签", .place = QRect(0, 0, 500, 76),
         .visible = false},
    };
    return layout;
}

RecordLayout report()
{
    RecordLayout layout{.name = "report", .style = RecordStyle::Grid, .headerHeight = 72,
                        .detailHeight = 72, .summaryHeight = 92};
    layout.columns = {{.name = "no", .type = ValueType::Number, .place = QRect(0, 8, 300, 56)}};
    layout.texts = {
        {.name = "no_t", .text = "编号", .place = QRect(0, 8, 300, 56),
         .band = Band::Header},
        {.name = "sum", .text = "合计", .place = QRect(0, 8, 300, 56),
         .band = Band::Summary},
    };
    return layout;
}

const RecordLayout pageLayout = page();
const RecordLayout reportLayout = report();

QImage paper(int width, int height)
{
    QImage image(width, height, QImage::Format_RGB32);
    image.setDotsPerMeterX(qRound(dotsPerInch / 0.0254));
    image.setDotsPerMeterY(qRound(dotsPerInch / 0.0254));
    image.fill(Qt::white);
    return image;
}

QList<DrawnText> draw(const RecordView &view, int number, QImage &image)
{
    QPainter painter(&image);
    return view.drawPage(painter, number);
}

QRect ink(const QImage &image)
{
    QRect result;
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x) {
            if (qGray(image.pixel(x, y)) < 128)
                result |= QRect(x, y, 1, 1);
        }
    }
    return result;
}

QStringList textsOf(const QList<DrawnText> &drawn)
{
    QStringList texts;
    for (const DrawnText &one : drawn)
        texts.append(one.text);
    return texts;
}

QStringList files()
{
    return QDir(installation::path("print")).entryList(QDir::Files);
}

TEST(Printing, APageTellsWhatWasDrawnAndWhere)
{
    RecordView view(pageLayout);
    view.insertRow();
    view.store().setValue(1, u"je", Decimal::parse(u"1234.5"));
    view.setText("shown", "甲公司");
    view.setPartPlace("shown", QRect(571, 380, 500, 104));
    QImage image = paper(4000, 6000);
    const QList<DrawnText> drawn = draw(view, 1, image);
    EXPECT_EQ(textsOf(drawn), (QStringList{"甲公司", "1,234.50"}));
    EXPECT_EQ(drawn.first().place, QRectF(571, 380, 500, 104));
    EXPECT_EQ(view.pageCount(), 1);
}

TEST(Printing, SongStandsOnItsGrid)
{
    RecordView view(pageLayout);
    view.insertRow();
    view.setPartVisible("shown", false);
    const double size = 10 * dotsPerInch / 72.0;
    const double left = 1000 * dotsAcross;
    const double top = 400 * dotsDown;
    struct Case {
        const char16_t *text;
        int bytesBefore, bytes, linesBefore;
    };
    // Only the last character leaves ink that is looked at.
    for (const Case &one : {Case{u"国", 0, 2, 0}, Case{u"      国", 6, 2, 0}, Case{u"\r\n国", 0, 2, 1},
                            Case{u"       M", 7, 1, 0}}) {
        view.store().setValue(1, u"bz", one.text);
        QImage image = paper(3000, 1200);
        draw(view, 1, image);
        const QRectF square(left + one.bytesBefore * size / 2, top + one.linesBefore * size, one.bytes * size / 2,
                            size);
        const QRectF found = ink(image);
        EXPECT_TRUE(square.adjusted(-1, -1, 1, 1).contains(found)) << QString::fromUtf16(one.text).toStdString();
        EXPECT_GT(found.width(), square.width() * 0.7);
    }

    // Two lines fit into 104 units although they need 106.7; the third isn't begun.
    view.store().setValue(1, u"bz", u"国\r\n国\r\n国");
    QImage image = paper(3000, 1200);
    draw(view, 1, image);
    EXPECT_GT(ink(image).height(), 1.8 * size);
    EXPECT_LT(ink(image).height(), 2 * size);
}

TEST(Printing, AReportRepeatsItsHeaderAndEndsWithItsSummary)
{
    RecordView view(reportLayout);
    view.printSettings().paperSize = 9; // A4
    view.printSettings().top = view.printSettings().bottom = 100;
    for (int row = 1; row <= 120; ++row)
        view.store().setValue(view.store().insertRow(), u"no", row);
    ASSERT_EQ(view.pageCount(), 3);
    QStringList numbers;
    for (int number = 1; number <= 3; ++number) {
        QImage image = paper(100, 100);
        const QList<DrawnText> drawn = draw(view, number, image);
        EXPECT_EQ(drawn.first().text, "编号");
        EXPECT_EQ(drawn.last().text == "合计", number == 3);
        EXPECT_LE(drawn.last().place.bottom(), (297 - 20) * 384 / 25.4);
        for (const DrawnText &text : drawn)
            numbers += text.name == "no" ? QStringList{text.text} : QStringList{};
    }
    EXPECT_EQ(numbers.size(), 120);
    EXPECT_EQ(numbers.last(), "120");
}

TEST(Printing, ALongTextInAListStaysInItsCell)
{
    RecordLayout names{.name = "names", .style = RecordStyle::Grid, .detailHeight = 72};
    names.columns = {{.name = "name", .place = QRect(100, 8, 600, 56)}};
    const double left = 100 * dotsAcross;
    const double right = 700 * dotsAcross;
    for (const Qt::Alignment align : {Qt::AlignLeft, Qt::AlignHCenter, Qt::AlignRight}) {
        names.columns.first().align = align;
        RecordView view(names);
        view.insertRow();
        for (const int characters : {11, 12, 40}) {
            view.store().setValue(1, u"name", QString(characters, u'国'));
            QImage image = paper(6000, 300);
            draw(view, 1, image);
            EXPECT_GE(ink(image).left(), left - 1) << characters;
            EXPECT_LE(ink(image).right(), right + 1) << characters;
            EXPECT_GT(ink(image).width(), 0.8 * (right - left)) << characters;
        }
    }
}

TEST(Printing, MarginsCountFromThePapersEdge)
{
    RecordView view(pageLayout);
    view.insertRow();
    view.setText("shown", "211000610001");
    view.printSettings() = {.top = 96, .bottom = 96, .left = 110, .right = 110, .paperSize = 12};
    ASSERT_TRUE(view.print());
    QDir folder(installation::path("print"));
    const QString file = folder.filePath(files().first());
    QProcess reader;
    reader.start("pdftotext", {"-bbox", file, "-"});
    ASSERT_TRUE(reader.waitForFinished());
    const QString words = QString::fromUtf8(reader.readAllStandardOutput());
    folder.removeRecursively();

    const auto number = [&words](const QString &pattern) {
        return QRegularExpression(pattern).match(words).captured(1).toDouble() / 72 * 25.4;
    };
    EXPECT_NEAR(number("page width=\"([0-9.]+)"), 257, 0.5);
    EXPECT_NEAR(number("page width=\"[0-9.]+\" height=\"([0-9.]+)"), 364, 0.5);
    EXPECT_NEAR(number("xMin=\"([0-9.]+)\"[^>]*>211000610001"), 44.05, 0.02);
    EXPECT_NEAR(number("yMin=\"([0-9.]+)\"[^>]*>211000610001"), 36.32, 0.02);
}

TEST(Printing, EachPrintIsANewFileAndAFailedOneNoSuccess)
{
    RecordView view(pageLayout);
    view.insertRow();
    view.printSettings().documentName = "发票/1";
    EXPECT_FALSE(printerName().isEmpty());
    EXPECT_TRUE(view.print());
    EXPECT_TRUE(view.print());
    EXPECT_EQ(files().size(), 2);

    bool printed = true;
    {
        const FullDisk full;
        printed = view.print();
    }
    EXPECT_FALSE(printed);
    EXPECT_EQ(files().size(), 2);

    qputenv("MOSK_PRINTER", "none");
    EXPECT_TRUE(printerName().isNull());
    EXPECT_FALSE(view.print());
    qputenv("MOSK_PRINTER", "pdf");
    EXPECT_EQ(files().size(), 2);
}

}
