#include "windows/program_style.h"

#include "records/layout_units.h"

#include <QPainter>
#include <QPainterPath>
#include <QStyleOption>

static const QColor edgeColor(0xb7, 0xc3, 0xca);
static const QColor faintEdgeColor(0xd5, 0xdc, 0xe1);

ProgramStyle::ProgramStyle() : QProxyStyle("Fusion") {}

int ProgramStyle::pixelMetric(PixelMetric metric, const QStyleOption *option, const QWidget *widget) const
{
    if (metric == PM_ToolBarIconSize)
        return qRound(toolBarPicture * units::scale());
    switch (metric) {
    // A little smaller than the text beside them, which needs the designed width.
    case PM_IndicatorWidth:
    case PM_IndicatorHeight:
    case PM_ExclusiveIndicatorWidth:
    case PM_ExclusiveIndicatorHeight:
        return qRound(10 * units::scale());
    case PM_CheckBoxLabelSpacing:
    case PM_RadioButtonLabelSpacing:
        return qRound(4 * units::scale());
    default:
        break;
    }
    const int value = QProxyStyle::pixelMetric(metric, option, widget);
    // Hair lines stay hair lines.
    return value <= 1 ? value : qRound(value * units::scale());
}

int ProgramStyle::styleHint(StyleHint hint, const QStyleOption *option, const QWidget *widget,
                            QStyleHintReturn *data) const
{
    switch (hint) {
    case SH_DialogButtonBox_ButtonsHaveIcons:
        return 0;
    case SH_ToolTip_WakeUpDelay:
        return 500;
    default:
        return QProxyStyle::styleHint(hint, option, widget, data);
    }
}

static void drawPanel(QPainter *painter, const QRect &place, const QColor &fill, const QColor &edge, double width = 1)
{
    const double radius = 3 * units::scale();
    const double inset = width / 2;
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(edge.isValid() ? QPen(edge, width) : QPen(Qt::NoPen));
    painter->setBrush(fill.isValid() ? QBrush(fill) : QBrush(Qt::NoBrush));
    painter->drawRoundedRect(QRectF(place).adjusted(inset, inset, -inset, -inset), radius, radius);
    painter->restore();
}

static QColor mixed(const QColor &color, const QColor &other, double part)
{
    return QColor::fromRgbF(color.redF() * (1 - part) + other.redF() * part,
                            color.greenF() * (1 - part) + other.greenF() * part,
                            color.blueF() * (1 - part) + other.blueF() * part);
}

static void drawButton(QPainter *painter, const QStyleOption *option)
{
    const QColor accent = option->palette.color(QPalette::Highlight);
    const bool isEnabled = option->state & QStyle::State_Enabled;
    const bool isDown = option->state & (QStyle::State_Sunken | QStyle::State_On);
    const bool isUnderPointer = isEnabled && option->state & QStyle::State_MouseOver;
    const bool hasFocus = isEnabled && option->state & QStyle::State_HasFocus;
    QColor fill = isEnabled ? QColor(Qt::white) : option->palette.color(QPalette::Window);
    if (isDown)
        fill = mixed(Qt::white, accent, 0.25);
    else if (isUnderPointer)
        fill = mixed(Qt::white, accent, 0.08);
    const QColor edge = hasFocus || isUnderPointer ? accent : isEnabled ? edgeColor : faintEdgeColor;
    drawPanel(painter, option->rect, fill, edge, hasFocus ? 2 : 1);
}

static void drawIndicator(QPainter *painter, const QStyleOption *option, bool isRound)
{
    const bool isEnabled = option->state & QStyle::State_Enabled;
    const bool isUnderPointer = isEnabled && option->state & QStyle::State_MouseOver;
    const QColor accent = option->palette.color(QPalette::Highlight);
    const QColor edge = isUnderPointer ? accent : isEnabled ? edgeColor.darker(120) : edgeColor;
    const QColor mark = isEnabled ? accent : edgeColor.darker(120);
    const QRectF box = QRectF(option->rect).adjusted(0.5, 0.5, -0.5, -0.5);
    const double size = box.width();

    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(edge);
    painter->setBrush(isEnabled ? QColor(Qt::white) : QColor(Qt::transparent));
    const double radius = isRound ? size / 2 : size / 6;
    painter->drawRoundedRect(box, radius, radius);
    if (option->state & QStyle::State_On && isRound) {
        painter->setPen(Qt::NoPen);
        painter->setBrush(mark);
        painter->drawEllipse(box.center(), size * 0.27, size * 0.27);
    } else if (option->state & QStyle::State_On) {
        painter->setPen(QPen(mark, size / 7, Qt::SolidLine, Qt::RoundCap));
        const QPointF tick[] = {box.topLeft() + QPointF(size * 0.22, size * 0.52),
                                box.topLeft() + QPointF(size * 0.43, size * 0.73),
                                box.topLeft() + QPointF(size * 0.78, size * 0.28)};
        painter->drawPolyline(tick, 3);
    }
    painter->restore();
}

void ProgramStyle::drawPrimitive(PrimitiveElement element, const QStyleOption *option, QPainter *painter,
                                 const QWidget *widget) const
{
    const QColor accent = option->palette.color(QPalette::Highlight);
    switch (element) {
    case PE_PanelButtonCommand:
        drawButton(painter, option);
        return;
    case PE_PanelButtonTool:
        if (option->state & (State_Sunken | State_On))
            drawPanel(painter, option->rect, mixed(option->palette.color(QPalette::Window), accent, 0.25), {});
        else if (option->state & State_MouseOver && option->state & State_Enabled)
            drawPanel(painter, option->rect, mixed(option->palette.color(QPalette::Window), accent, 0.12), {});
        return;
    case PE_FrameLineEdit:
    case PE_PanelLineEdit: {
        const auto *frame = qstyleoption_cast<const QStyleOptionFrame *>(option);
        if (!frame || frame->lineWidth <= 0)
            break;
        const bool isEnabled = option->state & State_Enabled;
        const bool hasFocus = option->state & State_HasFocus;
        const QColor fill = option->palette.color(isEnabled ? QPalette::Base : QPalette::Window);
        drawPanel(painter, option->rect, fill, hasFocus ? accent : isEnabled ? edgeColor : faintEdgeColor,
                  hasFocus ? 2 : 1);
        return;
    }
    case PE_IndicatorCheckBox:
        drawIndicator(painter, option, false);
        return;
    case PE_IndicatorRadioButton:
        drawIndicator(painter, option, true);
        return;
    case PE_FrameTabWidget:
    case PE_FrameGroupBox:
        drawPanel(painter, option->rect, {}, faintEdgeColor);
        return;
    case PE_FrameFocusRect:
        // A focused button has a strong edge already.
        if (widget && widget->inherits("QPushButton"))
            return;
        break;
    default:
        break;
    }
    QProxyStyle::drawPrimitive(element, option, painter, widget);
}

// The chosen page is underlined.
static void drawTab(QPainter *painter, const QStyleOption *option)
{
    const QColor accent = option->palette.color(QPalette::Highlight);
    const bool isChosen = option->state & QStyle::State_Selected;
    const bool isUnderPointer = option->state & QStyle::State_MouseOver;
    const int line = qRound(2 * units::scale());
    const QRect tab = option->rect.adjusted(0, 0, 0, -line);
    if (isUnderPointer && !isChosen)
        drawPanel(painter, tab, mixed(option->palette.color(QPalette::Window), accent, 0.12), {});
    if (isChosen)
        painter->fillRect(QRect(tab.left(), tab.bottom() + 1, tab.width(), line), accent);
}

void ProgramStyle::drawControl(ControlElement element, const QStyleOption *option, QPainter *painter,
                               const QWidget *widget) const
{
    if (element == CE_ToolBar) {
        painter->fillRect(option->rect, option->palette.color(QPalette::Window));
        painter->setPen(faintEdgeColor);
        painter->drawLine(option->rect.bottomLeft(), option->rect.bottomRight());
        return;
    }
    if (element == CE_TabBarTabShape) {
        drawTab(painter, option);
        return;
    }
    QProxyStyle::drawControl(element, option, painter, widget);
}

// Without the toolkit's gradients, which cost more time than the list beside them.
static void drawScrollBar(const QStyle &style, QPainter *painter, const QStyleOptionSlider *option, const QWidget *bar)
{
    const QColor track(0xf3, 0xf5, 0xf7);
    const QColor handle(0xc1, 0xc9, 0xd2);
    const QColor usedHandle(0x96, 0xa2, 0xb0);
    const auto place = [&](QStyle::SubControl part) {
        return QRectF(style.subControlRect(QStyle::CC_ScrollBar, option, part, bar));
    };
    const bool isUpright = option->orientation == Qt::Vertical;
    const double margin = (isUpright ? option->rect.width() : option->rect.height()) * 0.22;
    const QRectF slider = isUpright ? place(QStyle::SC_ScrollBarSlider).adjusted(margin, 1, -margin, -1)
                                    : place(QStyle::SC_ScrollBarSlider).adjusted(1, margin, -1, -margin);
    const double corner = qMin(slider.width(), slider.height()) / 2;

    painter->save();
    painter->fillRect(option->rect, track);
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(Qt::NoPen);
    painter->setBrush(option->state & (QStyle::State_MouseOver | QStyle::State_Sunken) ? usedHandle : handle);
    if (option->maximum > option->minimum)
        painter->drawRoundedRect(slider, corner, corner);
    painter->setPen(QPen(usedHandle, margin * 0.45, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    for (const auto &[part, sign] :
         {std::pair(QStyle::SC_ScrollBarSubLine, -1), std::pair(QStyle::SC_ScrollBarAddLine, 1)}) {
        const QPointF center = place(part).center();
        const QPointF ahead = (isUpright ? QPointF(0, margin) : QPointF(margin, 0)) * sign * 0.5;
        const QPointF aside = isUpright ? QPointF(margin, 0) : QPointF(0, margin);
        const QPointF mark[] = {center - ahead - aside, center + ahead, center - ahead + aside};
        painter->drawPolyline(mark, 3);
    }
    painter->restore();
}

// Like a list column's cell in a record view.
static void drawComboBox(const QStyle &style, QPainter *painter, const QStyleOptionComboBox *option, const QWidget *box)
{
    const bool isEnabled = option->state & QStyle::State_Enabled;
    const bool hasFocus = isEnabled && option->state & QStyle::State_HasFocus;
    const QColor accent = option->palette.color(QPalette::Highlight);
    drawPanel(painter, option->rect, option->palette.color(isEnabled ? QPalette::Base : QPalette::Window),
              hasFocus ? accent : isEnabled ? edgeColor : faintEdgeColor, hasFocus ? 2 : 1);

    const QRectF arrow = style.subControlRect(QStyle::CC_ComboBox, option, QStyle::SC_ComboBoxArrow, box);
    const double half = 4 * units::scale();
    const QPointF tip = arrow.center() + QPointF(0, half / 2);
    const QPointF mark[] = {tip + QPointF(-half, -half), tip, tip + QPointF(half, -half)};
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(QPen(edgeColor.darker(isEnabled ? 170 : 110), 1.5 * units::scale(), Qt::SolidLine, Qt::RoundCap,
                         Qt::RoundJoin));
    painter->drawPolyline(mark, 3);
    painter->restore();
}

void ProgramStyle::drawComplexControl(ComplexControl control, const QStyleOptionComplex *option, QPainter *painter,
                                      const QWidget *widget) const
{
    if (control == CC_ScrollBar) {
        if (const auto *slider = qstyleoption_cast<const QStyleOptionSlider *>(option)) {
            drawScrollBar(*this, painter, slider, widget);
            return;
        }
    }
    if (control == CC_ComboBox) {
        if (const auto *box = qstyleoption_cast<const QStyleOptionComboBox *>(option)) {
            drawComboBox(*this, painter, box, widget);
            return;
        }
    }
    const auto *bar = qstyleoption_cast<const QStyleOptionTitleBar *>(option);
    if (control != CC_TitleBar || !bar) {
        QProxyStyle::drawComplexControl(control, option, painter, widget);
        return;
    }

    const bool isActive = bar->titleBarState & State_Active;
    const QColor accent = bar->palette.color(QPalette::Highlight);
    const QColor fill = isActive ? accent : mixed(bar->palette.color(QPalette::Window), accent, 0.18);
    const QColor ink = isActive ? QColor(Qt::white) : bar->palette.color(QPalette::WindowText);
    painter->save();
    painter->fillRect(bar->rect, fill);

    const QRect icon = subControlRect(CC_TitleBar, bar, SC_TitleBarSysMenu, widget);
    if (bar->subControls & SC_TitleBarSysMenu)
        bar->icon.paint(painter, icon);
    painter->setPen(ink);
    const QRect label = subControlRect(CC_TitleBar, bar, SC_TitleBarLabel, widget)
                            .adjusted(qRound(4 * units::scale()), 0, 0, 0);
    painter->drawText(label, Qt::AlignLeft | Qt::AlignVCenter,
                      bar->fontMetrics.elidedText(bar->text, Qt::ElideRight, label.width()));

    if (bar->subControls & SC_TitleBarCloseButton) {
        const QRect button = subControlRect(CC_TitleBar, bar, SC_TitleBarCloseButton, widget);
        if (bar->activeSubControls & SC_TitleBarCloseButton && bar->state & State_MouseOver)
            drawPanel(painter, button, QColor(0xd0, 0x4a, 0x3f), {});
        const double arm = 4 * units::scale();
        const QPointF center = QRectF(button).center();
        painter->setRenderHint(QPainter::Antialiasing);
        painter->setPen(QPen(ink, 1.3 * units::scale()));
        painter->drawLine(center + QPointF(-arm, -arm), center + QPointF(arm, arm));
        painter->drawLine(center + QPointF(-arm, arm), center + QPointF(arm, -arm));
    }
    painter->restore();
}

QRect ProgramStyle::subControlRect(ComplexControl control, const QStyleOptionComplex *option, SubControl part,
                                   const QWidget *widget) const
{
    const QRect place = QProxyStyle::subControlRect(control, option, part, widget);
    // The title lies inside the frame and would touch its edge.
    const bool isTitle = control == CC_GroupBox && part == SC_GroupBoxLabel;
    return isTitle ? place.translated(qRound(8 * units::scale()), qRound(2 * units::scale())) : place;
}
