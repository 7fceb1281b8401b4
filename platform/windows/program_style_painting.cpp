/*
 * Draws the program's flat controls and leaves the rest to Fusion. The three draw methods of
 * ProgramStyle go through drawSmoothly to the drawOwn for their kind, which chooses a helper by
 * the element; where it returns false, QProxyStyle draws instead. Helpers may change pen, brush
 * and font as they like, because drawSmoothly saves the painter before and restores it after them.
 * Colours follow from the state flags in the option, and the parts of complex controls are placed
 * by asking the style, so that the picture matches what the mouse hits.
 */
#include "windows/program_style.h"

#include "records/colors.h"
#include "records/layout_units.h"
#include "records/marks.h"

#include <QPainter>
#include <QStyleOption>
#include <QWidget>

static bool isEnabled(const QStyleOption &option)
{
    return option.state & QStyle::State_Enabled;
}

// False for a disabled control whatever its flags say, as in hasFocus, so callers needn't test for
// that themselves.
static bool isUnderPointer(const QStyleOption &option)
{
    return isEnabled(option) && option.state & QStyle::State_MouseOver;
}

static bool hasFocus(const QStyleOption &option)
{
    return isEnabled(option) && option.state & QStyle::State_HasFocus;
}

// Sunken while the mouse button is held, On while a button that can be switched stays switched on;
// both look the same.
static bool isDown(const QStyleOption &option)
{
    return option.state & (QStyle::State_Sunken | QStyle::State_On);
}

static void drawButton(QPainter &painter, const QStyleOption &option)
{
    if (!isEnabled(option))
        return marks::drawPanel(painter, option.rect, {}, colors::gridLine);
    // The order matters: a button being clicked is also under the pointer, and must look pressed.
    const QColor fill = isDown(option)           ? colors::pressed(colors::field)
                        : isUnderPointer(option) ? colors::underPointer(colors::field)
                                                 : colors::field;
    const bool standsOut = hasFocus(option) || isUnderPointer(option);
    // Focus and pointer share the accent colour, and the width tells them apart: 2 for focus, 1
    // for the pointer alone.
    marks::drawPanel(painter, option.rect, fill, standsOut ? colors::accent : colors::frame, hasFocus(option) ? 2 : 1);
}

static void drawField(QPainter &painter, const QStyleOption &option)
{
    if (!isEnabled(option))
        return marks::drawField(painter, option.rect, colors::window, marks::Field::Closed);
    // The ground comes from the option's palette, so a widget with a Base colour of its own keeps
    // it. When disabled it loses that colour to the window's.
    marks::drawField(painter, option.rect, option.palette.color(QPalette::Base),
                     hasFocus(option) ? marks::Field::WithCaret : marks::Field::Open);
}

static void drawTick(QPainter &painter, const QRectF &box, const QColor &color)
{
    const double size = box.width();
    // Fractions of the box, measured from its top left corner. In a box 10 wide the stroke runs
    // from (2.4, 5.2) down to (4.3, 7.2) and up to (7.7, 3). The width serves for both directions,
    // so the box has to be square.
    const QPointF tick[] = {box.topLeft() + QPointF(0.24, 0.52) * size, box.topLeft() + QPointF(0.43, 0.72) * size,
                            box.topLeft() + QPointF(0.77, 0.3) * size};
    painter.setPen(QPen(color, size / 7, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.drawPolyline(tick, 3);
}

// A disabled one may be all that tells who receives an invoice: it is as easy to read, but lacks the accent.
static void drawIndicator(QPainter &painter, const QStyleOption &option, bool isRound)
{
    const bool isOn = option.state & QStyle::State_On;
    const QColor mark = isEnabled(option) ? colors::accent : colors::text;
    // Half a pixel inwards, the middle of a line one pixel wide falls on the middle of the pixels;
    // otherwise antialiasing would smear it over two. An indicator of 11 pixels gives a box 10
    // wide, with a radius of 5 for a full circle or about 1.7 for slightly rounded corners.
    const QRectF box = QRectF(option.rect).adjusted(0.5, 0.5, -0.5, -0.5);
    const double radius = box.width() / (isRound ? 2 : 6);
    painter.setPen(isEnabled(option) && (isOn || isUnderPointer(option)) ? colors::accent : colors::fieldEdge);
    painter.setBrush(isEnabled(option) ? colors::field : colors::heading);
    painter.drawRoundedRect(box, radius, radius);
    if (isOn && isRound) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(mark);
        // The two last values are radii: in a box 10 wide the dot is 5.6 across.
        painter.drawEllipse(box.center(), box.width() * 0.28, box.width() * 0.28);
    } else if (isOn) {
        drawTick(painter, box, mark);
    }
}

static void drawOutline(QPainter &painter, const QRect &place, const QColor &color)
{
    painter.setPen(color);
    painter.setBrush(Qt::NoBrush);
    // Moved by half a pixel for the same reason as in drawIndicator, which also keeps the right
    // and bottom edges inside the place.
    painter.drawRect(QRectF(place).adjusted(0.5, 0.5, -0.5, -0.5));
}

static void drawSeparator(QPainter &painter, const QRect &place, bool isUpright)
{
    const int margin = units::scaled(6);
    // One pixel thick in the middle of the place, and shortened at both ends: at scale 1 an
    // upright one in a height of 30 is 18 long.
    painter.fillRect(isUpright ? QRect(place.center().x(), place.top() + margin, 1, place.height() - 2 * margin)
                               : QRect(place.left() + margin, place.center().y(), place.width() - 2 * margin, 1),
                     colors::mixed(colors::gridLine, colors::frame, 0.5));
}

// The chosen page is underlined.
static void drawTab(QPainter &painter, const QStyleOption &option)
{
    // These rows are kept free under every tab, chosen or not, so the mark under the pointer never
    // covers the place of the underline.
    const int line = units::scaled(2);
    const QRect tab = option.rect.adjusted(0, 0, 0, -line);
    if (option.state & QStyle::State_Selected)
        painter.fillRect(QRect(tab.left(), tab.bottom() + 1, tab.width(), line), colors::accent);
    else if (isUnderPointer(option))
        marks::drawPanel(painter, tab, colors::underPointer(colors::window), {});
}

// Marked under the pointer and by keyboard alike, and more strongly while its menu is open.
static void drawMenuBarItem(QPainter &painter, const QStyleOptionMenuItem &item)
{
    painter.fillRect(item.rect, colors::window);
    if (item.state & QStyle::State_Selected)
        marks::drawPanel(painter, item.rect, colors::pressed(colors::window), isDown(item) ? QColor() : colors::accent);
    painter.setPen(colors::text);
    // Without TextShowMnemonic the "&" in the caption would be drawn as a character instead of
    // underlining the letter after it.
    painter.drawText(item.rect, Qt::AlignCenter | Qt::TextShowMnemonic, item.text);
}

static void drawMenuItem(QPainter &painter, const QStyleOptionMenuItem &item)
{
    if (item.menuItemType == QStyleOptionMenuItem::Separator)
        return drawSeparator(painter, item.rect, false);
    // A disabled entry can be selected by keyboard or pointer too, but isn't marked, since
    // choosing it does nothing.
    if (item.state & QStyle::State_Selected && isEnabled(item))
        marks::drawPanel(painter, item.rect, colors::pressed(colors::field), {});
    const int size = units::scaled(ProgramStyle::smallPicture);
    // The 1 makes up for QRect::center() rounding down. In an entry of 22 rows the centre is row
    // 10, so a picture of 16 starts at row 3 and leaves three rows free on either side.
    const QRect picture(item.rect.left() + units::scaled(6), item.rect.center().y() - size / 2 + 1, size, size);
    // The tick takes the picture's place, so a checked entry doesn't show its icon.
    if (item.checked)
        drawTick(painter, picture, colors::accent);
    else
        item.icon.paint(&painter, picture, Qt::AlignCenter, isEnabled(item) ? QIcon::Normal : QIcon::Disabled);
    // The picture takes 6 to 22 at scale 1, which leaves a gap of 7 before the text.
    // ProgramStyle::sizeFromContents counts on both margins.
    const QRect texts = item.rect.adjusted(units::scaled(29), 0, -units::scaled(8), 0);
    painter.setFont(item.font);
    painter.setPen(isEnabled(item) ? colors::text : colors::disabled);
    // The toolkit hands over caption and shortcut as one text with a tab between them. For
    // "Open\tCtrl+O" this draws "Open" at the left, and the second call "Ctrl+O" at the right of
    // the same rectangle. Without a tab the second part is empty.
    painter.drawText(texts, Qt::AlignVCenter | Qt::TextShowMnemonic, item.text.section(u'\t', 0, 0));
    painter.setPen(colors::caption);
    painter.drawText(texts, Qt::AlignVCenter | Qt::AlignRight, item.text.section(u'\t', 1));
}

// Without the toolkit's gradients, which cost more time than the list beside them.
static void drawScrollBar(const QStyle &style, QPainter &painter, const QStyleOptionSlider &option, const QWidget *bar)
{
    // ProgramStyle has no places of its own for scroll bars, so these are Fusion's, within the
    // width that pixelMetric gives.
    const auto place = [&](QStyle::SubControl part) {
        return QRectF(style.subControlRect(QStyle::CC_ScrollBar, &option, part, bar));
    };
    const bool isUpright = option.orientation == Qt::Vertical;
    // A quarter of the bar's thickness on either side: a bar of 12 has a slider of 6. The slider's
    // ends lose one pixel each instead.
    const double margin = (isUpright ? option.rect.width() : option.rect.height()) * 0.25;
    const QRectF slider = isUpright ? place(QStyle::SC_ScrollBarSlider).adjusted(margin, 1, -margin, -1)
                                    : place(QStyle::SC_ScrollBarSlider).adjusted(1, margin, -1, -margin);
    const bool isUsed = option.state & (QStyle::State_MouseOver | QStyle::State_Sunken);
    painter.fillRect(option.rect, colors::notTyped);
    // With nothing to scroll the bar shows its ground and arrows, but no slider.
    if (option.maximum > option.minimum)
        marks::drawPanel(painter, slider, isUsed ? colors::fieldEdge : colors::frame, {});
    marks::drawArrow(painter, place(QStyle::SC_ScrollBarSubLine).center(), isUpright ? Qt::UpArrow : Qt::LeftArrow,
                     colors::fieldEdge, 5);
    marks::drawArrow(painter, place(QStyle::SC_ScrollBarAddLine).center(), isUpright ? Qt::DownArrow : Qt::RightArrow,
                     colors::fieldEdge, 5);
}

// No frame: a heading with a line behind it, and distance, hold a group together.
static void drawGroup(QPainter &painter, const QStyleOptionGroupBox &group)
{
    // The caller still reports the group as drawn, so a group without a heading stays blank
    // instead of getting Fusion's frame.
    if (group.text.isEmpty())
        return;
    QFont bold = painter.font();
    bold.setBold(true);
    painter.setFont(bold);
    painter.setPen(colors::text);
    QRect title;
    // Also stores in title the rectangle that the text really took, from which the line's start is
    // reckoned. The bold font has to be set before, or the line would begin too early.
    painter.drawText(group.rect, Qt::AlignTop, group.text, &title);
    const int start = title.right() + units::scaled(8);
    // Up to and including the last pixel of the group: with a right edge at 199 and a start at 68
    // the line is 132 long.
    painter.fillRect(QRect(start, title.center().y() + 1, group.rect.right() + 1 - start, 1), colors::gridLine);
}

static void drawTitleBar(const QStyle &style, QPainter &painter, const QStyleOptionTitleBar &bar, const QWidget *sheet)
{
    const auto place = [&](QStyle::SubControl part) {
        return style.subControlRect(QStyle::CC_TitleBar, &bar, part, sheet);
    };
    // Whether the window is active stands in titleBarState; the option's general state is used
    // further down for the pointer.
    const bool isActive = bar.titleBarState & QStyle::State_Active;
    const QColor ground = isActive ? colors::accent : colors::pressed(colors::window);
    const QColor ink = isActive ? colors::field : colors::text;
    painter.fillRect(bar.rect, ground);
    if (bar.subControls & QStyle::SC_TitleBarSysMenu)
        bar.icon.paint(&painter, place(QStyle::SC_TitleBarSysMenu).translated(units::scaled(2), 0));
    // Narrowed before the text is shortened, so that the dots at its end still fit into what is
    // left.
    const QRect label = place(QStyle::SC_TitleBarLabel).adjusted(units::scaled(8), 0, 0, 0);
    painter.setPen(ink);
    painter.drawText(label, Qt::AlignVCenter, bar.fontMetrics.elidedText(bar.text, Qt::ElideRight, label.width()));
    if (!(bar.subControls & QStyle::SC_TitleBarCloseButton))
        return;

    const QRectF button = place(QStyle::SC_TitleBarCloseButton);
    // Both are needed: activeSubControls names the part concerned, and the state tells whether the
    // pointer is there at all.
    if (bar.activeSubControls & QStyle::SC_TitleBarCloseButton && bar.state & QStyle::State_MouseOver)
        marks::drawPanel(painter, button, colors::mixed(ground, ink, 0.25), {});
    // Measured from the centre, so the cross is 8 wide and high at scale 1. As floating point
    // numbers, arm and pen grow evenly at scales between whole numbers.
    const double arm = 4 * units::scale();
    painter.setPen(QPen(ink, 1.2 * units::scale()));
    painter.drawLine(button.center() + QPointF(-arm, -arm), button.center() + QPointF(arm, arm));
    painter.drawLine(button.center() + QPointF(-arm, arm), button.center() + QPointF(arm, -arm));
}

// Each of the three tells whether the element is one that the program draws itself.

static bool drawOwn(QPainter &painter, QStyle::PrimitiveElement element, const QStyleOption &option,
                    const QWidget *widget)
{
    switch (element) {
    case QStyle::PE_PanelButtonCommand:
        drawButton(painter, option);
        return true;
    case QStyle::PE_PanelButtonTool:
        if (isDown(option))
            marks::drawPanel(painter, option.rect, colors::pressed(colors::window), {});
        else if (isUnderPointer(option))
            marks::drawPanel(painter, option.rect, colors::underPointer(colors::window), {});
        // Also for a button at rest, for which nothing was drawn: it stays flat, and false would
        // bring Fusion's panel back.
        return true;
    case QStyle::PE_FrameLineEdit:
    case QStyle::PE_PanelLineEdit: {
        const auto *frame = qstyleoption_cast<const QStyleOptionFrame *>(&option);
        // The same test as in ProgramStyle::subElementRect, and the two must stay alike: an edit
        // without a frame is left to Fusion in both its place and its look.
        if (!frame || frame->lineWidth <= 0)
            return false;
        drawField(painter, option);
        return true;
    }
    case QStyle::PE_IndicatorCheckBox:
    case QStyle::PE_IndicatorRadioButton:
        drawIndicator(painter, option, element == QStyle::PE_IndicatorRadioButton);
        return true;
    case QStyle::PE_IndicatorToolBarSeparator:
        // The flag describes the toolbar, not the line: in a horizontal bar the separators stand
        // upright.
        drawSeparator(painter, option.rect, option.state & QStyle::State_Horizontal);
        return true;
    case QStyle::PE_PanelMenu:
        painter.fillRect(option.rect, colors::field);
        drawOutline(painter, option.rect, colors::frame);
        return true;
    case QStyle::PE_Frame:
        drawOutline(painter, option.rect, colors::fieldEdge);
        return true;
    case QStyle::PE_FrameWindow:
        drawOutline(painter, option.rect, option.state & QStyle::State_Active ? colors::accent : colors::frame);
        return true;
    case QStyle::PE_FrameTabWidget:
        // Just the upper edge, as a line between the tabs and their page; the other three sides
        // stay open.
        painter.fillRect(QRect(option.rect.topLeft(), QSize(option.rect.width(), 1)), colors::frame);
        return true;
    // True without drawing anything keeps Fusion's focus rectangle off push buttons. Other
    // widgets, and calls without a widget, still get it.
    case QStyle::PE_FrameFocusRect:
        // A focused button has a strong edge already.
        return widget && widget->inherits("QPushButton");
    default:
        return false;
    }
}

static bool drawOwn(QPainter &painter, QStyle::ControlElement element, const QStyleOption &option)
{
    // Null unless the option really is one of a menu item. The branches that need it test for
    // that, and with another option the element goes to Fusion.
    const auto *item = qstyleoption_cast<const QStyleOptionMenuItem *>(&option);
    if (element == QStyle::CE_ToolBar || element == QStyle::CE_MenuBarEmptyArea)
        painter.fillRect(option.rect, colors::window);
    else if (element == QStyle::CE_TabBarTabShape)
        drawTab(painter, option);
    else if (element == QStyle::CE_MenuBarItem && item)
        drawMenuBarItem(painter, *item);
    else if (element == QStyle::CE_MenuItem && item)
        drawMenuItem(painter, *item);
    else
        return false;
    return true;
}

static bool drawOwn(const QStyle &style, QPainter &painter, QStyle::ComplexControl control,
                    const QStyleOptionComplex &option, const QWidget *widget)
{
    // Centres the arrow in the part's rectangle, which for combo and spin boxes comes from
    // ProgramStyle::subControlRect.
    const auto drawArrow = [&](QStyle::SubControl part, Qt::ArrowType direction, double size) {
        marks::drawArrow(painter, QRectF(style.subControlRect(control, &option, part, widget)).center(), direction,
                         isEnabled(option) ? colors::caption : colors::frame, size);
    };
    const auto *slider = qstyleoption_cast<const QStyleOptionSlider *>(&option);
    if (control == QStyle::CC_ScrollBar && slider) {
        drawScrollBar(style, painter, *slider, widget);
    } else if (control == QStyle::CC_ComboBox) {
        drawField(painter, option);
        drawArrow(QStyle::SC_ComboBoxArrow, Qt::DownArrow, 7);
    } else if (control == QStyle::CC_SpinBox) {
        drawField(painter, option);
        drawArrow(QStyle::SC_SpinBoxUp, Qt::UpArrow, 5);
        drawArrow(QStyle::SC_SpinBoxDown, Qt::DownArrow, 5);
    } else if (const auto *group = qstyleoption_cast<const QStyleOptionGroupBox *>(&option)) {
        // Group boxes and title bars are recognised by the type of their option, not by the
        // control. The cast gives null for another type, so the chain goes on to the next test and
        // at last to Fusion.
        drawGroup(painter, *group);
    } else if (const auto *bar = qstyleoption_cast<const QStyleOptionTitleBar *>(&option)) {
        drawTitleBar(style, painter, *bar, widget);
    } else {
        return false;
    }
    return true;
}

// Runs one drawing with smooth edges and passes on its answer. The painter is restored before the
// caller can turn to Fusion, which therefore finds it as the toolkit handed it over, without
// antialiasing or a leftover pen, brush or font.
template <class Drawing> static bool drawSmoothly(QPainter *painter, Drawing drawing)
{
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    const bool isDrawn = drawing();
    painter->restore();
    return isDrawn;
}

void ProgramStyle::drawPrimitive(PrimitiveElement element, const QStyleOption *option, QPainter *painter,
                                 const QWidget *widget) const
{
    if (!drawSmoothly(painter, [&] { return drawOwn(*painter, element, *option, widget); }))
        QProxyStyle::drawPrimitive(element, option, painter, widget);
}

void ProgramStyle::drawControl(ControlElement element, const QStyleOption *option, QPainter *painter,
                               const QWidget *widget) const
{
    if (!drawSmoothly(painter, [&] { return drawOwn(*painter, element, *option); }))
        QProxyStyle::drawControl(element, option, painter, widget);
}

void ProgramStyle::drawComplexControl(ComplexControl control, const QStyleOptionComplex *option, QPainter *painter,
                                      const QWidget *widget) const
{
    // Passes the style itself along, so that the helpers' questions for places reach the
    // overridden subControlRect.
    if (!drawSmoothly(painter, [&] { return drawOwn(*this, *painter, control, *option, widget); }))
        QProxyStyle::drawComplexControl(control, option, painter, widget);
}
