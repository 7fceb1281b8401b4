/*
 * Lays the program's measures over the Fusion style. The overrides answer the cases they know and
 * leave the others to QProxyStyle, in part after adjusting its result. Lengths go through the
 * units functions, so that they grow with the program's scale. The places from subControlRect
 * serve twice: the toolkit uses them to find what was clicked, and the painting code to put its
 * arrows there.
 */
#include "windows/program_style.h"

#include "records/layout_units.h"
#include "records/marks.h"
#include "windows/look.h"

#include <QScreen>
#include <QStyleOption>
#include <QWidget>

// What a line edit keeps free beside its text by itself.
static const int editMargin = 2;

// What all buttons of the toolbar need with their usual distances, in layout units.
static const int roomyToolBar = 4650;

ProgramStyle::ProgramStyle() : QProxyStyle("Fusion") {}

int ProgramStyle::pixelMetric(PixelMetric metric, const QStyleOption *option, const QWidget *widget) const
{
    switch (metric) {
    case PM_ToolBarIconSize:
        return units::scaled(toolBarPicture);
    case PM_ToolBarSeparatorExtent:
        return units::scaled(9);
    case PM_SmallIconSize:
    case PM_ListViewIconSize:
    case PM_TabBarIconSize:
        return units::scaled(smallPicture);
    case PM_MessageBoxIconSize:
        return units::scaled(28);
    case PM_ScrollBarExtent:
        return units::scaled(12);
    case PM_MenuVMargin:
    case PM_MenuHMargin:
        return units::scaled(3);
    case PM_MenuBarItemSpacing:
        return 0;
    case PM_MenuBarHMargin:
        return units::scaled(2);
    // Not scaled: the outline drawn for PE_FrameWindow is one pixel wide at every scale.
    case PM_MdiSubWindowFrameWidth:
        return 1;
    // A little smaller than the text beside them, which needs the designed width.
    case PM_IndicatorWidth:
    case PM_IndicatorHeight:
    case PM_ExclusiveIndicatorWidth:
    case PM_ExclusiveIndicatorHeight:
        return units::scaled(11);
    case PM_CheckBoxLabelSpacing:
    case PM_RadioButtonLabelSpacing:
        return units::scaled(4);
    default:
        break;
    }
    // Metrics without a case of their own are Fusion's, scaled here. At scale 1.5 a distance of 6
    // becomes 9, while 1, 0 and negative values pass unchanged.
    const int value = QProxyStyle::pixelMetric(metric, option, widget);
    // Hair lines stay hair lines.
    return value <= 1 ? value : units::scaled(value);
}

int ProgramStyle::styleHint(StyleHint hint, const QStyleOption *option, const QWidget *widget,
                            QStyleHintReturn *data) const
{
    switch (hint) {
    // The toolkit would lay the opened list over its box, with the current entry under the pointer.
    case SH_ComboBox_Popup:
    case SH_DialogButtonBox_ButtonsHaveIcons:
    case SH_EtchDisabledText:
    case SH_WindowFrame_Mask:
        return 0;
    // As in cells; the font's dot is as large as a Chinese character.
    case SH_LineEdit_PasswordCharacter:
        return '*';
    case SH_ToolTip_WakeUpDelay:
        return 500;
    default:
        return QProxyStyle::styleHint(hint, option, widget, data);
    }
}

QIcon ProgramStyle::standardIcon(StandardPixmap picture, const QStyleOption *option, const QWidget *widget) const
{
    static const QMap<StandardPixmap, QString> names = {
        {SP_MessageBoxQuestion, "help"}, {SP_MessageBoxCritical, "failure"}, {SP_ComputerIcon, "computer"},
        {SP_DirIcon, "folder"}, {SP_DirHomeIcon, "folder"}, {SP_DirLinkIcon, "folder"}, {SP_DriveHDIcon, "folder"},
        {SP_ArrowBack, "back"}, {SP_ArrowForward, "forward"}, {SP_FileDialogToParent, "up"}};
    // Null in two cases, a picture without a name in the table and a file that the installation
    // lacks; both fall back to Fusion's icon.
    const QIcon own = names.contains(picture) ? look::icon(names.value(picture)) : QIcon();
    return own.isNull() ? QProxyStyle::standardIcon(picture, option, widget) : own;
}

QSize ProgramStyle::sizeFromContents(ContentsType type, const QStyleOption *option, const QSize &contents,
                                     const QWidget *widget) const
{
    const QSize size = QProxyStyle::sizeFromContents(type, option, contents, widget);
    // Without a width, so that expandedTo raises the height alone: at scale 1 an entry of 60 by 16
    // becomes 60 by 20.
    const QSize line(0, units::scaled(20));
    switch (type) {
    case CT_MenuBarItem:
        return {contents.width() + units::scaled(16), line.height()};
    case CT_MenuItem: {
        const auto *item = qstyleoption_cast<const QStyleOptionMenuItem *>(option);
        // A menu leaves out what has no width.
        if (item && item->menuItemType == QStyleOptionMenuItem::Separator)
            return {1, units::scaled(7)};
        // Goes with drawMenuItem, which keeps 29 free before the text for the picture and 8 behind
        // it. The other 15 separate the text from its shortcut.
        return {contents.width() + units::scaled(52), units::scaled(22)};
    }
    // The toolkit puts a blank before and behind a button's text; with them a narrow screen hasn't room for all.
    case CT_ToolButton: {
        const auto *button = qstyleoption_cast<const QStyleOptionToolButton *>(option);
        const bool isTight = button && button->toolButtonStyle == Qt::ToolButtonTextUnderIcon && widget
            && widget->screen()->availableSize().width() < units::toPixelsX(roomyToolBar);
        // Takes off the width of two blanks in the button's own font. That applies to buttons with
        // the text under the picture, and needs a widget, whose screen is measured.
        return isTight ? size - QSize(option->fontMetrics.horizontalAdvance("  "), 0) : size;
    }
    case CT_ItemViewItem:
        return size.expandedTo(line);
    case CT_PushButton:
        // A least size in layout units; a longer caption still makes the button wider.
        return size.expandedTo(units::toPixels({0, 0, 300, 92}).size());
    default:
        return size;
    }
}

QRect ProgramStyle::subElementRect(SubElement element, const QStyleOption *option, const QWidget *widget) const
{
    const QRect place = QProxyStyle::subElementRect(element, option, widget);
    const auto *frame = qstyleoption_cast<const QStyleOptionFrame *>(option);
    if (element != SE_LineEditContents || !frame || frame->lineWidth <= 0)
        return place;
    // The edit adds its own margin to this rectangle, so that is taken off first: for a text inset
    // of 6 the rectangle starts at 4, and the text at 6. Edits without a frame, such as those
    // inside combo and spin boxes, have returned above with Fusion's place.
    const int inset = marks::textInset() - editMargin;
    return {option->rect.left() + inset, place.top(), option->rect.width() - 2 * inset, place.height()};
}

QRect ProgramStyle::subControlRect(ComplexControl control, const QStyleOptionComplex *option, SubControl part,
                                   const QWidget *widget) const
{
    const QRect whole = option->rect;
    const int button = units::scaled(17);
    const int inset = marks::textInset() - editMargin;
    if (control == CC_ComboBox && part == SC_ComboBoxArrow)
        return whole.adjusted(whole.width() - button, 0, 0, 0);
    if ((control == CC_ComboBox && part == SC_ComboBoxEditField)
        || (control == CC_SpinBox && part == SC_SpinBoxEditField))
        return whole.adjusted(inset, 2, -button, -2);
    if (control == CC_SpinBox && (part == SC_SpinBoxUp || part == SC_SpinBoxDown)) {
        const int half = whole.height() / 2;
        // QRect::right() is the last pixel inside, hence the 1: in a box from 0 to 99 with a
        // button of 17 the arrows start at 83. Halves are rounded down, so at a height of 21 both
        // get 10 rows and the last row belongs to neither.
        return {whole.right() + 1 - button, whole.top() + (part == SC_SpinBoxUp ? 0 : half), button, half};
    }
    return QProxyStyle::subControlRect(control, option, part, widget);
}
