/*
 * Sends tooltip events to a window with two buttons and a grid and checks which text pops up, if
 * any. The switch gs_tooltip and the toolkit's single tip are shared by the whole process, so the
 * fixture turns tips on before each test and hides what is left afterwards. Tests find a grid cell
 * with cell() and pass its point to tipAt(), which plays the resting pointer.
 */
#include "base/globals.h"
#include "common/uo_tooltip.h"
#include "windows/window.h"

#include "support/print.h"

#include <QApplication>
#include <QHelpEvent>
#include <QThread>
#include <QToolTip>

namespace {

// The columns differ in more than their tags: name has a tab order and code has none. Over name
// the column's tag is expected, over code the tag of the whole grid.
const RecordLayout items = {
    .name = "items",
    .style = RecordStyle::Grid,
    .headerHeight = 100,
    .detailHeight = 100,
    .columns = {{.name = "name", .place = {0, 0, 400, 100}, .tabOrder = 1, .tag = "请输入货物名称！"},
                {.name = "code", .place = {400, 0, 400, 100}, .tag = "代码"}},
};

class TipWindow : public Window {
public:
    TipWindow() : Window("提示", 2000, 1000) {}

    QPushButton *button = addButton("退出", {0, 500, 400, 100}, "退出本窗口！");
    QPushButton *plain = addButton("打印", {500, 500, 400, 100});
    RecordView *grid = add(new RecordView(items), {0, 0, 1500, 450}, "双击删除当前记录！");
};

class TipTest : public testing::Test {
protected:
    void SetUp() override
    {
        gs_tooltip = "1";
        window.show();
        window.grid->insertRow();
        window.grid->insertRow();
    }

    void TearDown() override { QToolTip::hideText(); }

    // The pointer rests there: what the toolkit sends after its delay.
    QString tipAt(QWidget *control, const QPoint &position)
    {
        const QPoint global = control->mapToGlobal(position);
        // A child lying over the control, such as an open cell editor, gets the event instead of
        // the control, as it would with a real pointer. The position is therefore converted to the
        // receiver's own coordinates.
        QWidget *below = control->childAt(position);
        QWidget *receiver = below ? below : control;
        QHelpEvent event(QEvent::ToolTip, receiver->mapFromGlobal(global), global);
        QApplication::sendEvent(receiver, &event);
        return event.isAccepted() && QToolTip::isVisible() ? QToolTip::text() : QString();
    }

    // The middle of a cell in the second row.
    QPoint cell(const QString &name)
    {
        // The grid is searched from the bottom up, at each fifth pixel across, until partAt
        // reports the wanted column in row 2. Rows count from 1, and SetUp has to insert two of
        // them for this to succeed.
        for (int y = window.grid->height() - 1; y > 0; --y) {
            for (int x = 0; x < window.grid->width(); x += 5) {
                const RecordPart part = window.grid->partAt({x, y});
                if (part.row == 2 && part.name == name)
                    return part.area.center();
            }
        }
        ADD_FAILURE() << "no such cell";
        return {};
    }

    // Declared before the window, so it is built first and destroyed last.
    uo_tooltip tips{nullptr};
    TipWindow window;
};

}

TEST_F(TipTest, AControlShowsItsTag)
{
    EXPECT_EQ(tipAt(window.button, {5, 5}), "退出本窗口！");
    QToolTip::hideText();
    EXPECT_EQ(tipAt(window.plain, {5, 5}), QString());
}

TEST_F(TipTest, AGridShowsTheTagOfTheColumnUnderThePointer)
{
    EXPECT_EQ(tipAt(window.grid, cell("name")), "请输入货物名称！");
    EXPECT_EQ(tipAt(window.grid, cell("code")), "双击删除当前记录！");
    EXPECT_EQ(tipAt(window.grid, {5, 5}), "双击删除当前记录！");
    // An open editor lies over the cell.
    window.grid->setCurrent(2, "name");
    EXPECT_EQ(tipAt(window.grid, cell("name")), "请输入货物名称！");
}

TEST_F(TipTest, ATextThatIsCutShowsWholeEvenWhereTipsAreOff)
{
    const QString name = "哈尔滨市松北区煤炭运销有限责任公司";
    // Both columns are 400 wide: the 17 characters in code are cut, the first 8 in name still fit.
    // Only a cut text replaces the usual tip.
    window.grid->store().setValue(2, u"code", name);
    window.grid->store().setValue(2, u"name", name.left(8));
    EXPECT_EQ(tipAt(window.grid, cell("name")), "请输入货物名称！") << "narrowed, but whole";
    EXPECT_EQ(tipAt(window.grid, cell("code")), name);
    gs_tooltip = "0";
    // The added character makes the expected tip differ from the one shown before, so a leftover
    // tip can't pass the check.
    window.grid->store().setValue(2, u"code", name + "甲");
    window.grid->setEnabled(false);
    EXPECT_EQ(tipAt(window.grid, cell("code")), name + "甲");
}

TEST_F(TipTest, ATrackedTipStandsWhereItIsPutUntilItIsSwitchedOff)
{
    tips.of_setfont(QFont("Liberation Mono", 21));
    tips.of_settipposition(100, 100);
    tips.of_settrack(window.button, true);
    ASSERT_EQ(QToolTip::text(), "退出本窗口！");
    const QWidgetList all = QApplication::topLevelWidgets();
    // QToolTip gives no access to its widget, so it is looked up among the top-level windows by
    // its type.
    const QWidget *tip = *std::ranges::find_if(all, [](const QWidget *one) {
        return one->windowType() == Qt::ToolTip && one->isVisible();
    });
    EXPECT_EQ(tip->font().pointSize(), 21);
    const QPoint first = tip->pos();
    tips.of_settipposition(150, 300);
    EXPECT_EQ(tip->pos() - first, QPoint(50, 200));
    EXPECT_EQ(QToolTip::text(), "退出本窗口！");

    tips.of_settrack(window.button, false);
    // Hiding takes effect after a short delay and needs the event loop, so this waits up to 500
    // times 10 ms and stops once the tip is gone.
    for (int waited = 0; waited < 500 && QToolTip::isVisible(); ++waited, QThread::msleep(10))
        QApplication::processEvents();
    EXPECT_FALSE(QToolTip::isVisible());
}

TEST_F(TipTest, NothingShowsWhileTipsAreOff)
{
    gs_tooltip = "0";
    EXPECT_EQ(tipAt(window.button, {5, 5}), QString());
    EXPECT_EQ(tipAt(window.grid, cell("name")), QString());
}
