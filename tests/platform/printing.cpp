/*
 * Checks what a RecordView puts on paper, in two ways. One draws a page into a QImage and looks at
 * the returned list of DrawnText, whose places are in layout units, or at the dark dots
 * themselves. The other lets the view print to a file and reads places back from it in
 * millimetres. The expected numbers are computed from the layouts at the top, with margins in
 * tenths of a millimetre. The printing tests share one folder and count on finding it empty.
 */
#include "printing/printer.h"
#include "records/record_view.h"
#include "settings/installation.h"
#include "support/full_disk.h"
#include "support/print.h"
#include "support/printed_file.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QPainter>

namespace {

constexpr int dotsPerInch = 720;
// Units across and down differ: about 438.9 make an inch horizontally and 384 vertically. At 720
// dots to the inch a unit is 1.640625 dots wide but 1.875 high, so the two factors can't be
// exchanged.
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
    // A new QImage holds undefined dots, which ink() could take for drawing.
    image.fill(Qt::white);
    return image;
}

QList<DrawnText> draw(const RecordView &view, int number, QImage &image)
{
    QPainter painter(&image);
    return view.drawPage(painter, number);
}

// The smallest rectangle around dots darker than half grey, or a null one if there are none. Paler
// ones, such as a list's row lines of about 200, don't count.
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

// Prints, and reads a page of the file, which is gone afterwards.
PrintedFile printed(RecordView &view, int page = 1)
{
    EXPECT_TRUE(view.print());
    // value(0) is the new file because the folder was empty before. Removing the folder afterwards
    // keeps that true for the next call in the same test.
    const PrintedFile file(printedFiles().value(0), page);
    QDir(installation::path("print")).removeRecursively();
    return file;
}

void addRows(RecordView &view, int count)
{
    for (int row = 1; row <= count; ++row)
        view.store().setValue(view.store().insertRow(), u"no", row);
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
    // Neither hidden nor the empty bz is reported. The place comes back in layout units, as
    // setPartPlace() left it, not in dots.
    EXPECT_EQ(textsOf(drawn), (QStringList{"甲公司", "1,234.50"}));
    EXPECT_EQ(drawn.first().place, QRectF(571, 380, 500, 104));
    EXPECT_EQ(view.pageCount(), 1);
}

TEST(Printing, SongStandsOnItsGrid)
{
    RecordView view(pageLayout);
    view.insertRow();
    view.setPartVisible("shown", false);
    // 10 points are 100 dots, the width of a Chinese character; a Latin one or a space takes 50.
    // Six spaces thus put the square of 国 300 dots right of left, and a line break puts it 100
    // dots below top.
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
    addRows(view, 120);
    // A4 less 10 mm above and below leaves 277 mm, or 4187 units. Under a header of 72 that is
    // room for 57 rows of 72, so 120 rows split into 57, 57 and 6.
    ASSERT_EQ(view.pageCount(), 3);
    QStringList numbers;
    for (int number = 1; number <= 3; ++number) {
        // A tiny image will do, because the list of drawn texts is examined here and not the dots.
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
    // A centred or right-aligned text that is too long could spill to the left as well, so both
    // edges are checked. The width shows that the cell is still filled.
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
    const PrintedFile file = printed(view);
    EXPECT_NEAR(file.paper.width(), 257, 0.5);
    EXPECT_NEAR(file.paper.height(), 364, 0.5);
    // 571 units across are 33.05 mm, and 11 mm of margin make 44.05. Down, 404 units are 26.72 mm,
    // and 9.6 mm of margin make 36.32.
    EXPECT_NEAR(file.placeOf("211000610001").left(), 44.05, 0.02);
    EXPECT_NEAR(file.placeOf("211000610001").top(), 36.32, 0.02);
}

TEST(Printing, SignsThatTheFontHasNarrowTakeTheirTwoCells)
{
    RecordView view(pageLayout);
    view.insertRow();
    view.setPartPlace("bz", QRect(100, 800, 2000, 400));
    view.store().setValue(1, u"bz", u"钢管国国国国国 111\n钢管5×3±°· 222\n÷×÷×ffi fi 333");
    const PrintedFile file = printed(view);
    EXPECT_NEAR(file.placeOf("222").left(), file.placeOf("111").left(), 0.02);
    EXPECT_NEAR(file.placeOf("333").left(), file.placeOf("111").left(), 0.02);
}

TEST(Printing, AListFillsTheRoomBetweenTheMarginsOfEveryPaper)
{
    RecordLayout wide = reportLayout;
    wide.columns.first().align = Qt::AlignRight;
    // 5000 units are about 289 mm, but the widest room here is 297 - 10 - 15 = 272 mm, so the list
    // has to shrink on each paper.
    wide.columns.first().place.setWidth(5000);
    RecordView view(wide);
    addRows(view, 200);
    const std::pair<int, QSizeF> papers[] = {{9, {210, 297}}, {12, {257, 364}}, {77, {297, 210}}};
    for (const auto &[code, size] : papers) {
        view.printSettings() = {.top = 100, .bottom = 200, .left = 100, .right = 150, .paperSize = code};
        const PrintedFile file = printed(view);
        EXPECT_NEAR(file.paper.width(), size.width(), 0.5);
        EXPECT_NEAR(file.placeOfAll().right(), size.width() - 15 - 2, 2) << code;
        EXPECT_NEAR(file.placeOfAll().bottom(), size.height() - 20 - 3, 3) << code;
    }
}

TEST(Printing, TheSummaryIsNeverLeftAloneOrPushedOverTheMargin)
{
    RecordView view(reportLayout);
    // Margins of 100 and 160 mm leave 37 mm of A4, about 559 units. Under the header that is room
    // for six rows, or for five and the summary. With six rows the last one must therefore move to
    // a second page together with the summary.
    view.printSettings() = {.top = 1000, .bottom = 1600, .paperSize = 9};
    for (int rows = 1; rows <= 14; ++rows) {
        view.store().setValue(view.store().insertRow(), u"no", rows);
        QImage image = paper(100, 100);
        const QList<DrawnText> drawn = draw(view, view.pageCount(), image);
        EXPECT_EQ(textsOf(drawn).mid(drawn.size() - 2), (QStringList{QString::number(rows), "合计"}));
        EXPECT_LE(drawn.last().place.bottom(), 37 * 384 / 25.4);
    }
}

TEST(Printing, RowsStandInTheMiddleBetweenLinesAndAmountsKeepAwayFromTheNextColumn)
{
    RecordLayout list{.name = "list", .style = RecordStyle::Grid, .headerHeight = 80, .detailHeight = 80};
    list.columns = {{.name = "amount", .place = QRect(0, 0, 500, 80), .align = Qt::AlignRight},
                    {.name = "name", .place = QRect(500, 0, 500, 80)}};
    const auto inkOfRow = [&list](QStringView column, QStringView text) {
        RecordView view(list);
        view.store().setValue(view.insertRow(), column, text.toString());
        QImage image = paper(2000, 400);
        draw(view, 1, image);
        // 80 units are 150 dots. The dark line under the header lies just above dot 150, so the
        // copy leaves it out; the one under the row is too pale for ink().
        EXPECT_LT(qGray(image.pixel(10, 148)), 128);
        EXPECT_NEAR(qGray(image.pixel(10, 298)), 200, 40);
        return ink(image.copy(0, 150, 2000, 150));
    };
    const QRect name = inkOfRow(u"name", u"国");
    EXPECT_NEAR(name.center().y(), 75, 6);
    EXPECT_GT(name.left() - inkOfRow(u"amount", u"1,068.50").right(), 2 * dotsPerInch / 25.4);
}

TEST(Printing, ASheetOnWhichNothingLiesIsNotPrinted)
{
    RecordView form(pageLayout), list(reportLayout);
    form.insertRow();
    addRows(list, 3);
    // The form's visible text starts 26.7 mm down and 33.0 mm across. A top margin of 280 mm puts
    // it at 306.7 mm and a left one of 180 mm at 213.0 mm, both beyond an A4 sheet.
    const std::pair<RecordView *, PrintSettings> cases[] = {
        {&form, {.top = 4000}},   {&form, {.left = 70000}}, {&form, {.top = 2800}}, {&form, {.left = 1800}},
        {&list, {.top = 4000}},   {&list, {.left = 70000}}, {&list, {.right = 4000}}, {&list, {.bottom = 4000}}};
    for (const auto &[view, margins] : cases) {
        view->printSettings() = margins;
        const PrintOutcome outcome = view->print();
        EXPECT_FALSE(outcome) << margins.top << ' ' << margins.left;
        EXPECT_TRUE(outcome.note.contains("边界"));
    }
    EXPECT_EQ(printedFiles(), QStringList());

    // A form has no use for the other two margins.
    form.printSettings() = {.top = 2600, .bottom = 4000, .right = 4000};
    EXPECT_FALSE(printed(form).placeOf("文字").isNull());
}

TEST(Printing, EachPrintIsANewFileAndAFailedOneNoSuccess)
{
    RecordView view(pageLayout);
    view.insertRow();
    // A slash can't stand in a file name, yet the prints must succeed, and two of the same name
    // must not overwrite each other.
    view.printSettings().documentName = "发票/1";
    EXPECT_EQ(printerInForce().name, builtInPrinter);
    EXPECT_TRUE(view.print());
    EXPECT_TRUE(view.print());
    EXPECT_EQ(printedFiles().size(), 2);

    const qint64 size = QFileInfo(printedFiles().first()).size();
    // The room ends at once, after 4096 bytes, half-way and just before the end of the file. A
    // failed print must say so and leave no partial file beside the two good ones.
    for (const qint64 room : {qint64(0), qint64(4096), size / 2, size - 100}) {
        bool printed = true;
        {
            const FullDisk full(room);
            printed = view.print().printed;
        }
        EXPECT_FALSE(printed) << room;
        EXPECT_EQ(printedFiles().size(), 2);
    }

    qputenv("MOSK_PRINTER", "none");
    EXPECT_EQ(printerInForce().state, Printer::State::Missing);
    EXPECT_FALSE(view.print());
    // The environment belongs to the whole process, so without this later tests would find no
    // printer either.
    qputenv("MOSK_PRINTER", "pdf");
    EXPECT_EQ(printedFiles().size(), 2);
}

}
