/*
 * Drives a live calendar widget through its buttons, keys and mouse and checks on which day its
 * grid ends up. The fixture builds a fresh calendar for each test, shows it and counts the clicks
 * of pb_ddlb; a test that needs a start day sets it with init_date before it sends events. Results
 * are read from the grid's day, the label's text and id_date_selected, which can differ from one
 * another.
 */
#include "common/month_grid.h"
#include "common/uo_calendar.h"

#include "support/print.h"

#include <QLabel>
#include <QTest>
#include <QPushButton>

namespace {

// The middle of a cell; line 2 is the first week.
QPoint cell(const MonthGrid *grid, int column, int line)
{
    return {(2 * column + 1) * grid->width() / 14, (2 * line + 1) * grid->height() / 16};
}

class CalendarTest : public testing::Test {
protected:
    void SetUp() override
    {
        calendar.init_state(true, true, false, false);
        calendar.show();
        QObject::connect(calendar.pb_ddlb, &QPushButton::clicked, &calendar, [this] { ++handedOver; });
    }

    uo_calendar calendar;
    int handedOver = 0;
};

}

TEST_F(CalendarTest, ADayThatTheOtherMonthLacksBecomesItsFirst)
{
    const struct {
        QDate from;
        int months;
        QDate to;
    } cases[] = {
        {{2007, 1, 31}, 1, {2007, 2, 1}},  {{2007, 4, 30}, 1, {2007, 5, 30}},  {{2007, 3, 31}, -1, {2007, 2, 1}},
        {{2008, 2, 29}, 1, {2008, 3, 29}}, {{2006, 12, 31}, 1, {2007, 1, 31}}, {{2007, 1, 5}, -1, {2006, 12, 5}},
    };
    // All cases share one calendar; init_date puts it back, so no case depends on where the one
    // before it ended.
    for (const auto &one : cases) {
        calendar.init_date(one.from);
        (one.months > 0 ? calendar.pb_next : calendar.pb_prev)->click();
        EXPECT_EQ(calendar.dw_cal->day(), one.to) << one.from.toString(Qt::ISODate).toStdString();
        EXPECT_EQ(calendar.st_date->text(), one.to.toString("yyyy年MM月dd日"));
    }
}

TEST_F(CalendarTest, AnotherMonthKeepsTheDayOrTakesItsLast)
{
    calendar.init_date({2007, 1, 31});
    // Unlike the buttons, which go to the 1st, draw_month clips the 31st to the last day, here the
    // 29th of a leap year. It moves only the grid: the label still shows the January date.
    calendar.draw_month(2008, 2);
    EXPECT_EQ(calendar.dw_cal->day(), QDate(2008, 2, 29));
    EXPECT_EQ(calendar.st_date->text(), "2007年01月31日");
}

TEST_F(CalendarTest, KnowsMonthsByTheirExactAbbreviations)
{
    for (const auto &[name, number] : {std::pair("Jan", 1), {"Dec", 12}, {"feb", 0}, {"February", 0}, {"", 0}})
        EXPECT_EQ(uo_calendar::get_month_number(name), number) << name;
}

TEST_F(CalendarTest, WaitsForItsFirstDate)
{
    calendar.pb_next->click();
    EXPECT_TRUE(calendar.id_date_selected.isNull());
    QTest::keyClick(calendar.dw_cal, Qt::Key_Left);
    QTest::mouseClick(calendar.dw_cal, Qt::LeftButton, {}, cell(calendar.dw_cal, 3, 3));
    EXPECT_FALSE(calendar.dw_cal->day().isValid());
    EXPECT_EQ(calendar.st_date->text(), QString());
}

TEST_F(CalendarTest, IsUsedByKeys)
{
    const struct {
        Qt::Key key;
        Qt::KeyboardModifiers modifiers;
        QDate to;
    } cases[] = {
        {Qt::Key_Right, {}, {2007, 1, 30}},
        {Qt::Key_Down, {}, {2007, 1, 29}}, // would leave the month
        {Qt::Key_PageDown, {}, {2007, 1, 29}},
        {Qt::Key_Up, {}, {2007, 1, 22}},
        {Qt::Key_Down, Qt::ControlModifier, {2007, 2, 1}},
        {Qt::Key_PageUp, Qt::ControlModifier, {2006, 12, 29}},
    };
    // From 29 January, Up goes back 7 days to the 22nd, while Down would reach 5 February and so
    // does nothing. With Ctrl, Down goes to the next month; February 2007 has no 29th, hence the
    // 1st.
    for (const auto &one : cases) {
        calendar.init_date({2007, 1, 29});
        QTest::keyClick(calendar.dw_cal, one.key, one.modifiers);
        EXPECT_EQ(calendar.dw_cal->day(), one.to) << one.to.toString(Qt::ISODate).toStdString();
    }
    EXPECT_EQ(handedOver, 0);
    QTest::keyClick(calendar.dw_cal, Qt::Key_Return);
    EXPECT_EQ(handedOver, 1);
}

TEST_F(CalendarTest, IsUsedByMouse)
{
    MonthGrid *grid = calendar.dw_cal;
    // It begins on a Saturday and reaches into a sixth week.
    calendar.init_date({2006, 7, 5});
    QTest::mouseClick(grid, Qt::LeftButton, {}, cell(grid, 6, 2));
    EXPECT_EQ(grid->day(), QDate(2006, 7, 1));
    EXPECT_EQ(calendar.id_date_selected, QDate(2006, 7, 1));
    calendar.init_date({2006, 7, 5});
    // init_date moves the grid but leaves id_date_selected at the day last picked by the user.
    EXPECT_EQ(calendar.id_date_selected, QDate(2006, 7, 1));
    QTest::mouseClick(grid, Qt::LeftButton, {}, cell(grid, 1, 7));
    EXPECT_EQ(grid->day(), QDate(2006, 7, 31));

    QTest::mouseDClick(grid, Qt::LeftButton, {}, cell(grid, 2, 7));
    QTest::mouseClick(grid, Qt::LeftButton, {}, cell(grid, 3, 0));
    EXPECT_EQ(grid->day(), QDate(2006, 7, 31));
    EXPECT_EQ(handedOver, 0);

    QTest::mouseDClick(grid, Qt::LeftButton, {}, cell(grid, 0, 3));
    EXPECT_EQ(grid->day(), QDate(2006, 7, 2));
    EXPECT_EQ(handedOver, 1);
}

TEST_F(CalendarTest, OnlyTheButtonsWorkWhileTheClockShows)
{
    calendar.init_state(true, true, true, true);
    calendar.init_date({2007, 3, 15});
    QTest::mouseClick(calendar.dw_cal, Qt::LeftButton, {}, cell(calendar.dw_cal, 1, 3));
    QTest::keyClick(calendar.dw_cal, Qt::Key_Right, Qt::ControlModifier);
    QTest::keyClick(calendar.dw_cal, Qt::Key_Return);
    EXPECT_EQ(calendar.dw_cal->day(), QDate(2007, 3, 15));
    EXPECT_EQ(handedOver, 0);
    calendar.pb_next->click();
    EXPECT_EQ(calendar.dw_cal->day(), QDate(2007, 4, 15));
}
