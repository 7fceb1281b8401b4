#include "stats/chart_painter.h"
#include "stats/value_scale.h"
#include "support/print.h"

#include <QImage>
#include <QPainter>

#include <gtest/gtest.h>

namespace {

const QStringList days = {"星期天", "星期一", "星期二", "星期三", "星期四", "星期五", "星期六"};

QStringList hours()
{
    QStringList texts;
    for (int hour = 0; hour < 24; ++hour)
        texts.append(QString::number(hour).rightJustified(2, '0'));
    return texts;
}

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
    for (int i = 0; i < image.height(); ++i) {
        const bool isHit = image.pixelColor(isColumn ? line : i, isColumn ? i : line) == color;
        length = isHit ? length + 1 : 0;
        longest = std::max(longest, length);
    }
    return longest;
}

TEST(Charts, DrawBarsAsLongAsTheirValues)
{
    ChartContent chart{"", "", "", {"1", "2", "3"}, {{"正数发票", {1000, 500, 1}}}};
    for (const QString style : {"ColGraph", "ColStackGraph", "BarGraph", "BarStackGraph"}) {
        const bool isColumn = style.startsWith("Col");
        QImage image(900, 900, QImage::Format_RGB32);
        draw(image, 1, chart, style);
        QList<int> lengths;
        for (int line = 0; line < 900; ++line) {
            const int length = longest(image, ChartPens::seriesColor(0), line, isColumn);
            if (length > 0 && !lengths.contains(length))
                lengths.append(length);
        }
        std::sort(lengths.begin(), lengths.end(), std::greater());
        ASSERT_GE(lengths.size(), 3) << style.toStdString();
        EXPECT_GT(lengths[0], 500) << style.toStdString();
        EXPECT_NEAR(lengths[1], lengths[0] / 2.0, 1) << style.toStdString();
        EXPECT_EQ(lengths.last(), 1) << style.toStdString();
    }
}

TEST(Charts, LabelASinglePieWithShares)
{
    QImage image(600, 400, QImage::Format_RGB32);
    QStringList labels;
    for (const DrawnChartText &text : draw(image, 1, {"", "", "", {"1", "2"}, {{"正数发票", {25, 75}}}}, "PieGraph"))
        labels.append(text.text);
    EXPECT_TRUE(labels.contains("25.00%") && labels.contains("75.00%")) << labels.join(' ').toStdString();
}

TEST(ValueScales, MarkRoundNumbersFromZero)
{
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
        {{8123, 12}, 5, "0|2000|4000|6000|8000"},
        {{12345678.9}, 3, "0|5 000 000|10 000 000"},
        {{100, -40}, 8, "-40|-20|0|20|40|60|80|100"},
        {{-1250}, 3, "-1000|-500|0"},
    };
    for (const auto &[values, steps, marks] : cases) {
        const ValueScale scale = ValueScale::around(values, steps);
        QStringList texts;
        for (const double mark : scale.marks())
            texts.append(scale.text(mark));
        EXPECT_EQ(texts.join('|'), marks);
        for (const double value : values)
            EXPECT_TRUE(scale.low <= value && value <= scale.high) << value;
    }
}

}
