/*
 * Draws charts into images in memory and judges them in two ways: by the texts and places that
 * drawChart returns, and by the coloured pixels it leaves. Sample data comes from content(),
 * draw() paints it in a style given by name, and the search helpers then look for the colours of a
 * series. Several tests walk through all of chartStyles, so a style added there is tested as well.
 * The last test needs no drawing and checks how ValueScale chooses its marks and limits.
 */
#include "stats/chart_painter.h"
#include "stats/value_scale.h"
#include "support/print.h"

#include <QImage>
#include <QPainter>

#include <gtest/gtest.h>

namespace {

const QStringList days = {"星期天", "星期一", "星期二", "星期三", "星期四", "星期五", "星期六"};

// Two digits for every hour keep the category "00" distinct from the value label "0", which
// matters to tests that look up both by their exact text.
QStringList hours()
{
    QStringList texts;
    for (int hour = 0; hour < 24; ++hour)
        texts.append(QString::number(hour).rightJustified(2, '0'));
    return texts;
}

// The first series rises from a fifth of the given maximum to the whole of it and starts again
// every five categories; the second is a tenth of the first, the third a negative twentieth. With
// 100, category 0 gets 20, 2 and -1. With 0, each series is filled with zeros to the right length,
// so that a test can then set single values by index.
ChartContent content(const QStringList &categories, double most)
{
    ChartContent chart{"按月统计发票金额", "（月份）", "发票金额（单位：元）", categories,
                       {{"正数发票", {}}, {"作废发票", {}}, {"负数发票", {}}}};
    for (int category = 0; category < categories.size(); ++category) {
        const double part = double(category % 5 + 1) / 5;
        chart.series[0].values.append(most * part);
        chart.series[1].values.append(most * part * 0.1);
        chart.series[2].values.append(most * part * -0.05);
    }
    return chart;
}

// The name must be one that chartStyle finds, since its result is dereferenced. The chart fills
// the whole image, and the texts returned are in the image's own coordinates.
QList<DrawnChartText> draw(QImage &image, double unit, const ChartContent &content, const QString &style)
{
    QPainter painter(&image);
    return drawChart(painter, image.rect(), unit, content, *chartStyle(style));
}

TEST(Charts, KeepTheirTextsApartInEveryStyleAndSize)
{
    // Sizes at which the program shows charts, from the smallest screen to paper.
    const QList<std::pair<QSize, double>> sizes = {{{165, 123}, 0.75}, {{293, 218}, 1.33}, {{385, 287}, 1.75},
                                                   {{916, 486}, 1.33}, {{2064, 1095}, 3}};
    for (const ChartStyle &style : chartStyles) {
        for (const auto &[size, unit] : sizes) {
            for (const QStringList &categories : {days, hours()}) {
                for (const double most : {0.0, 3.0, 8214.5, 98765432.1}) {
                    QImage image(size, QImage::Format_RGB32);
                    const QList<DrawnChartText> texts = draw(image, unit, content(categories, most), style.name);
                    ASSERT_GE(texts.size(), 4);
                    // Each text is compared only with those before it, so every pair is looked at
                    // once.
                    for (int i = 0; i < texts.size(); ++i) {
                        const auto where = [&](const DrawnChartText &text) {
                            return testing::Message() << style.name << ' ' << size.width() << " up to " << most << ": "
                                                      << text.text.toStdString();
                        };
                        EXPECT_TRUE(QRectF(image.rect()).contains(texts[i].place)) << where(texts[i]);
                        for (int j = 0; j < i; ++j)
                            EXPECT_FALSE(texts[i].place.intersects(texts[j].place)) << where(texts[i]) << ", "
                                                                                    << texts[j].text.toStdString();
                    }
                }
            }
        }
    }
}

// The longest stretch of a colour in one column or row of pixels.
int longest(const QImage &image, const QColor &color, int line, bool isColumn)
{
    int longest = 0;
    int length = 0;
    // The height bounds the scan in both directions, so scanning rows relies on a square image,
    // such as the 900 by 900 one used below.
    for (int i = 0; i < image.height(); ++i) {
        const bool isHit = image.pixelColor(isColumn ? line : i, isColumn ? i : line) == color;
        // Any other pixel ends the run: hit, hit, miss, hit gives 2, not 3.
        length = isHit ? length + 1 : 0;
        longest = std::max(longest, length);
    }
    return longest;
}

TEST(Charts, DrawBarsAsLongAsTheirValues)
{
    ChartContent chart{"", "", "", {"1", "2", "3"}, {{"正数发票", {1000, 500, 1}}}};
    for (const QString style : {"ColGraph!", "ColStackGraph!", "BarGraph!", "BarStackGraph!"}) {
        const bool isColumn = style.startsWith("Col");
        QImage image(900, 900, QImage::Format_RGB32);
        draw(image, 1, chart, style);
        QList<int> lengths;
        // A bar is many lines thick and gives the same length on each of them, so only distinct
        // lengths are kept. Sorted downwards, the bar of 1000 comes first, that of 500 second and
        // that of 1 last.
        for (int line = 0; line < 900; ++line) {
            const int length = longest(image, ChartPens::seriesColor(0), line, isColumn);
            if (length > 0 && !lengths.contains(length))
                lengths.append(length);
        }
        std::sort(lengths.begin(), lengths.end(), std::greater());
        ASSERT_GE(lengths.size(), 3) << style.toStdString();
        EXPECT_GT(lengths[0], 500) << style.toStdString();
        EXPECT_NEAR(lengths[1], lengths[0] / 2.0, 1) << style.toStdString();
        // In proportion, 1 beside 1000 would be less than one pixel in an image of 900. A value
        // that is not zero must still show, so the shortest bar is expected to be 2 or 3 pixels
        // long.
        EXPECT_NEAR(lengths.last(), 2.5, 0.5) << style.toStdString();
    }
}

// Compares the whole text and takes the first match. Without a match the rectangle is null, which
// callers can test with isNull().
QRectF placeOf(const QList<DrawnChartText> &texts, const QString &text)
{
    const auto found = std::ranges::find(texts, text, &DrawnChartText::text);
    return found == texts.end() ? QRectF() : found->place;
}

// The pixels above the legend that have a series' hue, in light or shade.
QList<QPoint> marksOf(int series, const QImage &image, const QList<DrawnChartText> &texts)
{
    QList<QPoint> points;
    // The legend shows the series colours too, so the search stops two pixels above it. If its
    // text was not drawn, the top is 0, the limit becomes -2 and no marks are found.
    const double legend = placeOf(texts, "正数发票").top() - 2;
    for (int y = 0; y < legend; ++y) {
        // Reading a line as QRgb values needs 32 bits for each pixel, which Format_RGB32 gives.
        const auto *pixels = reinterpret_cast<const QRgb *>(image.constScanLine(y));
        for (int x = 0; x < image.width(); ++x) {
            // Skips greys before the slower conversion to HSV. It also skips pure greens and
            // magentas, so a series colour must differ in its red and blue parts to be found.
            if (qRed(pixels[x]) == qBlue(pixels[x]))
                continue;
            const QColor color = QColor(pixels[x]).toHsv();
            // Hue means little in pixels that are nearly black or nearly grey, hence the lower
            // bounds. The hues are subtracted without wrapping round at 360, so a series hue
            // should not lie close to 0.
            if (color.value() > 90 && color.saturation() > 70
                && std::abs(color.hue() - ChartPens::seriesColor(series).hue()) < 15)
                points.append({x, y});
        }
    }
    return points;
}

const QList<std::pair<QSize, double>> smallAndEnlarged = {{{293, 218}, 1.33}, {{916, 486}, 1.33}};

TEST(Charts, HideNoSeriesBehindAnother)
{
    // Equal values would lie on top of each other as lines, rising ones could cover the smaller,
    // and 45000 leaves the two ones beside it almost flat. The last case repeats the first below
    // zero.
    const std::array<double, 3> cases[] = {{2, 2, 2}, {1, 2, 3}, {45000, 1, 1}, {-2, -2, -2}};
    for (const ChartStyle &style : chartStyles) {
        for (const auto &[size, unit] : smallAndEnlarged) {
            for (const auto &values : cases) {
                ChartContent chart = content(hours(), 0);
                for (int series = 0; series < 3; ++series)
                    chart.series[series].values.fill(values[series]);
                QImage image(size, QImage::Format_RGB32);
                const QList<DrawnChartText> texts = draw(image, unit, chart, style.name);
                for (int series = 0; series < 3 && style.shape != ChartShape::Pie; ++series) {
                    EXPECT_GE(marksOf(series, image, texts).size(), 24)
                        << style.name << ' ' << size.width() << ": series " << series << " of " << values[series];
                }
            }
        }
    }
}

// Stripes of one pixel blur to grey; a colour is known from two by two on.
bool hasPatchOf(int series, const QImage &image, const QList<DrawnChartText> &texts)
{
    const QColor own = ChartPens::seriesColor(series);
    return std::ranges::any_of(marksOf(series, image, texts), [&](const QPoint &corner) {
        for (int i = 0; i < 4; ++i) {
            const QColor pixel = image.pixelColor(corner + QPoint(i % 2, i / 2));
            // The three channels together may be off by 6, so the patch must have the series' own
            // colour and not just a shade of its hue, which is all that marksOf() asks for.
            if (std::abs(pixel.red() - own.red()) + std::abs(pixel.green() - own.green())
                + std::abs(pixel.blue() - own.blue()) > 6)
                return false;
        }
        return true;
    });
}

TEST(Charts, KeepTheKindsApartInBlackAndWhite)
{
    const auto grey = [](int series) {
        const QColor color = ChartPens::seriesColor(series);
        return 0.3 * color.red() + 0.59 * color.green() + 0.11 * color.blue(); // as printer drivers reckon
    };
    // Compares neighbours only: 0 with 1, 1 with 2, and 2 with 3, one colour more than the sample
    // charts use. The weights add up to 1, so greys run from 0 to 255 and a step of 45 is a little
    // over a sixth of that.
    for (int series = 0; series < 3; ++series)
        EXPECT_GE(std::abs(grey(series) - grey(series + 1)), 45) << series;
}

TEST(Charts, KeepColoursKnownWhereTheyAreCrowded)
{
    const struct {
        QString style;
        bool areEqual; // or each at an hour of its own
    } cases[] = {{"LineGraph!", true}, {"AreaGraph!", true}, {"BarGraph!", false}, {"Bar3DObjGraph!", false}};
    for (const auto &[style, areEqual] : cases) {
        ChartContent chart = content(hours(), 0);
        // Either all three series have their value at hour 8, or they have them at hours 8, 10 and
        // 12.
        for (int series = 0; series < 3; ++series)
            chart.series[series].values[areEqual ? 8 : 8 + 2 * series] = 2;
        QImage image(415, 228, QImage::Format_RGB32);
        const QList<DrawnChartText> texts = draw(image, 1.33, chart, style);
        for (int series = 0; series < 3; ++series)
            EXPECT_TRUE(hasPatchOf(series, image, texts)) << style.toStdString() << ": series " << series;
    }
}

TEST(Charts, TellOneFromNoneBesideAHugeValue)
{
    for (const ChartStyle &style : chartStyles) {
        for (int series = 0; series < 3; ++series) {
            ChartContent chart = content(days, 0);
            // Stretches the scale so far that on an axis one pixel stands for more than 100 even
            // along the wider side, 45000 over 415 pixels. A value of 1 drawn in proportion would
            // vanish.
            chart.series[0].values[1] = 45000;
            QImage none(415, 228, QImage::Format_RGB32);
            draw(none, 1.33, chart, style.name);
            chart.series[series].values[5] = 1;
            // Starting from a copy, pixels that the second drawing leaves alone compare as equal.
            // Painting detaches the shared image data, so the first picture stays as it was.
            QImage one = none;
            draw(one, 1.33, chart, style.name);
            int changed = 0;
            // Counts the pixels whose grey moved by more than 30, so the value must show in
            // brightness and not in hue alone.
            for (int y = 0; y < one.height(); ++y) {
                for (int x = 0; x < one.width(); ++x)
                    changed += std::abs(qGray(one.pixel(x, y)) - qGray(none.pixel(x, y))) > 30;
            }
            EXPECT_GE(changed, 4) << style.name << ": series " << series;
        }
    }
}

TEST(Charts, ShowAValueAtItsOwnLabelsAlsoInDepth)
{
    for (const ChartStyle &style : chartStyles) {
        for (const auto &[size, unit] : smallAndEnlarged) {
            for (int series = 0; series < 3 && style.shape != ChartShape::Pie; ++series) {
                ChartContent chart = content(hours(), 0);
                chart.series[series].values[12] = 100;
                QImage image(size, QImage::Format_RGB32);
                const QList<DrawnChartText> texts = draw(image, unit, chart, style.name);
                // These two let one calculation serve upright and lying charts: the first runs
                // along the categories, the second in the direction of growing values. Pixel rows
                // count downwards, hence the minus sign for upright charts.
                const auto along = [&](const QPointF &point) { return style.lying ? point.y() : point.x(); };
                const auto across = [&](const QPointF &point) { return style.lying ? point.x() : -point.y(); };
                const auto label = [&](const QString &text) { return placeOf(texts, text).center(); };
                // The mark furthest in the direction of the values is the top of the series. The
                // maximum needs a range that is not empty, so the series must have left marks.
                const QPointF tip = std::ranges::max(marksOf(series, image, texts), {}, across);

                SCOPED_TRACE(testing::Message() << style.name << ' ' << size.width() << ": series " << series);
                // Turns pixels back into hours and values by the distance between two labels. If
                // "00" and "12" are 240 pixels apart and the tip is 246 from "00", it reads as
                // hour 12.3, which is within the 0.6 allowed.
                EXPECT_NEAR(12 * along(tip - label("00")) / along(label("12") - label("00")), 12, 0.6);
                EXPECT_NEAR(100 * across(tip - label("0")) / across(label("100") - label("0")), 100, 6);
            }
        }
    }
}

TEST(Charts, NameEveryWeekdayAtAnyWidth)
{
    for (const QString style : {"LineGraph!", "Col3dGraph!", "Col3dObjGraph!", "Bar3DGraph!"}) {
        for (int width = 293; width < 500; width += 7) {
            QImage image(width, 218, QImage::Format_RGB32);
            const QList<DrawnChartText> texts = draw(image, 1.33, content(days, 4499999550), style);
            // This is the middle one of the seven days, and the lookup wants its full text, so a
            // label that was left out or shortened fails here.
            EXPECT_FALSE(placeOf(texts, "星期三").isNull()) << style.toStdString() << ' ' << width;
        }
    }
}

TEST(Charts, LabelEverySliceOfTheirPies)
{
    const auto [small, enlarged] = std::pair(smallAndEnlarged[0], smallAndEnlarged[1]);
    // Hours 8 to 17 get 500 each and the other fourteen the given value, which yields ten large
    // slices between two runs of tiny or empty ones.
    const auto officeHours = [](double atNight) {
        QList<double> values(24, atNight);
        std::fill_n(values.begin() + 8, 10, 500);
        return values;
    };
    // Labels are names or values in brackets. 263 is the sum of the first case's seven values. In
    // the third case the night hours have 1 each and share labels: eight of them make "00–07" with
    // 8, six make "18–23" with 6.
    const struct {
        std::pair<QSize, double> size;
        QStringList categories;
        QList<double> values;
        QStringList labels;
    } cases[] = {
        {small, days, {5, 40, 50, 45, 60, 55, 8}, {"天", "一", "二", "三", "四", "五", "六", "(263)"}},
        {small, hours(), officeHours(0), hours().mid(8, 10)},
        {enlarged, hours(), officeHours(1), hours().mid(8, 10) << "00–07" << "(8)" << "18–23" << "(6)"},
        {enlarged, hours(), QList<double>(24, 7), hours()},
        {{{2094, 1300}, 3}, hours().mid(8, 10), QList<double>(9, 520916.76) << 631491.67, {"17", "(631,491.67)"}},
        {enlarged, days, {0, 4499999550.01, 100, 0, -30.25, 0, 0},
         {"星期一", "(4,499,999,550.01)", "星期二", "(100.00)", "星期四", "(-30.25)"}},
    };
    for (const QString style : {"PieGraph!", "Pie3D!"}) {
        for (const auto &[size, categories, values, labels] : cases) {
            ChartContent chart = content(categories, 0);
            for (ChartSeries &series : chart.series)
                series.values = values;
            QImage image(size.first, QImage::Format_RGB32);
            const QList<DrawnChartText> texts = draw(image, size.second, chart, style);
            for (const QString &label : labels) {
                const auto isIt = [&](const DrawnChartText &text) {
                    // A weekday may be drawn in short or in full, so "三" also accepts "星期三".
                    return text.text == label || text.text == "星期" + label;
                };
                // All three series have the same values and each gets a pie, so every label must
                // appear three times.
                EXPECT_EQ(std::ranges::count_if(texts, isIt), 3) << (style + ' ' + label).toStdString();
            }
        }
    }
}

TEST(Charts, LabelASinglePieWithShares)
{
    QImage image(600, 400, QImage::Format_RGB32);
    QStringList labels;
    for (const DrawnChartText &text : draw(image, 1, {"", "", "", {"1", "2"}, {{"正数发票", {25, 75}}}}, "PieGraph!"))
        labels.append(text.text);
    EXPECT_TRUE(labels.contains("25.00%") && labels.contains("75.00%")) << labels.join(' ').toStdString();
}

TEST(ValueScales, MarkRoundNumbersFromZero)
{
    // Marks are multiples of a round step and need not reach the outermost value: 8123 has its
    // last mark at 8,000, and -1250 its lowest at -1,000. Whole numbers can do without fractions
    // even when more steps would fit, as 3 with 8 steps shows. An empty list or nothing but zeros
    // still gives a scale from 0 to 1.
    const struct {
        QList<double> values;
        int steps;
        QString marks;
    } cases[] = {
        {{}, 5, "0|1"},
        {{0, 0}, 5, "0|1"},
        {{3}, 8, "0|1|2|3"},
        {{1}, 8, "0|1"},
        {{0.5}, 5, "0.0|0.1|0.2|0.3|0.4|0.5"},
        {{8123, 12}, 5, "0|2,000|4,000|6,000|8,000"},
        {{12345678.9}, 3, "0|5,000,000|10,000,000"},
        {{9000, -30}, 3, "0|5,000|10,000"},
        {{100, -40}, 8, "-40|-20|0|20|40|60|80|100"},
        {{-1250}, 3, "-1,000|-500|0"},
    };
    for (const auto &[values, steps, marks] : cases) {
        const ValueScale scale = ValueScale::around(values, steps);
        QStringList texts;
        for (const double mark : scale.marks())
            texts.append(scale.text(mark));
        EXPECT_EQ(texts.join('|'), marks);
        // The limits must enclose every value, also where the marks stop short of it.
        for (const double value : values)
            EXPECT_TRUE(scale.low <= value && value <= scale.high) << value;
    }
}

}
