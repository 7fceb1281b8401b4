/*
 * Paints a scroll bar in flat colours and leaves scrolling and mouse handling to QScrollBar. The
 * places of handle and arrows are asked of the current style, so that the drawing agrees with
 * where the style puts the parts.
 */
#include "records/flat_scroll_bar.h"

#include <QPainter>
#include <QStyleOptionSlider>

static const QColor track(0xf3, 0xf5, 0xf7);
static const QColor handle(0xc1, 0xc9, 0xd2);
static const QColor handleUsed(0x96, 0xa2, 0xb0);
static const QColor arrow(0x8a, 0x96, 0xa4);

FlatScrollBar::FlatScrollBar(Qt::Orientation orientation, QWidget *parent) : QScrollBar(orientation, parent)
{
    // Without a cursor of its own the bar would show its parent's.
    setCursor(Qt::ArrowCursor);
    // Qt no longer clears the background then, so paintEvent() must fill the whole rectangle
    // first.
    setAttribute(Qt::WA_OpaquePaintEvent);
    // Entering and leaving now cause a repaint, which the handle's colour under the mouse depends
    // on.
    setAttribute(Qt::WA_Hover);
}

void FlatScrollBar::paintEvent(QPaintEvent *)
{
    QStyleOptionSlider option;
    initStyleOption(&option);
    const auto place = [&](QStyle::SubControl part) {
        return QRectF(style()->subControlRect(QStyle::CC_ScrollBar, &option, part, this));
    };
    QPainter painter(this);
    painter.fillRect(rect(), track);
    painter.setRenderHint(QPainter::Antialiasing);

    const bool upright = orientation() == Qt::Vertical;
    // A bar 10 pixels thick leaves 2.2 on each side of a handle 5.6 wide.
    const double margin = (upright ? width() : height()) * 0.22;
    const QRectF slider = upright ? place(QStyle::SC_ScrollBarSlider).adjusted(margin, 1, -margin, -1)
                                  : place(QStyle::SC_ScrollBarSlider).adjusted(1, margin, -1, -margin);
    const double corner = qMin(slider.width(), slider.height()) / 2;
    painter.setPen(Qt::NoPen);
    painter.setBrush(isSliderDown() || underMouse() ? handleUsed : handle);
    painter.drawRoundedRect(slider, corner, corner);

    painter.setPen(QPen(arrow, margin * 0.45, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    for (const auto &[part, sign] : {std::pair(QStyle::SC_ScrollBarSubLine, -1), std::pair(QStyle::SC_ScrollBarAddLine, 1)}) {
        const QPointF center = place(part).center();
        const QPointF ahead = (upright ? QPointF(0, margin) : QPointF(margin, 0)) * sign * 0.5;
        const QPointF aside = upright ? QPointF(margin, 0) : QPointF(0, margin);
        // The middle point is the tip; the sign turns it towards the start or the end of the bar.
        const QPointF mark[] = {center - ahead - aside, center + ahead, center - ahead + aside};
        painter.drawPolyline(mark, 3);
    }
}
