/*
 * Lays out the invoice form and its grids at each text size from 9 to 21 and checks that long
 * contents fit without scrolling or cutting. AtEverySize sets the global scale before the test
 * body, and show() then builds a view in that scale inside a shared window. Separate tests, which
 * don't depend on the size, check number masks and the contrast of the colors.
 */
#include "base/invoice_colors.h"
#include "datawindows/common/invoice_form.h"
#include "datawindows/common/shown_invoice.h"
#include "records/layout_units.h"
#include "records/record_view.h"
#include "support/print.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QLineEdit>
#include <QPainter>
#include <QScrollBar>

#include <cmath>

namespace {

// Places are rounded differently at each height of the text.
class AtEverySize : public testing::TestWithParam<int> {
protected:
    // Size 12 is scale 1, so 9 gives 0.75 and 21 gives 1.75.
    void SetUp() override { units::setScale(GetParam() / 12.0); }
    // The scale is global and would otherwise carry over into later tests.
    void TearDown() override { units::setScale(1); }

    RecordView *show(const RecordLayout &layout, const QRect &place, int rows)
    {
        // The window owns the view. Being declared after the layouts, it is destroyed before them
        // and takes its views along while they still exist.
        auto *view = new RecordView(layout, &window);
        view->setGeometry(units::toPixels(place));
        for (int row = 0; row < rows; ++row)
            view->insertRow();
        view->show();
        window.show();
        // Qt gives the keyboard focus only within the active window, and a test below relies on
        // focusWidget().
        QApplication::setActiveWindow(&window);
        return view;
    }

    const RecordLayout form = invoiceForm("form");
    const RecordLayout transport = transportItemGrid("transport");
    const RecordLayout fees = otherFeeGrid("fees");
    QWidget window;
};

// The end of the range is excluded, so the last size is 21.
INSTANTIATE_TEST_SUITE_P(InvoiceForm, AtEverySize, testing::Range(9, 22));

// The contrast ratio of WCAG, from 1 for equal colors to 1.05 / 0.05 = 21 for black on white. The
// ground has to be the lighter color; the other way round the result falls below 1.
double contrast(const QColor &ink, const QColor &ground)
{
    const auto luminance = [](const QColor &color) {
        const auto linear = [](double part) {
            // Undoes the sRGB curve, since luminance adds up only in linear light.
            return part <= 0.04045 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4);
        };
        return 0.2126 * linear(color.redF()) + 0.7152 * linear(color.greenF()) + 0.0722 * linear(color.blueF());
    };
    return (luminance(ground) + 0.05) / (luminance(ink) + 0.05);
}

}

TEST_P(AtEverySize, FiveLinesNeedNoScrolling)
{
    for (const RecordView *grid : {show(transport, invoice_form::transportItems, 5),
                                   show(fees, invoice_form::otherFees, 5)}) {
        EXPECT_LE(grid->sizeHint().height(), grid->height());
        for (const QScrollBar *bar : grid->findChildren<QScrollBar *>(Qt::FindDirectChildrenOnly))
            EXPECT_TRUE(bar->isHidden());
    }
}

TEST_P(AtEverySize, TheLongestNameFitsItsOpenCell)
{
    const QString name = "冷冻水产及其制品";
    for (const auto &[grid, column] : {std::pair(show(transport, invoice_form::transportItems, 1), "hwmc"),
                                       {show(fees, invoice_form::otherFees, 1), "fymc"}}) {
        grid->store().setValue(1, QString(column), name);
        grid->setFocus();
        const auto *editor = qobject_cast<QLineEdit *>(QApplication::focusWidget());
        // The focus must have opened an editor on the cell just filled; otherwise the width
        // measured below would be that of another field.
        ASSERT_TRUE(editor && editor->text() == name);
        const int marginsAndCaret = 5;
        EXPECT_LE(editor->fontMetrics().horizontalAdvance(name) + marginsAndCaret, editor->width()) << column;
    }
}

TEST_P(AtEverySize, TheLongestRemarksAndTaxCodeShowWhole)
{
    RecordView *view = show(form, {{}, invoice_form::size}, 1);
    view->store().setValue(1, u"bz", QString(50, u'注'));
    view->store().setValue(1, u"skm", QString(144, u'7'));
    EXPECT_EQ(view->cutText({1, "bz"}), "");
    EXPECT_EQ(view->cutText({1, "skm"}), "");
}

TEST(InvoiceForm, ShowsNumbersByTheirMasksUnlessTheyAreTyped)
{
    const auto shown = [](const RecordLayout &layout, const QString &column) {
        RecordView view(layout);
        view.insertRow();
        view.store().setValue(1, column, Decimal::parse(u"1234.5"));
        // One bit a pixel keeps this large page at 2400 / 8 * 2400 = 720,000 bytes.
        QImage paper(2400, 2400, QImage::Format_Mono);
        QPainter painter(&paper);
        const QList<DrawnText> texts = view.drawPage(painter);
        const auto found = std::ranges::find(texts, column, &DrawnText::name);
        return found == texts.end() ? QString() : found->text;
    };
    EXPECT_EQ(shown(invoiceForm("typed"), "hj"), "1,234.50");
    // The grid for typing shows the number as it was entered; shownOnly() brings the mask with
    // four decimals.
    EXPECT_EQ(shown(transportItemGrid("typed"), "sl_zl"), "1234.5");
    EXPECT_EQ(shown(shownOnly(transportItemGrid("shown")), "sl_zl"), "1234.5000");
    EXPECT_EQ(shown(shownOnly(otherFeeGrid("shown")), "je"), "1,234.50");
}

TEST(Colors, StandOutFromTheirGrounds)
{
    using namespace colors;
    for (const QColor &ground : {window, field, notTyped, heading, formPaper}) {
        for (const QColor &ink : {text, caption, disabled, failure, accent, preprinted, voided.mark})
            EXPECT_GE(contrast(ink, ground), 4.5) << qPrintable(ink.name() + " on " + ground.name());
        // An edge is no text, for which WCAG asks 3 instead of 4.5.
        EXPECT_GE(contrast(fieldEdge, ground), 3) << qPrintable(ground.name());
    }
    // Selecting a row changes its ground, so the text is measured against the changed color.
    for (const QColor &row : {positive.row, voided.row, negative.row, notDeducted})
        EXPECT_GE(contrast(text, selected(row)), 4.5) << qPrintable(row.name());
}
